/*
 * Checks the rows of enemies and killers, the order of killers, the list of deaths and the box
 * that buys off kills, all against real skins. `testFeature` supplies the stage, the fake timers
 * and a server that answers from `answers` and notes each request in `told`. Each test fills a row
 * or opens a box, lets time go on with `pass`, and compares the shown texts and the requests sent.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { display } from '../../../framework/runtime/display'
import { put } from '../../../framework/runtime/events'
import { PropModel } from '../../core/items/propModel'
import { getUserField } from '../../core/player/userField'
import { screens } from '../../core/session/screens'
import { playAs } from '../../core/testing'
import { setServerTime } from '../../core/time/serverClock'
import { openBoxes, tapOn, testFeature } from '../featureTest'
import { UIOpen } from '../views/uiOpen'
import { type EnemyRecord, fillEnemyRow } from './enemyRow'
import { HuntRow } from './huntRow'
import { fillKillerRow, type KillerRecord, sortKillers } from './killerRow'
import { KillRecordBox, type KillRecordRow } from './killRecordBox'
import { KillValueReduceBox } from './killValueReduceBox'

/**
 * In seconds, as the server's clock counts: `NOW - 120` is shown as two minutes ago.
 */
const NOW = 1_800_000_000
const feature = testFeature(null, ['newfriend', 'police', 'mission'], ['kill_title', 'mission', 'item'])
const { answers, told, pass } = feature

// Runs after the `beforeEach` within `testFeature`, which was registered earlier and changes the
// player; the values set here are therefore the ones that hold. With `getNum` at 100 the player
// never lacks an item, so a grey button must have another cause.
beforeEach(() => {
  cache.reset()
  playAs({ uId: 7, sId: 1, lv: 60, kill: 8, gc: 100 })
  setServerTime(NOW)
  vi.spyOn(PropModel, 'getNum').mockReturnValue(100)
})

function newRow(): HuntRow {
  const row = new HuntRow()
  row.skinName = 'ItemListNewFriendSkin'
  return display.stage.addChild(row)
}

const person = { uId: 1, name: '{name}', online: 1, fp: 10, lv: 50, sId: 1, acTime: NOW - 120, isHide: 0 }
const PEACE = 'main_201'
const WAR = 'main_301'

// The last column joins what the row shows with spaces; hidden parts are false and drop out. The
// changes are laid over an enemy who is online, in a scene that allows fighting and with one
// attempt left.
test.each<[string, Partial<EnemyRecord>, string]>([
  ['within reach', {}, '在线 可复仇1次 button'],
  ['without an attempt left', { bnum: 0 }, '在线 可复仇0次 grey'],
  ['in no scene', { stage: '' }, '在线 可复仇1次 grey'],
  ['disguised', { isHide: 1 }, '在线 可复仇1次'],
  ['away', { online: 0 }, '2分钟前 可复仇1次'],
  ['on another server, nobody knows where', { sId: 3, stage: '' }, '未知 可复仇1次'],
])('an enemy %s', (_, change, shown) => {
  const row = newRow()
  fillEnemyRow(row, { ...person, stage: WAR, bnum: 1, tl: 0, ...change }, 'newfriend')
  // A button counts as grey when it carries a filter.
  const button = row.btn_kill.visible && (row.btn_kill.filters?.length ? 'grey' : 'button')
  expect([row.lbl_time.text, row.lbl_killTimes.text, button].filter(Boolean).join(' ')).toBe(shown)
})

// Both rows start with a countdown, and the second is then filled with `tl` 0, which must end its
// own. At `NOW + 5` nothing is asked yet, because the countdown runs to a second after `tl`. Later
// exactly one request goes out, from the first row; a countdown left over in the other could ask
// again.
test('when an enemy is to be forgotten, the list is asked for once, unless his row shows somebody else', async () => {
  answers['uem.c'] = () => ({ l: [] })
  const [row, other] = [newRow(), newRow()]
  const enemy = { ...person, stage: WAR, bnum: 1, tl: NOW + 5 }
  for (const each of [row, other]) fillEnemyRow(each, enemy, 'police')
  expect([row.grp_linshi.visible, row.lbl_countdown.text]).toEqual([true, '00:00:06'])
  fillEnemyRow(other, { ...enemy, tl: 0 }, 'police')
  expect([other.grp_linshi.visible, other.lbl_countdown.text]).toEqual([false, ''])
  setServerTime(NOW + 5)
  await pass(500)
  expect(told).toEqual([])
  await pass(3000)
  expect(told).toEqual(['uem.c {}'])
})

