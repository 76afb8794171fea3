/*
 * Pushes made-up blows into an open fight panel and checks when the records, the heads and the
 * `fighter_die` event follow. Each test gets a fresh panel with the same four fighters from
 * `open`. `blow` and `push` build and send the logs, `pass` moves time on, and `hpOf` sets a
 * fighter's record beside his head. The tests rely on that gap: records change with the push,
 * heads only when the blow lands.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import type { TestFinger } from '../../../engine/ui/testFinger'
import { Movie } from '../../../framework/movie/movie'
import { getSocket } from '../../../framework/net/socket'
import { on, put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { fightClock } from '../../core/fight/fightClock'
import { setSessionValue } from '../../core/session/sessionValues'
import { changePlayer, playAs, testClock } from '../../core/testing'
import { type FightLog, type FightLogPush, FightType, FightHeadType as Kind } from '../../shared/fight'
import { DamageNumber } from '../effects/damageNumber'
import type { FightPanel } from './fightPanel'
import { openFight, pass, snapshot, startFights, TestPlace } from './testing'

let finger: TestFinger
let panel: FightPanel
let heard: string[] = []
const [ME, MONSTER, BOSS, OTHER] = [5, 1, 2, 9]

beforeAll(async () => {
  finger = await startFights()
  // Registered once for all tests; it reads the variable `heard` anew each time, so the empty list
  // given before each test is the one it fills.
  on('fighter_die', (head, _log, by) => heard.push(`${head.id} falls to ${by}`))
})
beforeEach(() => {
  // Only these four are faked, and before the panel is opened, so that the timers it starts can be
  // moved on by the tests.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] })
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(getSocket(), 'connected', 'get').mockReturnValue(true)
  changePlayer()
  testClock.set(5000)
  // Puts the entry at 0, so that blows count as dealt after it; one test below moves it later.
  setSessionValue('FightPanel_initTime', 0)
  // A boss hides from players whose main quest has not led to him yet.
  const mainTask = { id: 9999, do: 0 }
  playAs({ uId: ME, sId: 26, lv: 30, mlv: 30, group: 2, mainTask, pvpSets: { atkRange: 0, auto: 0 } as any })
  heard = []
  panel = open()
  pass(20)
})
afterEach(() => {
  // The panel goes while timers are still faked, since the ones it has to clear are fake as well.
  UI.remove('FightPanel')
  vi.useRealTimers()
  vi.restoreAllMocks()
})
afterAll(() => finger.dispose())

function open(place = new TestPlace()): FightPanel {
  const scene = snapshot(ME)
  scene.ms.push({ id: BOSS, cId: 5011, type: Kind.Boss, hp: 500, maxHp: 500 })
  scene.ps.push({ id: OTHER, uId: OTHER, type: Kind.Player, hp: 100, maxHp: 100, group: 1, pos: 3 })
  return openFight(place, scene)
}

/**
 * `hp` is what the target has left, not what it loses; `ht` stays 10 unless `more` says otherwise,
 * whatever the difference in hp.
 */
const blow = (fId: number, tId: number, hp: number, more: Partial<FightLog> = {}): FightLog => ({
  t: 1,
  fId,
  tId,
  hp,
  ht: 10,
  ...more,
})
/**
 * With `ua` at 1 `underAttack` leaves the list of attackers alone; a test that wants attackers has
 * to override it.
 */
const push = (logs: FightLog[], more: Partial<FightLogPush> = {}) =>
  put('fight_push_fight', { sceneId: 'main_201', ua: 1, logs, ...more })
/**
 * Record first, head second: [40, 50] is a blow that is booked but has not landed.
 */
const hpOf = (id: number) => [panel.getFighterInfo(id)?.hp, panel.getFighter(id)?.hp]

