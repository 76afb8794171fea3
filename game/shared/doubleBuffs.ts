import { PropId } from './propIds'

export interface DoubleBuff {
  /** The kind of drop that fights show it for. */
  type: number
  /** The counter in the player's record of such rewards. */
  key: string
  /** Names of parameters: how many one purchase adds, its price, and the most that may wait. */
  base: string
  cost: string
  limit: string
  /** The competitions that sell it. */
  ids: string[]
  propId: number
}

const between = (name: string) => [`${name}Rank`, `guild${name[0]!.toUpperCase()}${name.slice(1)}Rank`]
const everywhere = (name: string) => [...between(name), ...between(`${name}Cross`)]

function buff(type: number, key: string, name: string, propId: number, ids: string[]): DoubleBuff {
  return { type, key, base: name, cost: `${name}Cost`, limit: `${name}Limit`, ids, propId }
}

/** Rewards that count twice for a while. */
export const DoubleBuffList: readonly DoubleBuff[] = [
  buff(0, 'exp', 'doubleExp', PropId.exp, between('exp')),
  buff(1, 'bc', 'doubleSkillCoin', PropId.bc, everywhere('bc')),
  buff(2, 'killGas', 'doubleKillCoin', 172, everywhere('killGas')),
  buff(3, 'stone', 'doubleEquipStone', PropId.qianghuashi, everywhere('stone')),
]

export const doubleSoldBy = (activityId: string): DoubleBuff | undefined =>
  DoubleBuffList.find(({ ids }) => ids.includes(activityId))
