import { together } from '../../../engine/events/failures'
import { cache } from '../../../framework/data/cache'
import { tr } from '../../../framework/data/locale'
import { put } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { ActivityManager } from '../../core/activity/activityManager'
import { getBlock } from '../../core/net/getBlock'
import { paidRequest } from '../../core/net/payments'
import type { AnswerTo, Asked } from '../../core/net/replies'
import { isReply, keepBlock, type Outcome, socketRequest, type Unpaid } from '../../core/net/requests'
import { setGameSetValue } from '../../core/player/gameSet'
import { getGuildRoleName } from '../../core/player/players'
import { getUserField } from '../../core/player/userField'
import { screens } from '../../core/session/screens'
import type { RewardEntry } from '../../core/types/records'
import { registerGlobal } from '../../core/util/registerGlobal'
import { escapeMarkup } from '../../core/view/richText'
import { RankDataCache } from '../rankDataCache'
import { guildHome, guildHomeKey, isHomeKnown, loadGuildHome, setOwnGuild } from './guildHome'
import { JinLanModel } from './jinLanModel'

/** What guild screens hear of what others of them have done. */
const JinLanEvent = {
  build_done: 'g_build_done',
  deal_done: 'g_deal_done',
  role_change: 'g_role_change',
  set_change: 'g_set_change',
  apply_approve: 'g_apply_approve',
  info_change: 'g_info_change',
  users_change: 'g_users_change',
  all_users_change: 'g_all_user_change',
} as const

type GuildEvents = { [event in (typeof JinLanEvent)[keyof typeof JinLanEvent]]: true }

declare module '../../../framework/runtime/events' {
  interface BusEvents extends GuildEvents {
    /** To the guild's own controller. */
    'guild.back': true
    'guild.created': true
    guild_scene_id_change: true
    guild_apply_change: true
    guild_build_red_read: true
    ON_ENTER_GROUP_CHANNEL: true
  }
}

const JinLanConst = { roleName: getGuildRoleName }

/** A guild as it shows itself to whoever might join. */
export interface GuildCard {
  id: number
  name: string
  icon: number
  /** Members; some answers say it by the other name. */
  num?: number
  mNum?: number
  maxNum: number
  open: 1 | 2 | 3
  limitLv: number
  /** The leader's name. */
  president: string
  lv: number
  declaration: string
  totalFp: number
  /** 1: the player's application waits for an answer. */
  apply: number
  members?: AnswerTo<'lg.j'>['i']['members']
}

/** Texts go in the way of addresses, with `encode`. */
export interface GuildSettings {
  name?: string
  declaration?: string
  contactInfo?: string
  notice?: string
  open?: 1 | 3
  limitLv?: number
  icon?: number
  encode?: 1
}

interface Cards {
  l: GuildCard[]
}

type Params = Record<string, unknown>
type Callback<T> = (reply: T) => unknown

const ofOwnGuild = (p: object = {}): Params => ({ ...p, gId: getUserField('guildId') })

/** Callbacks come only with an answer; the promise says whether there was one. */
async function ask<A>(
  route: Asked<A>,
  p: Params,
  done: Callback<AnswerTo<A>>,
  send: (route: Asked<A>, p: Params) => Promise<Outcome<A> | Unpaid> = socketRequest<A>,
): Promise<boolean> {
  const reply = await send(route, p)
  if (!isReply(reply)) return false
  await done(reply)
  return true
}

/** Who belongs to a guild and who runs it changes once: with a lost answer the player would stand before a closed door. */
const change = <A>(route: Asked<A>, p: Params, done: Callback<AnswerTo<A>>): Promise<boolean> =>
  ask<A>(route, p, done, paidRequest<A>)

const handTo =
  <T>(callback?: Callback<T>, context?: unknown): Callback<T> =>
  (reply) =>
    callback?.call(context, reply)

/** While guilds fight each other, nobody leaves. */
export function isGuildAtWar(): boolean {
  const isAtWar = ['guildBattle', 'crossGuildBattle'].some((id) => ActivityManager.isInActivity(id))
  if (isAtWar) screens.tooltip(tr('jinlan@activityTip'))
  return isAtWar
}

