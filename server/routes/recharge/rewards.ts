/*
 * Sets the calendar of the recharge rounds and turns claims into calls of the features that keep
 * count and give the awards. The routes differ mainly in the round or recharge they are bound to,
 * so `day` and `tier` build them from an id.
 */
import type { FirstRechargeId } from '../../../game/shared/offers/firstRecharge'
import type { TierActivity } from '../../../game/shared/offers/rows/activity'
import { claimDailyWelfare, claimFirstRecharge } from '../../features/firstRecharges'
import { claimCost, claimTier } from '../../features/rechargeTiers'
import { happens } from '../../world/calendar'
import { opens } from '../../world/modules'
import type { Call, Routes } from '../route'

opens('firstRechargeOnoff')
// Seven days from every Monday, so one round follows another without a gap.
happens({ id: 'dailyRecharge', days: [1], at: [0], hours: 7 * 24 })
happens({ id: 'totalRecharge', weeks: [1], days: [1], at: [0], hours: 14 * 24 })
happens({ id: 'limitCost', days: [1], at: [0], hours: 3 * 24 })
// From Friday's midnight through Sunday.
happens({ id: 'limitRecharge', days: [5], at: [0], hours: 3 * 24 })
happens({ id: 'rechargeMonth', weeks: [1], days: [1], at: [0], hours: 27 * 24 })
// Takes over when the 14 days of `totalRecharge`, begun in week 1, are over.
happens({ id: 'rechargeDay', weeks: [3], days: [1], at: [0], hours: 14 * 24 })

const day =
  (id: FirstRechargeId) =>
  ({ player, params, clock }: Call) => ({
    awards: claimFirstRecharge(player, clock.seconds, id, params.within('day', 1, 3)),
  })

/**
 * Hands on the whole call, as `claimTier` takes more from it than the player.
 */
const tier = (id: TierActivity) => (call: Call) => ({
  awards: claimTier(call, id, call.params.int('awardExp')),
})

/** What paying brings besides. */
export const rewardRoutes = {
  'ac.h': day('firstRecharge'),
  'ac.ah': day('secondRecharge'),
  'ac.ai': day('thirdRecharge'),
  'ac.av': day('fourthRecharge'),
  'ac.r': ({ player, params }) => ({ awards: claimDailyWelfare(player, params.int('value')) }),
  'ac.g': tier('dailyRecharge'),
  'ac.ae': tier('rechargeDay'),
  'ac.ad': tier('totalRecharge'),
  'ac.as': tier('rechargeMonth'),
  'ac.ac': tier('limitRecharge'),
  'ac.aw': (call) => ({ awards: claimCost(call, call.params.int('index')) }),
} satisfies Routes
