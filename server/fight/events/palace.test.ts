/*
 * Plays the palace visit stage by stage through the test fights: cart, guards, captain, gate and
 * treasure. Each test builds a visitor whose record already stands at the wanted stage, enters as
 * a client would, and then checks both the visit record and the pushes he heard. Progress in that
 * record decides which stages admit him, so many checks are simply that another stage refuses.
 */
import { beforeEach, expect, test } from 'vitest'
import {
  GUARDS_TO_BEAT,
  PalaceDeed,
  PalaceStage,
  RIDE,
  SEATS,
  stageId,
  VISIT_TIME,
} from '../../../game/shared/events/palace'
import { endVisit } from '../../features/palace'
import type { Call } from '../../routes/route'
import type { Player } from '../../world/player'
import { isAlive, isBoss, isCommon } from '../fighters'
import { places } from '../place'
import type { Scene } from '../scene'
import { TestFights } from '../testing'
import './palace'
import { seatOf } from './seats'

const { cart, guards, captain, gate, treasure } = PalaceStage
const idOf = (stage: PalaceStage) => stageId('palace', stage)
let game: TestFights

beforeEach(() => {
  game = new TestFights()
})

/** Somebody on a visit, at this stage. */
function visitor(stage = cart, lv = 55): Player {
  const player = game.player(lv)
  const expire = game.clock.seconds + VISIT_TIME
  // Zero means that the visit has not begun: then only the cart admits him, and only with a name.
  // Entering it writes the cart's id into the record.
  const progress = stage === cart ? 0 : idOf(stage)
  Object.assign(player.palace, { expire, progress, name: '阿福', lv: 50, buff: 6 })
  return player
}

const placeOf = (player: Player, stage: PalaceStage) => places.palace!({ player } as Call, idOf(stage))

/** As his client does: not before he has left the last one. */
function go(player: Player, stage: PalaceStage): Scene {
  const place = placeOf(player, stage)
  // Asked here directly, so that a stage that is not open fails the test at this point.
  place.admits!(player, game.clock.seconds, false)
  game.fights.enter(player, place)
  return game.fights.find(place.key)!
}

const refused = (player: Player, stage: PalaceStage) =>
  expect(() => placeOf(player, stage).admits!(player, game.clock.seconds, false)).toThrow()

test('the cart takes along who sits in it when it leaves, and is not there for a while', () => {
  const [rider, late] = [visitor(), visitor()]
  const yard = go(rider, cart)
  go(late, cart)
  refused(rider, guards)
  // Stops one second before a multiple of RIDE, so that the single second passed below takes the
  // cart over its departure.
  game.until(() => game.clock.seconds % RIDE === RIDE - 1)
  game.fights.select(rider, -2)
  expect(() => game.fights.select(late, -2)).toThrow()
  game.told = []
  game.pass(1)
  expect(game.heard(rider, '2013')).toMatchObject([{ timer: game.clock.seconds + RIDE }])
  // Only who sat moves on to the guards. The late one's progress is the cart itself, set when he
  // entered.
  expect([rider.palace.progress, late.palace.progress]).toEqual([idOf(guards), idOf(cart)])
  // His client would take him for somebody who stands there.
  expect(seatOf(yard.get(rider.i.uId)!)).toBe(2)
  expect(() => game.fights.select(late, -1)).toThrow('马车尚未到来')
  // The rider keeps his seat for a while after the departure, and the late one can sit down once
  // it is free again.
  game.pass(16)
  expect(seatOf(yard.get(rider.i.uId)!)).toBe(0)
  game.fights.select(late, -2)
  expect(seatOf(yard.get(late.i.uId)!)).toBe(2)
  game.fights.select(late, PalaceDeed.leaveCart)
  expect(() => game.fights.select(late, -2)).toThrow('稍后才能再次抢座')
})

test('who is alone there finds neighbours in the cart, and a seat beside them', () => {
  game.world.residents = 12
  const player = visitor(cart, 20)
  const yard = go(player, cart)
  game.until(() => yard.players().some(seatOf), 60)
  game.pass(10)
  const taken = yard.players().filter(seatOf).length
  // At least one seat must stay free for the player, however many neighbours have come.
  expect(taken).toBeLessThan(SEATS)
  // Neighbours appear under a disguise, and so does the player himself: his own name must not show
  // up among them.
  expect(yard.players().every(({ name, henshin }) => !!henshin && name !== player.i.uNa)).toBe(true)
  // They leave with it, and nobody keeps a seat that has gone.
  game.until(() => yard.timerEnd - game.clock.seconds === RIDE - 4, 60)
  expect(yard.players().filter(seatOf)).toEqual([])
  // Who was late for that one is told to stand up, and nobody who waits in the next.
  game.until(() => yard.timerEnd - game.clock.seconds === RIDE - 14, 60)
  const early = yard.players().filter(seatOf)
  expect(early.length).toBeGreaterThan(0)
  game.pass(2)
  expect(yard.players().filter(seatOf)).toEqual(expect.arrayContaining(early))
})

