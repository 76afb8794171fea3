/*
 * Plays fight scenes against a TestPlace and checks what they leave in shared state: the open
 * scene, session values, bus events, tips and the calls the place was asked for. One stage and one
 * set of bus listeners last for the whole run, while the player, the server clock, the socket and
 * the timeouts are set up anew before each test. A scene is opened with openFight, driven by bus
 * events, taps or changed answers of the place, and moved on by `pass`, which has to be awaited
 * before late results are read. The listeners write into two shared lists, so the tests must run
 * one after another.
 */
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { Event } from '../../../engine/events/event'
import { tickNames } from '../../../engine/time/frame'
import { pendingTimers } from '../../../engine/time/timers'
import type { TestFinger } from '../../../engine/ui/testFinger'
import { cache } from '../../../framework/data/cache'
import { getSocket } from '../../../framework/net/socket'
import { display } from '../../../framework/runtime/display'
import { bus, on, pull, put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { openScene } from '../../core/fight/fightScene'
import { openerPorts } from '../../core/openers/openerPorts'
import { screens } from '../../core/session/screens'
import { getSessionValue, setSessionValue } from '../../core/session/sessionValues'
import { changePlayer, playAs } from '../../core/testing'
import { serverNow, setServerTime } from '../../core/time/serverClock'
import { EntryRefusal, type FightSnapshot, FightType } from '../../shared/fight'
import { startGGotoByKey } from '../../ui/gotoPointer/gotoPointer'
import { lockTouch } from '../../ui/views/touchLock'
import { setLeaveLock } from '../../world/router/leaveLocks'
import { BuffPropertyItem } from './buffPropertyItem'
import type { FightPanel } from './fightPanel'
import { openFight, snapshot, startFights, TestPlace } from './testing'

let finger: TestFinger
/**
 * One string for each event heard, the name first and then its arguments: 'goto_module' with 'wb'
 * and true becomes 'goto_module wb true'.
 */
const events: string[] = []
const tips: string[] = []

beforeAll(async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  finger = await startFights()
  // Refusals and good news land in the same list, so a count of tips says that the player was told
  // something, not what kind of message it was.
  screens.tooltip = screens.tellSuccess = (text) => tips.push(text)
  for (const event of ['leave_fight', 'leave_fight_scene', 'exit_wb_fight', 'goto_module'] as const)
    on(event, (...args: unknown[]) => events.push([event, ...args].join(' ')))
  // The home takes the scene away.
  on('exit_wb_fight', () => UI.remove('FightPanel'))
})
beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  vi.spyOn(getSocket(), 'connected', 'get').mockReturnValue(true)
  // Promises, intervals and Date stay real. Frames are not timeouts either, which is why `pass`
  // has to run them by hand.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  changePlayer()
  // Auto fight starts as 1 in the record, so the 0 found after an opening must come from the
  // opening itself.
  playAs({ uId: 5, lv: 3, uNa: '沈', pvpSets: { auto: 1 } as any, mainTask: { id: 3, do: 0 } })
  setServerTime(1000)
  // Emptied in place: the listeners from beforeAll go on pushing into these same arrays.
  events.length = tips.length = 0
})
afterEach(() => {
  // The panel goes while timeouts are still faked, so whatever its closing sets or clears belongs
  // to the same clock as what it started.
  UI.remove('FightPanel')
  vi.useRealTimers()
})
afterAll(() => finger.dispose())

/** Timers and frames go on together; answers arrive in between. */
async function pass(ms: number): Promise<void> {
  // Timeouts run first, then sixty frames a second, rounded up: 600 ms give 36 frames and 100 ms
  // give 6. The last step of 0 ms lets promises settle that the frames resolved. `pass(0)` runs no
  // frame at all and only lets answers through.
  await vi.advanceTimersByTimeAsync(ms)
  finger.frames(Math.ceil((ms * 60) / 1000))
  await vi.advanceTimersByTimeAsync(0)
}

