import type { Routes } from '../route'
import { fundRoutes } from './funds'
import { giftShopRoutes } from './giftShop'
import { packRoutes } from './packs'
import { passRoutes } from './pass'
import { rewardRoutes } from './rewards'
import { shopRoutes } from './shop'
import { vipRoutes } from './vip'

/** All that money buys, and what comes with it. */
export const rechargeRoutes = {
  ...shopRoutes,
  ...vipRoutes,
  ...packRoutes,
  ...giftShopRoutes,
  ...passRoutes,
  ...rewardRoutes,
  ...fundRoutes,
} satisfies Routes
