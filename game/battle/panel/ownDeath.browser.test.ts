/*
 * Checks when the offer to stand up again opens, stays and closes while the player falls, is
 * raised, changes level or loses the connection. Each test starts from a fresh world boss panel
 * with another player and a boss. The helpers play the server: they change what the place reports,
 * put pushes on the event bus, and then let time pass or replies arrive. An empty `heard` shows
 * that neither of the two leaving events was sent.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { on, put } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { testClock } from '../../core/testing'
import { FightHeadBuffId, FightHeadType, FightType } from '../../shared/fight'
import type { ResultBox } from '../results/resultBox'
import type { FightPanel } from './fightPanel'
import { openFightWith, pass, playFights, TestPlace, testPlayer } from './testing'

playFights(
  () => ({ lv: 30, group: 2, gc: 1000 }),
  ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'],
)

const [ME, OTHER, BOSS] = [5, 9, 2]
const heard: string[] = []
// The listeners are added once for the whole file, so beforeEach empties the list instead of
// adding them again.
for (const event of ['leave_fight', 'exit_wb_fight'] as const) on(event, () => heard.push(event))

/** A map of two levels, where the fallen may return and courage is for sale. */
class Levels extends TestPlace {
  override get isMoveScene(): boolean {
    return true
  }
  /**
   * The fight begins in main_201, so this turns true only after the switch to level 202.
   */
  override isIn = () => this.cId === 202
  override cding = () => false
  override maxRebornTime = () => 3
  override inspireType = () => 1
}

let place: Levels
let panel: FightPanel

beforeEach(() => {
  testClock.set(5000)
  heard.length = 0
  place = new Levels(FightType.worldboss)
  panel = openFightWith(
    [testPlayer(OTHER), { id: BOSS, cId: 5011, type: FightHeadType.Boss, hp: 500, maxHp: 500 }],
    place,
  )
  pass(100)
})
// A box left open would be found by the next test's lookup.
afterEach(() => UI.remove('FightResult'))

const box = () => UI.getUIComponent<ResultBox>('FightResult')

/** The server knows of it at once, the screen when the blow lands. */
function fall(): void {
  // The record changes before the blow is pushed, so a snapshot fetched in between already shows
  // him fallen.
  place.role(ME).hp = 0
  place.there.rebornTime = 5012
  const logs = [{ t: 1, fId: OTHER, tId: ME, hp: 0, ht: 10 }]
  put('fight_push_fight', { sceneId: place.sceneId(), ua: 1, logs })
}

async function answers(): Promise<void> {
  // A reply passes through several promise steps. Each await lets queued microtasks run, and the
  // 100 ms afterwards serve the timers.
  for (let i = 0; i < 8; i++) await Promise.resolve()
  pass(100)
}

async function reconnect(): Promise<void> {
  put('socket_closed')
  put('socket_connected')
  await answers()
}

test('who falls while the line is cut is offered his return', async () => {
  put('socket_closed')
  // No blow is sent here. The death can be known only from the new snapshot, so readOwnDeath has
  // to make up the record of it.
  place.role(ME).hp = 0
  place.there.rebornTime = 5012
  put('socket_connected')
  await answers()
  // Without the server's rebornTime, rebornData would answer with the current time plus 10. The
  // 5012 therefore shows that the server's own value was used.
  expect([box()?.btn_relife?.enabled, panel.rebornData().endTime, panel.isEnter]).toEqual([true, 5012, true])
})

test('the box stays over a new connection while he lies there, and goes when he stands', async () => {
  fall()
  pass(700)
  const first = box()
  expect(first).toBeDefined()
  await reconnect()
  // The list must hold the very same box: neither a second one nor a replacement.
  expect(UI.getUIComponentAll('FightResult')).toEqual([first])
  // Once the snapshot shows health again, standUp forgets the death and removes the box, as
  // nothing is being paid.
  place.role(ME).hp = 100
  await reconnect()
  pass(600)
  expect([box(), panel.isEnter, panel.needLeave(), heard]).toEqual([undefined, true, true, []])
  // The next fall is a new one.
  fall()
  pass(700)
  expect(box()).toBeDefined()
})

test('whoever the server raises stays in the fight, also before the blow was seen', () => {
  const rise = () => put('player_property_change', { sceneId: 'main_201', id: ME, hp: 100 } as never)
  fall()
  pass(700)
  rise()
  pass(600)
  expect([box(), panel._meDie]).toEqual([undefined, null])
  fall()
  // He is raised before the blow lands. myDie then finds no death and health above 0, so no box
  // may open even after 2000 ms.
  rise()
  pass(2000)
  expect([box(), panel.isEnter, heard]).toEqual([undefined, true, []])
})

test('a deadly blow on the way to another level offers nothing to the living', async () => {
  put('fight_switch_scene')
  await answers()
  fall()
  pass(700)
  // While the move between levels is under way meDrop returns early, so the blow may have landed
  // and still there is no box.
  expect(box()).toBeUndefined()
  place.role(ME).hp = 100
  pass(500)
  await answers()
  expect([place.cId, box(), panel._meDie, panel.isEnter]).toEqual([202, undefined, null, true])
})

test('a return that is paid while the connection changes counts once', async () => {
  // The mock puts the promise's resolve into grant, so the test decides when the paid return is
  // answered.
  let grant = (_reply: object) => {}
  place.reborn = vi.fn(() => new Promise<object>((resolve) => (grant = resolve)))
  fall()
  pass(700)
  box()!.onReborn(panel.rebornData())
  place.role(ME).hp = 100
  // The snapshot already counts the purchase while the reply is still open, and the box stays
  // because he is paying. On closing, the count goes back to what it was when the box opened and
  // reborn adds one, so it ends at 1 and not at 2.
  place.there.buyRevive = 1
  await reconnect()
  expect(box()).toBeDefined()
  grant({})
  await answers()
  pass(600)
  expect([box(), panel.isEnter, panel._data.buyRevive, heard]).toEqual([undefined, true, 1, []])
})

test('courage, killer and loot end with the scene that they belong to', async () => {
  const isBrave = () =>
    !!panel.my?.getAllBuffs().some(({ id }) => id === FightHeadBuffId.propertyUp_dailyboss_inspire)
  panel.setInspire(2)
  expect(isBrave()).toBe(true)
  fall()
  // The result waits 1200 ms before it shows, so the reconnection comes while it is still pending.
  put('fight_push_over', { id: BOSS, sceneId: 'main_201', owner: ME, awds: [{ propId: 102, num: 5 }] })
  place.role(ME).hp = 100
  await reconnect()
  expect([isBrave(), panel._data.inspire ?? 0, panel._killer, panel._overObj.size]).toEqual([
    false,
    0,
    null,
    0,
  ])
  // Courage that the server reports does come back, with its count of 1 and not the 2 set on the
  // panel before.
  place.there.inspire = 1
  await reconnect()
  expect([isBrave(), panel._data.inspire]).toEqual([true, 1])
})
