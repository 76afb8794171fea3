import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import type { Scroller } from '../../../engine/ui/scroller'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { UI } from '../../../framework/ui/ui'
import { ComponentType, UIComponent } from '../../../framework/ui/uiComponent'
import type { TabBar } from '../../../framework/ui/widgets/lists'
import type { SwitchName } from '../../core/const/switches'
import { funOpen } from '../../core/gates/funOpen'
import { statClick } from '../../core/report/statReport'
import { callLaterTwice } from '../../core/view/delays'
import { bindScrollerArrows, leafByArrows, updateSideRedDots } from '../widgets/scrollerHelpers'
import { closeOnSwitchOff } from './closeOnSwitchOff'
import { followRed } from './followRed'
import { FullViewBehavior } from './fullViewBehavior'
import { type PictureTab, PictureTabItem } from './pictureTab'
import { type TabName, ViewState } from './tabHost'

/** More tabs than fit are scrolled through. */
const MOST_TABS = 4
const TABS_WIDTH = 525

/**
 * A full screen with a row of pictures below, each with a page of its own. Tabs come and go with what they stand for: the
 * panel closes when the module of the one that is open is switched off.
 */
export abstract class PictureTabsPanel extends UIComponent {
  declare container: Group
  declare scroller: Scroller
  declare tab: TabBar
  declare img_arrow_left: Image
  declare img_arrow_right: Image
  declare red_left: DisplayObject
  declare red_right: DisplayObject
  protected host: ViewState | null = null
  private watch: Disposable[] = []

  /**
   * These panels lead to each other. Whoever comes back to one that is open still finds it without what has opened over it
   * since; false where none is open.
   */
  static showAgain(this: new (...args: any[]) => PictureTabsPanel, tab?: TabName): boolean {
    const open = UI.getUIComponent<PictureTabsPanel>(this)
    if (!open) return false
    const boxes = UI.getUIComponentAll<UIComponent>(ComponentType.Box)
    for (const box of boxes.slice(boxes.indexOf(open) + 1)) if (!UI.isTopBoxChild(box)) UI.remove(box)
    if (tab) {
      open.first = tab
      open.host?.selectByName(tab)
      open.reveal()
    }
    return true
  }

  /** `badges` is the rule above those of all tabs; `first` the tab that the player came for. */
  constructor(
    skinName: string,
    private readonly badges: string,
    protected first?: TabName,
  ) {
    super()
    this.skinName = skinName
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    this.tab.itemRenderer = PictureTabItem
    const { scroller, img_arrow_left: left, img_arrow_right: right, red_left, red_right } = this
    const showReds = () => updateSideRedDots(scroller, this.tab, red_left, red_right)
    this.disposeArr.push(
      bindScrollerArrows(scroller, left, right, showReds),
      leafByArrows(scroller, left, right),
      // The dots lie beside their arrows, which are small and move.
      leafByArrows(scroller, red_left, red_right),
      followRed(this.badges, showReds),
    )
  }

  override onExit(): void {
    this.watch = dispose(this.watch)
    this.host?.dispose()
    this.host = null
  }

  /** Makes all pages anew, and begins with one of them. */
  protected showTabs(array: readonly PictureTab[], defaultSelectName?: TabName): void {
    this.host?.dispose()
    this.host = new ViewState({
      tab: this.tab,
      container: this.container,
      array,
      defaultSelectName,
      height: this.height,
      customSwitchView: true,
      onSelect: this.choose,
      context: this,
    })
    this.scroller.width = array.length > MOST_TABS ? TABS_WIDTH : Number.NaN
    this.disposeArr.push(callLaterTwice(() => this.reveal()))
  }

  /** The tab that the player came for may be one of those to scroll to. */
  private reveal(): void {
    const { tab, scroller } = this
    const chosen = tab.getElementAt(tab.selectedIndex)
    if (chosen) tab.scrollH = Math.max(0, chosen.x + chosen.width - scroller.width)
  }

  protected choose(_name: TabName, funKey?: SwitchName, click?: number): void {
    this.watch = dispose(this.watch)
    if (funKey && funOpen.has(funKey)) this.watch.push(closeOnSwitchOff(funKey, this))
    if (click) statClick(click)
  }
}