const isTouchable = () => {
  // The shape over the stage shows while anybody holds it.
  const unlock = lockTouch()
  // The shape is looked up as the last child of the stage while this helper holds a lock of its
  // own. Its visibility is read after that lock is gone, so a visible shape means that somebody
  // else still holds the touches.
  const shape = UI.instance._boxLayer.stage!.children.at(-1)!
  unlock()
  return !shape.visible
}

test('everybody who asks where the player is finds the scene, until it closes', async () => {
  setSessionValue('wait_enter_game_evt', 1)
  const place = new TestPlace()
  const panel = openFight(place)
  expect([openScene(), panel.name, getSessionValue('wait_enter_game_evt')]).toEqual([place, 'FightPanel', 0])
  expect(events).toEqual(['goto_module wb true'])
  expect([pull('fight_type'), pull('get_my_fight_id'), panel._meInfo?.uId]).toEqual([0, 5, 5])
  // The open scene is 201, so a question about 'main_202' gets false; without a scene id the open
  // panel answers true.
  expect([pull('get_fightPanel_visible', false, 'main_202'), pull('get_fightPanel_visible')]).toEqual([
    false,
    true,
  ])
  // Arrivals begin without auto fight, whatever was chosen before.
  expect(cache.get('User.getInfo', 'i.pvpSets.auto')).toBe(0)
  UI.remove(panel)
  expect([openScene(), events.at(-1)]).toEqual([null, 'leave_fight_scene'])
})

test('a training room stands beside the scene, and a scene that was replaced leaves the newer one alone', () => {
  const map = new TestPlace()
  const panel = openFight(map)
  const room = openFight(new TestPlace(FightType.settle))
  expect([openScene(), getSessionValue('in_fight1'), room.name]).toEqual([map, room._delegate, 'SettlePanel'])
  UI.remove(room)
  expect([openScene(), getSessionValue('in_fight1')]).toEqual([map, null])
  const boss = new TestPlace(FightType.dailyBoss)
  // Another place takes over 'in_fight' while the first panel is still open. Closing that panel
  // may clear the value only if it still holds the panel's own place; otherwise the newer scene
  // would be lost.
  setSessionValue('in_fight', boss)
  UI.remove(panel)
  expect(openScene()).toBe(boss)
})

test('ground and bars reach the edges of a window that gets another shape during the fight', () => {
  const panel = openFight()
  const { bg_fight: ground, cop_bottom: bar } = panel
  const shown = () => [ground!.scaleX, bar!.x, bar!.width]
  expect(shown()).toEqual([1, 0, 750])
  // The panel now starts 75 to the right at a scale of 0.8, and its parts have to undo both: the
  // ground grows to 1 / 0.8 = 1.25, the bar starts at -75 / 0.8 = -93.75 and is 750 / 0.8 = 937.5
  // wide.
  Object.assign(panel, { x: 75, scaleX: 0.8, scaleY: 0.8 })
  display.stage.dispatch(Event.RESIZE)
  expect(shown()).toEqual([1.25, -93.75, 937.5])
})

test('scene after scene leaves no timer, listener or tick behind', async () => {
  // Ticks are compared by name, so a failure says which one stayed. Listeners are summed over the
  // bus and the cache, as a scene can subscribe to both.
  const left = () => [
    pendingTimers().length,
    tickNames(),
    [...bus.lists.values(), ...cache._updateBoardcast.lists.values()].reduce(
      (sum, { items }) => sum + items.length,
      0,
    ),
  ]
  const enterAndLeave = async (ms: number) => {
    const panel = openFight()
    panel.shake()
    panel.checkScene()
    await pass(ms)
    UI.remove(panel)
    await pass(100)
  }
  await enterAndLeave(600)
  await pass(5000)
  // The count is taken after one full round, so things that are set up once and then kept are in
  // both counts and do not look like leftovers.
  const before = left()
  // Rounds 0, 20 and 40 stay open for 600 ms; the other 57 close before a frame has passed, with
  // the shake and the scene check just begun.
  for (let i = 0; i < 60; i++) await enterAndLeave(i % 20 ? 0 : 600)
  await pass(5000)
  expect(left()).toEqual(before)
})

