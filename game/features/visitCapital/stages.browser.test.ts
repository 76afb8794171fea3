/*
 * Plays the stages of the palace in a browser against a stubbed delegate, a test clock and a cache
 * that stands for the server's word. Each test opens a panel with open, feeds it pushes or changes
 * of the visit, and then compares three records: requests sent (asked), tips shown (tips) and ways
 * taken (ways). These are shared by all tests and emptied before each, so an expected list holds
 * what happened since the test began.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { resources } from '../../../engine/resource/resourceManager'
import { cache } from '../../../framework/data/cache'
import { getLocale } from '../../../framework/data/locale'
import { put } from '../../../framework/runtime/events'
import { JSONParseClass } from '../../../framework/ui/skins/jsonParseClass'
import { UI } from '../../../framework/ui/ui'
import type { Fighter } from '../../battle/fighter'
import type { FightPanel } from '../../battle/panel/fightPanel'
import { readOwnDeath } from '../../battle/panel/ownDeath'
import { pass, playFights, testPlayer } from '../../battle/panel/testing'
import { testClock } from '../../core/testing'
import { GUARDS_TO_BEAT, PalaceStage, type PalaceVisit, RIDE } from '../../shared/events/palace'
import {
  type FightRole,
  FightRoleAction,
  type FightSnapshot,
  FightHeadType as Kind,
} from '../../shared/fight'
import { boxNames, tapOn } from '../../ui/featureTest'
import { boards } from './stage/boardDelegates'
import { stagePanels } from './stage/stagePanels'
import { VisitCapitalData } from './visit/visitCapitalData'
import { jumpto, leaveVisit } from './visit/ways'

const ways = { jumps: [] as number[], leaves: 0 }
// With spy the module keeps its real code, and only the two functions below are replaced; the
// other exports that the stages use, such as upkeep, still run.
vi.mock('./visit/ways', { spy: true })
vi.mocked(jumpto).mockImplementation(async (id: number) => void ways.jumps.push(id))
vi.mocked(leaveVisit).mockImplementation(() => ways.leaves++)

const { tips } = playFights(
  () => ({ lv: 60, sex: 1, mainTask: { id: 60, do: 0 }, pvpSets: {} as any, nextDayTime: 9e9 }),
  ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'],
)

/**
 * The test clock's starting second; expiry, timers and time spots below are counted from it.
 */
const START = 3000
const asked: number[] = []
let answer: (id: number) => any

beforeAll(async () => {
  await getLocale().init('visitCapital')
  await Promise.all(
    ['visit_capital_json', 'visit_capital_buff_json', 'count_json'].map((name) => resources.load(name)),
  )
  JSONParseClass.setData(await resources.load('theme_visitCapital_json'))
})
beforeEach(() => {
  testClock.set(START)
  VisitCapitalData.Instance.curLv = 50
  visit({})
  // Setting the length empties the arrays in place, so the stubs go on writing to the same ones
  // the tests read.
  asked.length = ways.jumps.length = ways.leaves = 0
  answer = () => ({})
  boards.palace.selectTarget = async (id) => {
    asked.push(id)
    return answer(id)
  }
  boards.palace.leave = async () => ({})
})

/**
 * Replaces the whole visit, so fields from an earlier call don't linger; tell, in contrast,
 * changes single fields of what is cached and so wakes the listeners of an open panel.
 */
const visit = (fields: Partial<PalaceVisit>) =>
  cache.set('Palace.getInfo', {
    expire: START + 600,
    progress: 0,
    name: '小李子',
    boxKey: 0,
    gemNums: 0,
    ...fields,
  })
/** What the server tells of the visit. */
const tell = (fields: Partial<PalaceVisit>) =>
  cache.update({
    'Palace.getInfo': Object.fromEntries(Object.entries(fields).map(([key, value]) => [`@s.${key}`, value])),
  })

