/*
 * Drives the real door view on a game stage through clicks and refreshes, with a hand-made fight
 * scene around it. Tips, requests, spoken lines, chosen targets and switches of level are written
 * to one list, and the tests compare that list. A test sets quest, boss and records first, then
 * opens a door with `enter`, acts, and collects with `seen`, which empties the list for the next
 * step.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { Group } from '../../../engine/ui/group'
import type { TestFinger } from '../../../engine/ui/testFinger'
import { cache } from '../../../framework/data/cache'
import { getSocket } from '../../../framework/net/socket'
import { on } from '../../../framework/runtime/events'
import { tooltip, tooltipTR } from '../../../framework/ui/tooltip'
import { UI } from '../../../framework/ui/ui'
import { getGameSetValue } from '../../core/player/gameSet'
import { screens } from '../../core/session/screens'
import { changePlayer, playAs } from '../../core/testing'
import { serverNow, setServerTime } from '../../core/time/serverClock'
import { FightHeadType, type FightRole } from '../../shared/fight'
import type { UserRecord } from '../../shared/userRecord'
import type { PlotLine } from '../../shared/world/rows'
import { MissionAniView } from '../../ui/details/missionAniView'
import { openGameStage } from '../../ui/testing'
import { missionRecords } from '../bosses/missionRecords'
import { WorldBossMapDelegate } from '../delegates/missionMapDelegate'
import { setLeaveLock } from '../router/leaveLocks'
import type { DoorScene } from './doorScene'
import { MissionEntranceView } from './missionEntranceView'

/** What came of it all, in order; tips by their keys. */
const events: string[] = []
// With `spy` the module keeps its exports but they can be given another body; here they record
// their first argument, so `tooltipTR` leaves its key and not a translated text.
vi.mock('../../../framework/ui/tooltip', { spy: true })
const tell = (text: string) => void events.push(text)
vi.mocked(tooltip).mockImplementation(tell)
vi.mocked(tooltipTR).mockImplementation(tell)

let finger: TestFinger
let layer: Group
// These listeners stay for the whole run and write to the same list, which puts events in order
// with tips and requests.
on('fight_switch_scene', () => events.push('switch'))
on('bajian_skin_done', () => events.push('skin done'))

screens.tooltip = (text) => void events.push(text)

const boss = { id: 9, cId: 137, type: FightHeadType.Boss, hp: 5 }
/**
 * Its `isBossDead` reads `isDead` from this variable, so a test can let the boss fall while a door
 * is already open.
 */
let scene: DoorScene & { isDead: boolean }

beforeAll(async () => {
  const tables = [
    'map',
    'mission',
    'mission_region',
    'monster',
    'main_task',
    'open_level',
    'skill',
    'shenbing',
  ]
  const { stage, ...rest } = await openGameStage(['main', 'base', 'mission', 'moster', 'maintask'], tables)
  finger = rest.finger
  layer = stage.root.addChild(new Group())
})

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(getSocket(), 'connected', 'get').mockReturnValue(true)
  vi.spyOn(getSocket(), 'request').mockImplementation(async (call) => {
    events.push((call as { route: string }).route)
    return {}
  })
  events.length = 0
  changePlayer()
  setServerTime(1_800_000_000)
  // Built anew for each test, because one of them adds fighters to `ms` and others kill the boss.
  scene = {
    isDead: false,
    _data: { ms: [boss as FightRole] },
    _plotDelegate: {
      // Leaves who speaks, the key of the first line and its priority, as in "137 main@gusu1 60".
      plot: ([line]: PlotLine[], priority) => events.push(`${line!.cId} ${line!.desc} ${priority}`),
    },
    grp_1: new Group(),
    getBossHeadList: () => [],
    getFighter: () => ({}),
    getNPCPos: () => ({ x: 10, y: 20 }),
    isBossDead: () => scene.isDead,
    selectTarget: async (id) => void events.push(`select ${id}`),
  }
})

afterEach(() => layer.removeChildren())

const cards = Object.fromEntries([1, 2, 3, 4, 5, 6].map((pos) => [pos, { pos, group: 0, num: 0, lv: 1 }]))

/**
 * The main quest is what varies; sex 1 matters for the palace, where the test of the women's way
 * overrides it.
 */
const quest = (id: number) =>
  ({ uId: 1, lv: 60, sex: 1, mainTask: { id, do: 0 }, cards, equip: {} }) as unknown as UserRecord

/**
 * The player is set before the view is initialised, and two frames pass so that the skin is in
 * place. The check stops a test early if it is not.
 */
function enter(cId: number, record = quest(60)): MissionEntranceView {
  playAs(record)
  const delegate = new WorldBossMapDelegate()
  delegate.cId = cId
  const view = new MissionEntranceView()
  view.init(delegate, scene)
  layer.addChild(view)
  finger.frames(2)
  expect(view.isSetSkin).toBe(true)
  return view
}

async function seen(): Promise<string[]> {
  // Ten empty awaits let pending promise steps finish. No frame passes meanwhile, so whatever
  // waits for the stage has not happened yet.
  for (let i = 0; i < 10; i++) await null
  return events.splice(0)
}

test('the door of the first map opens for a fallen boss or a later quest, else the boss takes offence', async () => {
  // With quest 5 and a living boss the door is shut: a tip, the boss's line, and the target given
  // up with -1. Either his death or quest 6 is enough to open it.
  const closed = enter(201, quest(5))
  await closed.enterClick()
  expect(await seen()).toEqual([expect.stringContaining('首领'), '137 main@gusu1 60', 'select -1'])
  scene.isDead = true
  await closed.enterClick()
  expect(await seen()).toEqual(['switch'])
  scene.isDead = false
  await enter(201, quest(6)).enterClick()
  expect(await seen()).toEqual(['switch'])
})