test('records know of a blow at once, heads half a second later, however far it flies', () => {
  const shown = vi.spyOn(DamageNumber, 'show')
  push([blow(ME, MONSTER, 40), blow(OTHER, BOSS, 480)])
  // The boss was struck last, but by somebody else; only the player's own blows move `_myTarget`.
  expect([hpOf(MONSTER), hpOf(BOSS), panel._myTarget]).toEqual([[40, 50], [480, 500], MONSTER])
  pass(440)
  expect([hpOf(MONSTER), hpOf(BOSS)]).toEqual([
    [40, 50],
    [480, 500],
  ])
  // Makes 580 ms in all, so both blows must land between 440 and 580.
  pass(140)
  expect([hpOf(MONSTER), hpOf(BOSS)]).toEqual([
    [40, 40],
    [480, 480],
  ])
  expect(shown).toHaveBeenCalledTimes(2)
  expect([panel._bullets, heard]).toEqual([[], []])
})

test('a blow that kills is told once it has landed, also behind a menu, where no number shows', () => {
  const shown = vi.spyOn(DamageNumber, 'show')
  panel.visible = false
  push([blow(ME, MONSTER, 0)])
  expect(heard).toEqual([])
  pass(600)
  expect([heard, panel.getFighter(MONSTER)]).toEqual([[`${MONSTER} falls to ${ME}`], null])
  expect(shown).not.toHaveBeenCalled()
})

test('the hits of a double blow follow each other, and it kills once', () => {
  const muiltHt = [
    { ht: 20, hp: 30 },
    { ht: 30, hp: 0 },
  ]
  // The outer hp of 0 is the end result, which the record takes at once; the head goes from 50 to
  // 30 with the first hit and to 0 with the second.
  push([blow(ME, MONSTER, 0, { muiltHt })])
  pass(540)
  expect([panel.getFighter(MONSTER)!.hp, heard]).toEqual([30, []])
  pass(120)
  expect([panel.getFighter(MONSTER)!.hp, heard.length]).toEqual([0, 1])
})

test('a head that belongs to somebody else when the blow lands is spared', () => {
  push([blow(ME, MONSTER, 10)])
  pass(200)
  const head = panel.getFighter(MONSTER)!
  // The blow is still in the air at 200 ms when the head is given to fighter 77.
  head.setUserInfo({ id: 77, hp: 90, maxHp: 90 })
  pass(500)
  expect([head.id, head.hp]).toEqual([77, 90])
})

test('what was dealt before a new entry, or in another scene, changes no head', () => {
  // The scene does not match, so `oneFight` returns before booking and even the record stays at
  // 50.
  push([blow(ME, MONSTER, 10)], { sceneId: 'main_999' })
  expect(hpOf(MONSTER)).toEqual([50, 50])
  push([blow(ME, MONSTER, 10)])
  // The blow was stamped a mere 0.001 after its push, so an entry one later than now makes it an
  // old one.
  setSessionValue('FightPanel_initTime', fightClock() + 1)
  pass(700)
  expect(panel.getFighter(MONSTER)!.hp).toBe(50)
})

test('a great blow strikes all at once, and whoever has no head is taken off the lists', () => {
  panel._data.ms.push({ id: 30, cId: 5021, type: Kind.Monster, hp: 5, maxHp: 50 })
  panel.resetTickCache()
  push([{ t: 2, fId: BOSS, logs: [blow(BOSS, OTHER, 60), blow(BOSS, ME, 70), blow(BOSS, 30, 0)] }])
  pass(20)
  pass(600)
  expect([panel.getFighter(OTHER)!.hp, panel.my!.hp]).toEqual([60, 70])
})

test('a healing lands after half a second and makes nobody a target', () => {
  // Wounds him first, so that the healing to 80 can be told from the hp he began with.
  push([blow(ME, OTHER, 50)])
  pass(600)
  push([{ t: 4, fId: OTHER, tId: OTHER, addHp: 30, hp: 80 }])
  expect([panel.getFighterInfo(OTHER)!.hp, panel.getFighterInfo(OTHER)!.target]).toEqual([80, undefined])
  pass(540)
  expect(panel.getFighter(OTHER)!.hp).toBe(80)
})

