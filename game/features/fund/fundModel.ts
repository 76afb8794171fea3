/*
 * Joins the player's own funds, read from the `Fund.getList` block, with the rows of `fund_json`,
 * and works out what the pages show of them. A lookup goes from the kind to the own fund, by its
 * id to the table row, and from there to the recharge row or the steps. Nothing is kept here, so a
 * call reads the block and the tables again. The start of a list is its first step that can be
 * taken, or 0 when there is none.
 */
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { mergeRewards } from '../../core/items/rewards'
import { getBlock } from '../../core/net/getBlock'
import {
  type FundStep,
  hasFundReward,
  isFundEnded,
  isStepReached,
  mapOfStep,
  type OwnFund,
} from '../../models/offers/fund'
import { WEAPON_ID } from '../../shared/growth/kinds'
import type { FundType } from '../../shared/offers/funds'
import type { AwardRow, FundRow, RechargeRow } from '../../shared/tables'

/** A step of a fund as the page shows it. */
export interface FundEntry {
  fund: FundType
  id: number
  isFirst: boolean
  desc: string
  awards: AwardRow[]
  buy: boolean
  isTaken: boolean
  /** It can be taken now. */
  isAwds: boolean
}

/** What the player reads of his funds. */
export const FundModel = {
  get: (kind: FundType): OwnFund | undefined => getBlock('Fund.getList')?.[kind],

  fundConf: (kind: FundType): FundRow | null => getConfig('fund_json', FundModel.get(kind)?.id ?? 0),

  /** What is paid for it. */
  rechargeConf: (kind: FundType): RechargeRow | null =>
    getConfig('recharge_json', FundModel.fundConf(kind)?.recharge ?? 0),

  isEnd(kind: FundType): boolean {
    const fund = FundModel.get(kind)
    return !!fund && isFundEnded(fund)
  },

  hasReward(kind: FundType): boolean {
    const fund = FundModel.get(kind)
    return !!fund && hasFundReward(fund)
  },

  getListByType(fund: FundType): FundEntry[] {
    const { buy, info = [] } = FundModel.get(fund) ?? {}
    const steps = FundModel.fundConf(fund)?.detail ?? []
    // The own fund tells which steps there are and in what order; the table only adds to them. A
    // step that the table lacks is left out by returning an empty list.
    return Object.values(info).flatMap(({ id, awd }, at) => {
      const step = steps.find(({ uniqId }) => uniqId === id)
      if (!step) return []
      const isAwds = !!buy && !awd && isStepReached(step)
      const { awards } = step
      return { fund, id, isFirst: at === 0, desc: describe(step), awards, buy: !!buy, isTaken: !!awd, isAwds }
    })
  },

  /** Where its list begins. */
  startIndex: (kind: FundType): number =>
    Math.max(
      0,
      FundModel.getListByType(kind).findIndex(({ isAwds }) => isAwds),
    ),

  /** All that a fund pays. */
  getAllAwds: (id: number): AwardRow[] =>
    mergeRewards(getConfig<FundStep[]>('fund_json', `${id}.detail`, []).map(({ awards }) => awards)),
}

function describe(step: FundStep): string {
  const { type, type_value: target } = step
  if (type === 'mission') {
    const { name = '', lv = 0 } = mapOfStep(step) ?? {}
    return tr('fund@desc_mission', { mapName: tr(name), lv })
  }
  // The weapon's grades have levels of their own.
  const grade = type === 'kill' && getConfig('shenbing_json', WEAPON_ID)?.quality[target]?.showLv
  // The parameter bears the name of the type. With type `kill` and target 5, a `showLv` of 12
  // gives `{ kill: 12 }`; without one, and for other types, the target itself is shown.
  return tr(`fund@desc_${type}`, { [type]: grade || target })
}