function open<Panel extends FightPanel = any>(
  stage: PalaceStage,
  more: Partial<FightSnapshot> = {},
  status = 0,
): Panel {
  // Makes the ids expected below: the cart is stage 1 and gets 10_000_101, so going on from it
  // asks for 10_000_102.
  boards.palace.cId = 10_000_100 + stage
  const own = testPlayer(5, { hp: 100, status })
  // The own player, id 5, comes first, and ps stands last in the literal so that the spread of
  // more can't push him out.
  const scene = { ms: [], ...more, ps: [own, ...(more.ps ?? [])] }
  const panel = new stagePanels[stage](boards.palace.fightType(), scene, boards.palace)
  UI.showPanel(panel)
  pass(200)
  return panel as Panel
}

const rider = (id: number, status: number): FightRole => testPlayer(id, { status })
const scene = () => boards.palace.sceneId()

test('free seats can be taken, but not from within, nor out of breath', async () => {
  const panel = open(PalaceStage.cart, { timer: START + 10, ps: [rider(7, 1), rider(8, 3), rider(9, 6)] })
  // A free seat is shown as a fighter with a maxHp of 1, which tells it from the riders.
  const seats = () => panel.playerShowList().filter(({ maxHp }: Fighter) => maxHp === 1)
  // Riders hold 1, 3 and 6, which leaves 2, 4 and 5. The ids count the free seats, while the
  // status names the seat itself.
  expect(seats().map(({ id, status }: Fighter) => [id, status])).toEqual([
    ['djrz_0', 2],
    ['djrz_1', 4],
    ['djrz_2', 5],
  ])
  const take = () => panel.selectTarget('djrz_1', scene(), seats()[1])
  const sit = (status: number, timeSpot = 0) =>
    put('fight_push_user', {
      sceneId: scene(),
      action: FightRoleAction.change,
      role: { id: 5, status, timeSpot },
    })
  await take()
  await take()
  // A seat is asked for by its negated number, so the second free one, status 4, is sent as -4.
  expect(asked).toEqual([-4, -4])
  sit(4)
  await take()
  // A touch of the own head asks for no fight with oneself.
  await panel.selectTarget(5, scene(), panel._meInfo)
  // Out of the cart again, but with a time spot nine seconds ahead of the clock, so the next try
  // sends no request either.
  sit(0, START + 9)
  await take()
  expect([asked.length, tips.length]).toEqual([2, 2])
})

test('who sits in the cart goes along when it leaves, also when he hears of it late', () => {
  open(PalaceStage.cart, { timer: START + 10 })
  const leave = () => put('fight_data_property_change', { sceneId: scene(), timer: START + 10 + RIDE })
  // The player has status 0 here and sits nowhere, so the departure must not take him along.
  leave()
  expect(ways.jumps).toEqual([])
  UI.remove('FightPanel')
  const panel = open(PalaceStage.cart, { timer: START + 10 }, 2)
  leave()
  expect(ways.jumps).toEqual([10_000_102])
  // Now the visit itself is one past the cart's id. Drawing the view anew has to notice this
  // without another push, which makes the second jump.
  visit({ progress: 10_000_102 })
  panel.initView()
  expect(ways.jumps.length).toBe(2)
})

test('the street opens for who has beaten enough guards', () => {
  visit({ killMs: GUARDS_TO_BEAT - 1 })
  const panel = open(PalaceStage.guards)
  tapOn(panel.btn_goto)
  expect([tips.length, ways.jumps]).toEqual([1, []])
  // Exactly enough opens the street but brings no tip; the tip for a surplus comes only with one
  // guard more.
  tell({ killMs: GUARDS_TO_BEAT })
  tapOn(panel.btn_goto)
  expect([tips.length, ways.jumps]).toEqual([1, [10_000_103]])
  tell({ killMs: GUARDS_TO_BEAT + 1 })
  expect(tips.length).toBe(2)
})