test('guards count until there are enough of them, then the captain waits', () => {
  const player = visitor(guards)
  const street = go(player, guards)
  const beatOne = () => {
    const before = player.palace.killMs
    const guard = street.all().find((one) => isCommon(one) && isAlive(one))!
    game.fights.select(player, guard.id)
    game.until(() => player.palace.killMs > before, 60)
  }
  beatOne()
  expect(player.palace.exp).toBeGreaterThan(0)
  // One guard short of the goal: the captain still refuses, the next guard opens the way, and the
  // one after that must leave the experience unchanged.
  player.palace.killMs = GUARDS_TO_BEAT - 1
  refused(player, captain)
  beatOne()
  const { exp } = player.palace
  beatOne()
  expect(player.palace.exp).toBe(exp)

  const camp = go(player, captain)
  const boss = camp.all().find(isBoss)!
  game.fights.select(player, boss.id)
  // Also ends if the player falls, so that a lost fight fails at the next check instead of running
  // out the time.
  game.until(() => !isAlive(boss) || !isAlive(camp.get(player.i.uId)!), 120)
  expect([player.palace.killBoss, player.palace.progress]).toEqual([1, idOf(gate)])
  expect(game.heard(player, '2003')[0].awds.length).toBeGreaterThan(0)
})

// Both rows spoil one half of the condition for an award: an earlier win makes the count non-zero,
// and an expiry of 0 means that the visit is over. The count of wins rises in both cases, which is
// what the test waits for.
test.each([
  ['once in a visit', { killBoss: 1 }],
  ['while it lasts', { expire: 0 }],
])('the captain brings something %s', (_, visit) => {
  const player = visitor(captain, 90)
  const camp = go(player, captain)
  // Changed after he has entered, because a visit with expiry 0 would not be admitted.
  Object.assign(player.palace, visit)
  const { killBoss } = player.palace
  game.fights.select(player, camp.all().find(isBoss)!.id)
  game.until(() => player.palace.killBoss > killBoss, 120)
  game.pass(0.25)
  expect([player.palace.exp, game.heard(player, '2003')]).toMatchObject([0, [{ awds: [] }]])
})

test('the key opens the gate in eight seconds, unless somebody takes it away', () => {
  const [player, thief] = [visitor(gate), visitor(gate, 90)]
  const pavilion = go(player, gate)
  go(thief, gate)
  const own = pavilion.get(player.i.uId)!
  expect(() => game.fights.select(player, PalaceDeed.openGate)).toThrow()
  const findKey = () =>
    game.until(() => {
      const guard = pavilion.all().find((one) => isCommon(one) && isAlive(one))
      // A new guard is chosen whenever he has no target, since one fallen guard is not enough: the
      // key comes with the third at the earliest and the eighth at the latest.
      if (!own.target && guard) game.fights.select(player, guard.id)
      return player.palace.boxKey
    })
  findKey()
  game.fights.select(player, PalaceDeed.openGate)
  expect(own).toMatchObject({ openDoor: 1, boxKey: 1 })
  game.fights.select(thief, own.id)
  game.until(() => !isAlive(own))
  // The killing moves the key in both visit records and breaks off the opening.
  expect([player.palace.boxKey, thief.palace.boxKey, own.openDoor]).toEqual([0, 1, 0])
  game.fights.leave(player)
  refused(player, treasure)

  game.fights.select(thief, PalaceDeed.openGate)
  game.pass(5)
  // Five seconds are too few, so leaving now does not bring him to the treasure. The key stays in
  // his record, and he has it again when he comes back.
  game.fights.leave(thief)
  refused(thief, treasure)
  go(thief, gate)
  game.fights.select(thief, PalaceDeed.openGate)
  // A slow line: his client has counted to the end.
  game.pass(7.5)
  // Half a second short of eight still counts, because the server allows a full second.
  game.fights.leave(thief)
  go(thief, treasure)
  expect(game.fights.select(thief, PalaceDeed.openBox)).toMatchObject({ awds: expect.any(Array) })
  // The first box used up the key.
  expect(() => game.fights.select(thief, PalaceDeed.openBox)).toThrow()
  // The guards of the gate would have another key for him.
  for (const stage of [cart, guards, captain, gate]) refused(thief, stage)

  endVisit(game, thief, 'palace')
  // Ending the visit a second time must bring neither a second result nor another count in the
  // record.
  endVisit(game, thief, 'palace')
  game.pass(0.25)
  expect(game.heard(thief, '2003')).toMatchObject([{ stages: 5, isWin: true }])
  expect(thief.palace).toMatchObject({ accomplish: 1, expire: 0 })
  refused(thief, treasure)
})
