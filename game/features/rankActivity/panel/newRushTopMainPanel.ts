/*
 * Shows one competition as a box with a tab bar and pages that the tabs share. The static show
 * loads tables and data before the box opens; onReady then subscribes to events and builds the
 * tabs, and choosing a tab makes or reuses its page. Red dots are worked out apart from the tabs
 * and looked at anew when one of the watched values or events changes. Both jobs wait for answers,
 * so each has a counter that lets only the latest one through. The end of the competition rebuilds
 * the tabs, unless the player is looking at the ingot packs, and its closing removes the box.
 */
import { resources } from '../../../../engine/resource/resourceManager'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import type { Scroller } from '../../../../engine/ui/scroller'
import { cache } from '../../../../framework/data/cache'
import { singleton } from '../../../../framework/runtime/singleton'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import { TabItem } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { TabBar } from '../../../../framework/ui/widgets/lists'
import { checkRes } from '../../../core/activity/activityConfigs'
import { ActivityManager } from '../../../core/activity/activityManager'
import { PropModel } from '../../../core/items/propModel'
import { setSessionValue } from '../../../core/session/sessionValues'
import { callLaterTwice } from '../../../core/view/delays'
import { doubleBuffPrice } from '../../../models/rushTop/doubleBuffs'
import { RushTopAchieveData } from '../../../models/rushTop/rushTopAchieveData'
import { RushTopManager } from '../../../models/rushTop/rushTopManager'
import type { RushTopModel } from '../../../models/rushTop/rushTopModel'
import { withLoading } from '../../../ui/loading/withLoading'
import { FullViewBehavior } from '../../../ui/views/fullViewBehavior'
import { ViewState, type ViewStateEntry } from '../../../ui/views/tabHost'
import { bindScrollerArrows, leafByArrows, updateSideRedDots } from '../../../ui/widgets/scrollerHelpers'
import { RushTopRewardAndAchievementView } from '../awards/rushTopRewardAndAchievementView'
import { RushTopDoubleBuffView } from '../doubles/rushTopDoubleBuffView'
import { firstKindOf, setRankingKind } from '../kinds'
import { RushTopGiftPackView } from '../packs/rushTopGiftPackView'
import { dueTabs, type RushTopTab, type RushTopTabName, tabsOf } from './tabs'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    /** The player has joined a guild, or left his. */
    ON_ENTER_GROUP_CHANNEL: true
  }
}

class RushTopTabItem extends TabItem {
  declare red: Image
  /**
   * Kept so that refreshDots can match a drawn button with the names that are due; without data it
   * is undefined and gets no dot.
   */
  btnType: RushTopTabName | undefined

  override onDataUpdate(tab: RushTopTab | null, key: string): void {
    super.onDataUpdate(tab, key)
    this.btnType = tab?.name
  }

  set isRed(value: boolean) {
    this.red.visible = value
  }
}

/** One competition: its places and their rewards, and what else it offers while it runs. */
export class NewRushTopMainPanel extends UIComponent {
  declare lbl_title: Label
  declare tab: TabBar
  declare scroller: Scroller
  declare img_arrow_left: Button
  declare img_arrow_right: Button
  declare red_left: Image
  declare red_right: Image
  declare grp_container: Group
  private model!: RushTopModel
  private tabs: ViewState | null = null
  /**
   * Outlives a rebuild of the tabs, which open again on this one.
   */
  private selected: RushTopTabName = 'awrad'
  /** Made when they are first chosen. */
  private readonly pages: {
    awards?: RushTopRewardAndAchievementView
    packs?: RushTopGiftPackView
    doubles?: RushTopDoubleBuffView
  } = {}
  /** Rise with every look at the tabs and at their dots: what comes later than the next one is dropped. */
  private built = 0
  private looked = 0

  /** With the flag it opens on what makes rewards double. */
  static async show(id: string, toDoubles = false): Promise<NewRushTopMainPanel> {
    const manager = singleton(RushTopManager)
    const model = manager.getModel(id)
    manager.curSel = id
    setRankingKind(firstKindOf(id))
    // The tables come before the model's data, and both before the box, so onReady can use them
    // without waiting.
    await withLoading(checkRes('activity_rank_json'))
    await withLoading([model.getAllData(), resources.load('bg_paihang_rect1_png')])
    singleton(RushTopAchieveData).rushTopData = model
    return UI.openBox(new NewRushTopMainPanel(), model, toDoubles)
  }

