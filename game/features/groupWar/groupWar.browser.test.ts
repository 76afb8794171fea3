/*
 * Runs the box of the sect war against prepared answers and a server clock set by hand. Before
 * each test a war of half an hour is announced for sect 3, and the clock stands a little over an
 * hour before it. The tests then move the clock, change what the server tells about the gate, and
 * watch the countdown, the health bar, the button and the ways to the gate.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { Event } from '../../../engine/events/event'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { on, put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { setSessionValue } from '../../core/session/sessionValues'
import { playAs } from '../../core/testing'
import { setServerTime } from '../../core/time/serverClock'
import { FightType } from '../../shared/fight'
import { tapOn, testFeature } from '../../ui/featureTest'
import { getEventInfo, isGroupEventRemind } from '../../world/events/eventSchedule'
import { jumpTo } from '../../world/router/jumpTo'
import { GroupWarNewDetail2View } from './groupWarNewDetail2View'

const jumps: string[] = []
vi.mock('../../world/router/jumpTo', { spy: true })
vi.mocked(jumpTo).mockImplementation(async (key) => {
  jumps.push(key)
  return 'arrived'
})

const tables = [
  'npc',
  'group',
  'map',
  'mission_region',
  'mission',
  'monster',
  'group_new_event',
  'item',
  'equip',
  'gem',
]
const { answers, pass } = testFeature(null, ['groupWar', 'npc', 'gp', 'mission'], tables)

const st = 1_900_000_000
const gate = 100_301
let state: object

beforeEach(async () => {
  playAs({ uId: 200_007, lv: 42, group: 3, sex: 1, nextDayTime: 9e9 })
  // Emptying the array in place matters, because the mocked jump keeps pushing into this same one.
  jumps.length = 0
  state = { hp: 50, maxHp: 200 }
  answers['gw.b'] = () => ({
    i: { groupWar: { st, et: st + 1800, msInfo: { 3: { status: 1, owner: '苏映雪', ms: 71 } } } },
  })
  // The answer reads state when it is asked, so a test can change the fight simply by assigning a
  // new one.
  answers['m.e'] = () => ({ l: { [gate]: { ms: [state] } } })
  setServerTime(st - 3661)
  // The schedule is fetched last, when its answer and the clock are in place; the box does not
  // open without a known war.
  await getEventInfo()
})

async function open(): Promise<any> {
  GroupWarNewDetail2View.show()
  // The second call checks that asking twice still opens a single box.
  GroupWarNewDetail2View.show()
  await pass(100)
  return UI.getUIComponent(GroupWarNewDetail2View)
}

test('the detail counts down to the war, then shows how the attacker fares until he falls', async () => {
  const box = await open()
  expect(UI.getUIComponentAll(GroupWarNewDetail2View)).toHaveLength(1)
  const shown = () => [box.lbl_countdown.text, box.pro_hp.value, box.img_jisha.visible, box.btn_go.enabled]
  // 3661 seconds are one hour, one minute and one second. The bar is full although the gate
  // already reports 50 of 200, because health counts only during the war.
  expect(shown()).toEqual(['01:01:01后活动开启', 100, false, false])
  expect([box.pro_hp.lbl_name.text, box.lbl_playName.text]).toEqual(['苏映雪(45级)', '苏映雪'])
  // What only the winner gets comes first, with luck before all.
  const special = box.list_1.dataProvider.source.map((row: { special?: number }) => row.special)
  expect(special).toEqual([2, 1, undefined, undefined])
  setServerTime(st)
  await pass(2100)
  // 50 of 200 makes 25 percent, and of the 1800 seconds a few have gone by.
  expect(shown()).toEqual([expect.stringMatching(/^激战中，00:29:5\d后结束$/), 25, false, true])
  state = { hp: 0, maxHp: 200 }
  // The gate is asked on even seconds and the result drawn at the next tick, so three seconds are
  // enough for the fall to show.
  await pass(3000)
  expect(shown().slice(1)).toEqual([0, true, false])
  // An answer that does not come changes nothing.
  delete answers['m.e']
  await pass(3000)
  expect(shown().slice(1)).toEqual([0, true, false])
  put('group_war_close')
  expect(UI.hasUIComponent(box)).toBe(false)
})

test.each([
  ['from elsewhere', null, false, ['group_out_3'], 0],
  ['from the world, while a place is kept in the courtyard', true, false, ['group_out_3'], 0],
  ['from the courtyard', true, true, [], 1],
  ['before the gate already', false, true, [], 0],
])('the way leads before that gate: %s', async (_name, isIn, isSeen, way, switched) => {
  const scene = { fightType: () => FightType.group, groupId: 3, isIn: () => isIn, isOut: () => !isIn }
  const listeners: Disposable[] = []
  let switches = 0
  on('fight_switch_scene', () => switches++, null, listeners)
  if (isSeen) on('in_group_scene', () => true, null, listeners)
  setServerTime(st + 200)
  const box = await open()
  setSessionValue('in_fight', isIn === null ? null : scene)
  tapOn(box.btn_go)
  // Changing the level takes 500 ms before the switch and 300 ms after it, well within this time.
  await pass(2000)
  expect([jumps, switches, UI.hasUIComponent(box)]).toEqual([way, switched, false])
  setSessionValue('in_fight', null)
  dispose(listeners)
})

test('who has just fled from the gate waits; the reminder is switched off for the next war too', async () => {
  setServerTime(st + 200)
  // The wait ends at st + 215 and the clock stands at st + 200, which leaves the 15 seconds on the
  // button.
  put('map_cd_change', gate, st + 215)
  const box = await open()
  expect([box.btn_go.label, box.btn_go.enabled]).toEqual(['00:00:15', false])
  expect(box.reborn_check.selected).toBe(true)
  // The handler reads the box's selected value, so that is set before the change is announced.
  box.reborn_check.selected = false
  box.reborn_check.dispatch(Event.CHANGE)
  expect(isGroupEventRemind()).toBe(false)
  await pass(15_000)
  expect([box.btn_go.label, box.btn_go.enabled]).toEqual(['前往挑战', true])
})
