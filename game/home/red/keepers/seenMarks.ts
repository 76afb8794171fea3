import { type EventName, on } from '../../../../framework/runtime/events'
import { setGameSetValue } from '../../../core/player/gameSet'
import { serverNow } from '../../../core/time/serverClock'

declare module '../../../../framework/runtime/events' {
  /** Put by the pages that show these things. */
  interface BusEvents {
    fb_group_red_read: true
    guild_build_red_read: true
    qq_group_red_read: true
    vipServer_read: true
  }
}

/** Ahead of the badges, which read the settings when they hear the same. */
const beforeBadges = 1

/** Days are those of the device's calendar; months count from 0. */
export function today(): string {
  const date = new Date(serverNow(false))
  return [date.getFullYear(), date.getMonth(), date.getDate()].join('-')
}

const once = () => 1

/** What a player has seen is no news any more: the event of its page, the setting that remembers it, and as what. */
const marks: [event: EventName, setting: string, value: () => unknown][] = [
  ['fb_group_red_read', 'fb_group_red', once],
  ['guild_build_red_read', 'guild_build_red', today],
  ['qq_group_red_read', 'qq_group_red', once],
  ['user_vip_change', 'vip_gift_click_time', () => 0],
  ['vipServer_read', 'vipServer', once],
]

for (const [event, setting, value] of marks)
  on(event, () => setGameSetValue(setting, value()), null, beforeBadges)

/** Pages of events that are news again in the next round. */
const rounds: Record<string, string> = { leagueRename: 'renameopentime', leagueAssemble: 'assembleopentime' }

on(
  'Activity_Over',
  (id?: string) => {
    if (id && Object.hasOwn(rounds, id)) setGameSetValue(rounds[id]!, 0)
  },
  null,
  beforeBadges,
)
