import type { RewardRoute } from '../../../core/net/replies'
import { FirstRechargeType as Page } from '../../../core/openers/viewTypes'
import { ModuleClickEvent as click } from '../../../core/report/statEvents'

export interface OfferPage {
  type: Page
  /** The skin's state, and its tab. */
  state: 'first' | 'second' | 'third' | 'fourth'
  clickStat?: number
  /** Asks for a day's reward. */
  route: RewardRoute
  redName: string
  movie: string
}

/** What was never paid before is paid for by these, one after the other. */
export const pages: readonly OfferPage[] = [
  {
    type: Page.FIRST,
    state: 'first',
    clickStat: click.shouchongdali,
    route: 'ac.h',
    redName: '首充|首充',
    movie: 'npc_full_40',
  },
  {
    type: Page.SECOND,
    state: 'second',
    clickStat: click.xuchongheli,
    route: 'ac.ah',
    redName: '首充|续冲',
    movie: 'first_recharge_roubao',
  },
  {
    type: Page.THIRD,
    state: 'third',
    clickStat: click.haochonghuali,
    route: 'ac.ai',
    redName: '首充|豪冲',
    movie: 'first_recharge_baheji',
  },
  {
    type: Page.FORTH,
    state: 'fourth',
    route: 'ac.av',
    redName: '首充|特惠',
    movie: 'first_recharge_jingangshi',
  },
]

export const FIRE = 'firstrecharge_fire'
/** All that its pages show. */
export const movies = [...pages.map(({ movie }) => movie), FIRE]
