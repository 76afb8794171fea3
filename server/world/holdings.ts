import { currencyField } from '../../game/shared/currencies'
import type { Deed } from '../../game/shared/deeds'
import { item } from '../../game/shared/growth/rows/item'
import { level } from '../../game/shared/growth/rows/level'
import { ItemType } from '../../game/shared/itemKinds'
import { levelGrowth, MAX_LEVEL } from '../../game/shared/levels'
import { PropId } from '../../game/shared/propIds'
import type { AwardRow, WonRow } from '../../game/shared/tables'
import { arrive } from '../features/homes'
import { findPieces } from '../features/pieces'
import { Refusal, Status } from '../refusal'
import { addAmount, amountIn } from './amounts'
import { count, counts } from './counters'
import type { Player } from './player'

counts('gainBc', 'gainKillGas', 'gainStone', 'costPhy', 'costGc')

const gains: Record<number, Deed | undefined> = {
  [PropId.bc]: 'gainBc',
  [PropId.ArmIntensify]: 'gainKillGas',
  [PropId.qianghuashi]: 'gainStone',
}

/**
 * Puts everything where it belongs, be it a coin, a sword or a chip of a treasure, and answers the rows that the client
 * shows as won: they also tell what it has become when it could not stay what it was.
 */
export function give(player: Player, goods: readonly AwardRow[], random = Math.random): WonRow[] {
  return goods.filter(({ num }) => num > 0).flatMap((good) => giveOne(player, good, random))
}

/** Keepsakes that an older game left in the bag do now what they do when they come. */
export function useKeepsakes(player: Player): void {
  const held = player.props.filter(({ cId }) => item[cId]?.type === ItemType.autoUseLoveItem)
  for (const { cId, num } of held) {
    addAmount(player, cId, -num)
    give(player, [{ propId: cId, num }])
  }
}

function giveOne(player: Player, good: AwardRow, random: () => number): WonRow[] {
  const { propId, num } = good
  if (item[propId]?.type === ItemType.equip) {
    const { rows, remains } = findPieces(player, propId, num, random)
    return [...rows, ...give(player, remains, random)]
  }
  const gain = gains[propId]
  if (gain) count(player, gain, num)
  if (propId === PropId.exp) gainExp(player, num, random)
  else if (currencyField(propId)) addAmount(player, propId, num)
  else {
    const { gifts = [], ...change } = arrive(player, propId, num) ?? {}
    const { toId, toNum = 0 } = change
    give(player, toId ? [{ propId: toId, num: toNum }, ...gifts] : gifts, random)
    return [{ ...good, ...change }]
  }
  return [good]
}

/** Adds experience and the levels it leads to, each with what it brings. */
export function gainExp(player: Player, amount: number, random = Math.random): void {
  const { i } = player
  i.exp += amount
  while (i.lv < MAX_LEVEL && i.exp >= levelGrowth(i.lv).exp) {
    i.exp -= levelGrowth(i.lv).exp
    i.lv++
    i.mlv = Math.max(i.mlv, i.lv)
    give(player, level[i.lv]!.awards, random)
  }
}

/** Takes all or refuses, with the status by which the client offers what is missing. */
export function take(player: Player, itemId: number, num: number): void {
  hold(player, itemId, num)
  spend(player, itemId, num)
}

/** The same of what the player may still have back: it is not spent before `spend` says so. */
export function hold(player: Player, itemId: number, num: number): void {
  if (owned(player, itemId) < num) throw lack(itemId)
  addAmount(player, itemId, -num)
}

export function spend(player: Player, itemId: number, num: number): void {
  if (itemId === PropId.tili) count(player, 'costPhy', num)
  if (itemId === PropId.gc) count(player, 'costGc', num)
  // Whoever has spent himself for the river and lakes is respected there.
  if (itemId === PropId.tili) addAmount(player, PropId.respect, num)
}

/** How many the player has, wherever they lie. Of a token it is what it still endures. */
export const owned = amountIn

function lack(itemId: number): Refusal {
  if (itemId === PropId.sc) return new Refusal(Status.coinsLack, '铜钱不足')
  if (itemId === PropId.gc) return new Refusal(Status.diamondsLack, '元宝不足')
  if (itemId === PropId.tili) return new Refusal(Status.staminaLack, '体力不足')
  return new Refusal(Status.itemLack, '物品数量不足')
}