  constructor() {
    super()
    this.skinName = 'CrossRushtopMainSkin'
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(model: RushTopModel, toDoubles = false): void {
    const { id } = model
    this.model = model
    this.selected = toDoubles ? 'doubleBuff' : 'awrad'
    this.tab.itemRenderer = RushTopTabItem
    this.lbl_title.text = model.title
    setSessionValue('rushTop_type', id)
    // show has set this already, but it waits for loading afterwards, and another competition may
    // have been asked for meanwhile.
    setRankingKind(firstKindOf(id))
    this.on('double_buff_item_getway', () => this.ontap('achievement'))
    this.on(`Activity_End${id}`, this.reachEnd, this)
    this.on('Activity_Over', this.closeIfOver, this)
    this.watchDots(id)
    void this.buildTabs()
  }

  override onExit(): void {
    super.onExit()
    // Answers still on their way find another number and leave the closed box alone.
    this.built++
    this.looked++
    this.tabs?.dispose()
    this.tabs = null
    setSessionValue('rushTop_type', null)
    this.grp_container.removeChildren()
  }

  ontap(name: RushTopTabName): void {
    // Does nothing until the first tabs have been built.
    this.tabs?.selectByName(name)
  }

  private watchDots(id: string): void {
    const refresh = () => void this.refreshDots()
    const events = [
      'rushtop_vote_update',
      'ON_ENTER_GROUP_CHANNEL',
      `rushtop_gift_ad_red_update${id}`,
    ] as const
    for (const event of events) this.on(event, refresh)
    ActivityManager.onActivityModify(id, null, refresh, this, this.disposeArr)
    const arrows = bindScrollerArrows(this.scroller, this.img_arrow_left, this.img_arrow_right, () =>
      this.refreshSides(),
    )
    const leaves = [
      leafByArrows(this.scroller, this.img_arrow_left, this.img_arrow_right),
      // The dots lie over the arrows.
      leafByArrows(this.scroller, this.red_left, this.red_right),
    ]
    this.disposeArr.push(cache.onChange('RedDot.getInfo', refresh), arrows, ...leaves)
    // Without a price there is nothing to buy here, so neither the doubling nor the number of such
    // items held matters to the dots.
    const [price] = doubleBuffPrice(id)
    if (price === undefined) return
    this.disposeArr.push(cache.onChange('AwardBuff.getInfo', refresh), PropModel.watchNum(price, refresh))
  }

  private async buildTabs(): Promise<void> {
    const turn = ++this.built
    const tabs = await tabsOf(this.model)
    if (turn !== this.built) return
    // Two view states must not serve the same tab bar, so the old one goes before the new one is
    // made.
    this.tabs?.dispose()
    this.tabs = new ViewState({
      tab: this.tab,
      array: tabs as unknown as ViewStateEntry[],
      customSwitchView: true,
      defaultSelectName: this.selected,
      // With customSwitchView the change of pages is left to select.
      onSelect: (name) => this.select(name as RushTopTabName),
    })
    // The dots are set on the drawn tab buttons, which need not exist yet right after the new
    // array was given.
    callLaterTwice(() => void this.refreshDots())
  }

  private select(name: RushTopTabName): void {
    this.selected = name
    const { model, pages } = this
    for (const page of this.grp_container.children) page.visible = false
    // Five names share three pages: awrad and achievement one, the two gift tabs another, and
    // doubleBuff has its own. Pages stay as children and are only hidden, so they keep their
    // state.
    if (name === 'awrad' || name === 'achievement') {
      pages.awards ??= this.grp_container.addChild(new RushTopRewardAndAchievementView())
      pages.awards.visible = true
      pages.awards.show(model, name === 'awrad' ? 'award' : 'task')
    } else if (name === 'doubleBuff') {
      // Unlike the other two, this page gets its model just once, when it is made.
      pages.doubles ??= this.grp_container.addChild(new RushTopDoubleBuffView(model))
      pages.doubles.visible = true
    } else {
      pages.packs ??= this.grp_container.addChild(new RushTopGiftPackView())
      pages.packs.visible = true
      pages.packs.show(model, name === 'rechargeGift' ? 'recharge' : 'yuanbao')
    }
  }

  private async refreshDots(): Promise<void> {
    const turn = ++this.looked
    const due = await dueTabs(this.model)
    if (turn !== this.looked) return
    // due may name offers that have no tab at the moment, so the walk goes over the buttons, not
    // over the names.
    for (const tab of this.tab.children as readonly RushTopTabItem[])
      tab.isRed = !!tab.btnType && due.has(tab.btnType)
    this.refreshSides()
  }

  private refreshSides(): void {
    updateSideRedDots(this.scroller, this.tab, this.red_left, this.red_right)
  }

  /** Nothing is sold any more; pages show how it went. Whoever looks at what ingots bought may go on looking. */
  private reachEnd(): void {
    // tabsOf offers no packs once the competition has ended, so a rebuild would take this tab
    // away.
    if (this.selected === 'yuanbaoGift') {
      this.ontap(this.selected)
      return
    }
    // Leaving for awrad first matters: the rebuild below opens on the selected name, and
    // rechargeGift is gone from the new tabs.
    if (this.selected === 'rechargeGift') {
      this.ontap('awrad')
      tooltipTR('main@actIsEnd')
    }
    void this.buildTabs()
  }

  private closeIfOver(): void {
    // The event names no competition, so an open panel has to check its own.
    if (!this.model.isClose) return
    const list = UI.getUIComponent('NewRankActivityPanel')
    if (list) UI.remove(list)
    UI.remove(this)
  }
}
