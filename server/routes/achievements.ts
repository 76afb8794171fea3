import { achievementsOf } from '../world/counters'
import { playerHas } from '../world/player'
import type { Routes } from './route'

declare module '../world/player' {
  interface Player {
    /** What the weapon's checks have shown, with 1 once its reward was taken and 2 while it waits. */
    armDeeds: { id: number; aw: 1 | 2 }[]
  }
}
playerHas(() => ({ armDeeds: [] }))

export const achievementRoutes: Routes = {
  /** Fetched once; from then on the client hears of every deed. */
  'tk.m': ({ player, view }) => view.follow('Achieve.getList', () => ({ l: achievementsOf(player) })),
  'ach.a': ({ player, view }) => view.follow('CheckArm.getList', () => ({ l: player.armDeeds })),
}
