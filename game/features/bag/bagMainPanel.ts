/*
 * Shows the bag as one panel whose tabs switch between things, synthesis, pills and dishes. The
 * `pages` table describes both the tabs, drawn by `PageTab`, and the views behind them, which a
 * `ViewState` host puts into the container. Which page comes first is passed through the session
 * value `defBag`, which has to be set before the panel is built and is used up by it. While the
 * panel is open it holds a mark on its resource group, and on exit it gives the mark back and may
 * release the group.
 */
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import type { RedPointView } from '../../../framework/ui/redPointView'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { TabItem } from '../../../framework/ui/widgets/item'
import type { TabBar } from '../../../framework/ui/widgets/lists'
import { BagTab } from '../../core/openers/viewTypes'
import { getSessionValue, setSessionValue } from '../../core/session/sessionValues'
import { adaptCommonBg } from '../../core/util/backgrounds'
import { stepOnce } from '../../ui/gotoPointer/gotoPointer'
import { isResGroupFree, markResGroupUse, releaseFeatureRes } from '../../ui/memory/resourceRelease'
import { closeOnSwitchOff } from '../../ui/views/closeOnSwitchOff'
import { FullViewBehavior } from '../../ui/views/fullViewBehavior'
import { type TabName, ViewState, type ViewStateEntry } from '../../ui/views/tabHost'
import { UIOpen } from '../../ui/views/uiOpen'
import { DishBagView } from './dishes/dishBagView'
import { NormalBagView } from './normalBagView'
import { PillBagView } from './pills/pillBagView'
import { SynthesisView } from './synthesis/synthesisView'

interface Page extends ViewStateEntry {
  name: BagTab
  /**
   * Handed to the tab's red point to choose the badge; it isn't shown as text.
   */
  funName: string
  icon_type: string
  icon_up: string
  icon_down: string
}

/**
 * The order matters beyond the looks: `getComp` takes a page's index here as the index of its tab.
 */
const pages: Page[] = [
  {
    name: BagTab.shop,
    type: NormalBagView,
    funName: '普通背包',
    icon_type: 'icon_bag_bag_png',
    icon_up: 'icon_bag_bag_up_png',
    icon_down: 'icon_bag_bag_down_png',
  },
  {
    name: BagTab.hecheng,
    type: SynthesisView,
    funName: '合成入口',
    icon_type: 'icon_bag_hecheng_png',
    icon_up: 'icon_bag_hecheng_up_png',
    icon_down: 'icon_bag_hecheng_down_png',
  },
  {
    name: BagTab.pill,
    type: PillBagView,
    funName: '丹药背包',
    icon_type: 'icon_bag_pill_png',
    icon_up: 'icon_bag_pill_up_png',
    icon_down: 'icon_bag_pill_down_png',
  },
  {
    name: BagTab.food,
    type: DishBagView,
    funName: '菜品背包',
    icon_type: 'icon_dish_png',
    icon_up: 'tip_dish_up_png',
    icon_down: 'tip_dish_down_png',
  },
]

class PageTab extends TabItem {
  declare img_type: Image
  declare img_up: Image
  declare img_down: Image
  declare tip: RedPointView

  override onDataUpdate(page: Page | null): void {
    if (!page) return
    this.img_type.source = page.icon_type
    this.img_up.source = page.icon_up
    this.img_down.source = page.icon_down
    this.tip.funName = page.funName
  }
}

const resources = 'bag'

/** What the player owns, and what can be made, taken and eaten of it. */
export class BagMainPanel extends UIComponent {
  declare tab_bag: TabBar
  declare container: Group
  private host: ViewState | null = null
  /**
   * Kept up to date by `choose`, so that `getComp` can tell whether a guide's page is open
   * already.
   */
  private selected = BagTab.shop

  static show(): BagMainPanel {
    return UIOpen.openBox(new BagMainPanel())
  }

  constructor() {
    super()
    this.name = 'BagMainPanel'
    this.skinName = 'BagMainSkin'
    this.addBehavior(new FullViewBehavior('box'))
    adaptCommonBg(this)
  }

  override onReady(): void {
    // Has to be paired with the call in `onExit`, or the group would never count as free.
    markResGroupUse(resources)
    this.tab_bag.itemRenderer = PageTab
    this.on('Activity_Over', this.buildTabs, this)
    this.on('get_comp_by_name', this.getComp, this)
    this.buildTabs()
    this.disposeArr.push(closeOnSwitchOff('bag', this))
  }

  override onExit(): void {
    this.host?.dispose()
    this.host = null
    // The panel's own mark goes first, since it would otherwise keep the group in use. The views
    // are disposed before that, while their pictures are still there.
    markResGroupUse(resources, false)
    // A way to more of something may have opened another bag.
    if (isResGroupFree(resources)) releaseFeatureRes(resources)
    super.onExit()
  }

  /** Whoever wants the bag on another page notes that before. */
  private buildTabs(): void {
    // `Activity_Over` leads here again while the panel is open, so the former host has to go
    // before a new one takes over the same tab bar and container.
    this.host?.dispose()
    const defaultSelectName: BagTab = getSessionValue('defBag') || BagTab.shop
    // 0 is falsy, so a later build falls back to the shop page unless somebody has noted another
    // one in the meantime.
    setSessionValue('defBag', 0)
    this.host = new ViewState({
      tab: this.tab_bag,
      container: this.container,
      array: pages,
      defaultSelectName,
      height: this.height,
      customSwitchView: true,
      onSelect: this.choose,
      context: this,
    })
  }

  private choose(name: TabName): void {
    this.selected = name as BagTab
  }

  /** A page that a guide points at; one that is open already has been found. */
  private getComp(key: unknown): unknown {
    // A key such as `guide_bag_root_tab_c|2` gives the kind and the page's name as text, which is
    // why names are compared as strings. Keys of another kind go back unchanged.
    const [kind, name] = String(key).split('|')
    if (kind !== 'guide_bag_root_tab_c') return key
    if (name === String(this.selected)) {
      stepOnce()
      return key
    }
    return this.tab_bag.getElementAt(pages.findIndex((page) => String(page.name) === name)) ?? key
  }
}
