/*
 * Checks the places of the sects: the gate with its defenders, the courtyard with its disciples,
 * and a map where one of them walks about. Entering again gives a fresh snapshot, and the tests
 * use that to see who is there now. Sect membership and titles are set directly through the sects'
 * own functions.
 */
import { expect, test } from 'vitest'
import { FightHeadType } from '../../game/shared/fight'
import { enrol, nameBrother } from '../features/sects'
import type { Game } from '../routes/route'
import { coolingOf } from './coolings'
import { mapOf } from './maps'
import { sectOf } from './sects'
import { TestFights } from './testing'

const { GroupDefMonster_Npc, CommonNpc } = FightHeadType
const [gateOfThird, yardOfThird] = [100_301, 100_302]

function start() {
  const game = new TestFights()
  const enter = (player: ReturnType<typeof game.player>, level: number) =>
    game.fights.enter(player, sectOf(level, 1)!)
  return { game, enter, push: (uId: number, type: string, data: object) => game.push(uId, type, data) }
}

test('defenders stand at the gate, are spared by their own, and are back a minute after the last one fell', () => {
  const { game, enter } = start()
  const [visitor, member] = [game.player(40), game.player(40)]
  enrol(visitor, 2)
  enrol(member, 3)
  enter(member, gateOfThird)
  // The fallen stay in the snapshot with no health, so only the living are counted.
  const defenders = () =>
    enter(visitor, gateOfThird).ms.filter(({ type, hp }) => type === GroupDefMonster_Npc && hp)
  expect(defenders()).toHaveLength(3)
  const [first] = defenders()
  // He belongs to the sect that keeps this gate, so its defenders are not his to strike.
  expect(() => game.fights.select(member, first!.id as number)).toThrow('本门')
  game.fights.select(visitor, first!.id as number)
  // Each look lets the visitor enter again, which does not end his fight.
  game.until(() => defenders().length === 2)
  // Whoever runs from there waits before every gate, and before no courtyard.
  const { cd } = game.fights.leave(visitor) as { cd: number }
  expect(cd).toBe(game.clock.seconds + 15)
  // One wait for the gates of other sects as well; 0 means that the courtyard is open to him.
  expect([100_101, 100_601, 100_302].map((level) => coolingOf(visitor, `main_${level}`))).toEqual([cd, cd, 0])
  game.pass(61)
  expect(defenders()).toHaveLength(3)
  // All three stand again, and leaving now starts no new wait.
  game.fights.leave(visitor)
  expect(coolingOf(visitor, 'main_100101')).toBe(0)
})

test('in the courtyard the first disciple changes at once, and dresses as the player who holds the title', () => {
  const { game, enter, push } = start()
  const [visitor, hero] = [game.player(20), game.player(30)]
  enrol(hero, 3)
  const people = () =>
    enter(visitor, yardOfThird)
      .ms.filter(({ type }) => type === CommonNpc)
      .map(({ pos, uId, cId }) => [pos, uId ?? cId])
  expect(people()).toEqual([
    [0, 43],
    [102, 13],
    [101, 53],
  ])
  const host = { world: game.world, clock: game.clock, fights: game.fights, push } satisfies Game
  nameBrother(host, 1, 3, hero.i.uId)
  game.pass(0.25)
  // Only position 101 appears anew; the other two are left as they are.
  expect(game.heard(visitor, '2007')).toMatchObject([{ ms: [{ uId: hero.i.uId, pos: 101 }] }])
  expect(game.heard(visitor, 'push.groupPro')).toHaveLength(1)
  expect(people()).toContainEqual([101, hero.i.uId])
  game.fights.leave(visitor)
  // Without a player the title falls vacant. Nobody is in the courtyard now, yet the next one to
  // enter finds the usual figure.
  nameBrother(host, 1, 3)
  expect(people()).toContainEqual([101, 53])
})

test('on a map near its sect a first disciple walks about, whom nobody can strike down', () => {
  const { game } = start()
  const player = game.player(30)
  const { ms } = game.fights.enter(player, mapOf(701, 1))
  const brothers = ms.filter(({ type }) => type === FightHeadType.ROLE_PATROL_NPC)
  // With 1 health any blow would fell him, so the silence below means that none is struck.
  expect(brothers).toMatchObject([{ cId: 54, group: 4, hp: 1 }])
  // The choice itself is not refused; it just leads to no blows in 5 seconds.
  game.fights.select(player, brothers[0]!.id as number)
  game.pass(5)
  expect(game.heard(player, '2002')).toEqual([])
})
