/*
 * Tries out what a place can decide for itself, through its script or through its settings. Each
 * test lets players enter a small cellar, acts for them through the fights, lets time pass and
 * then checks both the fighters and the pushes the players heard. Times matter: waits are chosen
 * just longer than the delay under test, and objects fetched early are kept to compare before and
 * after.
 */
import { beforeEach, expect, test } from 'vitest'
import { FightHeadType, FightType } from '../../game/shared/fight'
import { Refusal } from '../refusal'
import type { Player } from '../world/player'
import type { Place, SceneScript } from './place'
import { TestFights } from './testing'

const { Boss, Monster, PickMonster, SpecialMonster } = FightHeadType
let game: TestFights
// A new game for each test, so that the cellar, which has the same key everywhere, starts afresh.
beforeEach(() => {
  game = new TestFights()
})

/** A place with a boss (137), a guard of his (5063), a jug (5083) and two monsters. */
const placeWith = (script: SceneScript, more?: Partial<Place>): Place => ({
  key: 'cellar',
  sceneId: 'cellar_1',
  cId: 1,
  type: FightType.dailyBoss,
  lv: 1,
  reborns: 0,
  revive: 30,
  pk: () => 1,
  // Everybody who hurt the boss gets a share, but an empty one; tests about spoils bring shares of
  // their own.
  shares: ({ hurt }) => [...hurt.keys()].map((to) => ({ to, awards: [] })),
  spawns: [
    { cId: 137, kind: Boss },
    { cId: 5063, kind: SpecialMonster },
    { cId: 5083, kind: PickMonster },
    { cId: 5021, kind: Monster, count: 2 },
  ],
  script,
  ...more,
})

test('a script rules its place: what is done to it, who can be hit, and what comes later', () => {
  const script: SceneScript = {
    // Guarded from the start, which is why selecting him is refused until the guard has fallen.
    wake: (scene) => scene.guard(scene.find(137)!, true),
    came: (scene, who, again) => void Object.assign(scene.state, { came: `${who.name} ${again}` }),
    action(scene, who) {
      // The state belongs to the scene, so a second call finds what the first one left there.
      if (scene.state.open) throw new Refusal(1, 'open already')
      scene.state.open = true
      const boss = scene.find(137)!
      scene.turn(boss, who)
      // The boss strikes the player here, which gives the single log with his id that is expected
      // below.
      scene.blow(scene.aim(boss, who))
      return { success: 0 }
    },
    chosen(scene, _who, target) {
      // Undefined leaves the choice to the usual course, as with guard and boss; an object becomes
      // the answer to the player.
      if (target.cId !== 5083) return undefined
      scene.change(target, { timeSpot: scene.now + 2 })
      // The step is named, not passed: after two seconds the scene looks up drunk among the steps
      // below.
      scene.after(2, 'drunk')
      return {}
    },
    struck: (_scene, blow) => {
      // Raises any blow to all the health that is left, so the guard falls by the first one.
      if (blow.on.cId === 5063) blow.damage = blow.on.hp
    },
    fell(scene, dead) {
      if (dead.cId === 5063) scene.guard(scene.find(137)!, false)
    },
    steps: {
      drunk(scene) {
        scene.strengthen(scene.find(137)!, 'drunk', { def: -0.5 }, 10)
        scene.timer(scene.now + 10)
        scene.remove(scene.find(5083)!)
        scene.add({ cId: 5021, kind: Monster })
      },
    },
    left: () => ({ addScore: 1 }),
    extra: (_scene, { id }) => ({ self: { id } }),
  }
  const player = game.player(10)
  const { fights } = game
  const snapshot = fights.enter(player, placeWith(script))
  expect(snapshot).toMatchObject({ scene: 'cellar_1', self: { id: player.i.uId } })
  const scene = fights.find('cellar')!
  // Fetched while all are there: the jug is soon removed, and find() would no longer give it.
  const [boss, guard, jug] = [137, 5063, 5083].map((cId) => scene.find(cId)!)
  expect(scene.state.came).toBe(`${player.i.uNa} false`)

  expect(() => fights.select(player, boss!.id)).toThrow()
  // No fighter has the id -1: this choice reaches the script's action.
  expect(fights.select(player, -1)).toEqual({ success: 0 })
  expect(game.heard(player, '2002')).toMatchObject([
    { self: { id: player.i.uId }, logs: [{ fId: boss!.id }] },
  ])
  expect(() => fights.select(player, -1)).toThrow('open already')

  expect(fights.select(player, jug!.id)).toEqual({})
  // Clients look at what is taken up one by one.
  expect(game.heard(player, '2006').at(-1)).toMatchObject({
    id: jug!.id,
    timeSpot: scene.now + 2,
    nextTime: 0,
  })
  // The number is copied before the drink takes effect; strength itself changes later.
  const { def } = boss!.own.strength
  // The drink works from second 2 to second 12, so 3 seconds fall within it and the 10 after that
  // lead past its end.
  game.pass(3)
  expect(boss!.own.strength.def).toBeCloseTo(def / 2)
  expect(game.heard(player, '2013')).toMatchObject([{ timer: expect.any(Number) }])
  expect(game.heard(player, '2007')).toMatchObject([{ ms: [{ cId: 5021 }] }])
  expect(game.heard(player, '2001').map(({ action }) => action)).toContain(2)
  game.pass(10)
  expect(boss!.own.strength.def).toBeCloseTo(def)

  fights.select(player, guard!.id)
  game.pass(1)
  expect(guard!.hp).toBe(0)
  fights.select(player, boss!.id)
  game.until(() => !boss!.hp)
  // One second more than the 30 the place needs to revive them.
  game.pass(31)
  // Away from the maps clients have forgotten the fallen: they come under new numbers.
  expect(scene.find(5063)!.hp).toBeGreaterThan(0)
  // What left() returns is part of the answer to leaving.
  expect(fights.leave(player)).toMatchObject({ addScore: 1 })
})

