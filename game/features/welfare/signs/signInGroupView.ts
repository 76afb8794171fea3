/*
 * Sets up a page with two sign-in tabs from a fixed table. Each entry joins a view class to its
 * icons, red-point name, switch and click statistic, and TabGroupPage gets the table as a whole.
 */
import { funOpen } from '../../../core/gates/funOpen'
import { WelfareType as Tab } from '../../../core/openers/viewTypes'
import { ModuleClickEvent as click } from '../../../core/report/statEvents'
import { type GroupTab, TabGroupPage } from '../hub/tabGroupPage'
import { LeiJiSignView } from './leiJiSignView'
import { SevenDaySignView } from './sevenDaySignView'

const tabs: GroupTab[] = [
  {
    name: Tab.sevenDayLogin,
    // A function, so that each call gets the answer of that moment and not of the time the module
    // was loaded.
    isOpen: () => funOpen.isOpen1('sevenDayLogin'),
    type: SevenDaySignView,
    icon_up: 'icon_qiri_up_png',
    icon_down: 'icon_qiri_down_png',
    redName: '七日签到',
    funKey: 'sevenDayLoginOnoff',
    clickStat: click.qiri,
  },
  {
    name: Tab.sign,
    isOpen: () => funOpen.isOpen1('sign'),
    type: LeiJiSignView,
    icon_up: 'icon_leiji_up_png',
    icon_down: 'icon_leiji_down_png',
    redName: '累计签到',
    funKey: 'signOnoff',
    clickStat: click.leijiqiandao,
  },
]

/** Gifts for coming every day. */
export class SignInGroupView extends TabGroupPage {
  constructor() {
    super(tabs)
  }
}
