import type { Routes } from '../route'

/** Funds that the player was ever offered. */
export const fundRoutes: Routes = {
  'fd.a': ({ view }) => view.follow('Fund.getList', () => ({})),
}
