import { tr } from '../../../framework/data/locale'
import { pull, put } from '../../../framework/runtime/events'
import { getBlock } from '../../core/net/getBlock'
import type { AnswerTo } from '../../core/net/replies'
import { isReply, sendIfConnected, socketRequest } from '../../core/net/requests'
import { isBlacklisted } from '../../core/player/relations'
import { getUserField } from '../../core/player/userField'
import { screens } from '../../core/session/screens'
import { serverNow } from '../../core/time/serverClock'
import type { ChatRecord } from './chatRecord'
import { withoutWordsOf } from './histories'

/** Somebody with whom the player talks in private. */
export type Talk = Pick<ChatRecord, 'uId' | 'name'> &
  Partial<ChatRecord & Pick<AnswerTo<'c.f'>['l'][number], 'time' | 'unread'>>

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    CHAT_MSG_IN: true
    GET_CHAT_PANEL_STATE: true
    ON_REMOVE_FRIEND_CHAT: true
  }
}

/** Later than any message: a talk that has just been opened stands first. */
const NOT_BEGUN = 1e16
const MOST_SHOWN = 10

/** Private talks with friends. The latest one comes first. */
export class FriendTalks {
  /** Absent until somebody asked for them. */
  private talks: Talk[] | undefined
  private readonly histories = new Map<number, ChatRecord[]>()
  current: number | undefined
  /** Of the friend who was opened last. */
  shown: ChatRecord[] = []
  private shownFriend = 0
  private wanted = 0

  async open(friend: number | undefined): Promise<void> {
    const id = Number(friend ?? 0)
    this.wanted = id
    // Until the answer comes, and also without one, nobody's words stand under another name.
    if (this.shownFriend !== id) this.shown = []
    this.shownFriend = id
    if (!id) return
    if (!this.histories.has(id)) {
      const reply = await socketRequest('c.e', { fId: id })
      if (!isReply(reply)) return
      this.histories.set(id, reply.l ?? [])
      const talk = this.talks?.[this.indexOf(id)]
      if (talk) talk.unread = false
    }
    // Another one may have been opened while this one was on its way.
    if (this.wanted === id) this.shown = this.histories.get(id)!
  }

  receive(record: ChatRecord): void {
    if (!this.talks) return
    const isOwn = record.uId === getUserField('uId')
    // The player may have turned to another friend since he wrote.
    const friend = isOwn ? (record.fId ?? this.current) : record.uId
    this.histories.get(Number(friend))?.push(record)
    const at = this.indexOf(friend)
    // Answering moves a talk, but not what was said in it.
    if (isOwn) {
      if (at >= 0) this.talks[at]!.time = serverNow()
    } else if (at < 0) this.talks.push({ ...record })
    else {
      this.talks.splice(at, 1)
      this.talks.unshift({ ...record })
    }
    if (isOwn) record.unread = false
    else if (friend === this.current && isSeen()) this.markRead(record.uId)
    put('CHAT_MSG_IN', 'FRIEND')
  }

  /** The server keeps what is unread, also over logins: what came into a loaded talk it has to be told of. */
  markRead(friend: number): void {
    const unread = [...(this.talks ?? []), ...(this.histories.get(Number(friend)) ?? [])].filter(
      (record) => record.unread && Number(record.uId) === Number(friend),
    )
    for (const record of unread) record.unread = false
    if (unread.length) void sendIfConnected('c.e', { fId: friend })
  }

  /** Those with friends; with `sort` the latest ones, of which the first becomes the current one. */
  async list({ sort = false } = {}): Promise<Talk[] | undefined> {
    if (!this.talks && (await this.load())) this.current = this.talks![0]?.uId
    const friends = this.friendIds()
    const kept = (this.talks ?? []).filter(({ uId }) => friends.has(Number(uId)) && !isBlacklisted(uId))
    if (this.talks) this.talks = kept
    if (!kept.length) return []
    if (!sort) return undefined
    for (const talk of kept) talk.time ??= 0
    kept.sort((a, b) => b.time! - a.time!)
    this.current = kept[0]!.uId
    return kept.slice(0, MOST_SHOWN)
  }

  async choose(talk: Talk | null | undefined): Promise<number | undefined> {
    if (!talk) {
      this.current = undefined
      return undefined
    }
    if (!this.talks && !(await this.load())) {
      screens.tooltip(tr('main@networkError'))
      return undefined
    }
    const at = this.indexOf(talk.uId)
    if (at >= 0) this.talks!.splice(at, 1)
    talk.time ??= NOT_BEGUN
    this.talks!.unshift(talk)
    this.current = talk.uId
    return talk.uId
  }

  async remove({ uId }: Talk): Promise<void> {
    if (!isReply(await socketRequest('c.g', { fId: uId }))) return
    this.histories.delete(Number(uId))
    const at = this.indexOf(uId)
    if (at >= 0) this.talks!.splice(at, 1)
    const next = this.talks?.[0]
    if (!next) this.talks = undefined
    await this.choose(next)
    put('ON_REMOVE_FRIEND_CHAT')
  }

  indexOf(uId: number | string | undefined): number {
    return this.talks?.findIndex((talk) => Number(talk.uId) === Number(uId)) ?? -1
  }

  hasUnread(friend?: number): boolean {
    const histories =
      friend === undefined ? [...this.histories.values()] : [this.histories.get(Number(friend))]
    return histories.some((history) => history?.some(({ unread }) => unread))
  }

  /** Of one player, or of all who are no friends any more. */
  forget(friend?: number): void {
    const friends = this.friendIds()
    for (const id of [...this.histories.keys()])
      if (friend === undefined ? !friends.has(id) : id === Number(friend)) this.histories.delete(id)
  }

  withdraw(uId: number): void {
    withoutWordsOf(uId, this.histories.get(Number(uId)))
  }

  clear(): void {
    this.reload()
    this.current = undefined
    this.shown = []
    this.wanted = 0
  }

  /** All is asked for again at its next use. */
  reload(): void {
    this.talks = undefined
    this.histories.clear()
  }

  private async load(): Promise<boolean> {
    const reply = await socketRequest('c.f')
    if (!isReply(reply)) return false
    this.talks = reply.l ?? []
    return true
  }

  private friendIds(): Set<number> {
    const friends = getBlock('Friend.getList')?.l ?? []
    return new Set(friends.map(({ uId }) => Number(uId)))
  }
}

/** The talk opened last stays the current one when the chat closes. */
const isSeen = () => pull<string | undefined>('GET_CHAT_PANEL_STATE', undefined) === 'FRIEND'
