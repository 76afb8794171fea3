/*
 * Gives fight tests a real stage with resources, texts and skins, and a place that stands in for
 * the server. playFights registers the hooks: the stage is built once, while player, clock and
 * tips are reset before each test and the panel is removed after it. openFight shows a panel on a
 * TestPlace, which notes each request and answers as the test has set it. pass moves faked time on
 * together with the frames.
 */
import { afterAll, afterEach, beforeAll, beforeEach, vi } from 'vitest'
import { newTestStage } from '../../../engine/display/testStage'
import { resources } from '../../../engine/resource/resourceManager'
import '../../../engine/resource/pictureTypes'
import { runFrame } from '../../../engine/time/frame'
import { TestFinger } from '../../../engine/ui/testFinger'
import '../../../framework/ombrel'
import { getLocale } from '../../../framework/data/locale'
import { getSocket } from '../../../framework/net/socket'
import { JSONParseClass } from '../../../framework/ui/skins/jsonParseClass'
import { UI } from '../../../framework/ui/ui'
import { installCore } from '../../core/installCore'
import { screens } from '../../core/session/screens'
import { changePlayer, playAs, testClock } from '../../core/testing'
import { setServerTime } from '../../core/time/serverClock'
import { FightHeadType, type FightRole, type FightSnapshot, FightType } from '../../shared/fight'
import type { UserRecord } from '../../shared/userRecord'
import { installUi } from '../../ui/installUi'
import { ask } from '../../ui/views/confirms'
import '../../ui/fillPorts'
import '../../ui/registerViews'
import '../../ui/widgets/registerWidgets'
import { FightDelegate } from '../../world/delegates/fightDelegate'
import { FightPanel } from './fightPanel'

const tables = [
  'level_json',
  'open_level_json',
  'kill_title_json',
  'group_position_json',
  'param_json',
  'item_json',
  'mission_json',
  'mission_region_json',
  'map_json',
  'monster_json',
  'npc_json',
  'main_task_json',
  'faction_zf_json',
  'faction_zf_lv_json',
  'fashion_json',
  'mission_buff_json',
]

/** The stage, texts and skins that fights without a server need. */
export async function startFights(): Promise<TestFinger> {
  const stage = await newTestStage()
  UI.setRoot(stage.root)
  for (const folder of ['/resource/', '/resource/locate/zh_cn/'])
    await resources.loadConfig(`${folder}default.res.json`, folder)
  // Needs the resource configs loaded above.
  await Promise.all(
    ['main', 'maintask', 'ui', 'item', 'base', 'mission', 'moster', 'npc', 'booty'].map((name) =>
      getLocale().init(name),
    ),
  )
  JSONParseClass.setData(await resources.loadUrl('/resource/default.thm.json'))
  // Promise.all keeps the order of the names, so the first result is the theme; the tables merely
  // have to be loaded.
  const [skins] = await Promise.all(['theme_json', ...tables].map((name) => resources.load(name)))
  JSONParseClass.setData(skins)
  screens.isOpen = UI.hasUIComponent
  screens.tooltip = () => {}
  screens.confirm = ask
  installCore()
  installUi()
  return new TestFinger(stage)
}

/** Each test of the file begins as this player, in second 1000, before an empty stage; what he is told is kept. */
export function playFights(
  record: () => Partial<UserRecord>,
  toFake: ('setTimeout' | 'clearTimeout' | 'setInterval' | 'clearInterval')[] = [],
): { finger: TestFinger; tips: string[] } {
  // The finger is null until beforeAll has run, so callers must read it from the returned object
  // inside a test. The tips array stays the same one and may be taken out at once.
  const game = { finger: null! as TestFinger, tips: [] as string[] }
  beforeAll(async () => {
    game.finger = await startFights()
    // Replaces the silent tooltip of startFights; successes land in the same list.
    screens.tooltip = screens.tellSuccess = (text) => game.tips.push(text)
  })
  beforeEach(() => {
    vi.spyOn(console, 'log').mockImplementation(() => {})
    vi.spyOn(getSocket(), 'connected', 'get').mockReturnValue(true)
    // Tests that call pass must name their timers here, since it advances the faked ones.
    if (toFake.length) vi.useFakeTimers({ toFake })
    changePlayer()
    // The record is built anew for each test, and its fields win over the defaults before it.
    playAs({ uId: 5, uNa: '沈', guildId: 7, ...record() })
    setServerTime(1000)
    // Emptied in place, because the tests hold on to this very array.
    game.tips.length = 0
  })
  afterEach(() => {
    UI.remove('FightPanel')
    vi.useRealTimers()
  })
  afterAll(() => game.finger.dispose())
  return game
}

