import { beforeEach, expect, test } from 'vitest'
import { FightHeadType, FightType } from '../../game/shared/fight'
import { Refusal } from '../refusal'
import { mapOf } from './maps'
import type { Place, SceneScript } from './place'
import { TestFights } from './testing'

const { Boss, Monster, PickMonster, SpecialMonster } = FightHeadType
let game: TestFights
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
    wake: (scene) => scene.guard(scene.find(137)!, true),
    came: (scene, who, again) => void Object.assign(scene.state, { came: `${who.name} ${again}` }),
    action(scene, who) {
      if (scene.state.open) throw new Refusal(1, 'open already')
      scene.state.open = true
      const boss = scene.find(137)!
      scene.turn(boss, who)
      scene.blow(scene.aim(boss, who))
      return { success: 0 }
    },
    chosen(scene, _who, target) {
      if (target.cId !== 5083) return undefined
      scene.change(target, { timeSpot: scene.now + 2 })
      scene.after(2, 'drunk')
      return {}
    },
    struck: (_scene, blow) => {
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
    left: () => ({ farewell: 1 }),
    extra: (_scene, { id }) => ({ self: { id } }),
  }
  const player = game.player(10)
  const { fights } = game
  const snapshot = fights.enter(player, placeWith(script))
  expect(snapshot).toMatchObject({ scene: 'cellar_1', self: { id: player.i.uId } })
  const scene = fights.find('cellar')!
  const [boss, guard, jug] = [137, 5063, 5083].map((cId) => scene.find(cId)!)
  expect(scene.state.came).toBe(`${player.i.uNa} false`)

  expect(() => fights.select(player, boss!.id)).toThrow()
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
  const { def } = boss!.own.strength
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
  game.pass(31)
  // Away from the maps clients have forgotten the fallen: they come under new numbers.
  expect(scene.find(5063)!.hp).toBeGreaterThan(0)
  expect(fights.leave(player)).toMatchObject({ farewell: 1 })
})

test('courage is bought step by step and ends with the boss', () => {
  const player = game.player(3, { gc: 100 })
  game.fights.enter(player, placeWith({}, { inspire: 1 }))
  const { atk } = game.fights.find('cellar')!.get(player.i.uId)!.own.body
  const fighter = game.fights.find('cellar')!.get(player.i.uId)!
  expect(game.fights.inspire(player, 0, 2)).toBe(1)
  expect(() => game.fights.inspire(player, 0, 2)).toThrow()
  expect(game.fights.inspire(player, 1, 2)).toBe(2)
  expect(player.i.gc).toBe(40)
  expect(() => game.fights.inspire(player, 2, 2)).toThrow()
  expect(fighter.own.strength.atk).toBeCloseTo(atk * 1.2)
  game.fights.command({ uId: player.i.uId, who: 137, set: { hp: 0 } })
  expect(fighter.own.strength.atk).toBeCloseTo(atk)
})

test('who waits for a boss hears of him in time, wherever he is', () => {
  const [killer, waiting] = [game.player(10), game.player()]
  waiting.reminders = { main: ['137'] }
  game.fights.enter(killer, mapOf(201, 1))
  game.fights.command({ uId: killer.i.uId, who: 137, set: { hp: 0 } })
  game.fights.leave(killer)
  const told: unknown[] = []
  const push = (to: number, type: string, data: object) => void told.push({ to, t: type, ...data })
  const run = () => game.world.agenda.run({ ...game, push })
  game.clock.advance(47_000)
  run()
  expect(told).toEqual([])
  game.clock.advance(1000)
  run()
  expect(told).toMatchObject([{ to: waiting.i.uId, t: '2101', bId: 137, cId: 201 }])
})
