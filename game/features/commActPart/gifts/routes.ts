import type { RewardRoute } from '../../../core/net/replies'

/** By which requests an event's chests are opened, and its packs are had. */
export const chestRoutes: Record<string, RewardRoute | undefined> = {
  palace: 'ac.ph',
  crossPalace: 'ac.cph',
  practice: 'ac.xc',
  yumenPass: 'ac.ya',
  crossArena: 'ac.cac',
}

const ownRoutes: Record<string, RewardRoute | undefined> = {
  palace: 'ac.pg',
  practice: 'ac.xa',
  yumenPass: 'ac.yb',
}

export const packRoute = (activity: string): RewardRoute => ownRoutes[activity] ?? 'ac.bg'