test('whoever is gone before his last blow is told is not aimed at any more', () => {
  push([blow(ME, MONSTER, 40)])
  panel.userChange({ sceneId: panel._delegate.sceneId(), action: 2, role: { id: MONSTER } })
  // He is no longer on record, so `bookBlow` sets the target to 0 instead of his id.
  push([blow(ME, MONSTER, 0)])
  expect(panel._myTarget).toBe(0)
})

test('after the fall of a boss levels wait for the result, or for a moment when none comes', () => {
  const over = vi.spyOn(panel, 'noPushOver')
  push([blow(ME, BOSS, 0)])
  expect(panel._holdsEffects).toBe(true)
  pass(120)
  expect([panel._holdsEffects, over.mock.calls.length]).toEqual([false, 1])
  // The same boss still lies there with the next push.
  push([blow(OTHER, MONSTER, 40)])
  expect(panel._holdsEffects).toBe(false)
})

test('whoever fells the player is remembered, and his own skills end', () => {
  // Given a running time first, so that the 0 found afterwards must come from the fall.
  panel.setSkillProperty(panel._meInfo, 1, 'ts', 6000)
  panel.juexueStart('atk', 5010)
  push([blow(OTHER, ME, 0)], { ua: undefined, atkIds: `${OTHER}` })
  expect([panel._killer?.uId, panel._meInfo?.skill?.[1]?.ts, panel._envMovie]).toEqual([OTHER, 0, null])
  // The clock was set to 5000, and the player may rise 10 seconds after his fall.
  expect(panel._data.rebornTime).toBe(5010)
  expect(panel._atkTip).not.toBeNull()
  pass(1200)
  expect(panel._atkTip).toBeNull()
})

test('nothing of a blow is left when the scene closes in its middle', () => {
  push([blow(ME, MONSTER, 0), blow(OTHER, BOSS, 0)])
  // At 200 ms both blows are still under way, and the 1500 ms after the closing would be ample for
  // them to land.
  pass(200)
  UI.remove(panel)
  pass(1500)
  expect([heard, panel._bullets, panel._holdsEffects]).toEqual([[], [], false])
})

test('recorded blows follow each other', () => {
  class Recording extends TestPlace {
    override isReplay = () => true
    override sceneId = () => ''
  }
  UI.remove(panel)
  panel = open(new Recording(FightType.arena))
  const starts: number[] = []
  // Replaces the playing of a blow, so that only the delay handed to each one is collected.
  vi.spyOn(panel, 'actAttackItem').mockImplementation((_log, delay) => void starts.push(delay))
  panel.oneFight({ logs: [blow(ME, MONSTER, 40), blow(MONSTER, ME, 90), blow(ME, MONSTER, 30)] })
  expect(starts).toEqual([0, 100, 200])
  UI.remove(panel)
})

test.each([1, 2, 3, 4, 5, 6])(
  'the great blow of sect %i lands in time, and leaves nothing behind',
  (group) => {
    // They end after a second.
    vi.spyOn(Movie, 'fakeDB').mockReturnValue(true)
    const own = panel.my!.getUserInfo!
    panel.my!.setUserInfo({ ...own, group })
    const shown = () => panel.grp_bottom!.numChildren + panel.container!.numChildren
    // Counted after the sect is changed and before the blow, so the same number at the end means
    // that every added effect has gone.
    const before = shown()
    push([blow(ME, MONSTER, 0, { cardSkLv: 4 })])
    pass(300)
    expect(panel.getFighter(MONSTER)!.hp).toBe(50)
    pass(900)
    expect([panel.getFighter(MONSTER)!.hp, heard.length, panel._bullets.length]).toEqual([0, 1, 0])
    pass(2500)
    expect(shown()).toBe(before)
  },
)
