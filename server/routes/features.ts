import { badgesOf } from '../world/badges'
import type { Routes } from './route'

/** What screens ask for when they open; the actions on them come with the features. */
export const featureRoutes: Routes = {
  'nar.a': ({ player, view }) => view.follow('NewArena.getInfo', player.arena),
  'e.i': ({ player, view }) => view.follow('Equip.getDrawInfo', player.equipDraw),
  'cdn.d': ({ player, view }) => view.follow('Card.getDrawInfo', () => ({ l: player.cardDraws })),
  'dy.a': ({ player, view }) =>
    view.follow('Tower.getInfo', () => ({ i: player.tower, ext: player.i.nextDayTime })),
  /** Purchases made so far, of one kind of offer. */
  'pay.a': ({ params }) => {
    params.int('type')
    return { l: [] }
  },
  /** Gifts for levels, and how many of each are gone. No edition gives them out. */
  'kg.a': () => ({ i: [], l: {} }),
  /** What waits for the player, feature by feature. */
  'u.q': ({ player, view }) => view.follow('RedDot.getInfo', () => badgesOf(player)),
  'u.i': ({ world }) => ({ l: world.gameNotices }),
}
