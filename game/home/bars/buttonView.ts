/*
 * Fills the folding bar at the left edge with the bag, shop, mail, community and task buttons.
 * Taps are bound once when the view is ready, while watchers on switches and unlocks decide which
 * buttons are there and are disposed with the view. Guides can ask the bar for two of its buttons
 * by name, and the red dot on the switch stands in for those that are folded away.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import { getOption } from '../../../framework/runtime/options'
import { openPage } from '../../boot/platforms/openPage'
import type { SwitchName } from '../../core/const/switches'
import { funOpen } from '../../core/gates/funOpen'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { OpenModule } from '../../core/openers/openModule'
import { SpotStatEvent } from '../../core/report/statEvents'
import { spotStat } from '../../core/report/statReport'
import { registerGlobal } from '../../core/util/registerGlobal'
import { isVisibleOnStage } from '../../core/view/layout'
import { FunKey } from '../../shared/funKey'
import { ShopMainPanel } from '../../ui/shop/shopMainPanel'
import { UIOpen } from '../../ui/views/uiOpen'
import { CommunityChooseBox, communityPages } from './communityChooseBox'
import { SideToolBar, type ToolButton } from './sideToolBar'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    force_open_button: true
  }
}

/** Editions whose players have a forum besides. */
const withForum = ['nuvahk', 'taiwan', 'zorbit']

/** What the player uses every day, at the left edge. */
export class ButtonView extends SideToolBar {
  declare btn_bag: ToolButton
  declare btn_shop: ToolButton
  declare btn_letter: ToolButton
  declare btn_bbs: ToolButton
  declare btn_dailyTask: ToolButton
  declare btn_achivement: ToolButton
  protected readonly side = 'left'

  constructor() {
    super()
    this.touchEnabled = false
    this.name = 'buttonComp'
    this.skinName = 'CommonModuleBtnSkin'
  }

  /**
   * Height of the window while the bar is folded.
   */
  override get hideHeight(): number {
    return 303
  }

  protected get offset(): number {
    return 135
  }

  override onReady(): void {
    this.bindTaps()
    // onSwitch turns the state round, so without the check an open bar would be folded by this
    // event.
    this.on('force_open_button', () => !this.isExpanded && this.onSwitch())
    this.on('get_comp_by_name', this.getComp, this)
    super.onReady()
    const watch = (name: SwitchName, show: () => void) => this.disposeArr.push(funOpen.watch(name, show))
    // A button needs both: its switch open and isThere true. Without a social page the community
    // button stays away whatever its switch says.
    const asSwitched = (button: ToolButton, name: SwitchName, isThere = true) =>
      watch(name, () => this.showButton(button, isThere && funOpen.isOpen(name)))
    asSwitched(this.btn_bag, 'bag')
    asSwitched(this.btn_letter, 'mail')
    asSwitched(this.btn_bbs, 'bbs', !!communityPages().social)
    this.disposeArr.push(
      FunUnlockManager.i.bindVisibleFun(FunKey.shop, (shown) => this.showButton(this.btn_shop, shown)),
    )
    // Daily and weekly tasks share one button, which stays while either is open. Each of the three
    // watchers works out both buttons anew, so the order in which the switches change does not
    // matter.
    const showTasks = () => {
      this.showButton(this.btn_dailyTask, funOpen.isOpen('dailyTask') || funOpen.isOpen('weekTask'))
      this.showButton(this.btn_achivement, funOpen.isOpen('achievement'))
    }
    for (const name of ['dailyTask', 'weekTask', 'achievement'] as const) watch(name, showTasks)
  }

  private bindTaps(): void {
    this.tap(this.btn_bag, () => void OpenModule.openBag())
    this.tap(this.btn_shop, () => void ShopMainPanel.show())
    this.tap(this.btn_letter, () => void OpenModule.openMail())
    this.tap(this.btn_bbs, () => {
      if (withForum.includes(getOption('pf'))) UIOpen.openBox(new CommunityChooseBox())
      else openPage(communityPages().social)
    })
    // Makes the handler for a tab; both buttons report the same click event, and without a tab the
    // choice is left to the opener.
    const openTasks = (tab?: 'achievement') => () => {
      spotStat({ type: SpotStatEvent.clickTask })
      void OpenModule.openAchievement(tab)
    }
    this.tap(this.btn_dailyTask, openTasks())
    this.tap(this.btn_achivement, openTasks('achievement'))
  }

  /**
   * A name that is not known here, or a bar out of sight, is handed back unchanged so that others
   * can answer. The argument may already be a part found by somebody else, hence the String().
   */
  private getComp(name: string | DisplayObject): string | DisplayObject {
    const buttons: Record<string, ToolButton> = { guide_bag_c: this.btn_bag, guide_btn_shop_c: this.btn_shop }
    return (isVisibleOnStage(this) && buttons[String(name)]) || name
  }

  /** While it is folded, the switch speaks for the buttons. */
  override onHide(): void {
    if (this.btn_switch.red) this.btn_switch.red.funName = '功能栏'
  }

  /**
   * Unfolded, the buttons show their own dots. The name is cleared so that the dot no longer
   * follows the whole bar, and the dot is hidden at once.
   */
  override onShow(): void {
    const { red } = this.btn_switch
    if (!red) return
    red.funName = ''
    red.visible = false
  }
}

registerGlobal('ButtonView', ButtonView)