/** Time that the test has faked goes on, frame by frame. */
export function pass(ms: number): void {
  // Goes in whole steps of 20, so pass(50) takes three and moves 60. The clock moves first, then
  // the timers, then the frame, so each timer already sees the new time.
  for (; ms > 0; ms -= 20) {
    testClock.ms += 20
    vi.advanceTimersByTime(20)
    runFrame(false)
  }
}

/** A place that answers as the test wants, and notes what it was asked. */
export class TestPlace extends FightDelegate {
  readonly asked: string[] = []
  /** Who is there, as the server knows them: they stay between two entries. */
  there = snapshot()
  /** What the next entries find; a promise keeps them waiting. */
  entry: () => Promise<FightSnapshot | null> | FightSnapshot | null = () => structuredClone(this.there)
  /**
   * The empty object counts as a grant; a test may return something else or a rejected promise.
   */
  answer: (request: string) => any = () => ({})

  /**
   * With cId 201 the scene is main_201, which tests name in their events.
   */
  constructor(readonly type = FightType.worldboss) {
    super()
    this.cId = 201
  }

  /** One of them. */
  role(id: number): FightRole {
    // Hands out the stored object itself, so a change to it shows in the next entry.
    return [...this.there.ps, ...this.there.ms].find((role) => role.id === id)!
  }

  private async ask(request: string): Promise<any> {
    // Noted before the answer is worked out, so requests that fail are listed as well.
    this.asked.push(request)
    return this.answer(request)
  }

  override async reconnect(): Promise<FightSnapshot | null> {
    this.asked.push(`enter ${this.cId}`)
    return this.entry()
  }

  override leave = () => this.ask(`leave ${this.cId}`)
  override selectTarget = (id: number) => this.ask(`select ${id}`)
  override fightSet = (set: string, value: unknown) => this.ask(`${set} ${value}`)
  override fightType = () => this.type
  override sceneId = () => `main_${this.cId}`
  override name = () => `地图${this.cId}`
  override showPlace = () => true
  override playerFightScene = () => true
}

/** One monster, and the player with this number. */
export function snapshot(uId = 5): FightSnapshot {
  return {
    ps: [{ id: uId, uId, type: FightHeadType.Player, hp: 100, maxHp: 100, lv: 3 }],
    ms: [{ id: 1, cId: 5021, type: FightHeadType.Monster, hp: 50, maxHp: 50 }],
  }
}

export function openFight(place = new TestPlace(), scene = snapshot()): FightPanel {
  // The place keeps a copy, since the panel works on the scene itself and its changes must not
  // reach what the server knows.
  place.there = structuredClone(scene)
  return FightPanel.show(place.type, scene, place) as FightPanel
}

export const testPlayer = (id: number, fields: Partial<FightRole> = {}): FightRole => ({
  id,
  uId: id,
  type: FightHeadType.Player,
  hp: 50,
  maxHp: 100,
  name: `侠${id}`,
  fp: id,
  ...fields,
})

/** With more fighters than the one monster. */
export function openFightWith(fighters: FightRole[], place = new TestPlace()): FightPanel {
  const scene = snapshot()
  // Whoever is not a player goes to ms, so carts and seats stand there beside the monsters.
  for (const role of fighters) (role.type === FightHeadType.Player ? scene.ps : scene.ms).push(role)
  return openFight(place, scene)
}
