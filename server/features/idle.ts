/**
 * Idle training: members of a sect gain in their room while they do something else, up to the hours that their VIP level
 * counts. Who changes `hangId` calls `bankIdle` first.
 */

import { FunKey } from '../../game/shared/funKey'
import { groupTrainroom } from '../../game/shared/growth/rows/groupTrainroom'
import { level } from '../../game/shared/growth/rows/level'
import { vip } from '../../game/shared/growth/rows/vip'
import { earnedIn, incomeOf, type TrainIncome } from '../../game/shared/growth/trainIncome'
import { PropId } from '../../game/shared/propIds'
import type { AwardRow } from '../../game/shared/tables'
import { HOUR } from '../../game/shared/time'
import { Refusal, Status } from '../refusal'
import { count, counts } from '../world/counters'
import { hasFunction } from '../world/functions'
import { give, take } from '../world/holdings'
import { type Player, playerHas } from '../world/player'

declare module '../world/player' {
  interface Player {
    /** What former rooms have brought since the last claim, and from when on the present one counts. */
    idle: { banked: Record<number, number>; from: number }
    /** Hours of training that were settled at once today. */
    quickSettles: { free: number; paid: number }
  }
}

playerHas(() => ({ idle: { banked: {}, from: 0 }, quickSettles: { free: 0, paid: 0 } }), {
  day: () => ({ quickSettles: { free: 0, paid: 0 } }),
})

counts('settle')

/** Nobody claims more often than that. */
const SHORTEST = 30
/** The first one that costs something; each further one costs as much more. */
const PRICE = 30

function incomeIn(player: Player): TrainIncome[] {
  const { hangId, lv } = player.i
  const { train } = level[lv]!
  return incomeOf(groupTrainroom[hangId], { train, hasMartialArts: hasFunction(player, FunKey.wuxue) })
}

/** Nothing is earned beyond it. */
const end = ({ i }: Player): number => Math.min(i.nowTime, i.hangTs + vip[i.vip]!.time)

function earned(player: Player): Record<number, number> {
  const { i, idle } = player
  const seconds = Math.max(0, end(player) - Math.max(idle.from, i.hangTs))
  const sums = { ...idle.banked }
  for (const income of incomeIn(player))
    sums[income.propId] = (sums[income.propId] ?? 0) + earnedIn(income, seconds)
  return sums
}

/** What was earned in the present room stays, whatever the next one is worth. */
export function bankIdle(player: Player): void {
  if (!player.i.hangId) return
  player.idle = { banked: earned(player), from: end(player) }
}

/** What a claim would bring now. Experience and martial coins are named from the start: clients let what is named grow. */
export const idleRewards = (player: Player): AwardRow[] => rewardsOf(player, earned(player))

/** Guilt below zero is guilt washed off, and there is only so much of it. */
function rewardsOf({ i }: Player, sums: Record<number, number>): AwardRow[] {
  return Object.entries(sums)
    .map(([id, num]) => ({ propId: Number(id), num }))
    .map((row) => (isGuilt(row) ? { ...row, num: Math.max(row.num, -i.kill) } : row))
    .filter((row) => row.num || !isGuilt(row))
}

const isGuilt = ({ propId }: AwardRow): boolean => propId === PropId.shaLuZhi

function pay(player: Player, rewards: readonly AwardRow[]): AwardRow[] {
  count(player, 'settle')
  const guilt = rewards.filter(isGuilt)
  for (const { num } of guilt) player.i.kill += num
  return [...give(player, rewards), ...guilt]
}

export function claimIdle(player: Player): AwardRow[] {
  const { i } = player
  checkTraining(player)
  if (i.nowTime - i.hangTs < SHORTEST) throw new Refusal(Status.failed, '刚刚开始练功，稍后再来领取')
  const won = pay(player, idleRewards(player))
  player.idle.banked = {}
  i.hangTs = i.nowTime
  return won
}

function checkTraining({ i }: Player): void {
  if (!i.hangId) throw new Refusal(Status.failed, '请先加入一个门派')
}

// An hour at once

export const freeSettles = ({ i, quickSettles }: Player): number =>
  Math.max(0, vip[i.vip]!.freeGuaji - quickSettles.free)

const paidSettles = ({ i, quickSettles }: Player): number => {
  const { guajiTime, freeGuaji } = vip[i.vip]!
  return Math.max(0, guajiTime - freeGuaji - quickSettles.paid)
}

/** Nothing while there is a free one, nor when none is left. */
export function settlePrice(player: Player): number {
  if (freeSettles(player) || !paidSettles(player)) return 0
  return PRICE * (player.quickSettles.paid + 1)
}

export function hourOfTraining(player: Player): AwardRow[] {
  checkTraining(player)
  const sums = incomeIn(player).map((income) => [income.propId, earnedIn(income, HOUR)])
  return rewardsOf(player, Object.fromEntries(sums))
}

export function settleHour(player: Player, byItem: boolean): AwardRow[] {
  const rewards = hourOfTraining(player)
  const { quickSettles } = player
  if (freeSettles(player)) quickSettles.free++
  else {
    if (!paidSettles(player)) throw new Refusal(Status.failed, '今日次数已耗尽')
    if (byItem) take(player, PropId.freeSettleItem, 1)
    else take(player, PropId.gc, settlePrice(player))
    quickSettles.paid++
  }
  return pay(player, rewards)
}
