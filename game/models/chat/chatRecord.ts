import type { HeadRecord } from '../../core/view/heads'
import { ChatType } from '../../shared/chat'
import type { SystemMessage } from './systemMessage'

export type ChatChannel = 'WORLD' | 'NOTICE_W' | 'FRIEND' | 'GROUP' | 'CROSS' | 'FIGHT_LOG' | 'NOTICE_C'

/** A message as histories and pushes bring it. */
export interface ChatRecord extends SystemMessage, Omit<HeadRecord, 'type' | 'group'> {
  type?: number
  /** The name of its channel. */
  cType?: ChatChannel
  uId: number
  /** Of the player's own words to a friend: to whom. */
  fId?: number
  name: string
  /** Of a player what he wrote, of the game itself what to fill in. */
  msg: any
  /** Server seconds. */
  time: number
  sId?: number
  lv?: number
  guildName?: string
  group?: number
  title?: number
  /** An invitation into this room. */
  roomId?: number
  /** Of friends, and not yet seen. */
  unread?: boolean
  /** 1: a notice that no list keeps. */
  show?: number
  /** The words of this player are to go. */
  forbidChat?: number
}

const channels = new Map<number, ChatChannel>([
  [ChatType.world, 'WORLD'],
  [ChatType.notices, 'NOTICE_W'],
  [ChatType.guild, 'GROUP'],
  [ChatType.cross, 'CROSS'],
  [ChatType.fights, 'FIGHT_LOG'],
  [ChatType.crossNotices, 'NOTICE_C'],
])

export const channelOf = (type: number | undefined): ChatChannel | undefined => channels.get(type ?? 0)

export const isSystemMessage = ({ mtype, m_type }: SystemMessage): boolean => !!(mtype ?? m_type)
