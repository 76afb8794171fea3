/*
 * Lets a client see and claim what training has earned, or settle an hour of it at once; the rules
 * are in the idle feature, and the routes only shape its results.
 */
import {
  claimIdle,
  freeSettles,
  hourOfTraining,
  idleRewards,
  settleHour,
  settlePrice,
} from '../features/idle'
import { hasBadges } from '../world/badges'
import type { Routes } from './route'

// Without a training room the badge stays at 0.
hasBadges((_world, player) => ({ quickHang: { state: player.i.hangId ? freeSettles(player) : 0 } }))

export const settleRoutes = {
  'h.ae': ({ player }) => ({ settleX: idleRewards(player) }),
  'h.ab': ({ player }) => ({ award: claimIdle(player), settleTs: player.i.nowTime }),

  /** The next hour that is settled at once. */
  'h.ac': ({ player }) => ({
    settleX: hourOfTraining(player),
    freeTimes: player.quickSettles.free,
    costTimes: player.quickSettles.paid,
    cost: settlePrice(player),
    ts: player.i.nextDayTime,
  }),
  'h.ad': ({ player, params }) => ({ award: settleHour(player, params.int('useItem', 0) === 1) }),
} satisfies Routes
