import { achievementsOf } from '../world/counters'
import type { Routes } from './route'

export const achievementRoutes: Routes = {
  /** Fetched once; from then on the client hears of every deed. */
  'tk.m': ({ player, view }) => view.follow('Achieve.getList', () => ({ l: achievementsOf(player) })),
}
