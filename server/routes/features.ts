import { badgesOf } from '../world/badges'
import { opens } from '../world/modules'
import type { Routes } from './route'

// The shell's own pages, and what publishers' editions add to them.
opens(
  'exchange',
  'notice1',
  'notice2',
  'vipInfo',
  'kefu',
  'qqGroup',
  'bbs',
  'fbGroup',
  'regist',
  'vipService',
)
opens('verify', 'bindAccount')

/** What screens ask for when they open; the actions on them come with the features. */
export const featureRoutes = {
  /** What waits for the player, feature by feature. */
  'u.q': ({ world, player, view }) => view.follow('RedDot.getInfo', () => badgesOf(world, player)),
  'u.i': ({ world }) => ({ l: world.gameNotices }),
} satisfies Routes
