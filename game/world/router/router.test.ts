/*
 * Plays whole jumps against a pretended server and pretended panels and compares what happens, in
 * order, with a list. Requests, messages, stories and scenes all write a line into seen; go
 * empties it, starts a jump, lets one second of false time pass and returns a copy. Tests steer
 * the server through answers, the closing of scenes through closing and the chapters already
 * visited through known. These are shared by the whole file, so beforeEach sets them up again, and
 * time moves only when a test advances it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { setClock } from '../../../engine/time/clock'
import { cache } from '../../../framework/data/cache'
import { getSocket } from '../../../framework/net/socket'
import { on, put } from '../../../framework/runtime/events'
import { PropModel } from '../../core/items/propModel'
import { openerPorts } from '../../core/openers/openerPorts'
import { screens } from '../../core/session/screens'
import { getSessionValue, resetSessionValues, setSessionValue } from '../../core/session/sessionValues'
import { playAs, setTable, useTexts } from '../../core/testing'
import { setServerTime } from '../../core/time/serverClock'
import mainTask from '../../resource/config/main_task'
import maps from '../../resource/config/map'
import missions from '../../resource/config/mission'
import regions from '../../resource/config/mission_region'
import { FightType } from '../../shared/fight'
import { cityDelegate } from '../delegates/cityDelegate'
import { FightDelegate } from '../delegates/fightDelegate'
import { sharedMissionDelegate } from '../delegates/missionMapDelegate'
import { standingIn } from '../delegates/standingIn'
import { chaseTarget } from './chaseTarget'
import { jumpTo } from './jumpTo'
import { isLeaveLocked, setLeaveLock } from './leaveLocks'
import { leaveSceneThen, withoutServer } from './leaveScene'

vi.mock('../../../engine/net/engineWebSocket', () => ({}))
vi.mock('../../../engine/net/httpRequest', () => ({}))
// The factory is moved above the imports, but seen is read only when clearBox is called, and by
// then it exists.
vi.mock('../../../framework/ui/ui', () => ({ UI: { clearBox: () => seen.push('no boxes') } }))
/**
 * This one has to be hoisted: the factory below reads ask itself as soon as it runs, not in a
 * later call.
 */
const ask = vi.hoisted(() => vi.fn(async () => 'yes'))
vi.mock('../../ui/views/killConfirmBox', () => ({ KillConfirmBox: { ask } }))
vi.mock('../../ui/views/touchLock', () => ({ lockTouchFor: () => {} }))
vi.mock('../firstView/firstViewMarks', () => ({ hasShown: (group: number) => known.has(group) }))
vi.mock('../firstView/firstViewMissionEntrance', () => ({
  FirstViewMissionEntrance: {
    hasShow: (group: number) => known.has(group),
    setShown: (group: number) => known.add(group),
    show: async ({ groupId }: { groupId: number }) => seen.push(`view ${groupId}`),
  },
}))

setTable('main_task', mainTask)
setTable('map', maps)
setTable('mission', missions)
setTable('mission_region', regions)

/**
 * Server seconds at the start of each test; the limits in the tests are counted from here.
 */
const now = 1_800_000_000
const known = new Set<number>()
/** What the player sees and what the server is told, in order. */
const seen: string[] = []
let answers: Record<string, unknown>
/** How long a scene takes to close; nothing: it never does. */
let closing: number | undefined
/**
 * Name of the scene whose panel is open, empty for none. The delegate in the session may be set
 * all the same, as after none1.
 */
let open = ''

function show(delegate: FightDelegate, name: string): void {
  seen.push(`in ${name}`)
  open = name
  setSessionValue('in_fight', delegate)
}

/**
 * The session is cleared before the event, because whoever waits for it goes on at once and must
 * find the player standing nowhere.
 */
function leave(): void {
  seen.push('out')
  open = ''
  setSessionValue('in_fight', null)
  put('leave_fight_scene')
}

// With closing at 10 a scene is gone 10 ms after it is told to close, well within the second that
// go waits.
on('fight_force_leave', () => closing !== undefined && setTimeout(leave, closing))
on('leave_fight', () => seen.push('failed'))
// Answers the pull by which the router tells a city in view from one that only the server knows
// of.
on('in_city', () => open === 'city')

class CityPanel {
  static async enter(done?: () => void): Promise<void> {
    await cityDelegate.reconnect()
    show(cityDelegate, 'city')
    done?.()
  }
}

/**
 * Other names find no bundle, as in a build without those scenes.
 */
