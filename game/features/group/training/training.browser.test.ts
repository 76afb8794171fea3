/*
 * Plays the training room in a browser against a mocked socket, with the clock and the timers
 * under control. The rooms map decides who trains where and which requests are refused, and went
 * collects the events that would lead the player elsewhere or lift the login's cover. Each case
 * enters through the static enter and then lets time pass, since rounds, arrival and answers
 * depend on it.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { resources } from '../../../../engine/resource/resourceManager'
import { getLocale } from '../../../../framework/data/locale'
import { getSocket } from '../../../../framework/net/socket'
import { on, put } from '../../../../framework/runtime/events'
import { UI } from '../../../../framework/ui/ui'
import { ComponentType, type UIComponent } from '../../../../framework/ui/uiComponent'
import { pass, playFights, testPlayer } from '../../../battle/panel/testing'
import { OpenModule } from '../../../core/openers/openModule'
import { setSessionValue } from '../../../core/session/sessionValues'
import { playAs, testClock } from '../../../core/testing'
import { serverNow } from '../../../core/time/serverClock'
import { HOUR } from '../../../shared/time'
import { Journey } from '../../../world/router/journey'
import { TrainRoomPanel } from './trainRoomPanel'

/**
 * Training began 45 seconds before the clock's 1000, past the 30 within which there is nothing to
 * fetch.
 */
