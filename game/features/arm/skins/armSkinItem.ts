/*
 * Draws the cell of one weapon skin and decides what a tap on it does. onDataUpdate sets what
 * follows from the table row and then calls refresh, which sets what changes with ownership, wear
 * and the bag; two events call refresh directly. A skin that lies in the bag and is not owned yet
 * is activated by a tap, while others open the detail box.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Image } from '../../../../engine/ui/image'
import type { UIElement } from '../../../../engine/ui/uiElement'
import { tr } from '../../../../framework/data/locale'
import type { Disposable } from '../../../../framework/runtime/disposable'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { getItemRow } from '../../../core/items/itemTables'
import { PropModel } from '../../../core/items/propModel'
import { paidRequest } from '../../../core/net/payments'
import { isReply, singly } from '../../../core/net/requests'
import { getUserField } from '../../../core/player/userField'
import { disposeNull } from '../../../core/view/delays'
import { ArmSkinModel } from '../../../models/arm/armSkinModel'
import { salaryLine } from '../../../models/arm/skinWorth'
import { tableRows } from '../../../models/tableRows'
import { ArmSkinTipView } from '../../../ui/details/armSkinTipView'
import type { ArmView } from '../../../ui/items/armView'
import { FlyPropItem } from '../../../ui/items/flyPropItem'
import { floatBob } from '../../../ui/widgets/tweenEffects'
import { showWear, type WearBar } from '../../../ui/widgets/wearBar'
import { WeaponPicture } from '../weaponPicture'
import { ArmSkinDetailBox } from './armSkinDetailBox'

/** A skin of the weapon, whether the player has it or not. */
export class ArmSkinItem extends Item {
  declare img_quality: Image
  declare cop_arm: ArmView
  declare img_wear: DisplayObject
  declare icon_type: Image
  declare img_activity_limit: DisplayObject
  declare img_name: Image
  declare pro_naijiu: WearBar
  declare img_type: Image
  declare lbl_arm_desc: Label
  declare g_dark: DisplayObject
  declare img_jihuo: UIElement
  declare img_click: DisplayObject
  private readonly weapon = new WeaponPicture()
  private bob: Disposable | null = null

  override onReady(): void {
    this.pro_naijiu.slideDuration = 0
    // Wrapped once for the cell and not anew for each tap, so that all taps share what singly
    // keeps between calls.
    const activate = singly(() => this.activate())
    // isWaiting is asked at the moment of the tap, so the same cell opens the details once its
    // skin has been activated.
    this.tap(this.img_click, () => (this.isWaiting ? activate() : void ArmSkinDetailBox.show(this.data)))
    for (const event of ['user_armSkin_change', 'current_armSkinDu_change'] as const)
      this.on(event, this.refresh, this)
  }

  override onDataUpdate(id: number | null): void {
    const row = id ? tableRows.row('shenbing_skin', id) : undefined
    // Without an id or a row the cell keeps the pictures it had.
    if (!row) return
    const quality = getItemRow(row.id)?.quality ?? 1
    this.img_quality.source = `box_arm_god_${quality}_png`
    this.icon_type.source = `icon_arm_god_${quality}_png`
    this.img_type.source = `img_arm_type_${row.label}_png`
    this.img_name.source = `title_${row.id}_png`
    this.img_activity_limit.visible = !!row.limitScene
    this.lbl_arm_desc.visible = !!row.salary
    if (row.salary) this.lbl_arm_desc.text = salaryLine(row)
    this.refresh()
  }

  override onExit(): void {
    this.weapon.dispose()
    this.bob = disposeNull(this.bob)
  }

  /** It lies in the bag. */
  private get isWaiting(): boolean {
    // Owning the skin wins over the bag: a further copy of an owned skin does not make the cell
    // wait.
    return !ArmSkinModel.getSkinModelById(this.data) && PropModel.getNum(this.data) > 0
  }

  private refresh(): void {
    const id: number = this.data
    // Events can arrive while the cell has no skin.
    if (!id) return
    const { isWaiting } = this
    const owned = ArmSkinModel.getSkinModelById(id)
    // A skin that is not owned and one that is worn down both give 0, so showSkin gets false for
    // either; g_dark tells them apart.
    const left = owned?.data?.du ?? 0
    this.weapon.showSkin(this.cop_arm, id, left > 0)
    this.g_dark.visible = !owned
    this.img_wear.visible = id === getUserField('armSkin')
    this.pro_naijiu.visible = !!owned
    if (owned) showWear(this.pro_naijiu, left, owned.conf?.count ?? 0, 'progress_arm_god')
    this.img_jihuo.visible = isWaiting
    // refresh runs again and again while the skin waits. The running bob is kept then, as a second
    // one would move the same mark and the first could no longer be disposed.
    if (!isWaiting) this.bob = disposeNull(this.bob)
    else this.bob ??= floatBob(this.img_jihuo, { offsetY: -20, duration: 1000 })
  }

  private async activate(): Promise<void> {
    // Kept before the await, since the cell may be given another skin while the request is under
    // way.
    const id: number = this.data
    const reply = await paidRequest('arm.a', { id })
    if (!isReply(reply)) return
    ArmSkinTipView.show(id, true)
    const name = PropModel.getQualityName(id)
    const texts = [tr('arm@tip5', { name })]
    // A toNum of 5 adds a second text with count 5; 0 or none leaves the first text alone.
    if (reply.toNum) texts.push(tr('main@repeatArmSkin', { name, count: reply.toNum }))
    FlyPropItem.show(texts.map((colorText) => ({ colorText })))
    this.refresh()
  }
}
