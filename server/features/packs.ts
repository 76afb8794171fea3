/*
 * Sells the packs of competitions and events and opens stamina chests. Packs without a money price
 * go through buyPack; those for money go through the handlers given to sells, where check refuses
 * and deliver counts and hands over. Both ways share one count of packs for each player and round,
 * so a limit holds across them.
 */
import { COMPETITION_GOOD } from '../../game/shared/offers/rows/competitionPacks'
import { packLimit } from '../../game/shared/packLimit'
import { parsePrizes } from '../../game/shared/prizes'
import { PropId } from '../../game/shared/propIds'
import type { AwardRow } from '../../game/shared/tables'
import type { ActivityRecord } from '../../game/shared/userRecord'
import { Refusal, Status } from '../refusal'
import type { Call } from '../routes/route'
import { doneIn, isRunning, partHeld, partOf, runningRound } from '../world/activities'
import { give, take } from '../world/holdings'
import type { Player } from '../world/player'
import { sells } from '../world/sales'
import type { World } from '../world/world'
import { competitionOf, designOf } from './competitions'
import { giftPacks } from './giftPacks'

/** What competitions and events sell while they run, and the chests for the stamina that was spent in them. */

/** For ingots, for nothing, or for an advert. What costs money is sold by the till. */
export function buyPack({ world, player }: Call, id: string, pack: number): AwardRow[] {
  const round = runningRound(world, player, id)
  const sold = packsOf(round).includes(pack) && giftPacks.find((each) => each.id === pack)
  if (!sold || sold.type === '1') throw new Refusal(Status.failed, '礼包不存在')
  const gifts = boughtIn(player, round)
  const bought = gifts[pack] ?? 0
  // With a limit of 2, counts of 0 and 1 pass and 2 is refused. The limit depends on vipExp, so it
  // can differ between players.
  if (bought >= packLimit(sold.limit_content, player.i.vipExp))
    throw new Refusal(Status.failed, '已达购买上限')
  // Payment comes before the count and the goods: if take throws, neither has changed.
  if (sold.type === '2' && sold.price > 0) take(player, PropId.gc, sold.price)
  gifts[pack] = bought + 1
  return give(player, sold.awards)
}

declare module '../world/activities' {
  interface ActivityPart {
    /** How often the player has had each pack. */
    gifts?: Record<string, number>
    /** The chests that he has opened. */
    awardNode?: number[]
  }
}

/**
 * Creates the counts at first need and returns the stored object, so callers can write into it.
 * Code that only reads uses partHeld and takes a missing count as 0.
 */
const boughtIn = (player: Player, round: ActivityRecord) => (partOf(player, round).gifts ??= {})

/** What clients ask for before they show an event's packs: how often the player has had each, and until when they are sold. */
export function packsBought({ activities }: World, player: Player, id: string) {
  const round = activities.list.find((each) => each.id === id)
  const part = round && partHeld(player, round)
  // An unknown round gives no counts and an end of 0 instead of a refusal.
  return { gifts: part?.gifts ?? {}, giftsExpire: round?.end ?? 0 }
}

export function packsOf(round: ActivityRecord): number[] {
  const { packs } = competitionOf(round.id) ?? {}
  // A competition's own rule goes before the design of the round. With neither, the list is empty
  // and buyPack refuses every pack.
  if (packs) return packs(round)
  return designOf(round)?.gift.map(({ id }) => id) ?? []
}

const roundWith = (world: World, pack: number): ActivityRecord | undefined => {
  const now = world.clock.seconds
  const sold = world.activities.list.filter(
    (round) => competitionOf(round.id) && packsOf(round).includes(pack),
  )
  // A running round is preferred; otherwise the first that lists the pack, so check can still
  // refuse an ended one by its end.
  return sold.find((round) => isRunning(round, now)) ?? sold[0]
}

sells(COMPETITION_GOOD, {
  check({ world, player, now, giftId }) {
    const round = roundWith(world, giftId)
    if (!round || now >= round.end) throw new Refusal(Status.failed, '活动已结束')
    // Each pack that a round lists must be in giftPacks, or the next lines fail on undefined.
    const sold = giftPacks.find(({ id }) => id === giftId)!
    const bought = partHeld(player, round)?.gifts?.[giftId] ?? 0
    if (sold.recharge_id !== COMPETITION_GOOD || bought >= packLimit(sold.limit_content, player.i.vipExp))
      throw new Refusal(Status.failed, '已达购买上限')
  },
  deliver({ world, player, giftId }) {
    const round = roundWith(world, giftId)
    // Without a round nothing is counted, but the awards below are still given.
    if (round) {
      const gifts = boughtIn(player, round)
      gifts[giftId] = (gifts[giftId] ?? 0) + 1
    }
    return give(player, giftPacks.find(({ id }) => id === giftId)?.awards ?? [])
  },
})

export function openChest({ world, player }: Call, id: string, at: number): AwardRow[] {
  const round = runningRound(world, player, id)
  const chest = competitionOf(id)?.chests?.[at]
  if (!chest) throw new Refusal(Status.failed, '宝箱不存在')
  // Chests are remembered by their place in the list, so reordering them would change which ones
  // count as opened.
  const opened = (partOf(player, round).awardNode ??= [])
  if (opened.includes(at)) throw new Refusal(Status.failed, '宝箱已领取')
  // Stamina spent is compared, not used up: one total can open several chests.
  if (doneIn(player, round, 'costPhy') < chest.cost) throw new Refusal(Status.failed, '消耗体力不足')
  opened.push(at)
  return give(player, parsePrizes(chest.awards))
}