test('the gate opens for a key in eight seconds, and a fight ends that', async () => {
  const guard = { id: 1, cId: 5021, type: Kind.Monster, hp: 50, maxHp: 50 }
  const panel = open(PalaceStage.gate, { ms: [guard] })
  tapOn(panel.btn_goto)
  expect([asked, tips.length]).toEqual([[], 1])
  tell({ boxKey: 1 })
  tapOn(panel.btn_goto)
  // Lets the awaited answer arrive, for only then do the opening's timers exist and the next tap
  // meets a gate that is already being opened.
  await vi.advanceTimersByTimeAsync(10)
  tapOn(panel.btn_goto)
  await panel.selectTarget(1, scene(), guard)
  // Open the gate (-1), leave it (-2), then fight guard 1. The tap made during the opening sent
  // nothing.
  expect([asked, panel.pto_time.visible]).toEqual([[-1, -2, 1], false])
  // Longer than the whole opening, to show that the timers stopped by the fight never fire.
  pass(9000)
  expect(ways.jumps).toEqual([])
  tapOn(panel.btn_goto)
  await vi.advanceTimersByTimeAsync(10)
  pass(8200)
  expect([asked.at(-1), ways.jumps]).toEqual([-1, [10_000_105]])
})

test('a box is open only when the server says so, and then also for who has lost the answer', async () => {
  visit({ boxKey: 1 })
  const panel = open(PalaceStage.treasure)
  // The third box is tapped, yet the request is -5, because the item announces the same number
  // whichever box it is.
  const box = panel.list_box.children[2]
  boards.palace.openBox = async (id) => {
    asked.push(id)
    // Not a proper reply, so the panel may not take the box for opened on its own account.
    return 'unknown'
  }
  for (const isLost of [false, true]) {
    tapOn(box)
    pass(3200)
    // The first round keeps the key and the box shuts again; in the second the key is gone from
    // the visit, which alone brings the button out and hides the boxes.
    if (isLost) tell({ boxKey: 0 })
    await vi.advanceTimersByTimeAsync(10)
    expect([panel.btn_goto.visible, panel.list_box.visible, box.pto_time.value]).toEqual([isLost, !isLost, 0])
  }
  expect(asked).toEqual([-5, -5])
  // With the box open, a clicked back leaves the visit itself and not just the panel.
  panel.onBack(true)
  expect(ways.leaves).toBe(1)
})

test('whoever falls there gets up again: the box speaks of no way out', async () => {
  const panel = open(PalaceStage.captain)
  panel._meInfo.hp = 0
  readOwnDeath(panel, true)
  await vi.advanceTimersByTimeAsync(10)
  const box = UI.getUIComponentAll<any>(4).at(-1)
  expect([box.btn_back.label, box.lbl_losetip.text]).toEqual([
    expect.stringMatching(/^关闭/),
    expect.stringMatching(/关闭弹窗\*$/),
  ])
  UI.clearBox()
})

test('only the end of the visit leads out of a stage; a share of nothing does not', async () => {
  const panel = open(PalaceStage.captain)
  // A push without stages reports a single fight and not the visit, so the panel must still be
  // entered afterwards.
  put('fight_push_over', { sceneId: scene(), id: 1 })
  await vi.advanceTimersByTimeAsync(1500)
  expect(panel.isEnter).toBe(true)
  UI.clearBox()
  // The stages field marks the end of the whole visit; 3 and 1 reappear as 3/5 and 1/1 in the box.
  put('fight_push_over', { sceneId: scene(), id: 5, stages: 3, gemNums: 1, exp: 0, expire: START + 600 })
  await vi.advanceTimersByTimeAsync(100)
  pass(100)
  expect(boxNames()).toEqual(['VisitCapitalSettleBox'])
  const box = UI.getUIComponentAll<any>(4).at(-1)
  expect([2, 3].map((at) => box[`lbl_jiesuan_${at}`].text)).toEqual(['3/5', '1/1'])
  // Its dark ground, by whose name every view is closed.
  expect(box.rect.stage).toBeTruthy()
})
