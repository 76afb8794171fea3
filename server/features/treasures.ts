import type { BookRecord } from '../../game/shared/growth/holdings'
import { chipOf } from '../../game/shared/growth/ids'
import { BOOTY_STARS, booty } from '../../game/shared/growth/rows/booty'
import { writtenRows } from '../../game/shared/growth/rows/tables'
import { starStep } from '../../game/shared/growth/steps'
import { PropId } from '../../game/shared/propIds'
import type { WonRow } from '../../game/shared/tables'
import { addAmount } from '../world/amounts'
import { counted } from '../world/counters'
import type { Player } from '../world/player'
import { type Arrival, became } from './arrival'

/** What a whole treasure is worth to somebody who has it already. */
const CHIPS_OF_TREASURE = 5

export function arriveTreasure(player: Player, id: number, num: number): Arrival | undefined {
  const entry = entryOf(player, id)
  const isNew = entry.lv === 0
  if (isNew) activate(player, entry)
  const rest = isNew ? num - 1 : num
  const chips = rest * CHIPS_OF_TREASURE
  const [toId, toNum] = entry.lv < BOOTY_STARS ? [chipOf(id), chips] : [PropId.btc, chips]
  // The one that was put to use is nothing beside itself.
  return { ...(isNew && { auto: 1, tranNum: 1 }), ...(rest && became(rest, toId, toNum)) }
}

/** Boxes activate a treasure or raise it by a star each. The answer tells what was left over and became essence. */
export function openTreasure(player: Player, id: number, num: number): WonRow[] {
  const entry = entryOf(player, id)
  const stars = Math.min(num, BOOTY_STARS - entry.lv)
  const lv = entry.lv + stars
  if (!entry.lv) activate(player, entry)
  entry.lv = lv
  const toNum = (num - stars) * CHIPS_OF_TREASURE + meltChips(player, entry)
  addAmount(player, PropId.btc, (num - stars) * CHIPS_OF_TREASURE)
  return toNum ? [{ propId: id, num: num - stars, toId: PropId.btc, toNum }] : []
}

/** Chips activate a treasure or raise it by a star. False while they are too few. */
export function raiseTreasure(player: Player, entry: BookRecord): boolean {
  const [chips] = starStep(entry, writtenRows)?.costs ?? []
  if (!chips || entry.num < chips.num) return false
  entry.num -= chips.num
  if (entry.lv) entry.lv++
  else activate(player, entry)
  return true
}

/** With all its stars a treasure has no use for chips. Answers how many have become essence. */
export function meltChips(player: Player, entry: BookRecord): number {
  if (entry.lv < BOOTY_STARS) return 0
  const { num } = entry
  entry.num = 0
  addAmount(player, PropId.btc, num)
  return num
}

export function arriveChips(player: Player, id: number, num: number): Arrival | undefined {
  const entry = entryOf(player, id - chipOf(0))
  if (entry.lv >= BOOTY_STARS) return became(num, PropId.btc, num)
  entry.num += num
  return undefined
}

/** The book notes a treasure with its first chip. */
export function entryOf({ bootyList }: Player, id: number): BookRecord {
  const find = () => bootyList.find((entry) => entry.id === id)
  if (!find()) bootyList.push({ id, lv: 0, num: 0, special: 0, skip: 0, todayNum: 0 })
  return find()!
}

/** From now on its counter makes it grow. */
export function activate(player: Player, entry: BookRecord): void {
  const { skillType } = booty[entry.id]!
  Object.assign(entry, { lv: 1, isNew: 1, skip: skillType ? counted(player, skillType) : 0 })
}
