/** Draws of treasures, and of equipment in the sects' pavilions. */

import type { Random } from '../../game/shared/chance'
import { oneOf } from '../../game/shared/chance'
import { type DrawPrice, type DrawSize, FREE_EARLY, paymentOf, rollGroup } from '../../game/shared/draws'
import { chipOf } from '../../game/shared/growth/ids'
import { BOOTY_STARS, booty } from '../../game/shared/growth/rows/booty'
import { bootyDraw, bootySeniorDraw } from '../../game/shared/growth/rows/bootyDraw'
import { equipDraw } from '../../game/shared/growth/rows/equipDraw'
import { param } from '../../game/shared/growth/rows/param'
import {
  GUARANTEED_GROUPS,
  type HuntGroup,
  type HuntKind,
  huntPrice,
  PAVILION_GUARANTEE,
  pavilionPrice,
  pavilionRow,
} from '../../game/shared/hunts'
import { PropId } from '../../game/shared/propIds'
import type { AwardRow, WonRow } from '../../game/shared/tables'
import { DAY, HOUR } from '../../game/shared/time'
import { Refusal, Status } from '../refusal'
import { count, counts } from '../world/counters'
import { give, owned, take } from '../world/holdings'
import { type Player, playerHas } from '../world/player'

declare module '../world/player' {
  interface Player {
    /** From when on one is free, and how many there were since the last guaranteed prize: of the usual hunt, and the senior one. */
    bootyDraw: { free: number; sFree: number; guaranteed: number; sGuaranteed: number }
    equipDraw: { free: number; guaranteed: number }
  }
}

playerHas(({ now }) => ({
  // For clients 0 is never here, but at once for equipment.
  bootyDraw: { free: now, sFree: now, guaranteed: 0, sGuaranteed: 0 },
  equipDraw: { free: now, guaranteed: 0 },
}))

counts('treasure', 'equipDraw')

/**
 * Looked up by HuntKind, so the order matters: the usual hunt first, the senior one second. `free`
 * and `counted` name the fields of `player.bootyDraw` that belong to each, and `as const` keeps
 * those names literal so that they can index it.
 */
const hunts = [
  {
    row: bootyDraw[1]!,
    free: 'free',
    counted: 'guaranteed',
    guarantee: Number(param.bootyDrawGuaranteed!.value),
    pause: 8 * HOUR,
  },
  {
    row: bootySeniorDraw[1]!,
    free: 'sFree',
    counted: 'sGuaranteed',
    guarantee: Number(param.bootySeniorDrawGuaranteed!.value),
    pause: 7 * DAY,
  },
] as const

/** Takes the price; true when there was none. Ingots are only taken from those who have agreed to that. */
function pay(
  player: Player,
  price: DrawPrice,
  times: DrawSize,
  now: number,
  mayCostIngots: boolean,
): boolean {
  const payment = paymentOf(price, times, (id) => owned(player, id), now + FREE_EARLY)
  if (payment === 'free') return true
  // Thrown before anything is taken, so a refused draw leaves holdings, counters and free times as
  // they were.
  if (payment.propId === PropId.gc && !mayCostIngots) throw new Refusal(Status.itemLack, '物品数量不足')
  take(player, payment.propId, payment.num)
  return false
}

/**
 * Payment comes first, then the draws are rolled one after another, and all prizes are given
 * together at the end. Tests can pass their own `random`.
 */
export function hunt(
  player: Player,
  kind: HuntKind,
  times: DrawSize,
  now: number,
  mayCostIngots = true,
  random: Random = Math.random,
): WonRow[] {
  const { row, free, counted, guarantee, pause } = hunts[kind]
  const draws = player.bootyDraw
  // Only a free draw moves the free time, and the pause runs from now, not from when the draw fell
  // due: a usual one taken three hours late is free again eight hours after it was taken.
  if (pay(player, huntPrice(kind, row, draws[free]), times, now, mayCostIngots)) draws[free] = now + pause
  count(player, 'treasure', times)
  const found = Array.from({ length: times }, () => {
    // The counter moves on within a batch too. With a guarantee of 10 and 8 draws counted, the
    // first draw makes it 9 unless it brings a group of type 1, and the second is then due. Such a
    // group sets it back to 0 even when it came by luck.
    const isDue = draws[counted] + 1 >= guarantee
    const group = isDue ? row.show[0]! : rollGroup(row.show, random)
    draws[counted] = group.type === 1 ? 0 : draws[counted] + 1
    return prizeOf(player, group, random)
  })
  return give(player, found, random)
}

/** Treasures with all their stars come only when all the others have theirs too. */
function prizeOf({ bootyList }: Player, { showItem }: HuntGroup, random: Random): AwardRow {
  const isFull = (id: number) => bootyList.some((entry) => entry.id === id && entry.lv >= BOOTY_STARS)
  // An item that is no treasure itself is taken for chips, and the offset of `chipOf` is
  // subtracted to find its treasure. Prizes of the same batch are not given yet, so they don't
  // count here.
  const useful = showItem.filter(({ item }) => !isFull(booty[item] ? item : item - chipOf(0)))
  // With every treasure of the group full, the whole group is open again, so there is still
  // something to draw.
  const { item, num } = oneOf(useful.length ? useful : showItem, random)
  return { propId: item, num }
}

export function drawEquipment(
  player: Player,
  times: DrawSize,
  now: number,
  mayCostIngots = true,
  random: Random = Math.random,
): WonRow[] {
  const row = pavilionRow(Object.values(equipDraw), player.i.lv)!
  const draws = player.equipDraw
  if (pay(player, pavilionPrice(row, draws.free), times, now, mayCostIngots))
    draws.free = player.i.nextDayTime
  count(player, 'equipDraw', times)
  // `slice` keeps the same group objects, which lets `includes` below recognise a rolled group by
  // identity.
  const best = row.show.slice(0, GUARANTEED_GROUPS)
  const found = Array.from({ length: times }, () => {
    // Unlike in a hunt, a due draw still rolls, but among the best groups only.
    const isDue = draws.guaranteed + 1 >= PAVILION_GUARANTEE
    const group = rollGroup(isDue ? best : row.show, random)
    draws.guaranteed = best.includes(group) ? 0 : draws.guaranteed + 1
    return { propId: oneOf(group.showItem, random).item, num: 1 }
  })
  return give(player, found, random)
}
