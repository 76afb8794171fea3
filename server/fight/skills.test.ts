/*
 * Releases an attacking ultimate, a manual and a shield in a running scene, then reads the outcome
 * from messages, the fighter and the player. Before each test a player of group 1 with both
 * ultimates at level 4 selects a boss. The clock moves only when a test moves it, so blows can be
 * counted exactly.
 */
import { beforeEach, expect, test } from 'vitest'
import { FightHeadType, type FightLog, SkillKind } from '../../game/shared/fight'
import type { Player } from '../world/player'
import { mapOf } from './maps'
import type { Fighter } from './place'
import { TestFights } from './testing'

const MANUAL = 1510602
let game: TestFights
let player: Player
let fighter: Fighter

beforeEach(() => {
  game = new TestFights()
  player = game.player(60, { group: 1, cardSkill: { atk: 4, def: 4 }, cardEso: MANUAL })
  player.cardEsos = [{ id: MANUAL, durability: 2 }]
  const { ms } = game.fights.enter(player, mapOf(1402, 1))
  fighter = game.fights.find('1 main_1402')!.get(player.i.uId)!
  const boss = ms.find(({ type }) => type === FightHeadType.Boss)!
  // The boss must outlast the blows counted below; if it fell, the player would lose his target.
  game.fights.command({ uId: player.i.uId, who: boss.id as number, set: { hp: 1e9 } })
  game.fights.select(player, boss.id as number)
})

const blows = (): FightLog[] =>
  game.heard(player, '2002').flatMap(({ logs }) => logs.filter(({ fId }: FightLog) => fId === player.i.uId))

test('an ultimate takes power, adds blows while it runs, and blocks what attacks beside it', () => {
  expect(() => game.fights.skill(player, SkillKind.JueXue)).toThrow('真气不足')
  game.until(() => fighter.cardSkillVal === 50)
  // Drops what was told while power gathered, so the list below holds the release alone and blows
  // count from here.
  game.told = []
  const ts = game.fights.skill(player, SkillKind.JueXue)
  expect(game.heard(player, '2014')).toEqual([{ [player.i.uId]: { id: SkillKind.JueXue, v: 0, ts } }])
  expect(() => game.fights.skill(player, SkillKind.MiJi)).toThrow('正在施展')
  game.pass(20)
  const ultimate = blows().filter(({ cardSkLv }) => cardSkLv === 4)
  expect(ultimate.length).toBeGreaterThan(3)
  expect(ultimate.length).toBeLessThan(8)
  // Ordinary blows go on in between.
  expect(blows().length - ultimate.length).toBe(10)
})

test('a manual wears out, and rests wherever the player goes', () => {
  game.fights.skill(player, SkillKind.MiJi)
  expect(player.cardEsos).toEqual([{ id: MANUAL, durability: 1 }])
  // One durability is left, and the cooldown is checked before a skill still running, hence this
  // refusal.
  expect(() => game.fights.skill(player, SkillKind.MiJi)).toThrow('冷却')
  game.pass(5)
  expect(blows().some(({ cardEsoId }) => cardEsoId === MANUAL)).toBe(true)
  game.fights.enter(player, mapOf(1302, 1))
  expect(() => game.fights.skill(player, SkillKind.MiJi)).toThrow('冷却')
})

test('a shield lowers what comes through, and nobody needs a target for it', () => {
  game.fights.command({ uId: player.i.uId, power: true })
  game.fights.select(player, 0)
  const ts = game.fights.skill(player, SkillKind.JueXueDef)
  expect(fighter.own.taken).toBeCloseTo(0.74)
  // `ts` is a moment in seconds, not a length; one second more gets past the end.
  game.pass(ts - game.clock.seconds + 1)
  expect(fighter.own.taken).toBe(1)
})
