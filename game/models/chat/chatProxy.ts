/*
 * Gathers what is said in the channels and gives it to the views. Words come in by two ways:
 * getProxy loads a history through the cache, and onReceiveMessage and onReceiveFriend take in
 * single records as they arrive. Histories and talks keep what players say; notices and the fight
 * log are plain arrays held here, shared with the cached block after a load. Views learn of
 * changes through the events UPDATE_CHAT_VIEW and CHAT_MSG_IN. The one instance outlives a session
 * and is emptied when that ends.
 */
import { cache } from '../../../framework/data/cache'
import { tr } from '../../../framework/data/locale'
import { on, pull, put } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { cachedRequest, isReply, socketRequest } from '../../core/net/requests'
import { getUserField } from '../../core/player/userField'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { screens } from '../../core/session/screens'
import { isInExcludedHour } from '../../core/time/excludedHour'
import { serverNow } from '../../core/time/serverClock'
import { CHAT_COOLDOWN, FIGHT_LOG_LINES, LONGEST_MESSAGE } from '../../shared/chat'
import { type ChatChannel, type ChatRecord, channelOf } from './chatRecord'
import { HelpMessages } from './helpMessages'
import { ChatHistory, sortGuildRecord } from './histories'
import { FriendTalks, type Talk } from './talks'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    ON_ENTER_GROUP_CHANNEL: true
  }
}

type Loaded = Promise<{ l?: ChatRecord[] }>

/** Of notices: that this player himself did something. */
const OWN_DEED = 5

/** What is kept beside the histories. */
const otherKeys = ['Chat.getNWList', 'Chat.getNCList', 'Chat.getFightLogList']

/**
 * Channels missing here, such as the notices and the fight log, cannot be written to: send returns
 * undefined for them.
 */
const sendRoutes: Partial<Record<ChatChannel, string>> = {
  WORLD: 'c.c',
  CROSS: 'c.k',
  GROUP: 'c.h',
  FRIEND: 'c.d',
}

/** All that is said in the game: histories, what arrives, and what the player sends. Views draw it. */
export class ChatProxy {
  static get INSTANCE(): ChatProxy {
    return singleton(ChatProxy)
  }

  /** Whether the notices above a channel are unfolded, and what the player has reported: the chat's own memory. */
  chatItemOpen: Partial<Record<ChatChannel, boolean>> = {}
  chatReport: Record<string, ChatRecord> = {}

  private readonly world = new ChatHistory('Chat.getWorldList')
  private readonly cross = new ChatHistory('Chat.getCrossList')
  private readonly guild = new ChatHistory('Chat.getGroupList', sortGuildRecord)
  private readonly talks = new FriendTalks()
  /**
   * Advice takes the same way as a pushed record, so the rules for notices hold for it too: with
   * show 1 it is announced but not kept.
   */
  private readonly help = new HelpMessages((record) => this.onReceiveMessage(record))
  private worldNotices: ChatRecord[] = []
  private crossNotices: ChatRecord[] = []
  private log: ChatRecord[] = []
  private sendAgainAt = 0

  constructor() {
    onSessionEnd(() => {
      this.help.stop()
      this.disposeGame()
      this.chatItemOpen = {}
      this.chatReport = {}
    })
    on('socket_connected', this.reload, this)
    on('user_guild_change', this.leaveGuild, this)
    // Without a guild's record it only says that the channel is looked at.
    on('ON_ENTER_GROUP_CHANNEL', (left?: object) => left && this.leaveGuild())
  }

  get maxChars(): number {
    return LONGEST_MESSAGE
  }

  // Reading

  /** Loads what has been said in a channel; with friends in the talk with that one. */
  async getProxy(channel: ChatChannel, friend?: number): Promise<void> {
    if (channel === 'WORLD') {
      await load('c.a', this.world.key)
      this.worldNotices = await load('c.j', 'Chat.getNWList', { type: 1 })
    } else if (channel === 'CROSS') {
      await load('c.l', this.cross.key)
      this.crossNotices = await load('c.j', 'Chat.getNCList', { type: 2 })
    } else if (channel === 'GROUP') await load('c.i', this.guild.key)
    else if (channel === 'FRIEND') await this.talks.open(friend)
    else if (channel === 'FIGHT_LOG') this.log = await load('fl.a', 'Chat.getFightLogList')
  }

