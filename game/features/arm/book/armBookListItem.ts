/*
 * Draws one treasure of the book: picture, name and stars, its level or its count of pieces, and a
 * badge. onDataUpdate() sets each part anew from the entry, because the same item may be given
 * another entry later, and ends with showBadge(), which also starts or stops the bobbing of the
 * activation badge.
 */
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import type { Disposable } from '../../../../framework/runtime/disposable'
import type { RedPointView } from '../../../../framework/ui/redPointView'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { disposeNull } from '../../../core/view/delays'
import { setQualityColor } from '../../../core/view/format'
import { ArmBookLvUpState, type ArmBookModel } from '../../../models/arm/armBookModel'
import type { MovieView } from '../../../ui/widgets/movieView'
import { showStars } from '../../../ui/widgets/stars'
import { floatBob } from '../../../ui/widgets/tweenEffects'
import { showPreciousLight } from '../detail/bookPicture'

/** A treasure in the book. */
export class ArmBookListItem extends Item {
  declare g_no: Group
  declare img_quality: Image
  declare mv: MovieView
  declare img_weapon: Image
  declare g_num: Group
  declare lbl_num: Label
  declare g_star: Group
  declare list_star: List
  declare lbl_name: Label
  declare lbl_lv: Label
  declare img_piece: Image
  declare custom_red: RedPointView
  declare custom_red_new: RedPointView
  declare custom_jihuo: RedPointView
  /**
   * The running movement of custom_jihuo, or null. It is ended when the badge hides and when the
   * item leaves.
   */
  private bob: Disposable | null = null

  override onExit(): void {
    this.bob = disposeNull(this.bob)
  }

  override onDataUpdate(entry: ArmBookModel | null): void {
    if (!entry) return
    const isActive = entry.isActive()
    this.img_quality.source = entry.qualityIcon
    this.img_weapon.source = entry.icon
    this.lbl_name.text = entry.name
    setQualityColor(this.lbl_name, entry.quality)
    showPreciousLight(this.mv, entry.quality)
    this.g_no.alpha = isActive ? 1 : 0.5
    this.g_star.visible = isActive
    if (isActive) showStars(this.list_star, entry.lv, 0.8)
    // Undefined for a treasure that isn't active or has no task count. The label is hidden then,
    // so the text set below doesn't show.
    const growth = isActive ? entry.getTaskCount() : undefined
    this.lbl_lv.visible = growth !== undefined
    this.lbl_lv.text = `Lv${growth}`
    // Pieces are counted only before activation, and not when a box can be used instead. With 3
    // pieces at a cost of 10 the label ends in "3/10".
    this.g_num.visible = this.img_piece.visible = !isActive && entry.has() && !entry.canUseBox()
    this.lbl_num.text = `${tr('main@chip')}:${entry.num}/${entry.cost}`
    this.showBadge(entry)
  }

  /** One at most. */
  private showBadge(entry: ArmBookModel): void {
    const canActivate = entry.canActive() === ArmBookLvUpState.DEFAULT
    const canRise = entry.canLvUp() === ArmBookLvUpState.DEFAULT || entry.canUseBox()
    // Activation goes before rising, and rising before news. If a treasure can be activated but
    // isRed() is false, no badge shows at all, since the other two need canActivate to be false.
    this.custom_jihuo.visible = canActivate && entry.isRed()
    this.custom_red.visible = !canActivate && canRise && entry.isRed()
    this.custom_red_new.visible = !canActivate && !canRise && entry.isNewRed()
    // ??= keeps a movement that already runs, so repeated updates don't start a second one on the
    // same badge.
    if (this.custom_jihuo.visible) this.bob ??= floatBob(this.custom_jihuo, { offsetY: -20, duration: 1000 })
    else this.bob = disposeNull(this.bob)
  }
}
