/*
 * Offers each fund once, sells it for money and pays out its steps as the player grows. Two
 * records work together: `player.funds` keeps the offer and what was taken, `i.fund` marks the
 * fund as shown. An offer that runs out unbought loses only its mark. The held record stays, and
 * with it `offerFunds` knows not to offer that fund again.
 */
import { FundType, fundLevelOf } from '../../game/shared/offers/funds'
import { fund as funds } from '../../game/shared/offers/rows/funds'
import { goods } from '../../game/shared/purchases'
import type { AwardRow } from '../../game/shared/tables'
import { DAY } from '../../game/shared/time'
import { checkClaim, Refusal, Status } from '../refusal'
import { hasBadges } from '../world/badges'
import { give } from '../world/holdings'
import { opens } from '../world/modules'
import { type Player, playerHas } from '../world/player'
import { sells } from '../world/sales'

/** A fund that was offered once: until when it was for sale, and what it has paid out. */
interface HeldFund {
  buy: 0 | 1
  buyTime: number
  taken: number[]
}

declare module '../world/player' {
  interface Player {
    funds: Partial<Record<FundType, HeldFund>>
  }
}

const OFFERED_FOR = 7 * DAY
const kinds = Object.keys(FundType) as FundType[]
const rows = Object.values(funds)
const rowOf = (kind: FundType) => rows.find(({ activityName }) => activityName === kind)!

opens(...kinds)
playerHas(() => ({ funds: {} }), { passing: endOffers })

/** Whoever did not buy in time does not hear of it again. */
function endOffers({ funds, i }: Player, now: number): void {
  // A mark without a held record counts as having ended at 0, so it goes as well. A bought fund
  // keeps its mark however late it is.
  for (const kind of kinds)
    if (i.fund[kind] && !funds[kind]?.buy && now >= (funds[kind]?.buyTime ?? 0)) delete i.fund[kind]
}

/** Each fund is offered once, as soon as the player is strong enough for it. */
export function offerFunds(player: Player): void {
  const { i } = player
  for (const { id, activityName: kind, push, pushValue } of rows) {
    // Written as a negated `>=` so that a comparison with NaN skips the fund, which a plain `<`
    // would let through.
    if (player.funds[kind] || !(fundLevelOf(i, push) >= Number(pushValue))) continue
    player.funds[kind] = { buy: 0, buyTime: i.nowTime + OFFERED_FOR, taken: [] }
    i.fund[kind] = id
  }
}

/** Those on offer and those that were bought, as the client keeps them. */
export function fundsOf({ funds, i }: Player) {
  const shown = kinds.filter((kind) => i.fund[kind] && funds[kind])
  const rows = shown.map((kind) => [kind, ownFund(kind, funds[kind]!)] as const)
  return Object.fromEntries(rows) as Partial<Record<FundType, ReturnType<typeof ownFund>>>
}

function ownFund(kind: FundType, { buy, buyTime, taken }: HeldFund) {
  const { id, detail } = rowOf(kind)
  const info = detail.map(({ uniqId }) => ({ id: uniqId, awd: Number(taken.includes(uniqId)) }))
  return { id, buy, buyTime, info }
}

for (const { id, activityName: kind, recharge } of rows)
  sells(recharge, {
    check({ player }) {
      if (player.funds[kind]?.buy) throw new Refusal(Status.failed, '已购买该基金')
      if (!player.i.fund[kind]) throw new Refusal(Status.failed, '活动已结束')
    },
    deliver({ player, now }) {
      const { i } = player
      // A payment may find no held record; one is made here so that the purchase is kept all the
      // same.
      const held = (player.funds[kind] ??= { buy: 0, buyTime: now, taken: [] })
      // Nobody pays for nothing: whose money came twice has ingots for it.
      if (held.buy) i.gc += goods.find((good) => good.id === recharge)!.num
      held.buy = 1
      // The offer may have run out before the payment came and lost its mark. Without it `fundsOf`
      // would leave out a fund that was paid for.
      i.fund[kind] = id
    },
  })

/**
 * Steps that are reached and not yet taken. It does not ask whether the fund was bought, so
 * callers must check `buy` themselves.
 */
const waiting = (player: Player, kind: FundType) =>
  rowOf(kind).detail.filter(
    ({ uniqId, type, type_value }) =>
      !player.funds[kind]?.taken.includes(uniqId) && fundLevelOf(player.i, type) >= Number(type_value),
  )

export function claimStep(player: Player, name: string, stepId: number): AwardRow[] {
  const kind = kinds.find((each) => each === name)
  const held = kind && player.funds[kind]
  const step = kind && rowOf(kind).detail.find(({ uniqId }) => uniqId === stepId)
  if (!held || !step) throw new Refusal(Status.badParams, '没有这个奖励')
  if (!held.buy) throw new Refusal(Status.failed, '尚未购买')
  // `includes` compares by identity, which works because `waiting` filters the same row objects
  // among which `step` was found.
  checkClaim(held.taken.includes(stepId), waiting(player, kind).includes(step))
  held.taken.push(stepId)
  return give(player, step.awards)
}

hasBadges((_world, player) => ({
  fund: { state: Number(kinds.some((kind) => player.funds[kind]?.buy && waiting(player, kind).length)) },
}))
