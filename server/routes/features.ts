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
// Rounds, funds and rows say when these are there: the switch only takes them away.
opens('signOnoff', 'sevenDayLoginOnoff', 'dailyRechargeOnoff', 'rechargeDayOnoff', 'totalRechargeOnoff')
opens('rechargeMonthOnoff', 'knightOrderOnoff', 'dailyGiftOnoff', 'weeklyGiftOnoff', 'monthlyGiftOnoff')
opens('ingotFund', 'skillFund', 'killFund', 'levelFund', 'equipFund', 'levelGift', 'freeBuy', 'yuanbaopu')
opens('patrolBrother', 'guildInfoEdit')

/** What screens ask for when they open; the actions on them come with the features. */
export const featureRoutes = {
  /** What waits for the player, feature by feature. */
  'u.q': ({ world, player, view }) => view.follow('RedDot.getInfo', () => badgesOf(world, player)),
  'u.i': ({ world }) => ({ l: world.gameNotices }),
} satisfies Routes