test('after a lost connection the newest snapshot stands there, and late ones count for nothing', async () => {
  const place = new TestPlace()
  const panel = openFight(place)
  const answers: ((found: FightSnapshot) => void)[] = []
  // Each entry waits until the test calls its resolver, so answers can arrive in another order
  // than the questions.
  place.entry = () => new Promise((resolve) => answers.push(resolve))
  const [first, second, third] = [snapshot(), snapshot(), snapshot()]
  put('socket_connected')
  put('socket_connected')
  // The second question is answered first and its snapshot is taken. The first answer comes later
  // and must not put the older snapshot back.
  answers[1]!(second)
  await pass(0)
  answers[0]!(first)
  await pass(0)
  expect(panel._data).toBe(second)
  // The line breaks again before the answer: the next connection asks anew.
  put('socket_connected')
  put('socket_closed')
  answers[2]!(third)
  await pass(0)
  expect([panel._data, panel.isEnter]).toEqual([second, true])
  // A null is the place's refusal: the player is led out, not kept in a scene that the server no
  // longer counts him in.
  place.entry = () => null
  put('socket_connected')
  await pass(0)
  expect([panel.isEnter, events.includes('leave_fight 0')]).toEqual([false, true])
})

test('an entry that ends after the player has left is taken back', async () => {
  const place = new TestPlace()
  const panel = openFight(place)
  let arrive = (_found: FightSnapshot) => {}
  place.entry = () => new Promise((resolve) => (arrive = resolve))
  put('socket_connected')
  UI.remove(panel)
  arrive(snapshot())
  await pass(0)
  // The entry had already been asked for when the panel closed, so it has to be followed by a
  // leave, or the server would keep a player in a scene nobody shows.
  expect(place.asked).toEqual(['enter 201', 'leave 201'])
})

/** A map of two levels. */
class TwoLevels extends TestPlace {
  cools = false
  override get isMoveScene(): boolean {
    return true
  }
  override isIn = () => this.cId === 202
  override cding = () => this.cools
}

test('the view moves to the other level, and the server hears both', async () => {
  const place = new TwoLevels()
  const panel = openFight(place)
  const y = panel.moveContainer!.y
  put('fight_switch_scene')
  // The second wish comes during the move and is ignored. Otherwise the place would end at 201
  // again, or the list below would hold a second pair of calls.
  put('fight_switch_scene')
  await pass(0)
  expect([place.cId, getSessionValue('switch_scene'), isTouchable()]).toEqual([202, 1, false])
  await pass(1100)
  expect(place.asked).toEqual(['leave 201', 'enter 202'])
  expect([panel.moveContainer!.y - y, getSessionValue('switch_scene'), isTouchable()]).toEqual([
    1624,
    0,
    true,
  ])
  expect(panel.grp_hpContainer!.visible).toBe(true)
})

test('a level is not left while a lock holds the player or the other one is closed, unless he chases somebody', async () => {
  const place = new TwoLevels()
  openFight(place)
  place.target = 7
  // Under a lock the wish is refused with a tip, and the target that was waiting in the place is
  // dropped as well.
  setLeaveLock(serverNow() + 9)
  put('fight_switch_scene')
  expect([place.target, tips.length]).toEqual([undefined, 1])
  setLeaveLock(0)
  place.cools = true
  put('fight_switch_scene')
  expect([place.asked, !!getSessionValue('switch_scene')]).toEqual([[], false])
  // With somebody to chase, the closed level no longer stops the move. Only the leave is seen here
  // because the entry follows later in the move.
  place.target = 7
  put('fight_switch_scene')
  await pass(0)
  expect(place.asked).toEqual(['leave 201'])
})