test('each chapter has its own way to keep people out', async () => {
  const refusals: Record<number, string[]> = {
    401: ['main@yanbing'],
    1201: ['main@yhgTip1'],
    1601: ['select -1'],
    1701: ['main@gf_tip1'],
    1801: ['main@jqgtip1'],
    2101: ['main@ljgTip1'],
  }
  // The boss lives and the quest is 12 throughout, and no list has a switch in it. Keys come back
  // as strings, hence `Number`; the mission stands in the comparison so that a failure names it.
  for (const [mission, expected] of Object.entries(refusals)) {
    await enter(Number(mission), quest(12)).enterClick()
    expect([mission, await seen()]).toEqual([mission, expected])
  }
})

test('a woman, a man in disguise and whoever beat the boss enter the palace', async () => {
  await enter(1201, { ...quest(30), sex: 2 }).enterClick()
  const disguised = on('getYHGIsDisguise', () => true)
  await enter(1201, quest(30)).enterClick()
  // The disguise ends before the third entry, so that there the fallen boss alone opens the door.
  disguised.dispose()
  scene.isDead = true
  await enter(1201, quest(30)).enterClick()
  expect(await seen()).toEqual(['switch', 'switch', 'switch'])
})

test('the rain of arrows is seen once by whoever passes it', async () => {
  scene.isDead = true
  const door = enter(501)
  // Not awaited, since the switch comes after the sight has been removed further down.
  void door.enterClick()
  expect(await seen()).toEqual([])
  const sight = UI.getUIComponent(MissionAniView)!
  UI.remove(sight)
  // The rest needs frames as well as time: each try moves the stage by five and looks again.
  await vi.waitFor(() => {
    finger.frames(5)
    expect(events).toEqual(['main@als_tip2', 'switch'])
  })
  events.length = 0
  // The setting remembers that the arrows were seen, so the second click switches at once, without
  // sight or tip.
  expect(getGameSetValue('main_als_feijian')).toBe(1)
  await door.enterClick()
  expect(await seen()).toEqual(['switch'])
})

test('whoever may not leave stays, and whoever chases is not asked', async () => {
  const door = enter(1601, quest(12))
  setLeaveLock(serverNow() + 5)
  await door.enterClick()
  // Other tips may appear, so only the absence of a switch is checked.
  expect(await seen()).not.toContain('switch')
  // The lock still has its seconds to run and the boss lives; with someone to chase, the switch
  // happens all the same.
  door.delegate.target = 7
  door.cmdSwitchScene()
  expect(await seen()).toEqual(['switch'])
})

test('shows the side of the door where the player stands, and for how long the other is closed', () => {
  // The wait belongs to 202, the level behind the door of 201, and so shows on the outer side as
  // 12 seconds. Seen from 202 the door leads to 201, for which no wait was set, and the text is
  // empty.
  const record = { id: 202, cd: serverNow() + 12, ms: [{ cId: 5023, hp: 1, maxHp: 500 }] }
  missionRecords(false)[202] = record as never
  const door = enter(201)
  const sides = () => [door.out_node!.visible, door.in_node!.visible]
  expect([...sides(), door.btn_enter.lbl_time.text]).toEqual([true, false, '(12秒)'])
  door.delegate.cId = 202
  door.refreshView()
  expect([...sides(), door.btn_enter.lbl_time.text]).toEqual([false, true, ''])
})

test('doors that open for a hunt count it', () => {
  // The count is kept under the number of the inner level: 1302 for the door of 1301.
  cache.set('Scene.condition', { l: { 1302: 2 } })
  const door = enter(1301)
  expect(door.btn_enter.lbl_time.text).toContain('2/5')
  expect(enter(1401).out_node!.visible).toBe(false)
  // This replaces the whole record; with one counted for 1402 a newly opened door of 1401 shows
  // itself.
  cache.set('Scene.condition', { l: { 1402: 1 } })
  expect(enter(1401).out_node!.visible).toBe(true)
})

test('a sword leaves its stone in its own quest only', async () => {
  // The boss is dead for both visits, so the quest makes the difference: 9 brings a single
  // message, 11 sends the request and opens the sight.
  scene.isDead = true
  const early = enter(302, quest(9))
  early.leftSwordClick()
  expect(await seen()).toEqual([expect.stringContaining('.')])
  const door = enter(302, quest(11))
  door.leftSwordClick()
  expect(await seen()).toEqual(['tk.e'])
  // The tip and the event that the skin is done follow after the sight is closed, not after the
  // request.
  UI.remove(UI.getUIComponent(MissionAniView)!)
  await vi.waitFor(() => {
    finger.frames(5)
    expect(events).toEqual(['main@armSkinBaJian', 'skin done'])
  })
})

test('the bather speaks when clothes are taken, not when she is first seen', async () => {
  const clothes = [1, 2].map((id) => ({ id, type: FightHeadType.SpecialMonster, hp: 1 }) as FightRole)
  scene._data.ms.push(...clothes)
  const door = enter(602)
  door.refreshView()
  expect(await seen()).toEqual([])
  // The scene holds this same object, so the change is visible to the next refresh. That one
  // brings the line, and the refresh after it, with nothing new taken, must stay silent.
  clothes[0]!.hp = 0
  door.refreshView()
  door.refreshView()
  expect(await seen()).toEqual(['137 main@xiaolongnvGuangLiuLiu 30'])
})
