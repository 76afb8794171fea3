import { countStep, counts } from '../../game/shared/counts'
import { PropId } from '../../game/shared/propIds'
import { regrowSearches, TOMB_REGROWTH, TOMB_SEARCHES, type TombForm } from '../../game/shared/tomb'
import { Refusal, Status } from '../refusal'
import { findRunning, runningRound } from '../world/activities'
import { eventRules } from '../world/events'
import { take } from '../world/holdings'
import { type Player, playerHas } from '../world/player'
import type { World } from '../world/world'
import { compete } from './competitions'

/** How often a player can still look for something in the tomb, and what he has brought out of it. */
interface Searches {
  /** The round for which they are. */
  idx: number
  findNum: number
  /** When the next one comes back. */
  ts: number
  buyNum: number
}

declare module '../world/player' {
  interface Player {
    tombSearches: Searches
    /** Of what the tomb was known for each time, in all rounds. */
    tombGains: number
  }
}

const fresh = (idx: number): Searches => ({ idx, findNum: TOMB_SEARCHES, ts: 0, buyNum: 0 })

playerHas(() => ({ tombSearches: fresh(0), tombGains: 0 }), {
  passing: ({ tombSearches }, now) => regrowSearches(tombSearches, now),
})

/** In a round residents bring out about as much as a player who finds five boxes. */
const pace = (lv: number): number => lv / 10
const measure = ({ tombGains }: Player) => tombGains
compete('tomb', { measure, isFromStart: true, pace, by: 'guild', ...eventRules('tomb') })
compete('crossTomb', { measure, isFromStart: true, pace, ...eventRules('crossTomb') })

/** Everybody begins each round with all of them. */
export function searchesIn(player: Player, idx: number): Searches {
  if (player.tombSearches.idx !== idx) player.tombSearches = fresh(idx)
  return player.tombSearches
}

export function useSearch(player: Player, idx: number, now: number): void {
  const searches = searchesIn(player, idx)
  if (searches.findNum <= 0) throw new Refusal(Status.failed, '探索次数不足')
  if (searches.findNum >= TOMB_SEARCHES) searches.ts = now + TOMB_REGROWTH
  searches.findNum--
}

/** `num` tells a second tap from a second purchase. */
export function buySearch(world: World, player: Player, form: TombForm, num: number): void {
  const searches = searchesIn(player, runningRound(world, player, form).idx)
  if (num !== searches.buyNum + 1) throw new Refusal(Status.failed, '数据已变更')
  const steps = counts[PropId.tombNum]!
  if (searches.buyNum >= steps.length) throw new Refusal(Status.failed, '今日已无购买次数')
  const { cost, value = 0 } = countStep(steps, searches.buyNum)!
  take(player, PropId.gc, cost)
  searches.buyNum++
  searches.findNum += value
}

/** Each ticket is one more, in whichever tomb is open. */
export function useTombTicket(world: World, player: Player, num: number): void {
  const round = findRunning(world, 'tomb') ?? findRunning(world, 'crossTomb')
  if (!round) throw new Refusal(Status.failed, '古墓禁地尚未开启')
  take(player, PropId.tombTicket, num)
  searchesIn(player, round.idx).findNum += num
}
