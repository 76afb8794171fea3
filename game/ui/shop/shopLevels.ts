/*
 * Splits a shop's goods by level bands and shows a tab for each band. `show` builds the tabs and
 * chooses the one that suits the player, `among` filters by the chosen tab, and a new choice calls
 * back to the owner, who fills its list again.
 */
import type { Label } from '../../../engine/text/label'
import type { Group } from '../../../engine/ui/group'
import type { Scroller } from '../../../engine/ui/scroller'
import { tr } from '../../../framework/data/locale'
import type { Disposable } from '../../../framework/runtime/disposable'
import type { RedPointView } from '../../../framework/ui/redPointView'
import { TabItem } from '../../../framework/ui/widgets/item'
import type { TabBar } from '../../../framework/ui/widgets/lists'
import { getUserField } from '../../core/player/userField'
import { callLaterTwice, disposeNull } from '../../core/view/delays'
import { ViewState } from '../views/tabHost'
import type { ShopItem } from './shopItem'
import { levelBands } from './shopRules'

/**
 * The room one tab takes in the scroller, from which `centre` reckons without measuring any tab.
 */
const PITCH = 140

interface LevelTab {
  name: number
  lv: number
  label: string
  /** The badge's rule, or whether there is one at all. */
  funName?: string
  isRed?: boolean
}

/** Goods for players of one band of levels. */
export class ShopLevelTabItem extends TabItem {
  isTab = true
  declare tip: RedPointView
  declare labelDisplay: Label

  override onDataUpdate(tab: LevelTab | null, key: string): void {
    super.onDataUpdate(tab, key)
    if (!tab) return
    // Emptied when there is no rule, so that an item used again does not keep the former one. Only
    // then is the badge set by hand.
    this.tip.funName = tab.funName ?? ''
    if (!tab.funName) this.tip.visible = !!tab.isRed
    this.labelDisplay.text = tab.label
  }
}

/** Tabs in a shop whose goods are made for players of some level. */
export class ShopLevels implements Disposable {
  private tabs: ViewState | null = null

  constructor(
    private readonly view: { gp_tab2: Group; scr_tab2: Scroller; tab2: TabBar },
    private readonly chosen: () => void,
  ) {
    view.tab2.itemRenderer = ShopLevelTabItem
  }

  /** No other shop has them. */
  hide(): void {
    this.dispose()
    this.view.gp_tab2.visible = false
  }

  show(goods: readonly ShopItem[]): void {
    // The former tabs go first, or two states would share one bar.
    this.dispose()
    this.view.gp_tab2.visible = true
    const { bands, current } = levelBands(
      goods.map(({ p }) => p.lv ?? 0),
      getUserField('lv'),
    )
    const array = bands.map((lv): LevelTab & Record<string, unknown> => ({
      name: lv,
      lv,
      label: `${lv}${tr('main@level')}`,
    }))
    this.tabs = new ViewState({
      tab: this.view.tab2,
      array,
      defaultSelectName: current,
      onSelect: () => this.chosen(),
    })
    callLaterTwice(() => this.centre(bands.length))
  }

  /** Of the chosen band. */
  among(goods: readonly ShopItem[]): ShopItem[] {
    const band = this.tabs?.curSelect?.lv
    return goods.filter(({ p }) => p.lv === band)
  }

  private centre(count: number): void {
    const { scr_tab2: scroller, tab2 } = this.view
    const { width, viewport } = scroller
    // At a width of 500 the fifth tab gives 140 * 4 - 180 = 380. The next line keeps this within
    // the ends, and at 0 if all tabs fit.
    const centred = PITCH * tab2.selectedIndex - (width - PITCH) / 2
    viewport!.scrollH = Math.max(0, Math.min(centred, PITCH * count - width))
  }

  dispose(): void {
    this.tabs = disposeNull(this.tabs)
  }
}