const bundles: Record<string, object> = {
  'scenes/chapters': {
    showMainFightPanel: (group: number, _: object, delegate: FightDelegate) =>
      show(delegate, `${group}: ${delegate.cId}`),
  },
  'scenes/city': { CityPanel },
}

/**
 * Runs the timers that fall due and the promises between them. One second is also short enough to
 * stay within the five seconds of the jump guard.
 */
const settled = () => vi.advanceTimersByTimeAsync(1000)
async function go(key: string, ...more: [(() => void)?, number?, boolean?, (1 | 2)?]): Promise<string[]> {
  seen.length = 0
  // Not awaited: some of these jumps never settle, and the test would hang with them.
  jumpTo(key, ...more)
  await settled()
  return [...seen]
}

beforeEach(() => {
  vi.useFakeTimers()
  // The engine's clock follows the false Date, so server time advances together with the timers.
  setClock(() => Date.now())
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(getSocket(), 'connected', 'get').mockReturnValue(true)
  vi.spyOn(getSocket(), 'request').mockImplementation(async (call) => {
    const { route, p } = call as { route: string; p: object }
    // Route and values in one line: cId 201, fUid 7 and btype 1 become 'm.a 201 7 1'.
    seen.push(`${route} ${Object.values(p).join(' ')}`)
    const answer = answers[route]
    // An Error among the answers is thrown, a promise is waited for, and undefined stands for a
    // refusal.
    if (answer instanceof Error) throw answer
    return answer as any
  })
  openerPorts.findBundle = (name) => (bundles[name] ? async () => bundles[name] : undefined)
  screens.tooltip = screens.tellSuccess = (text) => void seen.push(text)
  useTexts()
  setServerTime(now)
  answers = { 'm.a': { ps: [], ms: [] }, 'm.b': {}, 'm.by': {} }
  closing = 10
  open = ''
  // No story plays unless a test takes a chapter out again.
  for (const { groupId } of Object.values(missions)) known.add(groupId)
  playAs({ uId: 5, mainTask: { id: 99, do: 0 }, lv: 200, group: 0 })
})

afterEach(() => {
  put('dispose_game')
  resetSessionValues()
  cache.reset()
  seen.length = 0
})

test('a map is entered: its story first, then the scene; the second time without the story', async () => {
  // Makes chapter 2 new to the player, so its story comes before the question to the server.
  known.delete(2)
  const done = vi.fn()
  expect(await go('main_201', done)).toEqual(['view 2', 'm.a 201', 'no boxes', 'in 2: 201'])
  expect(done).toHaveBeenCalledOnce()
  expect(standingIn()).toBe(sharedMissionDelegate)
  expect(await go('main_301')).toEqual(['out', 'm.a 301', 'no boxes', 'in 3: 301'])
  expect(await go('main_201')).toEqual(['out', 'm.a 201', 'no boxes', 'in 2: 201'])
})

test('from everywhere to everywhere the player stands in one place at a time', async () => {
  const places = ['main_201', 'main_202', 'main_501', 'city']
  for (const from of places)
    for (const to of places) {
      // Each of the 16 pairs starts from the city without a panel, whatever the pair before left
      // behind.
      await go('none1')
      await go(from)
      const way = await go(to)
      // At most one, not exactly one: from main_201 to main_202 he stays in the scene, and nothing
      // is entered.
      expect(way.filter((each) => each.startsWith('in ')).length, `${from} to ${to}`).toBeLessThanOrEqual(1)
      const entered = way.findIndex((each) => each.startsWith('in '))
      // The old scene has to be out before the new one is in.
      if (entered >= 0) expect(way.slice(0, entered), `${from} to ${to}`).toContain('out')
    }
})

test('who stands in the wanted map already only turns to the target', async () => {
  await go('main_201')
  // No m.a here: the player is in the map, so only the attack is sent.
  expect(await go('main_201', undefined, 7, true, 1)).toEqual(['m.by 7 1'])
  const switched = vi.fn()
  const listener = on('cmd_switch_scene', switched)
  // The same chapter without a target: neither the server nor the scene hears of it.
  expect(await go('main_202')).toEqual([])
  expect(switched).not.toHaveBeenCalled()
  await go('main_202', undefined, 7, true, 2)
  expect(switched).toHaveBeenCalledOnce()
  // cId is still 201, because nothing in this test carries out the switch; the delegate has only
  // received the target.
  expect(standingIn()).toMatchObject({ cId: 201, target: 7, btype: 2 })
  listener.dispose()
})