// Each row is one way in which a move can go wrong, played 200 ms after its start. However it
// ends, the touch lock and 'switch_scene' must both be given back.
test.each<[string, (place: TwoLevels, panel: FightPanel) => void]>([
  ['the other level is refused', (place) => (place.entry = () => null)],
  ['the entry fails', (place) => (place.entry = () => Promise.reject(new Error('refused')))],
  ['the line is cut', () => put('socket_closed')],
  ['the scene closes', (_, panel) => UI.remove(panel)],
])('touches come back when %s during the move', async (_, happen) => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const place = new TwoLevels()
  const panel = openFight(place)
  put('fight_switch_scene')
  await pass(200)
  expect(isTouchable()).toBe(false)
  happen(place, panel)
  await pass(1500)
  expect([isTouchable(), getSessionValue('switch_scene')]).toEqual([true, 0])
})

test('a connection that comes back during the move brings the new level', async () => {
  const place = new TwoLevels()
  const panel = openFight(place)
  put('fight_switch_scene')
  await pass(200)
  put('socket_closed')
  await pass(1500)
  const found = snapshot()
  // A place may answer with a plain snapshot as well as with a promise; null and a rejected
  // promise are its two ways to fail.
  place.entry = () => found
  const entered = vi.spyOn(panel, 'mapEnterEffect')
  put('socket_connected')
  await pass(0)
  expect([panel._data, entered.mock.calls.length]).toEqual([found, 1])
})

test('the way back tells the server once, and waits for a lock', async () => {
  const place = new TestPlace()
  const panel = openFight(place)
  const back = () => panel.btn_back!.dispatch('touchTap')
  setLeaveLock(serverNow() + 9)
  // Server time counts in seconds, so a lock until now + 9 reads as nine seconds on the button.
  expect(panel.btn_back!.label).toBe('(9s)')
  back()
  expect([panel.isEnter, tips.length]).toEqual([true, 1])
  setLeaveLock(0)
  expect(panel.btn_back!.label).toBe('')
  await pass(1000)
  back()
  back()
  await pass(0)
  expect([place.asked, panel.isEnter]).toEqual([['leave 201'], false])
  // The order matters: the listener on 'exit_wb_fight' removes the panel, and only that removal
  // brings 'leave_fight_scene'.
  expect(events.slice(-3)).toEqual(['leave_fight 0', 'exit_wb_fight true', 'leave_fight_scene'])
})

test('who is held by a fight when his map changes servers goes along as soon as it lets him', async () => {
  openerPorts.findBundle = (name) => (name === 'guide' ? undefined : async () => ({}))
  const place = new TestPlace()
  const panel = openFight(place)
  setLeaveLock(serverNow() + 9)
  // Its server has given the map back.
  place.isCross = () => true
  put('mission_cross_change')
  await pass(2000)
  expect([place.asked, tips]).toEqual([[], []])
  // No second 'mission_cross_change' is sent. The panel has to notice by itself that the lock is
  // gone.
  setLeaveLock(0)
  await pass(2000)
  expect([place.asked, panel.isEnter]).toEqual([['leave 201'], false])
})

test('who comes back to a map that has changed servers meanwhile goes after it', async () => {
  openerPorts.findBundle = (name) => (name === 'guide' ? undefined : async () => ({}))
  vi.spyOn(getSocket(), 'request').mockResolvedValue({ s: 0 })
  const place = new TestPlace()
  const panel = openFight(place)
  put('socket_closed')
  // The map changes servers while the line is down, so no event tells the panel. It learns of the
  // move from the refusal of its next entry.
  place.isCross = () => true
  place.entry = () => Promise.reject({ status: EntryRefusal.moved })
  put('socket_connected')
  await pass(2000)
  expect([place.asked, panel.isEnter]).toEqual([['enter 201', 'leave 201'], false])
  expect(tips).toEqual(['跨服冲榜已结束'])
})

test('auto fight shows what the server says', async () => {
  const place = new TestPlace()
  const { atk_mode: toggle } = openFight(place)
  const press = () => {
    // A finger flips the toggle before 'change' is heard, so a refused press must be turned back
    // by the panel.
    toggle!.selected = !toggle!.selected
    toggle!.dispatch('change')
  }
  press()
  cache.update({ 'User.getInfo': { i: { pvpSets: { '@s.auto': 1 } } } })
  await pass(0)
  expect([place.asked, toggle!.selected, tips]).toEqual([
    ['auto 1'],
    true,
    ['已开启自动攻击模式(只攻击普通怪物)'],
  ])
  place.answer = () => undefined
  press()
  await pass(0)
  expect([toggle!.selected, tips.length]).toEqual([true, 1])
})

