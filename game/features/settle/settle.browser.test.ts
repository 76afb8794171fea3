/*
 * Runs the idle training boxes in a browser against prepared answers, and checks what they show
 * and which requests go out. A test sets the clock and the player with play, fills `answers` by
 * request name, opens a box and lets time go by with pass. `told` gathers the requests as lines of
 * name and parameters, and is emptied where just the later ones count. isHeld tells whether
 * changes of level and power are still kept back.
 */
import { expect, test } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { put } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { UserInfoService } from '../../core/player/userInfoService'
import { screens } from '../../core/session/screens'
import { playAs, testClock } from '../../core/testing'
import { boxNames, openBoxes, tapOn, testFeature } from '../../ui/featureTest'
import { QuickSettleBox } from './quickSettleBox'
import { SettleChangeView } from './settleChangeView'
import { SettleRewardView } from './settleRewardView'

const { answers, told, pass } = testFeature(
  null,
  ['settle'],
  ['group_trainroom', 'level', 'vip', 'open_level', 'item', 'kill_title'],
)
const NOW = 1_800_000_000
/**
 * The time of training is given relative to NOW, so NOW - 3600 means one hour. The day ends 9999
 * seconds later, which keeps the offers valid, and 100 ingots are enough for a cost of 30 but not
 * for 600.
 */
const play = (hangTs: number) => {
  testClock.set(NOW)
  const hang = { hangId: 1, hangTs, lv: 50, mlv: 50, vip: 0, group: 2 }
  playAs({ uId: 1, ...hang, gc: 100, nextDayTime: NOW + 9999, mainTask: { id: 60, do: 0, pg: 0 } })
}
const isHeld = () => singleton(UserInfoService).isLockChange
/**
 * Gives undefined when no such box is open. Boxes are found by the name of their class, so
 * renaming one breaks the tests without a type error.
 */
const view = (name: string) => openBoxes().find((box) => box.constructor.name === name) as any

test('rewards grow, are claimed once, and what follows from them waits until they were seen', async () => {
  play(NOW - 3600)
  // The entry of 0 comes first in the answer. It has to be filtered out before the view looks at
  // the first entry, or the state would be 'state_2'.
  answers['h.ae'] = () => ({
    settleX: [
      { propId: 109, num: 0 },
      { propId: 105, num: 3600 },
    ],
  })
  answers['h.ab'] = () => ({ settleTs: NOW, award: [{ propId: 105, num: 3600 }] })
  await SettleRewardView.show()
  await pass(200)
  const panel = view('SettleRewardView')
  expect([panel.currentState, panel.lbl_time.text, panel.btn_end.enabled]).toEqual([
    'state_1',
    '01:00:00',
    true,
  ])
  // Two taps in a row must lead to a single 'h.ab'.
  tapOn(panel.btn_end)
  tapOn(panel.btn_end)
  await pass(200)
  expect(told.filter((line) => line.startsWith('h.ab'))).toHaveLength(1)
  expect(boxNames()).toEqual(['IdleRewardPanel'])
  expect(isHeld()).toBe(true)
  await pass(3000)
  view('IdleRewardPanel').onSpTap()
  // The first tap may have closed the panel already, hence the optional call.
  view('IdleRewardPanel')?.onSpTap()
  await pass(200)
  expect(isHeld()).toBe(false)
})

test('nothing is claimed in the first seconds; then the server is asked again', async () => {
  // 28 seconds are within the first 30, so the button is off. The 4 seconds added below make 32,
  // and the next tick turns it on and asks once more.
  play(NOW - 28)
  answers['h.ae'] = () => ({ settleX: [{ propId: 105, num: 0 }] })
  await SettleRewardView.show()
  await pass(100)
  const panel = view('SettleRewardView')
  expect([panel.currentState, panel.btn_end.enabled]).toEqual(['state_2', false])
  told.length = 0
  testClock.ms += 4000
  await pass(1100)
  expect(panel.btn_end.enabled).toBe(true)
  expect(told).toEqual(['h.ae {}'])
})

test('without an answer nothing opens, and a refused claim lets the effects go', async () => {
  // 'h.ae' has no answer yet, so show opens nothing. Further down 'h.ab' has none, and the claim
  // ends without a reward panel that could let the effects go.
  play(NOW - 3600)
  await SettleRewardView.show()
  expect(boxNames()).toEqual([])
  answers['h.ae'] = () => ({ settleX: [{ propId: 105, num: 60 }] })
  await SettleRewardView.show()
  await pass(100)
  tapOn(view('SettleRewardView').btn_end)
  await pass(300)
  expect(isHeld()).toBe(false)
})

// With VIP 0 one claim is free. The rows are: a free one; one paid with 30 of 100 ingots; one that
// costs 600, too much; and one with no claims left, where the cost of 0 must not let it through.
test.each([
  {
    freeTimes: 0,
    costTimes: 0,
    cost: 0,
    items: 1,
    label: '免费领取',
    shows: [false, false],
    asks: 'h.ad {}',
  },
  { freeTimes: 1, costTimes: 0, cost: 30, items: 1, label: '领 取', shows: [true, true], asks: 'h.ad {}' },
  { freeTimes: 1, costTimes: 1, cost: 600, items: 0, label: '领 取', shows: [true, false], asks: undefined },
  { freeTimes: 1, costTimes: 2, cost: 0, items: 1, label: '领 取', shows: [false, true], asks: undefined },
])('an hour at once: $label for $cost after $freeTimes and $costTimes', async (offer) => {
  play(NOW - 3600)
  screens.confirm = async () => 'no'
  cache.set('Bag.getList', { l: offer.items ? [{ cId: 972, num: offer.items }] : [] })
  answers['h.ac'] = () => Object.assign({ settleX: [{ propId: 105, num: 60 }], ts: NOW + 9999 }, offer)
  answers['h.ad'] = () => ({ award: [] })
  await QuickSettleBox.show()
  await pass(100)
  const box = view('QuickSettleBox')
  expect(box.btn_get_ingot.label).toBe(offer.label)
  expect([box.grp_ingot.visible, box.grp_item.visible]).toEqual(offer.shows)
  told.length = 0
  tapOn(box.btn_get_ingot)
  await pass(100)
  // find gives undefined when no claim was sent, which is what the last two rows expect.
  expect(told.find((line) => line.startsWith('h.ad'))).toBe(offer.asks)
  expect(isHeld()).toBe(false)
})

test('the room that is seen cannot be chosen; any other closes the list', async () => {
  // The player trains in room 1 and looks at group 2: the second row loses its button, while the
  // mark for the current room stays on the first.
  play(NOW)
  SettleChangeView.show(2)
  await pass(100)
  const rows = view('SettleChangeView').list.children
  expect(rows.slice(0, 3).map((row: any) => row.btn_chakan.visible)).toEqual([true, false, true])
  expect(rows.slice(0, 3).map((row: any) => row.img_now.visible)).toEqual([true, false, false])
  put('change_settle_room', 3)
  expect(boxNames()).toEqual([])
})