test('the same wish within five seconds counts once, unless the player has arrived', async () => {
  // The server never answers the first question.
  answers['m.a'] = new Promise(() => {})
  expect(await go('main_201')).toEqual(['m.a 201'])
  await vi.advanceTimersByTimeAsync(3000)
  // Four seconds after the first wish, with the same key and target, so it is dropped.
  expect(await go('main_201')).toEqual([])
  // The server is asked for one place at a time, but nobody waits for ever.
  expect(await go('main_201', undefined, 7, true, 1)).toEqual([])
  await vi.advanceTimersByTimeAsync(5000)
  // The waiting question has gone out by now, although the first one is still unanswered.
  expect(seen).toEqual(['m.a 201 7 1'])
  answers['m.a'] = {}
  await go('main_301')
  await vi.advanceTimersByTimeAsync(5000)
  await go('none1')
  expect(await go('main_301')).toContain('in 3: 301')
})

/** The server takes its time with the next question. */
function holdAnswer(route: string): (answer?: object) => Promise<void> {
  // Replaced at once, since a promise runs its executor immediately; the empty function only gives
  // the variable a value until then.
  let give = (_?: object) => {}
  const former = answers[route]
  answers[route] = new Promise((resolve) => {
    give = resolve
  })
  return async (answer = { ps: [], ms: [] }) => {
    // The former answer is put back first, so that questions asked from now on are not held.
    answers[route] = former
    give(answer)
    await settled()
  }
}

test('a place whose answer comes too late is left before the next one is asked for', async () => {
  const answer = holdAnswer('m.a')
  const first = jumpTo('main_201')
  await settled()
  const second = jumpTo('main_301')
  await settled()
  // The second wish waits: nothing is asked for 301 while 201 is open.
  expect(seen).toEqual(['m.a 201'])
  await answer()
  // The late entry is taken back with m.b, and only then is 301 asked for.
  expect(seen.slice(1)).toEqual(['m.b 201', 'm.a 301', 'no boxes', 'in 3: 301'])
  expect([await first, await second]).toEqual(['refused', 'arrived'])
  expect(standingIn()).toMatchObject({ cId: 301 })
})

test('a wish that is refused at once does not stop whoever is on his way', async () => {
  // Each fails at another point: no model for x, no server for the event, characters outside the
  // key form, no road of that name. None gets as far as beginning a journey, so the one to 301
  // stays wanted.
  for (const refused of ['main_x', 'practice_1_1', 'main_201"><', 'nowhere']) {
    await go('none1')
    seen.length = 0
    const answer = holdAnswer('m.a')
    const journey = jumpTo('main_301')
    await settled()
    expect(await jumpTo(refused), refused).toBe('refused')
    await answer()
    expect(await journey, refused).toBe('arrived')
    expect(standingIn(), refused).toMatchObject({ cId: 301 })
  }
})

test('the city and the server agree on where the player is, whatever he asked for last', async () => {
  const answer = holdAnswer('m.a')
  const map = jumpTo('main_301')
  await settled()
  const city = jumpTo('none1')
  await answer()
  expect([await map, await city]).toEqual(['refused', 'arrived'])
  // The map is left again on the server before the city is asked for; otherwise its late answer
  // would win.
  expect(seen).toEqual(['m.a 301', 'm.b 301', 'm.a 200003'])
  expect(standingIn()).toBe(cityDelegate)
})

test('of two wishes the newest wins, also when a scene never closes', async () => {
  await go('main_201')
  // From here on the scene ignores the order to close.
  closing = undefined
  expect(await go('main_301')).toEqual([])
  // Takes the place of the wait for 301, which is dropped and ends as refused.
  expect(await go('main_501')).toEqual([])
  seen.length = 0
  // Closed by hand: only the newest wish is still listening, so 301 is not entered.
  leave()
  await settled()
  expect(seen.filter((each) => each.startsWith('in '))).toEqual(['in 5: 501'])
})

test('who is held by a chase or a fight stays, and may try again at once', async () => {
  await go('main_201')
  playAs({ uId: 5, bounty: { expire: now + 3, map: 'main_201', name: '<b>甲</b>', btype: 1 } } as any)
  // The first jump took one second, so 2 of the 3 seconds are left. The name comes out escaped,
  // because the tip is markup.
  expect(await go('main_301')).toEqual(['&lt;b&gt;甲&lt;/b&gt;正在找你复仇，2秒内无法离开'])
  await vi.advanceTimersByTimeAsync(3000)
  // Five seconds have passed and the chase is over, as expire + 1 is now + 4. The fight alone
  // holds him, for 9 - 5 = 4 seconds.
  setLeaveLock(now + 9)
  expect(await go('main_301')).toEqual(['战斗中，4秒后才可离开'])
  setLeaveLock(0)
  expect(isLeaveLocked()).toBe(false)
  // The refusals came before the jump guard was set, so the same wish is not taken for a
  // repetition.
  expect(await go('main_301')).toContain('in 3: 301')
})

