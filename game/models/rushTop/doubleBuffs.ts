import { cache } from '../../../framework/data/cache'
import { getConfig } from '../../../framework/data/tables'
import { PropId } from '../../core/const/items'
import { PropModel } from '../../core/items/propModel'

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

const soldBy = (activityId: string) => DoubleBuffList.find(({ ids }) => ids.includes(activityId))
const param = (name: string) => getConfig<string>('param_json', `${name}.value`, '')

export const getDoubleBuffType = (activityId: string): number => soldBy(activityId)?.type ?? -1

/** The item that pays for more of it, and how many; nothing where none is sold. */
export function doubleBuffPrice(activityId: string): number[] {
  const sold = soldBy(activityId)
  return sold ? param(sold.cost).split(',').map(Number) : []
}

/** Whether the player can pay for more of it, and has room for that. */
export function canBuyDoubleBuff({ id, isActOver }: { id: string; isActOver: boolean }): boolean {
  const sold = soldBy(id)
  if (isActOver || !sold) return false
  const [item = 0, price = 0] = doubleBuffPrice(id)
  if (!PropModel.hasEnough(item, price)) return false
  const waiting = cache.get('AwardBuff.getInfo', `i.${sold.key}`, 0)
  return waiting + Number.parseInt(param(sold.base), 10) <= Number.parseInt(param(sold.limit), 10)
}
