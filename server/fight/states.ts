import { FightHeadType } from '../../game/shared/fight'
import { monsters } from '../../game/shared/world/monsters'
import { isAlive, isBoss } from './fighters'
import type { Place } from './place'
import type { Scene } from './scene'

/** What is told of a place to those who are not there. */
export interface PlaceState {
  ms: { cId: number; hp: number; maxHp: number; nextTime: number }[]
  /** How many players there are. */
  onNum: number
}

export function stateOf(scene: Scene): PlaceState {
  const bosses = scene.all().filter(isBoss)
  return {
    ms: bosses.map(({ cId = 0, hp, maxHp, nextTime = 0 }) => ({ cId, hp, maxHp, nextTime })),
    onNum: scene.all().filter(({ type }) => type === FightHeadType.Player).length,
  }
}

/** Who has just been killed still counts as dead for those on their way. */
const GRACE = 5000

export function isBossDead(scene: Scene): boolean {
  const bosses = scene.all().filter(isBoss)
  return bosses.every((boss) => !isAlive(boss) || scene.ms - boss.own.risenAt < GRACE)
}

/** Nobody has been there since the server began. */
export function untouched({ spawns }: Place): PlaceState {
  const bosses = spawns.filter((one) => 'kind' in one && one.kind === FightHeadType.Boss && one.count !== 0)
  return {
    ms: bosses.map(({ cId = 0 }) => {
      const { hp } = monsters[cId]!
      return { cId, hp, maxHp: hp, nextTime: 0 }
    }),
    onNum: 0,
  }
}