/** All that the client asks of guilds. Screens hear of what has come of it by events. */
export const JinLanProxy = {
  async getInfo(callback?: () => unknown, context?: unknown): Promise<boolean> {
    if (!(await loadGuildHome())) return false
    callback?.call(context)
    return true
  },

  /** Asks only if what is known is not of this guild. */
  async bossGetInfo(callback?: () => unknown, context?: unknown): Promise<boolean> {
    if (!isHomeKnown()) return JinLanProxy.getInfo(callback, context)
    callback?.call(context)
    return true
  },

  async getMembers(callback?: () => unknown, context?: unknown): Promise<boolean> {
    if (!(await loadGuildHome())) return false
    return ask('lg.f', {}, ({ l }) => {
      singleton(JinLanModel).setMemberList(l)
      callback?.call(context)
      put('g_users_change')
    })
  },

  /** The player has no guild. */
  clearInfo: (): void => setOwnGuild(),

  /** What is known of guilds against each other was that of a member. */
  reset(): void {
    for (const ranking of ['guild1', 'guild2']) RankDataCache.clearCache(ranking)
    put('g_info_change')
  },

  // Without a guild

  create: (settings: GuildSettings): Promise<boolean> =>
    ask(
      'lg.a',
      { ...settings },
      async () => {
        screens.clearBoxes()
        tellOf('jinlan@tip2', decodeURIComponent(settings.name ?? ''))
        if (await JinLanProxy.getMembers()) put('guild.created')
      },
      paidRequest,
    ),

  /** By a piece of the name. */
  search: ({ name }: { name: string }, callback?: Callback<Cards>, context?: unknown): Promise<boolean> =>
    ask('lg.b', { name }, handTo(callback, context)),

  getList: (callback?: Callback<Cards>, context?: unknown): Promise<boolean> =>
    ask('lg.al', {}, handTo(callback, context)),

  join: ({ gId }: { gId: number }, callback?: Callback<object>, context?: unknown): Promise<boolean> =>
    change('lg.q', { gId }, handTo(callback, context)),

  /** Wherever somebody would take the player. */
  oneAdd: (callback?: Callback<object>, context?: unknown): Promise<boolean> =>
    change('lg.nd', {}, handTo(callback, context)),

  // Leaving

  async quit(): Promise<boolean> {
    if (isGuildAtWar()) return false
    const { name = '' } = guildHome()
    return change('lg.m', ofOwnGuild(), () =>
      together(
        JinLanProxy.clearInfo,
        () => screens.clearBoxes(),
        () => tellOf('jinlan@tip3', name),
        () => put('guild.back'),
        JinLanProxy.reset,
        forgetGuildStories,
        () => put('guild_scene_id_change'),
        () => put('ON_ENTER_GROUP_CHANNEL'),
      ),
    )
  },

  dissolution: (): Promise<boolean> =>
    change('lg.t', ofOwnGuild(), () =>
      together(
        () => put('guild.back'),
        JinLanProxy.reset,
        () => cache.set(guildHomeKey, {}),
      ),
    ),

  // Members and their places

  async kickUser({ tId }: { tId: number }): Promise<boolean> {
    if (isGuildAtWar()) return false
    return change('lg.p', ofOwnGuild({ tId }), () => JinLanProxy.getMembers())
  },

  changeRole: (p: { tId: number; role: 2 | 3 }, callback?: Callback<object>, context?: unknown) =>
    change('lg.u', ofOwnGuild(p), (reply) => {
      put('g_role_change')
      callback?.call(context, reply)
    }),

  changeOwner: (p: { tId: number }, callback?: Callback<object>, context?: unknown) =>
    change('lg.s', ofOwnGuild(p), (reply) => {
      put('g_role_change')
      callback?.call(context, reply)
      return JinLanProxy.getMembers()
    }),

  /** A new name costs something. */
  guildSet: (settings: GuildSettings, callback?: Callback<object>, context?: unknown) =>
    ask(
      'lg.n',
      ofOwnGuild(settings),
      (reply) => {
        callback?.call(context, reply)
        put('g_set_change')
      },
      settings.name ? paidRequest : undefined,
    ),

  applyList: (callback?: () => unknown, context?: unknown) =>
    ask('lg.r', {}, ({ l }) => {
      keepBlock('guild_member.applyList', { l }, 'lg.r')
      callback?.call(context)
    }),

  /** 1 accepts and 2 refuses one, 3 and 4 all of them. */
  dealUser: (p: { ac: 1 | 2 | 3 | 4; tId?: number }, callback?: Callback<object>) =>
    change('lg.o', ofOwnGuild(p), (reply) => {
      if (reply.alreadyGuild) screens.tooltip(tr('jinlan@alreadyGuild'))
      if (!(getBlock('guild_member.applyList')?.l ?? []).length) put('guild_apply_change')
      put('g_deal_done')
      callback?.(reply)
    }),

  // Donations

  buildList: (callback?: () => unknown, context?: unknown) =>
    ask('lg.g', {}, (reply) => {
      keepBlock('guild_member.getBuildList', reply, 'lg.g')
      callback?.call(context)
    }),

  build: (p: { id: number }, callback?: Callback<{ awds: RewardEntry[] }>, context?: unknown) =>
    ask(
      'lg.h',
      p,
      (reply) => {
        put('g_build_done')
        const { lv } = guildHome()
        if (lv) getUserField().guildLv = lv
        if (!callback) return
        callback.call(context, reply)
        put('guild_build_red_read')
      },
      paidRequest,
    ),
}

function tellOf(text: string, guildName: string): void {
  screens.tellSuccess(tr(text, { gName: escapeMarkup(guildName) }))
}

/** The next guild greets the player anew. */
export function forgetGuildStories(): void {
  setGameSetValue('last_guild', 0)
  setGameSetValue('guild_story_play', 0)
}

registerGlobal('JinLanProxy', JinLanProxy)
registerGlobal('JinLanEvent', JinLanEvent)
registerGlobal('JinLanConst', JinLanConst)
