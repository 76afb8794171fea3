import { PropModel } from '../../core/items/propModel'
import { getBlock } from '../../core/net/getBlock'
import { paramNumber, paramText } from '../../core/util/param'
import { doubleSoldBy } from '../../shared/doubleBuffs'

export const getDoubleBuffType = (activityId: string): number => doubleSoldBy(activityId)?.type ?? -1

/** The item that pays for more of it, and how many; nothing where none is sold. */
export function doubleBuffPrice(activityId: string): number[] {
  const sold = doubleSoldBy(activityId)
  return sold ? paramText(sold.cost).split(',').map(Number) : []
}

/** Whether the player can pay for more of it, and has room for that. */
export function canBuyDoubleBuff({ id, isActOver }: { id: string; isActOver: boolean }): boolean {
  const sold = doubleSoldBy(id)
  if (isActOver || !sold) return false
  const [item = 0, price = 0] = doubleBuffPrice(id)
  if (!PropModel.hasEnough(item, price)) return false
  const waiting = getBlock('AwardBuff.getInfo')?.i[sold.key] ?? 0
  return waiting + paramNumber(sold.base) <= paramNumber(sold.limit)
}
