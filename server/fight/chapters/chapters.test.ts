/*
 * Tests the rules of single levels by playing them. `enter` puts a new player into a level and
 * returns shortcuts bound to him and his scene; the tests then act, fell somebody by command and
 * let the clock run just past the moment a rule should take effect. Many of the times only make
 * sense next to the seconds set in the level scripts, so a change there has to be followed here.
 */
import { beforeEach, expect, test } from 'vitest'
import { type FighterId, FightHeadType, type FightRole, type FightSnapshot } from '../../../game/shared/fight'
import { chapters } from '../../../game/shared/world/chapters'
import type { Player } from '../../world/player'
import { mapOf } from '../maps'
import type { Fighter, LevelScene } from '../place'
import { TestFights } from '../testing'

const { Alien_Monster, PickMonster, SpecialMonster } = FightHeadType
let game: TestFights
beforeEach(() => {
  game = new TestFights()
})

/** Somebody enters for whom the place is made. */
function enter(missionId: number) {
  const player = game.player(mapOf(missionId, 1).lv)
  const snapshot = game.fights.enter(player, mapOf(missionId, 1))
  const scene = game.fights.find(`1 main_${missionId}`)!
  const own = scene.get(player.i.uId)!
  // Without an id the player uses the place itself instead of choosing somebody in it.
  const act = (id = -1) => game.fights.select(player, id) as Record<string, number>
  const all = (type: FightHeadType) => scene.all().filter((one) => one.type === type && one.hp > 0)
  // Sets health to 0 by command, so that no test depends on how long a fight takes.
  const fell = (who: Fighter | number) => game.fights.command({ uId: own.id, who: idOf(who), set: { hp: 0 } })
  const heard = (type: string) => game.heard(player, type)
  return { player, snapshot, scene: scene as LevelScene, own, act, all, fell, heard }
}
const idOf = (who: Fighter | number) => (typeof who === 'number' ? who : who.id)

test('every level is played through two returns of its boss, by somebody whose connection often breaks', () => {
  for (const { levels } of chapters)
    for (const { id } of levels) {
      const { player, scene } = enter(id)
      for (let round = 0; round < 20; round++) {
        game.fights.enter(player, mapOf(id, 1))
        const { maxHp: hp } = scene.get(player.i.uId)!
        // Full health every round keeps him alive, as this test is about the scripts and not about
        // winning.
        game.fights.command({ uId: player.i.uId, set: { hp } })
        const boss = scene.all().find(({ type, hp }) => type === FightHeadType.Boss && hp > 0)
        // Choosing a guarded boss would be refused with a throw.
        if (boss && !boss.own.guarded) game.fights.select(player, boss.id)
        // Rounds 9 and 19 fell the boss and then wait 190 seconds for his return, which makes two
        // returns per level.
        const isLast = round % 10 === 9
        if (boss && isLast) game.fights.command({ uId: player.i.uId, who: boss.id, set: { hp: 0 } })
        game.pass(isLast ? 190 : 6)
        game.fights.lost(player.i.uId)
      }
      game.fights.leave(player)
      // The id is compared as well so that a failure names its level.
      expect([id, scene.players()]).toEqual([id, []])
    }
})

/** What a client knows of the monsters by now, from its first snapshot and all it was told since. */
function shownTo(player: Player, { ms }: FightSnapshot): Map<FighterId, Partial<FightRole>> {
  const known = new Map<FighterId, Partial<FightRole>>(ms.map((role) => [role.id, { ...role }]))
  // Changes to somebody the client doesn't know go into an object that is thrown away, so they
  // never add him.
  const merge = (role: Partial<FightRole>) => Object.assign(known.get(role.id!) ?? {}, role)
  for (const { type, data } of game.told.filter(({ to }) => to === player.i.uId)) {
    if (type === '2001' && data.action === 2) known.delete(data.role.id)
    if (type === '2006') merge(data)
    if (type === '2007') for (const role of data.ms) known.set(role.id, role)
    if (type === '2011') data.change.role.forEach(merge)
  }
  return known
}

