import { tr } from '../../framework/data/locale'
import { put } from '../../framework/runtime/events'
import { ActivityManager } from '../core/activity/activityManager'
import { PropModel } from '../core/items/propModel'
import type { AnswerTo, AnyOf } from '../core/net/replies'
import { isReply, socketRequest } from '../core/net/requests'
import { getUserField } from '../core/player/userField'
import { onSessionEnd } from '../core/session/onSessionEnd'
import { isOver } from '../core/time/gameDay'
import { registerGlobal } from '../core/util/registerGlobal'

declare module '../../framework/runtime/events' {
  interface BusEvents {
    /** A new list of the strongest of all servers is there. */
    bxs_rank_update: true
    /** A boss scene has a new ranking, which comes along. */
    refresh_ranklist: true
  }
}

export const RankEvent = { refresh_ranklist: 'refresh_ranklist' } as const

/** Kinds of daily bosses, by what they leave. */
export enum DailyBossType {
  wuxue = 1,
  shaqi = 2,
  jingyan = 3,
}

type RankRoute = 'r.a' | 'r.j' | 'lg.ra' | 'ac.k' | 'ac.ck'

/** Held by a player, a guild or a server. */
export interface RankRow extends AnyOf<AnswerTo<RankRoute>['l'][number]> {
  isMe?: boolean
}

export interface RankReply {
  l: RankRow[]
  self: RankRow
  /** Server seconds until which the list is good. */
  ext?: number
  /** Rows that were asked for. */
  __max__?: number
}

type Params = Record<string, unknown>

const personalAndServer = ['personal', 'sv']

const tabs: Record<string, string[]> = {
  palace: ['locale'],
  crossPalace: personalAndServer,
  practice: personalAndServer,
  yumenPass: personalAndServer,
  crossArena: personalAndServer,
  crossTomb: personalAndServer,
  guildBattle: ['guild'],
  tomb: ['locale', 'guild'],
  crossGuildBattle: ['pGuild', 'sv'],
}

const getKey = (type: string, params: Params = {}) =>
  Object.entries(params).reduce((key, [name, value]) => `${key}_${name}_${value}`, type)

/** All rankings that the server has sent, each for as long as it is good. */
export const RankDataCache = {
  rankData: new Map<string, RankReply>(),

  getKey,

  async getData(type: string, params: Params = {}, route = 'r.a', force = false): Promise<RankReply> {
    const key = getKey(type, params)
    const known = RankDataCache.rankData.get(key)
    if (known && !force && (known.ext === undefined || !isOver(known.ext))) return known
    const reply = await socketRequest<RankReply>(route, { ...params, type })
    if (!isReply(reply)) return { l: [], self: {}, ext: 999_999_999_999 }
    if (params.max) reply.__max__ = Number(params.max)
    RankDataCache.rankData.set(key, reply)
    if (type === 'svFp') put('bxs_rank_update', true)
    return reply
  },

  /** The ranking of an activity, as one of its tabs shows it. */
  async getCommActRank(type: string, tab: string, max: number, force?: boolean): Promise<RankReply> {
    const params = RankDataCache.getCommActParam(type, tab, { max })
    const reply = await RankDataCache.getData(type, params, params.isCross ? 'ac.ck' : 'ac.k', force)
    reply.self = { ...reply.self, isMe: true }
    return reply
  },

  /** Says in the request whose ranking it is: of players or of guilds, of one server or of several. */
  getCommActParam(type: string, tab: string, params: Params = { type }): Params {
    if (type === 'tomb') return Object.assign(params, { isPs: tab === 'guild' ? 0 : 1, isCross: false })
    if (tab === 'personal' || tab === 'pGuild') return Object.assign(params, { isSv: 0, isCross: true })
    if (tab === 'sv') return Object.assign(params, { isSv: 1, isCross: true })
    return Object.assign(params, { isCross: false })
  },

  getCommActTabListByType: (type: string): string[] => tabs[type] ?? [],

  /** The title over the values. */
  getCommActValNane(type: string): string | null {
    if (type === 'crossArena') return tr('main@jifen')
    if (type !== 'tomb' && type !== 'crossTomb') return null
    const item = Number(ActivityManager.getActivity(type)?.mapType)
    return item ? PropModel.getName(item) : null
  },

  getIsMe(row: RankRow): boolean {
    const holder = (['uId', 'guildId', 'sId'] as const).find((field) => row[field])
    const isMe = holder !== undefined && row[holder] === getUserField(holder)
    if (isMe) row.isMe = true
    return isMe
  },

  cacheData: (type: string, params?: Params): RankReply | undefined =>
    RankDataCache.rankData.get(getKey(type, params)),

  /** A list with another number of rows is asked for anew. */
  setDataOver(key: string, max: number): void {
    const known = RankDataCache.rankData.get(key)
    if (known && known.__max__ !== max) known.ext = 0
  },

  clearCache(type: string, params?: Params): void {
    RankDataCache.rankData.delete(getKey(type, params))
  },

  reset(): void {
    RankDataCache.rankData.clear()
  },
}
registerGlobal('RankDataCache', RankDataCache)
onSessionEnd(RankDataCache.reset)
