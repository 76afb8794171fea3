import { cache } from '../../../../framework/data/cache'
import { getConfig } from '../../../../framework/data/tables'
import { getSocket, type MessageHandler } from '../../../../framework/net/socket'
import { on, put } from '../../../../framework/runtime/events'
import { singleton } from '../../../../framework/runtime/singleton'
import { patientCrossRequest } from '../../../boot/session/crossServer'
import { CrossSocketType } from '../../../boot/session/crossTarget'
import { ActivityManager } from '../../../core/activity/activityManager'
import { getBlock } from '../../../core/net/getBlock'
import { type Payment, paidRequest } from '../../../core/net/payments'
import type { AnswerTo, Asked, RoundOf } from '../../../core/net/replies'
import { isReply, requestAndCache } from '../../../core/net/requests'
import { onSessionEnd } from '../../../core/session/onSessionEnd'
import { isOver } from '../../../core/time/gameDay'
import { serverNow } from '../../../core/time/serverClock'
import type { RewardEntry } from '../../../core/types/records'
import { askFor } from '../../../models/askFor'
import { type TombEvent, TombFind, type TombForm, type TombRow, TombStatus } from '../../../shared/tomb'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    on_reset_tomb: true
    /** How much is still hidden has changed. */
    tomb_server_data_change: true
    /** The list of finds has changed in place. */
    tomb_after_search: true
    /** Somebody has dealt with what the log shows. */
    tomb_log_refresh: true
    /** What the log shows is no longer so. */
    tomb_log_data_refresh: true
  }
}

interface TombInfo {
  uInfo: { findNum: number; max: number; ts: number; buyNum: number }
  svInfo: { boxNum: number; msNum: number; ts: number }
  /** The servers that search together. */
  gId: number
  gifts?: Record<string, number>
  giftsExpire?: number
}

/** How the boss of an event is now, and where he stands. */
type TombBossInfo = AnswerTo<'ac.tbms'>

export const INFO = 'Tomb.getInfo'
export const EVENTS = 'TombFind.getInfo'

/** The tomb in its two forms, one at a time: of the own server while its round gives awards, else of several. */
export class TombData {
  static get i(): TombData {
    return singleton(TombData)
  }

  /** By event. */
  private readonly bosses = new Map<number, TombBossInfo>()

  constructor() {
    onSessionEnd(() => this.bosses.clear())
  }

  get actType(): TombForm {
    if (ActivityManager.isInActivity('tomb')) return 'tomb'
    // Either can be looked at before it opens.
    const isAhead = (ActivityManager.getActivity('tomb')?.start ?? 0) > serverNow()
    return isAhead && !ActivityManager.getActivity('crossTomb') ? 'tomb' : 'crossTomb'
  }

  isCross(): boolean {
    return this.actType === 'crossTomb'
  }

  /** As requests say it. */
  get flag(): 0 | 1 {
    return this.isCross() ? 1 : 0
  }

  get round(): RoundOf<TombForm> | undefined {
    return ActivityManager.getActivity(this.actType)
  }

  get configName(): string {
    return this.isCross() ? 'cross_tomb_forbidden_area_json' : 'tomb_forbidden_area_json'
  }

  get configRankName(): string {
    return this.isCross() ? 'cross_tomb_forbidden_area_rank_json' : 'tomb_forbidden_area_rank_json'
  }

  tombConfig(): Record<string, TombRow> {
    return getConfig<Record<string, TombRow> | null>(this.configName) ?? {}
  }

  rowOf({ cId }: Pick<TombEvent, 'cId'>): TombRow | undefined {
    return this.tombConfig()[cId]
  }

  get p(): TombInfo | undefined {
    return getBlock(INFO)
  }

  get events(): TombEvent[] {
    return (getBlock(EVENTS)?.l ?? []) as TombEvent[]
  }

  getBoss(id: number): TombBossInfo | undefined {
    return this.bosses.get(id)
  }