  get worldList(): ChatRecord[] {
    return this.world.list()
  }

  get crossList(): ChatRecord[] {
    return this.cross.list()
  }

  get groupList(): ChatRecord[] {
    return this.guild.list()
  }

  get groupNoticeList(): ChatRecord[] {
    return this.guild.list(1)
  }

  get noticeWorldList(): ChatRecord[] {
    // Filtered at each reading, so the array that pushes go into keeps its records.
    const own = getUserField('uId')
    return this.worldNotices.filter(
      ({ time, mtype, uId }) => !isInExcludedHour(time) && !(mtype === OWN_DEED && uId === own),
    )
  }

  get noticeCrossList(): ChatRecord[] {
    return this.crossNotices.filter(({ time }) => !isInExcludedHour(time))
  }

  get friendList(): ChatRecord[] {
    return this.talks.shown
  }

  get fightLogList(): ChatRecord[] {
    return this.log
  }

  /** Of all that players have said; before anything was loaded what the server sent along with the player. */
  get newestChat(): Partial<ChatRecord> {
    // Takes the last record of each list as its newest; empty lists drop out. With times 50 and 60
    // the second wins, and at equal times the list named first.
    const last = [this.worldList, this.crossList, this.groupList, this.friendList].flatMap(
      (list) => list.at(-1) ?? [],
    )
    if (last.length) return last.reduce((newest, record) => (record.time > newest.time ? record : newest))
    const first = getUserField('firstChat') as ChatRecord | undefined
    return first?.msg ? first : {}
  }

  // What arrives

  onReceiveMessage(record: ChatRecord): void {
    const channel = channelOf(record.type)
    // Undefined for a type that channelOf does not know; such a record is kept nowhere, but
    // UPDATE_CHAT_VIEW still goes out.
    record.cType = channel
    const isNotice = channel === 'NOTICE_W' || channel === 'NOTICE_C'
    if (record.forbidChat && record.forbidChat > 0) this.withdraw(record.forbidChat)
    else if (channel && !(isNotice && record.show === 1)) {
      // Kept before the panel is told, so that a view reading the list on CHAT_MSG_IN finds the
      // record in it.
      this.keep(channel, record)
      this.tellPanel(channel, record)
    }
    put('UPDATE_CHAT_VIEW', channel, record)
  }

  private keep(channel: ChatChannel, record: ChatRecord): void {
    if (channel === 'WORLD') this.world.add(record)
    else if (channel === 'CROSS') this.cross.add(record)
    else if (channel === 'GROUP') this.guild.add(record)
    else if (channel === 'NOTICE_W') this.worldNotices.push(record)
    else if (channel === 'NOTICE_C') this.crossNotices.push(record)
    else if (channel === 'FIGHT_LOG') {
      // One in, one out: the oldest line goes once there are more than FIGHT_LOG_LINES. A loaded
      // log that is longer keeps its length, as each push drops just one.
      this.log.push(record)
      if (this.log.length > FIGHT_LOG_LINES) this.log.shift()
    }
  }

  /**
   * Asks the open panel for its channel; without an answer nothing is sent. A notice counts for
   * the channel it is shown above, so NOTICE_W reaches a panel on WORLD, and the event then names
   * WORLD.
   */
  private tellPanel(channel: ChatChannel, record: ChatRecord): void {
    const shown = pull<ChatChannel | undefined>('GET_CHAT_PANEL_STATE', undefined)
    const withNotices: Partial<Record<ChatChannel, ChatChannel>> = { NOTICE_W: 'WORLD', NOTICE_C: 'CROSS' }
    if (shown && (shown === channel || shown === withNotices[channel])) put('CHAT_MSG_IN', shown, record)
  }

