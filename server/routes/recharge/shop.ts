import { privilegeCard } from '../../../game/shared/offers/rows/cards'
import { FIRST_TIMES, goods } from '../../../game/shared/purchases'
import { DAY } from '../../../game/shared/time'
import { Refusal, Status } from '../../refusal'
import { give } from '../../world/holdings'
import { opens } from '../../world/modules'
import { sells } from '../../world/sales'
import '../../features/cardOffers'
import type { Routes } from '../route'

opens('recharge', 'privilegeCard', 'timePushGift', 'yuanbaopu')

for (const { id, key, days } of Object.values(privilegeCard))
  sells(id, {
    deliver({ player: { i }, now }) {
      i.gc += goods.find((good) => good.id === id)!.num
      // Bought again before its end it lasts so much longer.
      i[key].time = Math.max(now, i[key].time) + days * DAY
    },
  })

/** The shop for money: ingots and cards. Its other pages have routes of their own. */
export const shopRoutes = {
  /** What the goods of a kind bring now, in the order of their rows. */
  'pay.a': ({ player, params, view }) => {
    const type = params.int('type')
    const sold = goods.filter((good) => good.type === type)
    return view.follow('Pay.getList', () => ({
      l: sold.map(({ id }) => ({
        exNum: 0,
        firstChargeDouble: FIRST_TIMES > 1 ? 1 : 0,
        buyNum: player.bought[id] ?? 0,
      })),
    }))
  },

  'awd.a': ({ player, params, clock }) => {
    const { i } = player
    const card = privilegeCard[params.int('rId')]
    if (!card || i[card.key].time <= clock.seconds) throw new Refusal(Status.failed, '特权卡未激活')
    if (i[card.key].awardTs >= i.nextDayTime - DAY) throw new Refusal(Status.failed, '今日已领取')
    i[card.key].awardTs = clock.seconds
    return { awards: give(player, card.dailyAwards) }
  },
} satisfies Routes
