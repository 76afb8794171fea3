/*
 * Opens the hall of sect 2 with canned answers and checks the button in its three states: to be
 * pressed, already used and hidden. A change of the player's data is played by hand, followed by
 * the event that makes the view look again.
 */
import { expect, test } from 'vitest'
import { put } from '../../../framework/runtime/events'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { playAs } from '../../core/testing'
import { boxNames, tapOn, testFeature } from '../../ui/featureTest'
import { GroupAudienceView } from './groupAudienceView'

const { answers, told, pass } = testFeature(null, [], ['group', 'item', 'npc'])

const enter = async (group: number, worship: string[] = []) => {
  FunUnlockManager.i.isOpen = () => true
  playAs({ uId: 5, lv: 30, group, worship } as never)
  answers['gp.j'] = () => ({ l: { uId: 52, name: '陆知白', pic: 52 } })
  // The three attributes here are the three rows that the list is expected to show.
  answers['f.b'] = () => ({ f: { i: { uId: 52 }, attrs: { atk: 10, def: 20, hp: 300 } }, u: {} })
  const hall = await GroupAudienceView.show(2)
  await pass(100)
  return hall
}

test('members pay their respects once, strangers only look', async () => {
  const hall = await enter(2)
  expect([hall.lbl_name.text, hall.list_shuxing.numElements, hall.btn_1.label]).toEqual(['陆知白', 3, '膜拜'])
  answers['r.k'] = () => {
    // The respect is noted before the reply returns, as the button is drawn from the player's
    // data.
    playAs({ uId: 5, lv: 30, group: 2, worship: ['groupFp_1'] } as never)
    return { awds: [{ propId: 101, num: 10 }] }
  }
  tapOn(hall.btn_1)
  // The second tap falls into the running request and must not send another.
  tapOn(hall.btn_1)
  await pass(100)
  put('user_worship_change')
  expect(told.filter((each) => each.startsWith('r.k'))).toEqual(['r.k {"type":"groupFp_1"}'])
  expect([hall.btn_1.label, hall.btn_1.enabled, boxNames().at(-1)]).toEqual([
    '已膜拜',
    false,
    'CommonRewardPanel',
  ])
  // The hall is still that of sect 2, so a member of sect 3 gets no button.
  expect((await enter(3)).btn_1.visible).toBe(false)
})
