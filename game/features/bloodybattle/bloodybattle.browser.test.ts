/*
 * Drives the practice map and the box of one boss through real taps, with the server's answers,
 * the clock and the jump into the fight replaced. Before each test a running round is put into the
 * cache and both bosses are answered as alive. A test then takes an answer away, moves the clock
 * or changes the round, and looks at the open boxes, the tips and the requests in `told`.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cache } from '../../../framework/data/cache'
import { put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { ActivityManager } from '../../core/activity/activityManager'
import { screens } from '../../core/session/screens'
import { setServerTime } from '../../core/time/serverClock'
import { PracticeBossList } from '../../models/bosses/practiceBossList'
import { playTypical } from '../../models/testing'
import { boxNames, openBoxes, tapOn, testFeature } from '../../ui/featureTest'
import '../../home/bars/chatView'
import '../../models/fillPorts'
import { jumpTo } from '../../world/router/jumpTo'
import { BloodyBattleMainPanel } from './index'
import type { PracticeBossInfoBox } from './practiceBossInfoBox'

vi.mock('../../world/router/jumpTo', { spy: true })
const jump = vi.mocked(jumpTo)

const tables = ['cross_experience', 'monster', 'item', 'open_level', 'level', 'equip', 'gem', 'param']
const { answers, told, pass } = testFeature(
  'bloodybattle',
  ['moster'],
  [...tables, 'icon_adjust', 'main_task'],
)

const NOW = 1_800_000_000
const [FIRST, SECOND] = [61202, 61203]
let tips: string[]

beforeEach(() => {
  setServerTime(NOW)
  playTypical(80, { mainTask: { id: 200, do: 0, pg: 0 }, guide: 2047 } as never)
  tips = []
  screens.tooltip = (text) => void tips.push(text)
  // Forgets the calls of the test before and keeps the real jump from running; a tap on the button
  // then ends in a recorded call.
  jump.mockReset().mockResolvedValue('arrived')
  const alive = { ms: [], cd: 0, onNum: 2, guild: '<b>沧浪阁', gId: 1 }
  // Answers for just the ids asked for, and for both bosses when the request names none.
  answers['cr.a'] = ({ id = [FIRST, SECOND] }) => ({
    l: id.map((id: number) => ({ id, ...alive })),
    p: 1,
    t: '',
  })
  answers['u.gns'] = () => ({ l: [FIRST] })
  begin({})
})

/**
 * `times` is spread last and so wins over the defaults: `{ end: NOW - 1 }` gives a round whose
 * fights are over while its awards still run until NOW + 1800.
 */
function begin(times: object): void {
  const round = { id: 'practice', idx: 1, cId: 1, start: NOW - 9, end: NOW + 900, awardEnd: NOW + 1800 }
  cache.set('Activity.getList', { l: [{ ...round, mapType: 172, servers: [1, 2], ...times }], v: 1 })
  ActivityManager.initActMap(true)
}

const openInfo = async (id = FIRST) => {
  await BloodyBattleMainPanel.show1(id)
  await pass(300)
  return openBoxes().at(-1) as PracticeBossInfoBox
}

test('the way back ends at once, and the map looks for itself; without an answer no other way opens it', async () => {
  const done = vi.fn()
  BloodyBattleMainPanel.show(true, done)
  await pass(300)
  // Counted to show that opening at once costs a single request for the bosses, not one from the
  // opener and another from the map.
  const asked = told.filter((line) => line.startsWith('cr.a')).length
  expect([done.mock.calls.length, boxNames(), asked]).toEqual([1, ['BloodyBattleMainPanel'], 1])
  UI.clearBox()
  // From here on the request fails: `done` is called a second time all the same, but no panel
  // appears.
  delete answers['cr.a']
  BloodyBattleMainPanel.show(false, done)
  await pass(300)
  expect([done.mock.calls.length, boxNames()]).toEqual([2, []])
})

test('while one boss is looked at the map rests, and looks again as soon as he is not', async () => {
  BloodyBattleMainPanel.show(true)
  await pass(300)
  tapOn((openBoxes()[0] as any).grp1.getChildAt(0).boss_1)
  await pass(300)
  expect(boxNames()).toEqual(['BloodyBattleMainPanel', 'PracticeBossInfoBox'])
  told.length = 0
  await pass(2100)
  // A set, because it does not matter how often the box asked in that time, just that each request
  // was for its own boss alone.
  expect(new Set(told)).toEqual(new Set([`cr.a {"id":[${FIRST}],"type":172}`]))
  told.length = 0
  UI.remove('PracticeBossInfoBox')
  await pass(100)
  expect(told).toEqual([expect.stringContaining(`"id":[${FIRST},${SECOND}`)])
})

test('who has no ticket is told so, and enters', async () => {
  const box = await openInfo()
  expect([box.lbl_playName.text, box.lbl_num2.text, box.reborn_check.selected]).toEqual([
    '<b>沧浪阁',
    '2',
    true,
  ])
  tapOn(box.btn_go)
  await pass(100)
  expect([tips, jump.mock.calls, boxNames()]).toEqual([
    ['义庄门票不足，本次挑战不会获得奖励'],
    [[`practice_${FIRST}_1`]],
    [],
  ])
})

// The last column is the number of boxes left after the tap: the info box stays while awards are
// still to come and goes once `awardEnd` has passed.
test.each([
  [{ start: NOW + 60 }, '活动尚未开启', 1],
  [{ end: NOW - 1 }, '活动已结束', 1],
  [{ end: NOW - 9, awardEnd: NOW - 1 }, '活动已结束', 0],
])('with %j nobody gets in', async (times, tip, boxes) => {
  const box = await openInfo()
  // The round changes under a box that is already open, so the tap itself has to notice it.
  begin(times)
  tapOn(box.btn_go)
  await pass(100)
  expect([tips, jump.mock.calls.length, boxNames().length]).toEqual([[tip], 0, boxes])
})

test('with the last awards the map closes, and says so once', async () => {
  // The question stays unanswered until `close('yes')`, so that the second sign of the end, the
  // emptied list, arrives while the first is still being asked about.
  let close = (_answer: 'yes') => {}
  screens.confirm = vi.fn(() => new Promise<'yes'>((answer) => (close = answer)))
  BloodyBattleMainPanel.show(true)
  await pass(300)
  // One past `awardEnd`, which `begin` set to NOW + 1800.
  setServerTime(NOW + 1801)
  put('Activity_Over')
  await pass(300)
  cache.set('Activity.getList', { l: [], v: 2 })
  await pass(300)
  expect([vi.mocked(screens.confirm).mock.calls.length, PracticeBossList.i.isActOver()]).toEqual([1, true])
  close('yes')
  await pass(300)
  expect(boxNames()).toEqual([])
})

test('whose return is awaited shows only when it is known', async () => {
  // Kept so that the answer can be put back for the second tap, which then opens a box on top of
  // the map.
  const refused = answers['u.gns']!
  delete answers['u.gns']
  BloodyBattleMainPanel.show(true)
  await pass(300)
  const open = async () => {
    tapOn((openBoxes()[0] as any).btn_revive)
    await pass(300)
    return boxNames().length
  }
  expect(await open()).toBe(1)
  answers['u.gns'] = refused
  expect(await open()).toBe(2)
})