const trainee = {
  lv: 20,
  group: 2,
  pos: 2,
  vip: 0,
  sex: 1,
  hangId: 2,
  hangTs: 1000 - 45,
  guide: 2047,
  mainTask: { id: 30, do: 0 },
} as any
playFights(() => trainee, ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'])

let went: unknown[][]
/**
 * Room number to the ids of those who train there. The player is 5, so room 2 is his own and the
 * others are for looking.
 */
let rooms: Record<number, number[]>
const listeners: { dispose(): void }[] = []

beforeAll(async () => {
  await getLocale().init('gp')
  await Promise.all(['group_json', 'group_trainroom_json', 'vip_json'].map((name) => resources.load(name)))
})
beforeEach(() => {
  testClock.set(1000)
  went = []
  rooms = { 2: [5, 77], 3: [78], 4: [79] }
  vi.spyOn(getSocket(), 'request').mockImplementation(async ({ route, p }: any) => {
    const ids = route === 'h.ah' && rooms[p.hId]
    // An unknown route and a room without a list fail alike, which stands for a refusal by the
    // server.
    if (!ids) throw Object.assign(new Error('refused'), { status: 1 })
    return { s: 0, ps: ids.map((id) => testPlayer(id, { group: 4, attr: { atk: 100 } })) } as any
  })
  for (const event of ['goto_module', 'enter_game_evt'] as const)
    listeners.push(on(event, (...what: unknown[]) => void went.push([event, ...what])))
})
afterEach(() => {
  UI.remove(TrainRoomPanel)
  // splice empties the list while it hands the listeners over, so the next case starts with none.
  for (const listener of listeners.splice(0)) listener.dispose()
})

async function enter(room = 2): Promise<TrainRoomPanel> {
  await TrainRoomPanel.enter(room)
  pass(100)
  return UI.getUIComponent(TrainRoomPanel)!
}
/**
 * The async variant also lets pending promises run, which the answer to a change of room needs.
 */
const settle = () => vi.advanceTimersByTimeAsync(10)

test('in the own room the player trains with the others, sees how long, and who falls comes back', async () => {
  const panel = await enter()
  expect([panel.lbl_time.text, panel.grp_time.visible, panel.grp_hint.visible]).toEqual([
    '00:00:45',
    true,
    false,
  ])
  const seen = vi.spyOn(panel, 'actAttackItem')
  // Long enough for the delay of 500 ms and the first turn, on which everybody is ready to strike.
  pass(1200)
  // These are places in the reply, not user ids: 1 is the player, 2 is number 77.
  expect(new Set(seen.mock.calls.map(([{ fId }]) => fId))).toEqual(new Set([1, 2]))
  const { ms } = panel._data
  // One blow is enough to set the time of standing up for every monster, struck or not.
  expect(ms.every(({ nextTime = 0 }) => nextTime > 1000)).toBe(true)
  pass(6000)
  expect(panel.monsterList.length).toBeGreaterThan(ms.length - 1)
})

test('in another room the player only looks, and hears what opens it', async () => {
  const panel = await enter(3)
  const seen = vi.spyOn(panel, 'actAttackItem')
  pass(1200)
  // The one who strikes is number 78, first in the reply; the player's own figure stands by.
  expect(new Set(seen.mock.calls.map(([{ fId }]) => fId))).toEqual(new Set([1]))
  expect([panel.grp_time.visible, panel.lbl_hint.text]).toEqual([false, '升任亲传弟子后，可入梅花桩练功'])
  // Without its list room 4 is refused, and the delegate has to return to 3.
  rooms[4] = undefined!
  put('change_settle_room', 4)
  await settle()
  expect(panel._delegate.cId).toBe(3)
  put('change_settle_room', 2)
  await settle()
  pass(100)
  expect([panel._delegate.cId, panel.grp_time.visible]).toEqual([2, true])
})

test('the way back leads into the sect, but nobody is held who wants to go elsewhere', async () => {
  ;(await enter()).forceLeave()
  // Forced out, the player is sent nowhere; the click below does lead him to his sect.
  expect([UI.hasUIComponent(TrainRoomPanel), went]).toEqual([false, []])
  ;(await enter()).onBack(true)
  expect([UI.hasUIComponent(TrainRoomPanel), went]).toEqual([false, [['goto_module', 'group', true]]])
})

test('the login ends in the room, whether its gains can be shown or the player has left already', async () => {
  playAs(Object.assign({ uId: 5 }, trainee, { hangTs: 1000 - HOUR }))
  // The window with the gains fails to open, and the arrival must go on all the same.
  const shown = vi.spyOn(OpenModule, 'openSettle').mockRejectedValue({ status: 1 })
  setSessionValue('wait_enter_game_evt', 1)
  await enter()
  await settle()
  pass(3500)
  // The module comes first, 1000 ms after the failed window, and the event follows at 1600 ms.
  expect([shown.mock.calls, went]).toEqual([
    [['reward']],
    [['goto_module', 'group', true], ['enter_game_evt']],
  ])
  UI.remove(TrainRoomPanel)
  went = []
  // The first arrival has used up the flag, so it is set again.
  setSessionValue('wait_enter_game_evt', 1)
  const panel = await enter()
  UI.remove(panel)
  pass(3500)
  // With the panel gone the step into the sect is dropped, yet the login's cover still gets its
  // event.
  expect([went, serverNow() > 1000]).toEqual([[['enter_game_evt']], true])
})

test('a late answer opens no second room, and none for somebody who is on his way elsewhere', async () => {
  const panels = () => UI.getUIComponentAll<UIComponent>(ComponentType.Box).length
  // Both requests are answered, but the first is outdated by then.
  await Promise.all([TrainRoomPanel.enter(2), TrainRoomPanel.enter(2)])
  expect(panels()).toBe(1)
  UI.remove(TrainRoomPanel)
  const late = TrainRoomPanel.enter(2)
  // Begun after enter has noted its journey and before the answer is there.
  Journey.begin()
  await late
  expect(panels()).toBe(0)
})

test('whoever has left his sect elsewhere is led out of its room', async () => {
  playAs({ ...trainee, uId: 5 })
  await enter()
  // The sect is gone by the time the event comes, so the way out leads to the map.
  playAs({ ...trainee, uId: 5, group: 0, pos: 0, hangId: 0, hangTs: 0 })
  put('user_group_change')
  expect([UI.hasUIComponent(TrainRoomPanel), went]).toEqual([false, [['goto_module', 'groupMap', true]]])
})