test('half of those who try a lucky door slip in; the others wake the house', () => {
  const { player, act, scene, own } = enter(1601)
  const tries = Array.from({ length: 40 }, () => {
    scene.heal(own, own, 1)
    // The house is on its guard for 10 seconds after a failure; 11 let luck decide every try anew.
    game.pass(11)
    return act().success
  })
  // Of 40 even tries about 20 succeed, give or take 3, so 8 or fewer on either side is very
  // unlikely.
  expect(tries.filter(Boolean).length).toBeGreaterThan(8)
  expect(tries.filter((success) => !success).length).toBeGreaterThan(8)
  expect(player.passes[1602]).toBeGreaterThan(0)
  expect(scene.find(5160)!.target).toBe(own.id)
})

test('a guard keeps everybody from the healer, and sunlight sets the master’s shadow on him', () => {
  const { scene, act, fell, own, snapshot } = enter(2302)
  const [patient, guard, master] = [230, 233, 234].map((cId) => scene.find(cId)!)
  expect(() => act(patient!.id)).toThrow()
  scene.change(patient!, { hp: 1 })
  game.pass(3)
  expect(patient!.hp).toBeGreaterThan(1)
  fell(guard!)
  // The guard is hidden one second after his fall, and from then on the healer can be chosen.
  game.pass(1.5)
  expect(guard!.status).toBe(1)
  // This makes 37.5 seconds since the fall, still short of the 40 after which the guard is back.
  // The next 3 pass that, and whoever is at the healer is turned to the guard.
  game.pass(36)
  act(patient!.id)
  game.pass(3)
  expect([guard!.status, guard!.hp, own.target]).toEqual([0, guard!.maxHp, guard!.id])

  expect(snapshot.timer).toBeUndefined()
  // The first act starts the ten seconds of opening, the second is refused while they run, and the
  // one after them lets in the light.
  act()
  expect(() => act()).toThrow()
  game.pass(10)
  act()
  expect(master!.buffs).toMatchObject([{ id: 44, duration: scene.now + 20 }])
  // The light lasts 20 seconds, and its end sets the timer back to 0, so the window can be opened
  // again.
  game.pass(21)
  expect(scene.timerEnd).toBe(0)
})

test('each broken chain weakens the prisoner; all are back with him', () => {
  const { scene, act, own, fell, heard, all } = enter(2202)
  const boss = scene.find(225)!
  const { def } = boss.own.strength
  act()
  const [chain] = all(Alien_Monster).filter(({ id }) => id === own.target)
  fell(chain!)
  // One chain takes a tenth: a defence of 100 would be 90 now.
  expect(boss.own.strength.def).toBeCloseTo(def * 0.9)
  expect(heard('2012')).toMatchObject([{ type: 'bossTalk', cId: 225, value: 1 }])
  fell(boss)
  game.pass(181)
  expect([all(Alien_Monster).length, boss.own.strength.def]).toEqual([5, def])
})

test('a friend fetches the captive at half of his health, and leaves him behind when he returns', () => {
  const { scene, fell, own } = enter(2702)
  const captive = scene.find(290)!
  // Takes 60 percent at one blow, which leaves him below half.
  scene.blow({ by: own, on: captive, damage: Math.ceil(captive.maxHp * 0.6) })
  game.pass(1.5)
  expect([scene.find(290), scene.find(289)?.hp]).toEqual([undefined, scene.find(289)!.maxHp])
  fell(289)
  game.pass(181)
  expect([scene.find(289), scene.find(290)!.hp > 0]).toEqual([undefined, true])
})

