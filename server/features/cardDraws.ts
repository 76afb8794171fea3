/*
 * Lets a player draw skill cards from tiers, and prices the cards that his arts still lack in a
 * shop. Each tier keeps its own record of free draws, cooldowns and the countdown to the next
 * gift; day and week changes renew the free draws but leave the countdown alone. A draw settles
 * payment first, which may use up a free draw, then rolls the cards and hands out cards, gifts and
 * coins.
 */
import { oneOf, type Random } from '../../game/shared/chance'
import { type DrawSize, FREE_EARLY, paymentOf } from '../../game/shared/draws'
import { CARD_GIFT, type CardDraws, cardPrice } from '../../game/shared/growth/cardDraws'
import { cardId } from '../../game/shared/growth/ids'
import { type CardDrawRow, cardDraw } from '../../game/shared/growth/rows/cardDraw'
import { skillPositions } from '../../game/shared/growth/rows/skill'
import { writtenRows } from '../../game/shared/growth/rows/tables'
import { cardStep } from '../../game/shared/growth/steps'
import { PropId } from '../../game/shared/propIds'
import type { WonRow } from '../../game/shared/tables'
import { weekOf } from '../clock'
import { mondayOf } from '../world/calendar'
import { count, counts } from '../world/counters'
import { give, owned, take } from '../world/holdings'
import { type Player, playerHas } from '../world/player'
import { whyNot } from '../world/steps'
import { goodsOf } from './shops'

declare module '../world/player' {
  interface Player {
    /** By tier. */
    cardDraws: CardDraws[]
  }
}

counts('chouka')

/**
 * The order here is the order of a player's cardDraws, and drawCards looks up a tier at its id
 * less one, so ids have to run from 1 without gaps.
 */
const tiers = Object.values(cardDraw)
const fresh = ({ freeTimes, tenfreeCd, giftEvery = 0 }: CardDrawRow, now: number): CardDraws => ({
  freeTimes,
  freeCd: now,
  tenFreeCd: tenfreeCd ? now : -1,
  tlNum: giftEvery,
})

/**
 * Free draws are set, not added, so unused ones lapse. Tiers that renew by the other period keep
 * their record as it is.
 */
const renewed = (per: CardDrawRow['freePer']) => (player: Player) => ({
  cardDraws: tiers.map((row, at) => {
    const draws = player.cardDraws[at]!
    if (row.freePer !== per) return draws
    const { tenFreeCd, tlNum } = draws
    return { freeTimes: row.freeTimes, freeCd: player.i.nowTime, tenFreeCd, tlNum }
  }),
})

playerHas(({ now }) => ({ cardDraws: tiers.map((row) => fresh(row, now)) }), {
  day: renewed('day'),
  week: renewed('week'),
  // Who was saved before anybody could draw has neither free tens nor a gift ahead.
  passing({ cardDraws }, now) {
    for (const [at, row] of tiers.entries()) {
      const [draws, first] = [cardDraws[at], fresh(row, now)]
      if (!draws) continue
      if (draws.tenFreeCd < 0) draws.tenFreeCd = first.tenFreeCd
      // giftsDue never leaves 0 in a tier with gifts, so 0 can only mean that no countdown was
      // begun.
      draws.tlNum ||= first.tlNum
    }
  },
})

export interface DrawnCards {
  /** One row for each card, in the order in which they came. */
  award: WonRow[]
  award1: WonRow[]
  gainExp: WonRow[]
  /** The library's shop has other goods now. */
  shopChange?: boolean
}

export function drawCards(
  player: Player,
  row: CardDrawRow,
  times: DrawSize,
  now: number,
  random: Random = Math.random,
): DrawnCards {
  const draws = player.cardDraws[row.id - 1]!
  // Payment is judged by a clock set ahead by FREE_EARLY, while the new cooldowns below count from
  // the real time.
  const payment = paymentOf(cardPrice(row, draws), times, (id) => owned(player, id), now + FREE_EARLY)
  if (payment !== 'free') take(player, payment.propId, payment.num)
  else if (times === 10) draws.tenFreeCd = now + row.tenfreeCd!
  else {
    draws.freeTimes--
    draws.freeCd = draws.freeTimes ? now + row.freeCd : renewal(player, row, now)
  }
  count(player, 'chouka', times)
  // All cards are rolled before the first is given, so each roll sees the arts as they were before
  // the draw.
  const cards = Array.from({ length: times }, () => ({ propId: rollCard(player, row, random), num: 1 }))
  return {
    award: give(player, cards, random),
    award1: give(player, [{ propId: CARD_GIFT, num: giftsDue(row, draws, times) }], random),
    gainExp: give(player, [{ propId: PropId.bc, num: row.coins * times }], random),
  }
}

const renewal = ({ i }: Player, { freePer }: CardDrawRow, now: number): number =>
  freePer === 'day' ? i.nextDayTime : mondayOf(weekOf(now, i.zone) + 1, i.zone)

/**
 * Moves the countdown on and tells how many gifts fell due; it must run just once per draw. With a
 * gift every 30 and 5 to go, ten cards give floor((30 - 5 + 10) / 30) = 1 gift and leave 5 + 30 -
 * 10 = 25. The countdown stays between 1 and giftEvery.
 */
function giftsDue({ giftEvery }: CardDrawRow, draws: CardDraws, times: number): number {
  if (!giftEvery) return 0
  const gifts = Math.floor((giftEvery - draws.tlNum + times) / giftEvery)
  draws.tlNum += gifts * giftEvery - times
  return gifts
}

/** Of seven cards so many are of use at once, where the tier has such. */
const USEFUL = 6 / 7

/** A card of any art. Whoever has no sect is taught by his former one, or learns what everybody may. */
function rollCard({ i }: Player, { card: qualities }: CardDrawRow, random: Random): number {
  const position = oneOf(skillPositions, random)
  const art = i.cards[position]!
  const sect = i.group || art.group
  if (!sect) return cardId(0, position, 1)
  const taken = writtenRows.row('skill', position)![art.lv - 1]!.quality
  // A tier without the quality that the art takes at its level falls back to an even pick among
  // its own.
  const isUseful = random() < USEFUL && qualities.some(({ quality }) => quality === taken)
  return cardId(sect, position, isUseful ? taken : oneOf(qualities, random).quality)
}

/** What the library's shop asks for the cards that the nearest next level of an art still lacks. */
export function priceNextLevel(player: Player): void {
  const { i } = player
  const prices = goodsOf(player, 'boss').flatMap(({ itemId, cost, dl = -1 }) => {
    const position = Math.floor(itemId / 100) % 10
    const art = i.cards[position]!
    const step = cardStep(art, position, i.group, writtenRows)
    const lacking = whyNot(player, step) ? 0 : step!.costs[0]!.num - art.num
    // Goods with a limit too small for the whole gap are left out; a negative limit means none.
    // Lacking 5 cards at 40 each makes 200.
    return lacking > 0 && (dl < 0 || lacking <= dl) ? [lacking * cost] : []
  })
  // Without this check the minimum of no prices would be Infinity.
  i.cardShopCost = prices.length ? Math.min(...prices) : 0
}
