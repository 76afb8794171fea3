/*
 * Lets a client follow its achievements and claim awards for an achievement's step, a daily task
 * or a weekly task; both task routes share `claimTask` and differ only in the period they pass.
 */
import { claimAchievement, claimTask } from '../features/tasks'
import { achievementsOf } from '../world/counters'
import { opens } from '../world/modules'
import type { Routes } from './route'

opens('dailyTask', 'weekTask', 'achievement')

export const taskRoutes = {
  /** Fetched once; from then on the client hears of every deed. */
  'tk.m': ({ player, view }) => view.follow('Achieve.getList', () => ({ l: achievementsOf(player) })),
  'tk.b': ({ player, params }) => ({ awds: claimAchievement(player, params.int('tId')) }),
  'tk.a': ({ player, params }) => ({ awds: claimTask(player, 'day', params.int('tId')) }),
  'tk.j': ({ player, params }) => ({ awds: claimTask(player, 'week', params.int('tId')) }),
} satisfies Routes