  private get histories() {
    return [this.world, this.cross, this.guild]
  }

  /**
   * Notices and the fight log are left as they are. The event names no channel, since several
   * lists may have changed.
   */
  private withdraw(uId: number): void {
    for (const history of this.histories) history.withdraw(uId)
    this.talks.withdraw(uId)
    put('CHAT_MSG_IN')
  }

  onReceiveFriend(record: ChatRecord): void {
    this.talks.receive(record)
  }

  // Sending

  /** Server seconds. Whoever lets the player write asks before. */
  get nextChatTime(): number {
    return this.sendAgainAt
  }

  /** The player's own words come back like everybody's. */
  async send(text: string, channel: ChatChannel, extra: object = {}): Promise<true | undefined> {
    const route = sendRoutes[channel]
    if (!route) return undefined
    let msg: string
    try {
      msg = encodeURIComponent(text)
    } catch {
      screens.tooltip(tr('main@cannotSendIllegalWords'))
      return undefined
    }
    // Outside the friends' channel this is false, and spreading false adds no field. Otherwise the
    // receiver is the talk that is current now, before the request is awaited.
    const friend = channel === 'FRIEND' && { fId: this.talks.current }
    const reply = await socketRequest(route, { msg, encode: 1, ...friend, ...extra })
    // The wait begins with the reply, not with the attempt: answered at 100 with a cooldown of 5,
    // the next time is 105. Without a proper reply the old time stands, and send returns true all
    // the same.
    if (isReply(reply)) this.sendAgainAt = serverNow() + CHAT_COOLDOWN
    return true
  }

  // Friends

  getTalking(options?: { sort?: boolean }): Promise<Talk[] | undefined> {
    return this.talks.list(options)
  }

  setAsCurrentTalk(talk?: Talk | null): Promise<number | undefined> {
    return this.talks.choose(talk)
  }

  removeTalk(talk: Talk): Promise<void> {
    return this.talks.remove(talk)
  }

  getIndex(uId: number | string): number {
    return this.talks.indexOf(uId)
  }

  hasUnread(uId?: number): boolean {
    return this.talks.hasUnread(uId)
  }

  markRead(uId: number): void {
    this.talks.markRead(uId)
  }

  refreshFriendTalkHistory(uId?: number): void {
    this.talks.forget(uId)
  }

  async getMyFriend(reload = false): Promise<void> {
    await cachedRequest('f.a', 'Friend.getList', () => reload, { type: 2 })
    this.talks.forget()
  }

  async getEnemylist(): Promise<void> {
    await cachedRequest('uem.c', 'Enemy.getList')
  }

  // Its life

  resetHelpTick(): void {
    this.help.restart()
  }

  /** Nobody told the player what was said while the connection was broken. */
  private reload(): void {
    // Drops the cached blocks while the lists stay readable; it takes another getProxy to fetch
    // the words that were missed.
    for (const history of this.histories) history.reload()
    for (const key of otherKeys) cache.reset(key)
    this.talks.reload()
    put('CHAT_MSG_IN')
  }

  /** What a guild says is its members' business, and that of the next one is asked for anew. */
  private leaveGuild(): void {
    // Both steps are needed: reload alone leaves the old words readable, and clear alone lets them
    // be picked from the cache again.
    this.guild.reload()
    this.guild.clear()
  }

  disposeGame(): void {
    for (const history of this.histories) history.clear()
    this.talks.clear()
    // The old arrays may be those of the cached blocks, so new ones are set instead of emptying
    // them.
    this.worldNotices = []
    this.crossNotices = []
    this.log = []
    this.sendAgainAt = 0
  }
}

/** What is loaded stays the list that pushes go on with. */
async function load(route: string, key: string, fields?: Record<string, unknown>): Promise<ChatRecord[]> {
  const block = await (cachedRequest(route, key, null, fields) as Loaded)
  // Written into the block itself, so that a missing list becomes one array which the cache and
  // later pushes share.
  block.l ??= []
  return block.l
}
