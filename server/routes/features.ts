import type { Routes } from './route'

/** What screens ask for when they open; the actions on them come with the features. */
export const featureRoutes: Routes = {
  'nar.a': ({ player }) => player.arena,
  'e.i': ({ player }) => player.equipDraw,
  'cdn.d': ({ player }) => ({ l: player.cardDraws }),
  'dy.a': ({ player }) => ({ i: player.tower, ext: player.i.nextDayTime }),
  /** Purchases made so far, of one kind of offer. */
  'pay.a': ({ params }) => {
    params.int('type')
    return { l: [] }
  },
  'u.i': ({ world }) => ({ l: world.gameNotices }),
}
