/*
 * Decides when recharge offers, free packs, gifts and daily news light their badges. Most rows
 * look up the running round of their activity, compare what the server says was taken with a
 * table, and hear the events that pages put once the player has looked. Offers with tiers share
 * offerRow, which remembers the last numbers between tests. Some tests load data first, so what
 * they read after the wait can differ from what was there before it.
 */
import { cache } from '../../../../framework/data/cache'
import { getConfig } from '../../../../framework/data/tables'
import { type EventName, on } from '../../../../framework/runtime/events'
import { checkRes } from '../../../core/activity/activityConfigs'
import { ActivityManager } from '../../../core/activity/activityManager'
import { getActivityRoundDetail } from '../../../core/activity/activityTables'
import type { SwitchName } from '../../../core/const/switches'
import { funOpen } from '../../../core/gates/funOpen'
import { getBlock } from '../../../core/net/getBlock'
import type { RoundOf } from '../../../core/net/replies'
import { isConnected } from '../../../core/net/requests'
import type { Bundles } from '../../../core/openers/bundles'
import { getGameSetValue, setGameSetValue } from '../../../core/player/gameSet'
import { getUserField } from '../../../core/player/userField'
import { onSessionEnd } from '../../../core/session/onSessionEnd'
import { dayEnd, isToday } from '../../../core/time/gameDay'
import {
  FirstRechargeHelper,
  type FirstRechargeType,
  rechargeDays,
} from '../../../models/offers/firstRecharge'
import { getGiftDetails, requestGiftDetails } from '../../../models/offers/giftDetails'
import { RewardState } from '../../../models/rewardState'
import type { FunKey } from '../../../shared/funKey'
import { firstRecharges } from '../../../shared/offers/firstRecharge'
import type { TierActivity } from '../../../shared/offers/rows/activity'
import { fetchBlock } from '../fetchBlock'
import { commonGiftSign } from '../keepers/giftSigns'
import { today } from '../keepers/seenMarks'
import type { RedRow } from '../redRow'

declare module '../../../../framework/runtime/events' {
  /** Put by the pages of these offers, when the player has seen them or something new can be taken. */
  interface BusEvents {
    first_recharge_red_update: true
    gift_red_update: true
    gift_shop_red_update: true
    recharge_first_open_done: true
    update_limitCost_start: true
    update_limitRecharge_start: true
  }
}

/** What players get for recharging and spending, and what they get for nothing. */

// Rewards for what was paid or spent since an offer began

interface TierRow {
  id: number
  value1?: string
  unlock?: number
}

interface Offer<Act extends SwitchName> {
  act: Act
  feature: keyof Bundles
  hears: readonly EventName[]
  /** How much there is, and which rewards were taken. */
  had(event: RoundOf<Act>): [sum: number, taken: number[]]
  /** What a reward takes, and by what it is remembered as taken. */
  tier(row: TierRow): { goal: number; key: number }
  /** The player has not seen it yet. */
  isNew?(event: RoundOf<Act>): boolean
}

/**
 * Builds the row for an offer with tiers. What differs between offers comes in as functions; the
 * memory of the last numbers lives in this closure, so each row made here has its own.
 */
function offerRow<Act extends SwitchName>(offer: Offer<Act>): RedRow {
  const { act, feature, hears, tier, isNew } = offer
  // As long as nothing is paid and taken, the badge stays as it was last.
  const nothing = { sum: -1, claims: -1 }
  // The list of claims can't have length -1, so the first test after a reset always works out the
  // answer.
  let seen = nothing
  let isLit = false
  // Another player may have the same numbers with other rewards taken, so they must not pass as
  // unchanged.
  onSessionEnd(() => {
    seen = nothing
  })
  return {
    feature,
    open: act,
    act,
    hears,
    later: true,
    test: async () => {
      // A round may have rewards of its own.
      await checkRes('activity_json')
      const event = ActivityManager.isInActivity(act)
      // Forgetting the numbers here makes a later round compute afresh, even if it starts with the
      // same ones.
      if (!event) {
        seen = nothing
        return false
      }
      const [sum, claimed] = offer.had(event)
      const now = { sum, claims: claimed.length }
      // Being new outweighs the numbers and leaves seen alone. Once the round was looked at, the
      // tiers are worked out if the numbers differ from the last ones computed; otherwise the
      // badge stays lit.
      if (isNew?.(event)) isLit = true
      else if (now.sum !== seen.sum || now.claims !== seen.claims) {
        seen = now
        const tiers = (getActivityRoundDetail(act) as TierRow[]).map(tier)
        // Lit if some tier is reached and not taken: with a sum of 60 and tiers at 6 and 60,
        // taking 6 still leaves 60. The sum may equal the goal.
        isLit = tiers.some(({ goal, key }) => now.sum >= goal && !claimed.includes(key))
      }
      return isLit
    },
  }
}

/**
 * The amount is both the goal and the key under which the reward is recorded. A row without value1
 * gives NaN, which no sum reaches, so it can't light the badge.
 */
const byValue = ({ value1 }: TierRow) => ({ goal: Number(value1), key: Number(value1) })

const isNewRecharge: Partial<Record<TierActivity, Offer<TierActivity>['isNew']>> = {
  // Remembered once and for all, not by round, unlike the next entry: there a new start time makes
  // the offer news again.
  rechargeMonth: () => !getGameSetValue('rechargeMonth_first_open'),
  limitRecharge: ({ start }) => getGameSetValue('limitRecharge_start') !== start,
}

export const DailyRechargeRed = (act: TierActivity): RedRow =>
  offerRow({
    act,
    feature: act === 'limitRecharge' ? 'limitActivity' : 'dailyWelfare',
    tier: byValue,
    had: ({ vipExp = 0, awardExp = [] }) => [Number(vipExp), awardExp.map(Number)],
    isNew: isNewRecharge[act],
    hears: ['recharge_first_open_done', 'update_limitRecharge_start'],
  })

