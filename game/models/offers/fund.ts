import { getConfig } from '../../../framework/data/tables'
import { fundLevel } from '../../core/activity/recharge'
import { funOpen } from '../../core/gates/funOpen'
import { getBlock } from '../../core/net/getBlock'
import { cachedRequest } from '../../core/net/requests'
import { getUserField } from '../../core/player/userField'
import { isMissionOnMap } from '../../core/scenes/missions'
import { isOver } from '../../core/time/gameDay'
import { FundType } from '../../shared/offers/funds'
import type { FundRow } from '../../shared/tables'
import type { MapRow } from '../../shared/world/rows'

/** A fund as the server keeps it for the player. */
export interface OwnFund {
  /** Its row. */
  id: number
  buy: 0 | 1
  /** Until when it can be bought. */
  buyTime: number
  /** Its steps; `awd` 1: taken. */
  info: { id: number; awd: number }[]
}

export type FundStep = FundRow['detail'][number]

/** Asks for them anew. What was known stays when the server does not answer. */
export async function requestFunds(): Promise<void> {
  await cachedRequest('fd.a', 'Fund.getList', () => true).catch(() => {})
}

const isKind = (name: string): name is FundType => Object.hasOwn(FundType, name)

/** All kinds that the player ever was offered, in the server's order. */
export function ownFunds(): [FundType, OwnFund][] {
  const block = getBlock('Fund.getList') ?? {}
  return Object.entries(block).filter((entry): entry is [FundType, OwnFund] => isKind(entry[0]))
}

/** Those that have something left, on offer or bought. The shop has a page of funds only while there are some. */
export function listedFunds(): [FundType, OwnFund][] {
  const offered = getUserField('fund') ?? {}
  return ownFunds().filter(
    ([kind, { info }]) =>
      offered[kind] && funOpen.isOpen(kind) && Object.values(info).some(({ awd }) => !awd),
  )
}

/** It can no longer be bought. */
export const isFundEnded = ({ buy, buyTime }: OwnFund): boolean => !buy && isOver(buyTime)

/** Where a step that asks for a mission leads. */
export const mapOfStep = ({ type_value: mission }: FundStep): MapRow | undefined =>
  Object.values(getConfig('map_json') ?? {}).find(({ id }) => isMissionOnMap(mission, id))

export function isStepReached(step: FundStep): boolean {
  if (step.type !== 'mission') return fundLevel(step.type) >= Number(step.type_value)
  const quest = mapOfStep(step)?.entTaskId
  return !!quest && getUserField('mainTask').id >= quest
}

export function hasFundReward({ id, buy, info }: Pick<OwnFund, 'id' | 'buy' | 'info'>): boolean {
  if (!id || !buy) return false
  const steps = getConfig<FundStep[]>('fund_json', `${id}.detail`, [])
  return Object.values(info ?? {}).some((entry) => {
    const step = !entry.awd && steps.find(({ uniqId }) => uniqId === entry.id)
    return !!step && isStepReached(step)
  })
}
