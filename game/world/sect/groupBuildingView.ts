/*
 * Shows a sect's three houses and decides at each tap whether the player may enter. In 'common'
 * mode `onReady` wires the taps and two events; in 'info' mode it hides signs and labels and wires
 * nothing. Membership isn't stored: `isOwn` compares the player's current group with `sect`
 * whenever it is read, so taps, `refresh` and the event `user_group_change` share one rule.
 * `getComp` serves guides that look for a house by name.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import type { BitmapLabel } from '../../../engine/text/bitmapLabel'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { put } from '../../../framework/runtime/events'
import { Component } from '../../../framework/ui/component'
import type { RedPointView } from '../../../framework/ui/redPointView'
import { tooltipTR } from '../../../framework/ui/tooltip'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { OpenModule } from '../../core/openers/openModule'
import { getUserField } from '../../core/player/userField'
import { isVisibleOnStage } from '../../core/view/layout'
import { FunKey } from '../../shared/funKey'
import { groupSceneDelegate } from '../delegates/groupSceneDelegate'

type Building = Component & { img_fontBg: Image; tip: RedPointView }

/** The three houses in a sect's courtyard. Only its own members may enter; "info" just shows them. */
export class GroupBuildingView extends Component {
  /** Library, main hall and treasury. */
  declare grp_boos_shop: Building
  declare grp_main: Building
  declare grp_home: Building
  declare lbl1: BitmapLabel
  declare lbl2: BitmapLabel
  declare lbl3: BitmapLabel

  constructor(
    readonly sect: number,
    readonly type: 'common' | 'info' = 'common',
  ) {
    super()
    // The skin follows the sect's number: sect 4 is drawn with `ViewMenpai4Skin`.
    this.skinName = `ViewMenpai${sect}Skin`
  }

  override onReady(): void {
    const { grp_boos_shop: library, grp_main: hall, grp_home: treasury } = this
    if (this.type === 'info') {
      for (const { img_fontBg } of [library, hall, treasury]) img_fontBg.visible = false
      for (const label of [this.lbl1, this.lbl2, this.lbl3]) label.visible = false
      // Neither the view nor its houses take touches, and the early return leaves out the
      // listeners, so `refresh` isn't run from here either.
      this.touchEnabled = this.touchChildren = false
      return
    }
    this.tap(library, this.openLibrary, this)
    this.tap(hall, this.openHall, this)
    this.tap(treasury, this.openTreasury, this)
    this.on('get_comp_by_name', this.getComp, this)
    this.on('user_group_change', this.refresh, this)
    this.refresh()
  }

  private get isOwn(): boolean {
    return getUserField('group') === this.sect
  }

  refresh(): void {
    // Runs again on `user_group_change`, since joining or leaving a sect changes which houses
    // carry a `funName` while the view stands.
    const { isOwn } = this
    this.grp_boos_shop.tip.funName = isOwn ? '藏书阁' : ''
    this.grp_main.tip.funName = isOwn ? '门派大殿' : ''
    this.grp_home.tip.funName = isOwn ? '珍宝阁' : ''
  }

  private openLibrary(): void {
    if (!FunUnlockManager.i.isOpen(FunKey.wuxueShop, true)) return
    if (!this.isOwn) {
      tooltipTR('main@AttendFirst', { 1: tr(getConfig('group_json', this.sect)?.group ?? '') })
      return
    }
    // Opening isn't awaited, so the click is told at once, even if the screen is still loading.
    void OpenModule.openLottery(this.sect)
    put('btn_click', { name: 'guide_btn_groupCard_c' })
  }

  private openHall(): void {
    if (!FunUnlockManager.i.isOpen(FunKey.position, true)) return
    if (this.isOwn) void OpenModule.openPosition()
    else tooltipTR('main@cannotAttendOtherGroupASS')
  }

  private openTreasury(): void {
    if (!FunUnlockManager.i.isOpen(FunKey.equipTreasure, true)) return
    if (this.isOwn) void OpenModule.openEquipTreasure()
    else tooltipTR('main@cannotAttendOtherGroupZBG')
  }

  /** Guides lead members through their own sect alone, to its signs: the player's buttons lie over the houses' middles. */
  getComp(name: unknown): unknown {
    const guided: Record<string, DisplayObject> = {
      guide_btn_group_main_c: this.grp_main.img_fontBg,
      guide_btn_groupCard_c: this.grp_boos_shop.img_fontBg,
      guide_btn_equipTreasure_c: this.grp_home.img_fontBg,
    }
    // A name that isn't in the table, or a house that can't be shown now, gives the name itself
    // back, so a caller must check whether it got an object or its own string.
    const found = guided[name as string]
    const isHome = groupSceneDelegate.groupId === getUserField('group')
    return found && isHome && isVisibleOnStage(this) ? found : name
  }
}
