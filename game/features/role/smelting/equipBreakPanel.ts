/*
 * Lets the player tick unworn pieces and melt them together, and choose the classes for automatic
 * melting. The ticks live in inBreak on the piece models: chooseSafeOnes sets them first, the rows
 * change them, and melt reads them. The class boxes are separate, being saved to the server at
 * once and playing no part in melt. Changes to the player's possessions bring the list up to date
 * through refreshView.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import { Event } from '../../../../engine/events/event'
import type { Image } from '../../../../engine/ui/image'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import type { CheckBox } from '../../../../framework/ui/widgets/toggles'
import { PropModel } from '../../../core/items/propModel'
import { watchNum } from '../../../core/items/watchItems'
import { isReply, singly, socketRequest } from '../../../core/net/requests'
import { getUserField } from '../../../core/player/userField'
import { formatBigNumber } from '../../../core/util/bigNumber'
import { addDisposableListener } from '../../../core/util/disposables'
import { ItemQuality } from '../../../core/view/format'
import { getUnwornEquipList } from '../../../models/role/equipLists'
import { type EquipPropModel, wornPiece } from '../../../models/role/equipPropModel'
import { mayMelt, smeltPieces } from '../../../models/role/pieceRequests'
import { PropId } from '../../../shared/propIds'
import type { BadgeButton } from '../../../ui/details/badgeButton'
import { releaseFeatureRes } from '../../../ui/memory/resourceRelease'
import { CommonRewardPanel } from '../../../ui/rewards/commonRewardPanel'
import { ShopMainPanel } from '../../../ui/shop/shopMainPanel'
import { BGMoHuBehavior } from '../../../ui/views/bgMoHuBehavior'
import { followPossessions } from '../../../ui/views/followPossessions'
import { FullViewBehavior } from '../../../ui/views/fullViewBehavior'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'
import { SmeltEquipItem } from './smeltEquipItem'

/**
 * The number names the checkbox, "check_1" to "check_6", and is also the value sent to the server
 * and looked up in autoSmelt.
 */
const classes = [1, 2, 3, 4, 5, 6]

/** Melts pieces that nobody wears any more. */
export class EquipBreakPanel extends UIComponent {
  declare list_equip: List
  declare grp_no: DisplayObject
  declare btn_all: BadgeButton
  declare lbl_num: Label
  declare img_icon: Image
  declare btn_shop: Button

  /**
   * What the list shows at present. melt picks from here, so it must be replaced together with the
   * list's data.
   */
  private pieces: EquipPropModel[] = []

  static show(): EquipBreakPanel {
    return UIOpen.openBox(new EquipBreakPanel())
  }

  constructor() {
    super()
    this.skinName = 'BreakEquipSkin'
    this.addBehavior(new BGMoHuBehavior(false))
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    this.list_equip.itemRenderer = SmeltEquipItem
    this.btn_all.tip.funName = '装备熔炼'
    this.tap(
      this.btn_all,
      singly(() => this.melt()),
    )
    this.tap(this.btn_shop, () => void ShopMainPanel.show('furnace'))
    this.tap(this.img_icon, () => tooltipTR('main@equipCoinTip'))
    // These listeners go into disposeArr so that they end with the view, as does the watch on the
    // coins below.
    for (const check of this.checks)
      this.disposeArr.push(addDisposableListener(check, Event.CHANGE, this.saveClasses, this))
    followPossessions(this, this.refreshView, ['Equip.getList'], 'user_equip_change', 'equip_break_succ')
    this.disposeArr.push(watchNum(PropId.rlc, this.showCoins, this))
    this.showCoins()
    // Must come before refreshView, because the rows copy inBreak into their checkboxes when they
    // are drawn. It runs once per opening, so later refreshes do not undo the player's own ticks.
    chooseSafeOnes()
    this.showClasses()
    this.refreshView()
  }

  override onExit(): void {
    releaseFeatureRes('', ['bg_equip_2_png'])
  }

  /**
   * Looked up anew on each use, in the order of classes, so an index into one list fits the other.
   */
  private get checks(): CheckBox[] {
    return classes.map((each) => this.getView(`check_${each}`))
  }

  private refreshView(): void {
    this.pieces = getUnwornEquipList()
    setListData(this.list_equip, this.pieces, { smartScrollVisible: true })
    // With nothing to melt the button is disabled and carries the reason, and the note for an
    // empty list appears instead.
    this.btn_all.enabled = this.pieces.length > 0
    this.btn_all.whyNot = 'main@equipBreakNone'
    this.grp_no.visible = !this.pieces.length
  }

  private showClasses(): void {
    const auto = getUserField('autoSmelt')
    // A field that is not an array leaves all boxes unticked. With [1, 3] the first and third are
    // ticked.
    for (const [at, check] of this.checks.entries())
      check.selected = Array.isArray(auto) && auto.includes(classes[at]!)
  }

  private showCoins(): void {
    this.lbl_num.text = formatBigNumber(PropModel.getNum(PropId.rlc))
  }

  private async saveClasses(): Promise<void> {
    // Sends the whole selection, not the one box that changed: boxes 2 and 5 ticked give [2, 5],
    // and none ticked gives an empty list.
    const auto = classes.filter((_, at) => this.checks[at]!.selected)
    // On a refusal the boxes go back to what the player's data says. The view may have been closed
    // during the request, hence the check of isEnter after it.
    if (!isReply(await socketRequest('e.c', { auto })) && this.isEnter) this.showClasses()
  }

  private async melt(): Promise<void> {
    // The highest quality comes first, so a single question to mayMelt covers the whole batch.
    // filter makes a new array, and sorting it leaves the order of the shown list alone.
    const chosen = this.pieces.filter(({ inBreak }) => inBreak).sort((a, b) => b.quality - a.quality)
    const [best] = chosen
    if (!best) {
      tooltipTR('main@equipBreakTip1')
      return
    }
    // The batch was fixed before this wait, so ticks changed in the meantime do not alter what is
    // melted.
    if (!(await mayMelt(best.quality))) return
    const awards = await smeltPieces(chosen.map(({ cId }) => cId))
    // Without awards nothing is shown. The list is not refreshed here; that is left to the events
    // followed since onReady.
    if (awards) CommonRewardPanel.show(awards)
  }
}

/** Nothing good, and nothing better than what is worn. */
function chooseSafeOnes(): void {
  for (const piece of getUnwornEquipList()) {
    // An empty position counts as 0, so a piece with any positive power stays unticked there.
    // Against a worn piece of 500, one of 480 or 500 below purple is ticked and one of 520 is not.
    const worn = wornPiece(piece.pos)?.baseShowFp ?? 0
    // Written to the model itself. The ticks reach the list because refreshView is expected to get
    // the same models from getUnwornEquipList.
    piece.inBreak = piece.quality < ItemQuality.PURPLE && piece.baseShowFp <= worn
  }
}