test('empty cabinets hold a dart, and the thief turns on whoever finds him', () => {
  const { player, snapshot, scene, act, own, fell, all, heard } = enter(1102)
  const isTaken = ({ connect }: Fighter) => !!connect
  const empty = all(Alien_Monster).find((one) => !isTaken(one))!
  act(empty.id)
  expect(() => act(empty.id)).toThrow()
  // The cabinet opens after one second and fades one second later, so here it is open but still
  // standing.
  game.pass(1.25)
  expect(empty.isBuff).toBe(1)
  act()
  expect(own.hp).toBeLessThan(own.maxHp)
  // One empty cabinet holds one dart, and that has been used.
  expect(() => act()).toThrow()
  game.pass(2)
  expect(all(Alien_Monster)).toHaveLength(4)
  act(all(Alien_Monster).find(isTaken)!.id)
  game.pass(2)
  // Acting before the thief is out, three seconds after his cabinet opened, is what makes him turn
  // on this player.
  act()
  game.pass(3)
  const thief = scene.find(157)!
  expect([all(Alien_Monster).length, thief.target]).toEqual([0, own.id])
  expect(heard('2012')).toMatchObject([{ type: 'box', name: player.i.uNa }])
  fell(thief)
  game.pass(181)
  expect([all(Alien_Monster).filter(isTaken).length, all(Alien_Monster).length, scene.find(157)]).toEqual([
    1,
    5,
    undefined,
  ])
  // Whoever has stayed finds him where others do who have just come.
  const known = shownTo(player, snapshot)
  // The hiding place has to reach clients as a change, since this one never got a second snapshot.
  for (const { id, connect } of all(Alien_Monster))
    expect(known.get(id)).toMatchObject(connect ? { connect } : {})
})

test('the wrong disciples go one by one, and the prince is there before he would be taken for one of them', () => {
  const { scene, act, all, heard } = enter(1702)
  const disciples = all(PickMonster)
  // Leaves only the prince, whose id the scene keeps in its state.
  for (const { id } of disciples.filter(({ id }) => id !== scene.state.prince)) act(id)
  game.pass(3)
  expect([all(PickMonster).length, scene.find(209)]).toEqual([1, undefined])
  act(Number(scene.state.prince))
  const end = all(PickMonster)[0]!.timeSpot!
  game.until(() => scene.find(209))
  // `timeSpot` is in seconds and `scene.ms` in milliseconds.
  expect(scene.ms).toBeLessThan(end * 1000)
  // Their clients take them away.
  expect(heard('2001')).toEqual([])
})

test('each chapter’s own help works once, for as long as it says', () => {
  const reader = enter(3402)
  expect(reader.act()).toEqual({ ts: reader.scene.now + 30 })
  expect(() => reader.act()).toThrow()

  const dressed = enter(3501)
  game.pass(6)
  const { hp } = dressed.own
  // Shows that the place itself costs health, without which the full health after the same six
  // seconds below would prove nothing.
  expect(hp).toBeLessThan(dressed.own.maxHp)
  expect(dressed.act()).toEqual({ status: 1 })
  game.pass(1)
  dressed.scene.heal(dressed.own, dressed.own, 1)
  game.pass(6)
  expect(dressed.own.hp).toBe(dressed.own.maxHp)

  const sailor = enter(2601)
  game.pass(25)
  sailor.act()
  game.pass(6)
  expect(sailor.own.hp).toBe(sailor.own.maxHp)
  game.pass(30)
  // Once the help has run out the place hurts again, and the log names 0 as the one who struck.
  expect(sailor.heard('2002').at(-1).logs).toMatchObject([{ t: 2, fId: 0 }])
  expect(sailor.own.hp).toBeLessThan(sailor.own.maxHp)
})

test('one holds out for a while, and another one takes his place', () => {
  const { scene, act, heard } = enter(3001)
  const mask = scene.find(20012)!
  act(mask.id)
  expect(scene.timerEnd).toBe(scene.now)
  expect(() => act(mask.id)).toThrow()
  game.pass(15.5)
  expect([mask.hp, scene.timerEnd, heard('2013').length]).toEqual([0, 0, 2])
  game.pass(30)
  expect(scene.find(20012)).toMatchObject({ hp: 1 })
  // A new fighter under the same `cId`, not the old one revived.
  expect(scene.find(20012)).not.toBe(mask)
})

test('a boss slips into those around him, who have to fall before he can be hit', () => {
  const { scene, act, all, fell, own } = enter(1901)
  const boss = scene.find(206)!
  act(boss.id)
  // While he hides, `isBuff` holds the id of the one he slipped into, which is how the test finds
  // whom to fell.
  game.until(() => boss.isBuff, 20)
  expect(() => act(boss.id)).toThrow()
  // Hiding also takes him from those who were already fighting him.
  expect(own.target).toBe(0)
  fell(all(SpecialMonster).find(({ id }) => id === boss.isBuff)!)
  expect([boss.isBuff, boss.own.guarded]).toEqual([0, false])
  act(boss.id)
})
