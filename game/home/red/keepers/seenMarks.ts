import { on } from '../../../../framework/runtime/events'
import { setGameSetValue } from '../../../core/player/gameSet'

declare module '../../../../framework/runtime/events' {
  /** Put by the pages that show these things. */
  interface BusEvents {
    fb_group_red_read: true
    qq_group_red_read: true
    vipServer_read: true
  }
}

/** Ahead of the badges, which read the settings when they hear the same. */
const beforeBadges = 1

/** What a player has seen once is no news any more: the event of its page, and the setting that remembers it. */
const marks = {
  fb_group_red_read: 'fb_group_red',
  qq_group_red_read: 'qq_group_red',
  vipServer_read: 'vipServer',
} as const

for (const [event, setting] of Object.entries(marks))
  on(event, () => setGameSetValue(setting, 1), null, beforeBadges)