export const LimitCostRed = offerRow({
  act: 'limitCost',
  feature: 'limitActivity',
  had: ({ num = 0, awards = [] }) => [Number(num), awards.map(Number)],
  hears: ['update_limitCost_start'],
  // Unlike the recharge offers, a taken reward is recorded by the id of its row, not by the
  // amount.
  tier: ({ id, unlock }) => ({ goal: Number(unlock), key: id }),
  isNew: ({ start }) => getGameSetValue('limitCost_start') !== start,
})

/** The first reward of the day costs nothing. */
export const DailyGiftRed: RedRow = {
  feature: 'dailyWelfare',
  act: 'dailyRecharge',
  test: async () => {
    await checkRes('activity_json')
    const event = ActivityManager.isInActivity('dailyRecharge')
    const [gift] = getActivityRoundDetail('dailyRecharge') as TierRow[]
    // The taken amounts may arrive as strings, so both sides are converted. A running event
    // without awardExp counts as nothing taken and lights the badge.
    return !!event && !!gift && !event.awardExp?.map(Number).includes(Number(gift.value1))
  },
}

const welfareDays = 3

export const DailyWelfareRed: RedRow = {
  feature: 'dailyWelfare',
  open: 'dailyWelfare',
  act: 'dailyWelfare',
  hears: ['next_day_change'],
  test: () => {
    const { times = 0, awardNum = [] } = ActivityManager.getActivity('dailyWelfare')?.state ?? {}
    // Lit while fewer rewards were taken than days reached, up to three: 9 days with 2 taken is
    // lit, with 3 taken it is not. Without a state both are empty and it is dark.
    return awardNum.length < Math.min(times, welfareDays)
  },
}

// First recharges

export const FirstRechargePageRed = (page: FirstRechargeType): RedRow => ({
  feature: 'firstRecharge',
  act: firstRecharges[page],
  hears: ['first_recharge_red_update'],
  test: (red) => {
    const states = rechargeDays.map((day) => FirstRechargeHelper.getRechargeStates(page, day))
    // A locked day opens by time, not by an event, so the row asks to be tested again when the
    // next day begins.
    if (states.includes(RewardState.LOCK)) red.at(FirstRechargeHelper.getNextDayTime())
    return states.includes(RewardState.UNCLAIMED)
  },
})

// Packs

const FOR_ADVERT = 3

export const FreeGiftPackRed = (act: 'dailyGift' | 'weeklyGift' | 'monthlyGift'): RedRow => ({
  feature: 'recharge',
  open: act,
  act,
  later: true,
  hears: ['user_moduleOff_change', 'gift_red_update', 'socket_connected'],
  test: async (red) => {
    if (!ActivityManager.isInActivity(act)) return false
    if (isConnected()) await requestGiftDetails()
    const packs = getGiftDetails()
    // Without the packs nothing can be decided, so the badge keeps its present state instead of
    // flickering.
    if (!packs) return red.visible
    // Read again after the wait, during which the round may have been updated or have ended.
    const bought = ActivityManager.isInActivity(act)?.l ?? []
    return packs.some(({ id, type, price, limit_content: [limit] = [] }) => {
      // Only a pack with price 0 that also has an entry in the round counts; a missing entry is
      // not taken for zero purchases.
      const own = price === 0 && bought.find((entry) => entry.id === id)
      // Written as a negated "greater than" so that a missing limit, which becomes NaN, rules the
      // pack out.
      if (!own || !(Number(limit?.totalLimit) > own.buyNum)) return false
      // An advert pack counts only until the sign for this activity is set; other free packs
      // ignore the sign.
      return Number(type) !== FOR_ADVERT || !commonGiftSign[`${act}_red`]
    })
  },
})

export const GiftShopRed: RedRow = {
  feature: 'recharge',
  open: 'giftShop',
  act: 'giftShop',
  later: true,
  hears: ['gift_shop_red_update', 'next_day_change'],
  test: () => !isToday(getGameSetValue('gift_shop_red')),
}

export const FullXzdzRed: RedRow = {
  feature: 'welfare',
  later: true,
  hears: ['greatKnight.getInfo', 'user_lv_change', 'user_moduleOff_change', 'socket_connected'],
  test: () => {
    const block = 'greatKnight.getInfo'
    // Requested only while the block is absent. This test ends in false, and the block's name
    // among the events heard can bring it back on arrival.
    if (!cache.has(block)) void fetchBlock('kg.a', block)
    const record = getBlock(block)
    if (!record || !funOpen.isOpen1('levelGift')) return false
    const gifts = getConfig<Record<string, { lv: number; count: number }> | null>('great_knight_json') ?? {}
    return Object.values(gifts).some(({ lv, count }) => {
      // A negative count means no limit. Otherwise some must be left: with a count of 100, 99
      // given out leave one and 100 leave none.
      const isLeft = count < 0 || count > (record.l[lv] ?? 0)
      return getUserField('lv') >= lv && !record.i.includes(lv) && isLeft
    })
  },
}

/** News once a day, until its event says that it was seen. */
export function DayFirstRed(fun: FunKey, event: EventName, setting: string): RedRow {
  // Listens from the moment the row is made, whether or not a badge shows it. The row hears the
  // same event, so the mark has to be stored by the time it tests, or the badge would stay lit.
  on(event, () => setGameSetValue(setting, today()), null, 1)
  return {
    fun,
    hears: [event, 'next_day_change'],
    test: (red) => {
      // Asks for a look just after the day ends, when the stored day no longer equals today.
      red.at(dayEnd() + 1)
      return getGameSetValue(setting) !== today()
    },
  }
}