test('who is sent home leaves the scene behind him', async () => {
  await go('main_201')
  expect(await go('none')).toEqual(['out', 'm.a 200003'])
  expect(standingIn()).toBe(cityDelegate)
  // He is in the city without a panel, so there is no scene to leave and no 'out'.
  expect(await go('none')).toEqual(['m.a 200003'])
})

test('an event keeps its players in, but lets them go to its own places', async () => {
  const event = new FightDelegate()
  event.fightType = () => FightType.guildBattle
  show(event, 'the battle')
  expect(await go('main_201')).toEqual(['guildBattle@tip18'])
  // Held as well: the session still has main_201 as the key of the last jump, which does not
  // belong to the event.
  expect(await leaveSceneThen(() => {})).toBe(false)
  // The exemption lasts only while the callback runs. That is enough, because jumpTo gets through
  // both of its isHeld checks and gives the order to leave before anything is awaited.
  withoutServer(() => jumpTo('leaveBattle'))
  await settled()
  expect(getSessionValue('in_fight')).toBe(cityDelegate)
})

test('others are followed only where both can fight, into maps that the player knows, for a token', async () => {
  const chase = async (key: string, ...more: [number?, (1 | 2)?, string?]) => {
    seen.length = 0
    chaseTarget(key, ...more)
    await settled()
    return [...seen]
  }
  // Nobody fights players at 201.
  expect(await chase('main_201', 7, 1, '甲')).toEqual(['对方所在之处无法追杀'])
  known.delete(3)
  expect(await chase('main_301', 7, 1, '甲')).toEqual(['尚未到过此章，无法前往'])
  known.add(3)
  const owned = vi.spyOn(PropModel, 'hasEnough').mockReturnValue(false)
  expect(await chase('main_301', 7, 1, '甲')).toEqual([])
  owned.mockReturnValue(true)
  // mission_301_4 leads to the same map as main_301. The message comes before the last 'no boxes'
  // because enterMission calls done before arrive.
  expect(await chase('mission_301_4', 7, 2, '甲')).toEqual([
    'm.a 301 7 2',
    'no boxes',
    '已追上甲',
    'no boxes',
    'in 3: 301',
  ])
  expect(ask).toHaveBeenCalledTimes(2)
})

test('whoever cannot follow hears it at once', async () => {
  // Awaited without moving the clock: a refusal that depended on a timer would never come.
  expect(await chaseTarget('main_201', 7, 1)).toBe('refused')
  known.delete(3)
  expect(await chaseTarget('main_301')).toBe('refused')
  known.add(3)
  const arrival = chaseTarget('main_301')
  await settled()
  expect(await arrival).toBe('arrived')
  // An answer without a snapshot, which ends the journey in fail.
  answers['m.a'] = undefined
  const refusal = chaseTarget('main_501')
  await settled()
  expect(await refusal).toBe('refused')
})

test('a map that refuses the player leaves him in the city', async () => {
  answers['m.a'] = undefined
  const done = vi.fn()
  const way = await go('main_201', done)
  // 'failed' is the leave_fight event, put before the trip to the city begins.
  expect(way).toEqual(['m.a 201', 'failed', 'm.a 200003'])
  // Without an arrival enterMission goes straight to fail and passes over done.
  expect(done).not.toHaveBeenCalled()
  expect(getSessionValue('in_fight')).toBe(cityDelegate)
})

test('keys from outside lead nowhere unless they name a place', async () => {
  // constructor fits the key form and is stopped only by Object.hasOwn, since every plain object
  // inherits that name. __proto__ fails the form already, which wants a letter or digit first.
  for (const key of ['main_100101', 'main_x', 'main_', 'constructor', 'main_201"><', 'peace', '__proto__'])
    expect(await go(key), key).toEqual([])
  // No build has these scenes yet: told before the player leaves his place.
  await go('main_201')
  expect(await go('practice_1_1')).toEqual(['该功能尚未开放'])
  // He was told while still in his map and has not left it.
  expect(standingIn()).toBe(sharedMissionDelegate)
})
