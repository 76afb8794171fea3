import { cache } from '../../../framework/data/cache'
import { getConfig } from '../../../framework/data/tables'
import { ActivityManager } from '../../core/activity/activityManager'
import { recordsIn } from '../../core/net/getBlock'
import { FirstRechargeType } from '../../core/openers/viewTypes'
import { isOver } from '../../core/time/gameDay'
import { serverNow } from '../../core/time/serverClock'
import { serverZone } from '../../core/time/zone'
import { firstRecharges as ids, rewardOpens } from '../../shared/offers/firstRecharge'
import { RechargeDayType } from '../../shared/purchases'
import type { ActivityRecord } from '../../shared/userRecord'
import { RewardState } from '../rewardState'

export { FirstRechargeType, RechargeDayType }

interface OfferRecord extends ActivityRecord {
  awardEnd: number
  /** Earned by recharging since the offer began. */
  vipExp: number
  /** Days whose reward was taken. */
  days: number[]
  /** When enough was paid; 0 before. */
  ts: number
}

export interface PageChoice {
  pageType: FirstRechargeType
  dayType: RechargeDayType
}

const { FIRST, SECOND, THIRD, FORTH } = FirstRechargeType
export const rechargePages = [FIRST, SECOND, THIRD, FORTH]
export const rechargeDays = [RechargeDayType.FIRST, RechargeDayType.SECOND, RechargeDayType.THIRD] as const

/** How the first recharges stand: each pays on three days in a row, from the day on which it was made. */
export const FirstRechargeHelper = {
  getRecharge: (page: FirstRechargeType): OfferRecord | undefined =>
    ActivityManager.getActivity(ids[page]!) as OfferRecord | undefined,

  /** What has to be paid, in VIP experience. */
  getRechargeExpConf: (page: FirstRechargeType): number =>
    getConfig('first_recharge_json', `${ids[page]}.vipExp`, 0),

  /** Of the page, or of one of its days. */
  getRechargeStates(page: FirstRechargeType, day?: RechargeDayType): RewardState {
    const record = FirstRechargeHelper.getRecharge(page)
    if (!record) return RewardState.DEFAULT
    if (isOver(record.awardEnd)) return RewardState.EXPIRE
    if (day && record.days?.includes(day)) return RewardState.RECEIVED
    if (!record.ts) return RewardState.UNSATISIFIED
    if (day === undefined) return RewardState.UNCLAIMED
    if (!rechargeDays.includes(day)) return RewardState.DEFAULT
    // Paid just now may be a second ahead of the device's clock.
    if (day === RechargeDayType.FIRST) return RewardState.UNCLAIMED
    return isOver(dayOpens(record.ts, day)) ? RewardState.UNCLAIMED : RewardState.LOCK
  },

  /** When the next of the locked days may open. */
  getNextDayTime: (): number => dayOpens(serverNow(), RechargeDayType.SECOND),

  /** The page and the day to open on: the first that still has something to give. */
  getDefaultRechargeType(): PageChoice | undefined {
    const choices = rechargePages.flatMap((page) => {
      const dayType = nextDay(page, listed(page).at(-1))
      return dayType ? [{ pageType: page, dayType }] : []
    })
    const none = [RewardState.DEFAULT, RewardState.EXPIRE]
    return (
      choices.find(
        ({ pageType, dayType }) => !none.includes(FirstRechargeHelper.getRechargeStates(pageType, dayType)),
      ) ?? choices[0]
    )
  },

  /** What the button on the home screen promises. */
  getNextRechargeType: (): FirstRechargeType =>
    [FIRST, SECOND, THIRD].find(
      (page) => FirstRechargeHelper.getRechargeStates(page) === RewardState.UNSATISIFIED,
    ) ?? FORTH,

  getDefaultDayType: (page: FirstRechargeType): RechargeDayType | undefined => nextDay(page, listed(page)[0]),

  checkStates: (state: RewardState | undefined, states: readonly RewardState[]): boolean =>
    state !== undefined && states.includes(state),
}

/** In server seconds. */
export const dayOpens = (paidAt: number, day: RechargeDayType): number =>
  rewardOpens(paidAt, day, serverZone.hours)

const listed = (page: FirstRechargeType): OfferRecord[] =>
  recordsIn(cache.get<OfferRecord[] | undefined>('Activity.getList', 'l')).filter(
    ({ id }) => id === ids[page],
  )

function nextDay(page: FirstRechargeType, record: OfferRecord | undefined): RechargeDayType | undefined {
  if (!record || isOver(record.awardEnd)) return undefined
  if (record.vipExp < FirstRechargeHelper.getRechargeExpConf(page)) return RechargeDayType.FIRST
  return rechargeDays.find((day) => !record.days?.includes(day))
}
