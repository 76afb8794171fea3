import { currencyField } from '../../game/shared/currencies'
import { PropId } from '../../game/shared/propIds'
import type { AwardRow } from '../../game/shared/tables'
import { Refusal, Status } from '../refusal'
import { count } from './counters'
import { addItem, gainExp, type Player } from './player'

/** Puts everything where it belongs and answers the rows that the client shows as won. */
export function give(player: Player, goods: readonly AwardRow[]): AwardRow[] {
  for (const { propId, num } of goods) {
    const field = currencyField(propId)
    if (propId === PropId.exp) gainExp(player, num)
    else if (field) add(player, field, num)
    else addItem(player, propId, num)
    if (propId === PropId.bc) count(player, 'gainBc', num)
  }
  return [...goods]
}

/** Takes all or refuses, with the status by which the client offers what is missing. */
export function take(player: Player, itemId: number, num: number): void {
  if (owned(player, itemId) < num) throw lack(itemId)
  if (itemId === PropId.tili) count(player, 'costPhy', num)
  const field = currencyField(itemId)
  if (field) add(player, field, -num)
  else addItem(player, itemId, -num)
}

export function owned(player: Player, itemId: number): number {
  const field = currencyField(itemId)
  if (!field) return player.props.find(({ cId }) => cId === itemId)?.num ?? 0
  const { holder, key } = find(player, field)
  return holder[key]!
}

function add(player: Player, field: string, num: number): void {
  const { holder, key } = find(player, field)
  holder[key] = (holder[key] ?? 0) + num
}

/** Some amounts lie one record deeper: "phyInfo.phy". */
function find({ i }: Player, field: string): { holder: Record<string, number>; key: string } {
  const [first, second] = field.split('.') as [string, string?]
  const record = i as unknown as Record<string, unknown>
  const holder = (second ? record[first] : record) as Record<string, number>
  return { holder, key: second ?? first }
}

function lack(itemId: number): Refusal {
  if (itemId === PropId.sc) return new Refusal(Status.coinsLack, '铜钱不足')
  if (itemId === PropId.gc) return new Refusal(Status.diamondsLack, '元宝不足')
  if (itemId === PropId.tili) return new Refusal(Status.staminaLack, '体力不足')
  return new Refusal(Status.itemLack, '物品数量不足')
}
