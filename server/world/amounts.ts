import { currencyField } from '../../game/shared/currencies'
import { chipOf } from '../../game/shared/growth/ids'
import { item } from '../../game/shared/growth/rows/item'
import { writtenRows } from '../../game/shared/growth/rows/tables'
import { cardStep } from '../../game/shared/growth/steps'
import { ItemType } from '../../game/shared/itemKinds'
import { addItem, type Player } from './player'

interface Amount {
  holder: Record<string, number>
  key: string
}

/** Where a player has things that are counted but do not lie in the bag, once there is a place for them. */
function amountOf(player: Player, itemId: number): Amount | undefined {
  const field = currencyField(itemId)
  if (field) return recordField(player, field)
  const place = places[item[itemId]?.type ?? 0]?.(player, itemId)
  return place && { holder: place.holder as unknown as Record<string, number>, key: place.key }
}

/** Some amounts lie one record deeper: "phyInfo.phy". */
function recordField({ i }: Player, field: string): Amount {
  const [first, second] = field.split('.') as [string, string?]
  const record = i as unknown as Record<string, unknown>
  return { holder: (second ? record[first] : record) as Record<string, number>, key: second ?? first }
}

type Place = (player: Player, itemId: number) => { holder: object; key: string } | undefined

const places: Record<number, Place | undefined> = {
  /** A martial art takes only the cards of its next step. */
  [ItemType.card]({ i }, itemId) {
    const position = Math.floor(itemId / 100) % 10
    const card = i.cards[position]
    const step = card && cardStep(card, position, i.group, writtenRows)
    return card && step?.costs[0]?.propId === itemId ? { holder: card, key: 'num' } : undefined
  },
  /** Chips of a treasure, counted with its entry in the book. */
  [ItemType.qizhen]({ bootyList }, itemId) {
    const entry = bootyList.find(({ id }) => chipOf(id) === itemId)
    return entry && { holder: entry, key: 'num' }
  },
  /** Tokens are worth what they still endure. */
  [ItemType.token]({ tokenList }, itemId) {
    const token = tokenList.find(({ cId }) => cId === itemId)
    return token && { holder: token, key: 'du' }
  },
}

export const hasPlace = (player: Player, itemId: number): boolean => amountOf(player, itemId) !== undefined

export function amountIn(player: Player, itemId: number): number {
  const amount = amountOf(player, itemId)
  if (amount) return amount.holder[amount.key] ?? 0
  return player.props.find(({ cId }) => cId === itemId)?.num ?? 0
}

export function addAmount(player: Player, itemId: number, num: number): void {
  const amount = amountOf(player, itemId)
  if (amount) amount.holder[amount.key] = (amount.holder[amount.key] ?? 0) + num
  else addItem(player, itemId, num)
}