test('words of other players are shown as they stand, over whom they come from', () => {
  const panel = openFight()
  const said = vi.spyOn(panel, 'showTalk').mockImplementation(() => {})
  put('UPDATE_CHAT_VIEW', 'WORLD', { msg: 'main@atk', uId: 7 })
  put('UPDATE_CHAT_VIEW', 'WORLD', { msg: { card: 1 }, uId: 7 })
  put('UPDATE_CHAT_VIEW', 'GROUP', { msg: '私下', uId: 7, roomId: 3 })
  put('UPDATE_CHAT_VIEW', 'FIGHT_LOG', { msg: '一击' })
  // One of the four lines is spoken: a card, a group message and a fight log bring no words over a
  // head.
  expect(said.mock.calls).toEqual([[{ talk: { foreign: 'main@atk' }, uId: 7 }, true, 2000]])
})

test('the bar of the place shows what its kind of scene is worth', () => {
  const shownIn = (type: FightType) => {
    const panel = openFight(new TestPlace(type))
    const { cop_top: top } = panel
    const shown = [top!.g_exp, top!.gp_player, top!.gp_people].map((part) => part!.visible)
    UI.remove(panel)
    return shown
  }
  expect(shownIn(FightType.worldboss)).toEqual([true, true, false])
  expect(shownIn(FightType.bloodBattle)).toEqual([false, true, false])
  expect(shownIn(FightType.dailyBoss)).toEqual([false, false, true])
})

test('what the bar at the top only darkens can be tapped, as the doors there', () => {
  const { cop_top: bar } = openFight(new TestPlace())
  finger.frames(3)
  expect(display.stage.hit(83, 114) === bar).toBe(false)
})

test('a map ends no walk that leads to another one', async () => {
  openFight(new TestPlace())
  await pass(100)
  startGGotoByKey('guide_fight_panel_exp,guide_enter_mission_c|301')
  await pass(100)
  expect(pull('isGGoto', false)).toBe(true)
  // The walk would otherwise still be under way in the tests that follow.
  put('ggoto_end')
})

test("the player's own head follows the record, and keeps the name of a disguise", async () => {
  const { my, getMyName } = openFight()
  cache.update({ 'User.getInfo': { i: { '@s.lv': 4, '@s.kill': 9 } } })
  put('user_lv_change')
  put('user_kill_change')
  expect(my!.getUserInfo).toMatchObject({ uId: 5, lv: 4, kill: 9 })
  // An object with nothing but `my` is enough, so the name may depend on the own head and the
  // player's record, not on other fields of the panel.
  const panel = { my } as FightPanel
  my!.setUserInfo({ name: '蒙面人', hideTs: serverNow() + 9 })
  expect(getMyName.call(panel)).toBe('蒙面人')
  // A disguise whose end equals the present second is already over.
  my!.setUserInfo({ hideTs: serverNow() })
  expect(getMyName.call(panel)).toBe('沈')
})

test('a buff tells what it adds or takes, as a number or a share', () => {
  const row = new BuffPropertyItem()
  const parts = { img_icon: { source: '' }, lbl_icon_num: { text: '', textColor: 0, strokeColor: 0 } }
  Object.assign(row, parts)
  const shown = (key: string, num: number) => {
    row.onDataUpdate({ key, num })
    return [parts.img_icon.source, parts.lbl_icon_num.text, parts.lbl_icon_num.textColor]
  }
  // The sign picks the colour, and a key ending in 'per' turns the number into a share: 'hpper'
  // with -5 keeps the icon of 'hp' but reads '-5%'.
  expect(shown('hp', 30)).toEqual(['icon_hp_png', '+30', 0x58b431])
  expect(shown('hpper', -5)).toEqual(['icon_hp_png', '-5%', 0xd24734])
})
