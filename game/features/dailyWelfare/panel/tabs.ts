/*
 * Lists the tabs of the recharge panel, each with its page, its pictures and the gate that decides
 * whether it shows. The panel asks for the open ones whenever it refreshes and looks a title up by
 * name when a tab is chosen. The order of the table is the order on screen.
 */
import { funOpen } from '../../../core/gates/funOpen'
import { DailyWelfareType as Tab } from '../../../core/openers/viewTypes'
import type { PictureTab } from '../../../ui/views/pictureTab'
import type { TabName } from '../../../ui/views/tabHost'
import { DailyFirstRechargeView } from '../first/dailyFirstRechargeView'
import { RechargeMonthView } from '../month/rechargeMonthView'
import { DailyRechargeView } from '../tiers/dailyRechargeView'
import { RechargeDayView } from '../tiers/rechargeDayView'
import { TotalRechargeView } from '../tiers/totalRechargeView'

/**
 * isOpen may return anything, since the filter only asks whether the answer is truthy.
 */
interface RewardTab extends PictureTab {
  name: Tab
  title?: string
  isOpen(): unknown
}

/**
 * One stem gives all three resource names: 'meiri' leads to icon_rechangeactivity_meiri_png and to
 * the tip pictures ending in _up_png and _down_png.
 */
const pictures = (name: string) => ({
  icon_up: `icon_rechangeactivity_${name}_png`,
  tip_up: `tip_rechangeactivity_${name}_up_png`,
  tip_down: `tip_rechangeactivity_${name}_down_png`,
})

/** In their order. */
const tabs: RewardTab[] = [
  {
    name: Tab.welfare,
    // The gate sits inside a function, so it is asked at each refresh and not once when the module
    // loads.
    isOpen: () => funOpen.isOpen('dailyWelfare'),
    type: DailyFirstRechargeView,
    redName: '每日首充',
    title: 'main@dailyWelfare',
    ...pictures('first'),
  },
  {
    name: Tab.leijiRecharge,
    isOpen: () => funOpen.isOpen1('dailyRecharge'),
    type: DailyRechargeView,
    redName: '每日充值',
    funKey: 'dailyRechargeOnoff',
    title: 'main@dailyRecharge',
    ...pictures('meiri'),
  },
  {
    name: Tab.leitianRecharge,
    // This tab and the two after it have no title, so the panel's label is empty on them.
    isOpen: () => funOpen.isOpen1('rechargeDay'),
    type: RechargeDayView,
    redName: '累天充值',
    funKey: 'rechargeDayOnoff',
    ...pictures('leitian'),
  },
  {
    name: Tab.totalRecharge,
    isOpen: () => funOpen.isOpen1('totalRecharge'),
    type: TotalRechargeView,
    redName: '累计充值',
    funKey: 'totalRechargeOnoff',
    ...pictures('leiji'),
  },
  {
    name: Tab.rechargeMonth,
    isOpen: () => funOpen.isOpen1('rechargeMonth'),
    type: RechargeMonthView,
    redName: '月充值',
    funKey: 'rechargeMonthOnoff',
    ...pictures('leiyue'),
  },
]

/**
 * Filtering keeps the table's order and returns a new array, so callers cannot disturb the table
 * through it.
 */
export const openTabs = (): RewardTab[] => tabs.filter((tab) => tab.isOpen())
/**
 * Searches all tabs, also closed ones. An unknown name and a tab without a title both give an
 * empty string.
 */
export const titleOf = (name: TabName): string => tabs.find((tab) => tab.name === name)?.title ?? ''
