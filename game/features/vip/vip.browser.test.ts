/*
 * Opens the view for a player of level 2 who has taken nothing, answers the reward request by hand
 * and checks what is then shown. The fake answer changes the cached user fields and puts the event
 * itself, because the view redraws on that event and not on the reply.
 */
import { expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { put } from '../../../framework/runtime/events'
import { OpenModule } from '../../core/openers/openModule'
import { playTypical } from '../../models/testing'
import { tapOn, testFeature } from '../../ui/featureTest'
import { VipView } from './index'

const { answers, told, pass } = testFeature(null, [], ['item', 'open_level', 'open_entrance', 'vip'])

const asked = (route: string) => told.filter((line) => line.startsWith(`${route} `))
const change = (fields: object) =>
  cache.update({
    'User.getInfo': { i: Object.fromEntries(Object.entries(fields).map(([name, v]) => [`@s.${name}`, v])) },
  })

test('patrons take each level’s reward once', async () => {
  playTypical(30, { vip: 2, vipExp: 36, vipAward: 0, moduleOff: '0' })
  vi.spyOn(OpenModule, 'openWelfare').mockResolvedValue()
  const view: any = VipView.show()
  await pass(300)
  const state = () => [
    view.lbl_level.text,
    view.btn_get.enabled,
    view.btn_left.tip.visible,
    view.btn_right.tip.visible,
  ]
  // Level 1 still waits, so the left arrow has its dot; level 3 is not reached, so the right one
  // has none.
  expect(state()).toEqual(['2', true, true, false])
  answers['u.va'] = ({ vip }) => {
    change({ vipAward: 1 << vip })
    put('user_vipAward_change')
    return { awds: [] }
  }
  tapOn(view.btn_get)
  // This tap comes while the first request is pending and must not send another.
  tapOn(view.btn_get)
  await pass(200)
  expect([asked('u.va'), view.btn_get.label]).toEqual([['u.va {"vip":2}'], '已领取'])
  tapOn(view.btn_right)
  await pass(100)
  expect(state()).toEqual(['3', false, true, false])
})
