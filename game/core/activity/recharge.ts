import { getConfig } from '../../../framework/data/tables'
import { FunKey } from '../../shared/funKey'
import { fundLevelOf } from '../../shared/offers/funds'
import type { FundRow, RechargeRow } from '../../shared/tables'
import { noteOffer, wasOfferMissed } from '../flow/missedOffers'
import { isEntranceOpen } from '../gates/entrances'
import { FunUnlockManager } from '../gates/funUnlock'
import { openerPorts } from '../openers/openerPorts'
import { OpenModule } from '../openers/openModule'
import { isFight1GuidePending } from '../player/guideProgress'
import { getUserField } from '../player/userField'
import { store, storedRecord } from '../util/stored'

/** Kinds of purchases: the `type` column of the recharge table. */
export enum RechargeType {
  NONE = 0,
  /** Ingots. */
  GC = 1,
  PRIVILEGE_CARD = 2,
  GIFT_PACK = 3,
  GROWTH_PLAN = 4,
  XIA_SHI_LING = 5,
  TIME_PUSH = 6,
  DAILY_GFIT = 7,
  WEEKLY_GFIT = 8,
  MONTHLY_GFIT = 9,
  XIA_SHI_LING_NEW = 10,
  FUND = 11,
}

export function getRechargeRows(type: RechargeType): RechargeRow[] {
  const table = getConfig('recharge_json')
  return Object.values(table ?? {}).filter((row) => row.type === type)
}

export function isRechargeLocked(): boolean {
  return !isEntranceOpen('recharge')
}

const tipped = 'fundTip'
/** The name of a fund's offer. */
export const fundOffer = (kind: string): string => `fundTip_${kind}`

/** Recommends a fund when the player first is strong enough for it, one at a time. */
export function tryOpenFundTip(kind = ''): void {
  if (isFight1GuidePending()) return
  const offered = getUserField('fund') ?? {}
  const known = storedRecord(tipped)
  const [fund] = (kind ? [offered[kind]] : Object.values(offered))
    .filter((id) => id > 0)
    .map((id) => getConfig('fund_json', id))
    .filter((row) => row !== null)
    .filter((row) => !known[row.id] || wasOfferMissed(fundOffer(row.activityName)))
    .filter(isDue)
    .sort((a, b) => a.order - b.order)
  // A build may lack the feature; the player did not ask for it.
  if (!fund || !openerPorts.findBundle('fund')) return
  store(tipped, { ...known, [fund.id]: true })
  noteOffer(fundOffer(fund.activityName))
  void OpenModule.openFundTip(fund.activityName)
}

/** Functions that must be open for a fund to go by them. */
const functions: Record<string, FunKey | undefined> = {
  skill: FunKey.wuxue,
  kill: FunKey.arm,
  equip: FunKey.equip,
}

/** How far the player is with what a fund goes by. */
export function fundLevel(kind: string): number {
  const fun = Object.hasOwn(functions, kind) ? functions[kind] : undefined
  if (fun !== undefined && !FunUnlockManager.i.isOpen(fun)) return Number.NaN
  return fundLevelOf(getUserField(), kind)
}

const isDue = ({ push, pushValue }: FundRow) => fundLevel(push) >= Number(pushValue)
