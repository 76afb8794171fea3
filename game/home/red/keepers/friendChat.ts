import { cache } from '../../../../framework/data/cache'
import { on, pull } from '../../../../framework/runtime/events'
import { isRed } from '../../../core/scenes/redTips'
import { onSessionEnd } from '../../../core/session/onSessionEnd'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    ALL_FRIEND_MESSAGE_READ: true
    ON_NEW_FRIEND_MESSAGE_IN: true
    get_friend_chat_red: true
  }
}

/** What the client has seen of friends' messages since the server last said whether any are unread. */
let hasNews: boolean | undefined

export const friendNews = (): boolean | undefined => hasNews

const note = (value?: boolean) => () => {
  hasNews = value
}

/** Ahead of the badge, which hears the same. */
const beforeBadges = 1

on('ON_NEW_FRIEND_MESSAGE_IN', note(true), null, beforeBadges)
on('ALL_FRIEND_MESSAGE_READ', note(false), null, beforeBadges)
cache.onCache('RedDot.getInfo', note())
cache.onChange('RedDot.getInfo', () => {
  // Whoever looks at his talks has seen what the server will hear of in a moment.
  if (pull<string | undefined>('GET_CHAT_PANEL_STATE', undefined) !== 'FRIEND') hasNews = undefined
})
onSessionEnd(note())

/** The chat opens where somebody waits. */
on('get_friend_chat_red', () => isRed('好友聊天'))
