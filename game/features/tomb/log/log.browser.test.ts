/*
 * Runs the log of finds, its rows and the box of details in a browser, with the server's answers
 * set by hand. Before each test the clock, the player, a round of the own tomb and the hidden
 * counts are put in place, and tooltips are gathered in tips. The tests then fill the cache with
 * events, open a box, let time pass for its delayed filling and read the lists and labels.
 * Requests are told apart by the lines in told.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { Event } from '../../../../engine/events/event'
import { ItemTapEvent } from '../../../../engine/ui/lists/listBase'
import { cache } from '../../../../framework/data/cache'
import { pull } from '../../../../framework/runtime/events'
import { UI } from '../../../../framework/ui/ui'
import { ActivityManager } from '../../../core/activity/activityManager'
import { OpenModule } from '../../../core/openers/openModule'
import { screens } from '../../../core/session/screens'
import { setServerTime } from '../../../core/time/serverClock'
import { playTypical } from '../../../models/testing'
import { type TombEvent, TombFind, TombStatus } from '../../../shared/tomb'
import { boxNames, tapOn, testFeature } from '../../../ui/featureTest'
import '../../../models/fillPorts'
import { EVENTS, TombData, TombMessage } from '../data/tombData'
import { awardsOf } from './tombAwards'
import { TombLogPanel } from './tombLogPanel'
import { TombMessageDetailPanel } from './tombMessageDetailPanel'

const tables = ['tomb_forbidden_area', 'cross_tomb_forbidden_area', 'monster', 'item', 'gem', 'equip']
const { answers, told, pass } = testFeature(
  null,
  ['tomb', 'moster'],
  [...tables, 'open_level', 'open_entrance', 'level', 'param', 'icon_adjust', 'token'],
)

const NOW = 1_800_000_000
const [KEY, BOX, BOSS] = [126, 207, 204]
let tips: string[]

/**
 * Each call replaces the whole list of activities, so only the form named last is running.
 */
const run = (id: 'tomb' | 'crossTomb') => {
  const round = { id, idx: 3, cId: 1, start: NOW - 9, end: NOW + 999, awardEnd: NOW + 1999 }
  cache.set('Activity.getList', { l: [{ ...round, mapType: 109, acId: 20 }], v: 1 })
  ActivityManager.initActMap()
}
/**
 * A greater id is also a later find, as ts grows with it. The type follows from the row number, so
 * naming BOSS is enough to make a boss.
 */
const event = (id: number, more: Partial<TombEvent> = {}): TombEvent => ({
  id,
  pos: 40 * id,
  type: more.cId === BOSS ? TombFind.boss : TombFind.box,
  cId: BOX,
  status: TombStatus.open,
  findUser: '燕',
  findRole: 7,
  guildRole: 7,
  user_id: 7,
  ts: NOW + id,
  ...more,
})

beforeEach(() => {
  setServerTime(NOW)
  playTypical(62)
  run('tomb')
  tips = []
  // A new array is made before each test, and the tooltip writes into whichever is current.
  screens.tooltip = (text) => void tips.push(text)
  const svInfo = { boxNum: 4, msNum: 2, ts: NOW + 60 }
  cache.set('Tomb.getInfo', { uInfo: { findNum: 3, max: 10, ts: 0, buyNum: 0 }, svInfo, gId: 1 })
})

const open = async (...events: TombEvent[]) => {
  cache.set(EVENTS, { l: events })
  const box = UI.openBox(new TombLogPanel()) as TombLogPanel
  // The panel fills itself some time after it has opened, so reading it at once would find the
  // list empty.
  await pass(300)
  return box
}
const ids = (box: TombLogPanel) => (box.list_record.dataProvider as any).source.map(({ id }: TombEvent) => id)
const rowOf = (box: TombLogPanel, at: number) => box.list_record.getChildAt(at) as any

test('the tomb of the own server hides the other one; pushes count what is hidden, and say nothing to who was never there', () => {
  const forms = [TombData.i.actType]
  run('crossTomb')
  forms.push(TombData.i.actType)
  cache.set('Activity.getList', { l: [], v: 2 })
  ActivityManager.initActMap()
  // With no activity left the form is still crossTomb, the last one that ran.
  expect([...forms, TombData.i.actType]).toEqual(['tomb', 'crossTomb', 'crossTomb'])
  const push = new TombMessage()
  push.execute({ tombMs: { reduce: 1 } })
  push.execute({ tombBox: { add: 2, reduce: 1 } })
  // From 2 bosses one is taken, which leaves 1; from 4 boxes, 2 are added and 1 taken, which makes
  // 5.
  expect(TombData.i.p?.svInfo).toMatchObject({ msNum: 1, boxNum: 5 })
  // Without an earlier answer there is nothing to count from, and the push must not create one.
  cache.reset('Tomb.getInfo')
  push.execute({ tombMs: { reduce: 1 } })
  expect([TombData.i.p, pull('get_tomb_boss', 9)]).toEqual([undefined, {}])
})

