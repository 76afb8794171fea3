import { checkRes } from '../../../core/activity/activityConfigs'
import { funOpen } from '../../../core/gates/funOpen'
import { openFeature } from '../../../core/openers/bundles'
import { openerPorts } from '../../../core/openers/openerPorts'
import { RechargeTabType as Tab } from '../../../core/openers/viewTypes'
import { ModuleClickEvent as click } from '../../../core/report/statEvents'
import { listedFunds } from '../../../models/offers/fund'
import { withLoading } from '../../../ui/loading/withLoading'
import type { PictureTab } from '../../../ui/views/pictureTab'
import { PrivilegeCardView } from '../cards/privilegeCardView'
import { GoldPackView } from '../gold/goldPackView'

interface ShopTab extends PictureTab {
  name: Tab
  isOpen(): unknown
}

const pictures = (icon: string, caption: string) => ({
  icon_up: `icon_${icon}_png`,
  tip_up: `tip_${caption}_up_png`,
  tip_down: `tip_${caption}_down_png`,
})

/** Its page comes from a bundle of its own, which may be missing. */
const funds: ShopTab = {
  name: Tab.fund,
  isOpen: () => openerPorts.findBundle('fund') && funOpen.isOpen('fund') && listedFunds().length,
  ...pictures('fund_1', 'fund'),
  redName: '基金',
  clickStat: click.jijin,
  async: async () => {
    const opening = openFeature({ bundle: 'fund', resGroup: 'fund', locale: 'fund', noRecord: true })
    const [{ FundMainPanel }] = await withLoading([opening, checkRes('fund_json')])
    funds.type = FundMainPanel
  },
}

/** In their order. */
const tabs: ShopTab[] = [
  {
    name: Tab.GC,
    isOpen: () => funOpen.isOpen('yuanbaopu'),
    type: GoldPackView,
    ...pictures('recharge_10', 'recharge_10'),
    redName: 'VIP领奖',
    funKey: 'yuanbaopu',
    clickStat: click.yuanbaopu,
  },
  {
    name: Tab.tequan,
    isOpen: () => funOpen.isOpen('privilegeCard'),
    type: PrivilegeCardView,
    ...pictures('recharge_8', 'recharge_8'),
    redName: '特权卡领奖',
    funKey: 'privilegeCard',
    clickStat: click.tequanka,
  },
  funds,
]

export const openTabs = (): ShopTab[] => tabs.filter((tab) => tab.isOpen())
