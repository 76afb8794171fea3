/*
 * Holds the monsters of all chapters against usual fighters of the same level, estimating fights
 * from attack, defence and life alone. Changes to the holdings or to the monsters' rows can push a
 * result out of its bounds.
 */
import { expect, test } from 'vitest'
import { FightHeadType } from '../fight'
import { bossesOf, chapters } from '../world/chapters'
import { monsters } from '../world/monsters'
import { usual } from './usual'

interface Strength {
  atk: number
  def: number
  hp: number
}

const levels = chapters.flatMap(({ levels }) => levels)
const seconds = 2
/**
 * Attack 100 on defence 100 takes 50; more defence lessens a blow but never cancels it.
 */
const blow = (from: Strength, on: Strength) => from.atk ** 2 / (from.atk + on.def)

test('whoever is as strong as usual beats each boss alone, but not at his leisure', () => {
  for (const boss of levels.flatMap(bossesOf).map((id) => monsters[id]!)) {
    const player = usual(boss.lv).total as Strength
    const time = (boss.hp / blow(player, boss)) * seconds
    expect(time, boss.name).toBeGreaterThan(28)
    expect(time, boss.name).toBeLessThan(95)
    // Beside the single blows there is one for everybody around, every twelve seconds.
    const lost = blow(boss, player) * (time / seconds + (0.6 * time) / 12)
    // In a fight of 60 seconds the boss lands 30 single blows, and the wide ones add 0.6 * 60 / 12
    // = 3 more.
    expect(lost / player.hp, boss.name).toBeLessThan(0.85)
  }
})

test('ordinary monsters fall after a few blows', () => {
  const hordes = levels.flatMap(({ spawns }) => spawns.filter(({ kind }) => kind === FightHeadType.Monster))
  for (const { cId } of hordes) {
    const monster = monsters[cId]!
    const blows = monster.hp / blow(usual(monster.lv).total as Strength, monster)
    expect(blows, monster.name).toBeGreaterThan(1.3)
    expect(blows, monster.name).toBeLessThan(5)
  }
})
