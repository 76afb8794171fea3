/*
 * Opens the two title views on a test stage with a fixed title list and a mocked socket, then
 * checks their texts, the wear button and when the box can be closed. Stage and listener are set
 * up once, while the player, the open boxes, the mocks and the cached titles are set anew before
 * each test.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import type { TestFinger } from '../../../engine/ui/testFinger'
import { cache } from '../../../framework/data/cache'
import { getSocket } from '../../../framework/net/socket'
import { on } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { installCore } from '../../core/installCore'
import { changePlayer, playAs } from '../../core/testing'
import { openGameStage } from '../../ui/testing'
import '../../home/index'
import { TitleActivateView } from './titleActivateView'
import { TitleView1 } from './titleView1'

let finger: TestFinger
const ask = vi.spyOn(getSocket(), 'request')
const seen = vi.fn()

beforeAll(async () => {
  vi.spyOn(getSocket(), 'connected', 'get').mockReturnValue(true)
  installCore()
  const tables = ['title_new', 'item', 'open_level', 'group_position']
  ;({ finger } = await openGameStage(['main', 'ui', 'item', 'base'], tables))
  on('title_red_change', seen)
})

beforeEach(() => {
  // Only these two timers are faked, so a test can jump past the light's time limit without
  // waiting for it.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  changePlayer()
  UI.clearBox()
  seen.mockReset()
  // The reset also drops the prepared answer, so it has to be given again for each test.
  ask.mockReset().mockResolvedValue({})
  playAs({ uId: 1, lv: 30, pos: 1 })
  const l = [
    { cId: 90001, need: [90011, 90012, 90013], get: 1, use: 0 },
    { cId: 90002, need: [90014], get: 0, use: 0 },
  ]
  cache.set('Title.getList', { l })
})

afterAll(() => finger.dispose())

test('a new title is marked until it was looked at, and can be worn', async () => {
  const view = TitleView1.show()
  finger.frames(4)
  expect([seen.mock.calls.length, view.btn_title.enabled, view.btn_title.label]).toEqual([1, true, '佩戴'])
  view.list.selectedIndex = 1
  view.list.dispatch('change')
  expect([view.lbl_title.text, view.btn_title.enabled]).toEqual(['寻幽探秘(1/3)', false])
  view.list.selectedIndex = 0
  view.list.dispatch('change')
  // Coming back to the first title sends no second event, because select announces only a title
  // whose isRed is still set.
  expect(seen).toHaveBeenCalledTimes(1)
})

test('the box about a new piece can be closed when its light has ended, or never came', () => {
  const view = TitleActivateView.show(90002, true)
  finger.frames(2)
  expect([view.rect.touchEnabled, view.lbl_des.text]).toEqual([false, expect.stringContaining('(1/3)')])
  // 3100 ms is just past the 3000 ms after which the box opens to touch by itself.
  vi.advanceTimersByTime(3100)
  expect(view.rect.touchEnabled).toBe(true)
  finger.tap(375, 60)
  expect(view.isEnter).toBe(false)
})