test('courage is bought step by step and ends with the boss', () => {
  const player = game.player(3, { gc: 100 })
  game.fights.enter(player, placeWith({}, { inspire: 1 }))
  // The attack from his body, without courage, as the measure for both checks below.
  const { atk } = game.fights.find('cellar')!.get(player.i.uId)!.own.body
  const fighter = game.fights.find('cellar')!.get(player.i.uId)!
  expect(game.fights.inspire(player, 0, 2)).toBe(1)
  // The second argument has to be the step he has reached: after the first purchase 0 is out of
  // date, and 1 is right.
  expect(() => game.fights.inspire(player, 0, 2)).toThrow()
  expect(game.fights.inspire(player, 1, 2)).toBe(2)
  // Two steps have cost 60 together; the refused attempts took nothing.
  expect(player.i.gc).toBe(40)
  expect(() => game.fights.inspire(player, 2, 2)).toThrow()
  expect(fighter.own.strength.atk).toBeCloseTo(atk * 1.2)
  // Setting his health to 0 counts as the boss's fall, and the courage is gone with it.
  game.fights.command({ uId: player.i.uId, who: 137, set: { hp: 0 } })
  expect(fighter.own.strength.atk).toBeCloseTo(atk)
})

test('a boss who falls by the first blow is the striker’s; who hurt him is told until he is back', () => {
  const player = game.player(10)
  const ranked: SceneScript = {
    // Read from the boss's own record of who hurt him, so the list empties when that record does.
    extra: (scene) => ({ rankPsList: { l: [...(scene.find(137)?.own.hurt.keys() ?? [])] } }),
  }
  const shares: Place['shares'] = ({ hurt, owner }) =>
    [...hurt.keys()].map((to) => ({
      to,
      awards: [],
      ...(to === owner && { extra: [{ propId: 101, num: 7 }] }),
    }))
  game.fights.enter(player, placeWith(ranked, { shares }))
  const { id } = game.fights.find('cellar')!.find(137)!
  // With 1 health left, the first blow decides.
  game.fights.command({ uId: player.i.uId, who: 137, set: { hp: 1 } })
  game.fights.select(player, id)
  game.until(() => game.heard(player, '2003').length)
  const ownerAwds = [{ propId: 101, num: 7 }]
  expect(game.heard(player, '2003')).toMatchObject([{ owner: player.i.uId, ownerAwds }])
  const { l } = game.heard(player, '2002').at(-1).rankPsList
  expect(l).toEqual([player.i.uId])
  // He is back after 30 seconds, and the record of the wounded time before is gone.
  game.pass(31)
  expect(game.heard(player, '2006').at(-1)).toMatchObject({ rankPsList: { l: [] } })
})

