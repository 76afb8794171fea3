import { isActivityOpen } from '../../core/activity/activityList'
import { funOpen } from '../../core/gates/funOpen'
import type { TimedEventDelegate } from '../../models/timedEvents'

/** An icon that announces one event, or several of them. */
export interface EventEntry {
  type: string
  icon: string
  /** It runs at this moment. */
  isInAct: boolean
  redFun: string
  /** Marked as one of several servers. */
  isCross?: boolean
  /** Several servers take part, so their players can talk to each other. */
  isOfMany?: boolean
}

const icon = (name: string) => `icon_activity_${name}_png`

/** At most four: competitions and events, those of several servers before the own server's. */
export function announcedEvents(delegates: readonly TimedEventDelegate[]): EventEntry[] {
  const open = delegates.filter((delegate) => delegate.isOpen() && delegate.isShowOnRemind())
  const hasCrossRank = funOpen.isOpen('crossRankActivity')
  const crossRank: EventEntry = {
    type: 'crossRankActivity',
    icon: icon('cross_rank'),
    isInAct: funOpen.isInAct('crossRankActivity'),
    redFun: '跨服冲榜活动',
    isOfMany: true,
  }
  const rank: EventEntry = {
    type: 'wlks',
    icon: icon(hasCrossRank ? 'all_rank_sp' : 'all_rank'),
    isInAct: funOpen.isInAct('rankActivity'),
    redFun: '冲榜活动',
  }
  const cross = together(
    open.filter((delegate) => delegate.isCross()),
    { type: 'cross_event_group', icon: icon('cross_activity'), redFun: '跨服活动合集' },
  )
  const own = together(
    open.filter((delegate) => !delegate.isCross()),
    { type: 'event_group', icon: icon(cross ? 'all_activity_sp' : 'all_activity'), redFun: '本服活动合集' },
  )
  return [
    ...(hasCrossRank ? [crossRank] : []),
    ...(funOpen.isOpen('rankActivity') ? [rank] : []),
    ...(cross ? [{ ...cross, isOfMany: true }] : []),
    ...(own ? [own] : []),
  ]
}

/** One event has its own icon, several share one. */
function together(
  events: readonly TimedEventDelegate[],
  group: Pick<EventEntry, 'type' | 'icon' | 'redFun'>,
): EventEntry | undefined {
  const [first, ...others] = events
  if (!first) return undefined
  const isInAct = events.some(({ activityInfo }) => isActivityOpen(activityInfo))
  if (others.length) return { ...group, isInAct }
  return {
    type: first.type,
    icon: first.iconUrl,
    redFun: first.getRedFun(),
    isInAct,
    isCross: first.isCross(),
  }
}