// `status` decides whether a killer is there, not `online`: in the last case `online` is still 1,
// and yet the time since he left is shown.
test.each<[string, Partial<KillerRecord>, string]>([
  ['within reach', {}, '在线 击杀人数: 3 icon_chase_title_2_png button'],
  ['in a peaceful place', { stage: PEACE }, '在线 击杀人数: 3 icon_chase_title_2_png'],
  ['who has killed nobody yet', { killNum: 0, kill: 1, isHide: 1 }, '在线'],
  ['away', { status: 0 }, '2分钟前 击杀人数: 3 icon_chase_title_2_png'],
])('a killer %s', (_, change, shown) => {
  const row = newRow()
  fillKillerRow(row, { ...person, status: 1, stage: WAR, killNum: 3, kill: 150, ...change }, 'newfriend')
  const { lbl_time, lbl_killTimes, img_level, btn_catch } = row
  const parts = [
    lbl_time.text,
    lbl_killTimes.visible && lbl_killTimes.text,
    img_level.visible && img_level.source,
    btn_catch.visible && 'button',
  ]
  expect(parts.filter(Boolean).join(' ')).toBe(shown)
})

// 4 and 9 play and have equal times, so the smaller number leads. Of those away, 1 left last (99)
// and comes before 2 and 5, who share the time 9.
test('killers who play come first, those who left at the same time by their numbers', () => {
  const killer = (uId: number, status: number, acTime = 0) =>
    ({ ...person, uId, status, acTime, online: 0, kill: 200 }) as KillerRecord
  const list = [killer(5, 0, 9), killer(2, 0, 9), killer(9, 1), killer(1, 0, 99), killer(4, 1)]
  expect(sortKillers(list).map(({ uId }) => uId)).toEqual([4, 9, 1, 2, 5])
})

// Both deaths have the same time, and the one that the server names second must come out on top.
// The name looks like a tag and a text key at once, and has to stay untouched. Calling `show`
// twice must leave one box.
test('deaths are told with what was lost, the latest first, and names as they are', async () => {
  const death = { time: NOW - 120, kill_name: '<b>main@lv', kill_uId: 1, kill: 2, lose: [] }
  answers['uem.a'] = () => ({ l: [death, { ...death, kill: 3, lose: [{ propId: 102, num: 4 }] }] })
  void KillRecordBox.show()
  void KillRecordBox.show()
  await pass(500)
  const [box, ...others] = openBoxes() as KillRecordBox[]
  expect(others).toEqual([])
  const texts = (box!.list.children as unknown as KillRecordRow[]).map(({ lbl_desc }) => lbl_desc.text)
  expect(texts).toEqual([
    '【2分钟前】<b>main@lv第3次击杀了你，你掉落了元宝x4。',
    '【2分钟前】<b>main@lv第2次击杀了你。',
  ])
})

async function openReduce(kill: number): Promise<KillValueReduceBox> {
  Object.assign(getUserField(), { kill })
  const box = UIOpen.openBox(new KillValueReduceBox('police'))
  await pass(300)
  return box
}

/**
 * Changing the field alone tells nobody; the event lets an open box follow.
 */
const changeKills = async (kill: number) => {
  Object.assign(getUserField(), { kill })
  put('user_kill_change')
  await pass(300)
}

// The amount stays between 1 and the player's kills: neither the bar at 0 nor a tap on less goes
// below 1, and of nine taps on more only seven count, from 1 to 8. When the kills fall to 3, the
// chosen 8 falls with them, and question and request both say 3.
test('points of a bad name are bought off, as many as were asked about', async () => {
  const box = await openReduce(8)
  expect(box.lbl_num.text).toBe('1/8')
  box.HS_bar.value = 0
  tapOn(box.btn_reduce)
  expect(box.lbl_num.text).toBe('1/8')
  for (let i = 0; i < 9; i++) {
    tapOn(box.btn_add)
    await pass(300)
  }
  expect([box.lbl_num.text, box.lbl_num_cash.text]).toEqual(['8/8', '8'])
  await changeKills(3)
  expect(box.lbl_num.text).toBe('3/3')
  const asked: unknown[] = []
  // `testFeature` sets `confirm` once for all tests here, so this replacement also holds for the
  // test below.
  screens.confirm = async (question) => {
    asked.push(question)
    return 'yes'
  }
  // An empty answer is enough for success; without an entry the request would be refused with
  // status 400.
  answers['by.b'] = () => ({})
  tapOn(box.btn_yes)
  await pass(500)
  expect([asked, told, openBoxes().length]).toEqual([
    [{ text: '是否花费3元宝减少3杀戮值？' }],
    ['by.b {"decr":3}'],
    0,
  ])
})

// With one kill there is nothing to choose, so the bar takes no touch; at 0 the box closes by
// itself.
test('who has nothing left to atone for is asked nothing', async () => {
  const box = await openReduce(1)
  expect([box.lbl_num.text, box.HS_bar.touchEnabled]).toEqual(['1/1', false])
  await changeKills(0)
  expect(openBoxes().length).toBe(0)
})