  /** False when the server does not tell: what the log says of him is no longer so. */
  async reqBoss(id: number): Promise<boolean> {
    const info = await askFor('ac.tbms', { id, isCross: this.flag })
    if (info) this.bosses.set(id, info)
    else put('tomb_log_data_refresh')
    return !!info
  }

  /** The list may know it already, by the change that came with the answer. */
  addEvent(event: TombEvent): void {
    if (this.events.some(({ id }) => id === event.id)) return
    const l = getBlock(EVENTS)?.l as TombEvent[] | undefined
    if (l) l.push(event)
    else cache.set(EVENTS, { l: [event] })
  }

  isFightNotBegin(): boolean {
    const { round } = this
    return !round || round.start > serverNow()
  }

  isFightOver(): boolean {
    const { round } = this
    return !round || isOver(round.end)
  }

  async getTombInfo(): Promise<void> {
    cache.reset('TOGift.getList')
    await requestAndCache('ac.tb', INFO, null, { isCross: this.flag, id: this.round?.idx ?? 0 })
  }

  /** What this round's tomb holds. */
  getAwardDetail(): Record<TombFind, TombRow[]> {
    const { mapType, acId } = this.round ?? {}
    const rows = Object.values(this.tombConfig()).filter(
      (row) => row.mapType === mapType && row.activityId === acId,
    )
    const of = (kind: TombFind) => rows.filter(({ type }) => type === kind)
    return { [TombFind.boss]: of(TombFind.boss), [TombFind.box]: of(TombFind.box) }
  }
}

/** The list as it is now. */
export const requestEvents = (): Promise<unknown> =>
  requestAndCache('ac.tbet', EVENTS, null, { isCross: TombData.i.flag })

export const TombRoutes = {
  baseCrossParams: { type: CrossSocketType.crossTomb, cId: -1 },
  /** The rankings open by themselves the first time. */
  isOpenDetail: true,
}

onSessionEnd(() => {
  TombRoutes.isOpenDetail = true
})

/** What costs something in the tomb is asked for where it lies. */
function pay<A>(local: Asked<A>, cross: Asked<A>, p: object = {}): Promise<Payment<A>> {
  const data = TombData.i
  if (!data.isCross()) return paidRequest<A>(local, { ...p })
  const ask = (route: Asked<A>, params: object) =>
    patientCrossRequest<A>(TombRoutes.baseCrossParams, route, { ...params })
  return paidRequest<A>(cross, { ...p, gId: data.p?.gId }, ask)
}

export const searchTomb = () => pay('ac.tbfd', 'ctr.tbfd')

/** For one of the player's keys. Answers nothing when it stays closed; he has heard why. */
export async function openTombBox(event: TombEvent): Promise<RewardEntry[] | undefined> {
  const reply = await pay('ac.tbob', 'ctr.tbob', { id: event.id })
  if (!isReply(reply)) return undefined
  const { awds, endTime, endUser, endUserName } = reply
  Object.assign(event, { endTime, endUser, endUserName })
  // Elsewhere the change has come with the answer.
  if (TombData.i.isCross()) {
    event.status = TombStatus.finished
    put('tomb_after_search')
  }
  return awds
}

type Hidden = Partial<Record<'tombMs' | 'tombBox', { add?: number; reduce?: number }>>

/** Somebody has found something, or there is more to be found. */
export class TombMessage implements MessageHandler {
  readonly msgType = 'push.tomb'

  execute({ tombMs, tombBox }: Hidden): void {
    const info = TombData.i.p
    if (!info) return
    info.svInfo.msNum += (tombMs?.add ?? 0) - (tombMs?.reduce ?? 0)
    info.svInfo.boxNum += (tombBox?.add ?? 0) - (tombBox?.reduce ?? 0)
    put('tomb_server_data_change')
  }
}

getSocket().regMessage(TombMessage)
on('get_tomb_boss', (id) => TombData.i.getBoss(Number(id)) ?? {})
on('on_reset_tomb', () => TombData.i.getTombInfo())
