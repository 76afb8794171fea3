/*
 * Lists the shop's tabs in their display order, each with its page, pictures, red dot and the
 * condition under which it is open. openTabs tests the conditions afresh at every call, so the
 * panel can rebuild its tabs when an activity ends. Most pages are imported directly, while the
 * fund page is loaded from its own bundle.
 */
import { checkRes } from '../../../core/activity/activityConfigs'
import { funOpen } from '../../../core/gates/funOpen'
import { openFeature } from '../../../core/openers/bundles'
import { openerPorts } from '../../../core/openers/openerPorts'
import { RechargeTabType as Tab } from '../../../core/openers/viewTypes'
import { ModuleClickEvent as click } from '../../../core/report/statEvents'
import { listedFunds } from '../../../models/offers/fund'
import { requestGiftDetails } from '../../../models/offers/giftDetails'
import { packSellers } from '../../../shared/packLimit'
import { withLoading } from '../../../ui/loading/withLoading'
import type { PictureTab } from '../../../ui/views/pictureTab'
import { tabPictures } from '../../../ui/views/pictureTab'
import { PrivilegeCardView } from '../cards/privilegeCardView'
import { GiftShopView } from '../giftShop/giftShopView'
import { GoldPackView } from '../gold/goldPackView'
import { GiftPackView } from '../packs/giftPackView'
import { KnightOrderView } from '../pass/knightOrderView'

interface ShopTab extends PictureTab {
  name: Tab
  /**
   * Only the truth of the result counts, so a length or a found bundle serves as well as a
   * boolean.
   */
  isOpen(): unknown
}

/** Its page comes from a bundle of its own, which may be missing. */
const funds: ShopTab = {
  name: Tab.fund,
  // The bundle is looked up first; without it the tab stays hidden whatever the other conditions
  // say. An empty list of funds gives 0 and hides it too.
  isOpen: () => openerPorts.findBundle('fund') && funOpen.isOpen('fund') && listedFunds().length,
  ...tabPictures('fund_1', 'fund'),
  redName: '基金',
  clickStat: click.jijin,
  // The page class is known only after the bundle has arrived, so it is written into the shared
  // tab object here; until then the entry has no type.
  async: async () => {
    const opening = openFeature({ bundle: 'fund', resGroup: 'fund', locale: 'fund', noRecord: true })
    const [{ FundMainPanel }] = await withLoading([opening, checkRes('fund_json')])
    funds.type = FundMainPanel
  },
}

/** In their order. */
const tabs: ShopTab[] = [
  {
    name: Tab.giftPack,
    // One open seller is enough to show the tab.
    isOpen: () => packSellers.some((seller) => funOpen.isOpen1(seller)),
    type: GiftPackView,
    ...tabPictures('recharge_9', 'recharge_9'),
    redName: '免费礼包',
    clickStat: click.libaoshangcheng,
    async: async () => requestGiftDetails(),
  },
  {
    name: Tab.GC,
    isOpen: () => funOpen.isOpen('yuanbaopu'),
    type: GoldPackView,
    ...tabPictures('recharge_10', 'recharge_10'),
    redName: 'VIP领奖',
    funKey: 'yuanbaopu',
    clickStat: click.yuanbaopu,
  },
  {
    name: Tab.tequan,
    isOpen: () => funOpen.isOpen('privilegeCard'),
    type: PrivilegeCardView,
    ...tabPictures('recharge_8', 'recharge_8'),
    redName: '特权卡领奖',
    funKey: 'privilegeCard',
    clickStat: click.tequanka,
  },
  {
    name: Tab.xsl,
    isOpen: () => funOpen.isOpen1('knightOrder'),
    type: KnightOrderView,
    ...tabPictures('recharge_11', 'recharge_11'),
    redName: '新侠士令',
    funKey: 'knightOrderOnoff',
    clickStat: click.xiashiling,
  },
  funds,
  {
    name: Tab.giftShop,
    isOpen: () => funOpen.isOpen('giftShop'),
    type: GiftShopView,
    ...tabPictures('libao_yuanbao', 'libao_yuanbao'),
    redName: '礼包商店',
  },
]

/**
 * filter keeps the order of the array, so moving an entry above moves its tab.
 */
export const openTabs = (): ShopTab[] => tabs.filter((tab) => tab.isOpen())