test('a find comes once into the list, whether the change was there before the answer or not', async () => {
  cache.set(EVENTS, { l: [event(1)] })
  for (const found of [event(1), event(2)]) TombData.i.addEvent(found)
  // Event 1 was already in the cached answer, so adding it again must change nothing.
  expect(TombData.i.events.map(({ id }) => id)).toEqual([1, 2])
})

test('the log shows what waits, the newest first, by kinds, and counts all of it', async () => {
  const done = { status: TombStatus.finished, endUserName: '柳', endTime: NOW }
  const box = await open(event(1), event(2, { cId: BOSS, hp: 9 }), event(3), event(4, { ...done }))
  // Events 1 to 3 are open and 4 is finished, so the count is 3, and the latest ts puts 3 on top.
  expect([ids(box), box.lbl_num.text, box.lbl_num.visible]).toEqual([[3, 2, 1], '待处理：3/100', true])
  const tapped = Object.assign(new ItemTapEvent(ItemTapEvent.ITEM_TAP), { itemIndex: 4 })
  box.list_sort.dispatchEvent(tapped)
  await pass(100)
  expect([ids(box), box.btn_search.label]).toEqual([[2], '盗墓毒叟'])
  box.tab_type.selectedIndex = 1
  box.tab_type.dispatch(Event.CHANGE)
  await pass(100)
  // The chosen kind holds across the tabs: the only finished find is a box, so under the boss's
  // kind nothing is left.
  expect([ids(box), box.grp_no.visible, box.lbl_num.visible]).toEqual([[], true, false])
})

test('a box is opened for a key, by one request however often it is tapped, and a refused one stays', async () => {
  const waysTo = vi.spyOn(OpenModule, 'openBag').mockResolvedValue()
  const box = await open(event(1))
  const go = () => {
    // Both taps fall before anything is awaited, so the second comes while the first is still at
    // work.
    for (let n = 0; n < 2; n++) tapOn(rowOf(box, 0).btn_goto)
    return pass(200)
  }
  await go()
  expect([told.filter((line) => line.startsWith('ac.tbob')), tips]).toEqual([[], ['藏宝钥匙不足']])
  // Without a key no request goes out, and two taps lead to the ways to get one only once.
  expect(waysTo).toHaveBeenCalledExactlyOnceWith('getway', KEY)
  cache.set('Bag.getList', { l: [{ cId: KEY, num: 2 }] })
  await go()
  // There is a key now but no answer for the opening yet, so the find must still stand as open.
  expect(rowOf(box, 0).currentState).toBe('state_box_1')
  answers['ac.tbob'] = () => ({
    awds: [{ propId: 109, num: 5 }],
    endTime: NOW,
    endUser: 7,
    endUserName: '燕',
  })
  // Earlier requests are forgotten here, so that the next check counts only those of the last two
  // taps.
  told.length = 0
  await go()
  expect([told, boxNames().at(-1)]).toEqual([['ac.tbob {"id":1}'], 'CommonRewardPanel'])
  expect(TombData.i.events[0]).toMatchObject({ endUserName: '燕' })
})

test('what can be won stands in the details, of this round’s tomb only, that of the owner first', async () => {
  const box = UI.openBox(new TombMessageDetailPanel()) as TombMessageDetailPanel
  await pass(300)
  const names = (list: typeof box.list_message_1) =>
    (list.dataProvider as any).source.map((row: any) => row.id)
  expect([names(box.list_message_1), names(box.list_message_2)]).toEqual([
    [206, 207, 208, 209],
    [201, 202, 203, 204, 205],
  ])
  // The first two are boxNum and msNum as set before the test. The time reads one second more than
  // the 60 that remain by ts.
  expect([box.lbl_num_1.text, box.lbl_num_2.text, box.lbl_num_3.text]).toEqual(['4', '2', '00:01:01'])
  // The award with special 1 belongs to the owner and so comes before those without a mark.
  expect(awardsOf(TombData.i.rowOf({ cId: BOSS })!).map(({ special }) => special)).toEqual([
    1,
    undefined,
    undefined,
  ])
})