test('a contest has no consequences outside, the fallen rise by themselves, and nobody knows who is who', () => {
  // Levels far apart, so that it is certain who falls.
  const [strong, weak] = [game.player(40), game.player(5)]
  const guise = ({ i }: Player) => ({ name: `guest ${i.sex}` })
  const place = placeWith({}, { contest: true, reborns: 1, dead: 5, guise })
  game.fights.enter(strong, place)
  const { ps } = game.fights.enter(weak, place)
  expect(ps.map(({ name }) => name)).toEqual([strong, weak].map((player) => guise(player).name))
  const scene = game.fights.find('cellar')!
  const loser = scene.get(weak.i.uId)!
  game.fights.select(strong, loser.id)
  game.until(() => !loser.hp)
  // The 5 seconds are the place's dead; the push says when he rises, and nothing about who struck
  // him.
  expect(game.heard(strong, '2001').at(-1).role).toEqual({ id: loser.id, nextTime: scene.now + 5 })
  expect([strong.i.kill, weak.enemies, game.heard(strong, '2103')]).toEqual([0, [], []])
  game.pass(5)
  expect(game.heard(strong, '2001').at(-1).role).toEqual({ id: loser.id, nextTime: 0, hp: loser.maxHp })

  game.fights.select(strong, loser.id)
  game.until(() => !loser.hp)
  // Rising early, without the wait of 5 seconds, by the one reborn the place allows.
  game.fights.reborn(weak)
  expect(loser).toMatchObject({ hp: loser.maxHp, nextTime: 0 })
  // Forgets earlier pushes, so that only those after the change of name are searched.
  game.told = []
  weak.i.uNa = 'his true name'
  weak.i.kill = 9
  game.pass(1)
  expect(JSON.stringify(game.told)).not.toContain(weak.i.uNa)
  const chase = { fUid: weak.i.uId, btype: 1 } as const
  expect(() => game.fights.chase(strong, chase)).toThrow('此处无法追杀')
})

test('a place may have spoils, prices and wounds of its own', () => {
  const [guest, poor] = [game.player(30), game.player(30)]
  const shares: Place['shares'] = ({ hurt }) =>
    [...hurt.keys()].map((to) => ({
      to,
      awards: [{ propId: 101, num: 5 }],
      price: (player) => player === guest,
    }))
  game.fights.enter(guest, placeWith({}, { shares, wounded: true, crowd: () => [{ propId: 101, num: 3 }] }))
  // The cellar is open already, so this plain definition does not replace the guest's: the shares
  // and the price of the first one hold for both.
  game.fights.enter(poor, placeWith({}))
  const scene = game.fights.find('cellar')!
  const [boss, monster] = [scene.find(137)!, scene.find(5021)!]
  game.fights.select(guest, monster.id)
  game.until(() => !monster.hp)
  const log = game.heard(guest, '2002').flatMap(({ logs }) => logs)
  expect(log.find(({ awds }) => awds).awds).toEqual([{ propId: 101, num: 3 }])

  game.fights.command({ uId: guest.i.uId, who: 137, set: { hp: 5000 } })
  game.fights.command({ uId: guest.i.uId, who: 137, set: { hp: 4500 } })
  // In a place with wounded set he gets nothing back, though nobody fights him for 20 seconds.
  game.pass(20)
  expect(boss.hp).toBe(4500)
  game.fights.select(guest, boss.id)
  game.fights.select(poor, boss.id)
  game.until(() => game.heard(guest, '2003').length)
  expect(game.heard(guest, '2003')).toMatchObject([{ awds: [{ propId: 101, num: 5 }] }])
  // He hurt the boss too, but cannot pay the price: no awards, and phyFail tells him so.
  expect(game.heard(poor, '2003')).toMatchObject([{ awds: [], phyFail: 1 }])
})

test('whoever is given a longer life keeps his share of it, and everybody hears', () => {
  const player = game.player(10)
  game.fights.enter(player, placeWith({}))
  const scene = game.fights.find('cellar')!
  const own = scene.get(player.i.uId)!
  const { maxHp } = own
  game.fights.command({ uId: own.id, set: { hp: maxHp / 2 } })
  scene.strengthen(own, 'formation', { hp: 0.1 }, 3)
  game.pass(0.25)
  const longer = Math.round(maxHp * 1.1)
  // Half stays half, rounded up: 500 of 1000 becomes 550 of 1100.
  expect(own).toMatchObject({ maxHp: longer, hp: Math.ceil(longer / 2) })
  expect(game.heard(player, '2001').at(-1).role).toEqual({ id: own.id, maxHp: longer, hp: own.hp })
  // With the quarter second before, this passes the 3 seconds the formation lasts.
  game.pass(3)
  expect(own.maxHp).toBe(maxHp)
})

// Residents leave a boss alone when they are more than 2 levels above the place, unless it has no
// common monsters. At level 8 the limit is 10, so only those above it show that exception.
test('where there is only a boss, strong residents fight him too', () => {
  game.world.residents = 12
  const spawns = [{ cId: 137, kind: Boss }]
  game.fights.enter(game.player(40), placeWith({}, { spawns, sId: 1, lv: 8, residents: 3 }))
  const scene = game.fights.find('cellar')!
  const boss = scene.find(137)!
  const rivals = () => scene.players().filter(({ lv = 0, target }) => lv > 10 && target === boss.id)
  // Residents who are there at the start pass over the boss at first, look again after 3 to 6
  // seconds, and then choose by chance, so it may take several looks.
  game.until(() => rivals().length, 30)
})
