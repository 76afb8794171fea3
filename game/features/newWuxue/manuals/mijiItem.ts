/*
 * Draws one manual in the list and decides what a tap on it does. stateOf() ranks ownership above
 * an item in the bag, and that state steers both the look and the tap: a waiting manual is
 * activated, the others open the detail box. New data redraws the whole item, while the two events
 * redraw just the parts of an owned manual. activate() marks the manual as new in the shared
 * MijiModel, and the detail box takes that mark away after a change.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { ProgressBar } from '../../../../engine/ui/controls'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import type { Disposable } from '../../../../framework/runtime/disposable'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { getMijiGradeIcon } from '../../../core/items/itemKinds'
import { getItemRow } from '../../../core/items/itemTables'
import { PropModel } from '../../../core/items/propModel'
import { paidRequest } from '../../../core/net/payments'
import { isReply, singly } from '../../../core/net/requests'
import { disposeNull } from '../../../core/view/delays'
import { setKnownSource } from '../../../core/view/layout'
import { MijiModel, manualRow } from '../../../models/newWuxue/mijiModel'
import { MijiTipView } from '../../../ui/details/mijiTipView'
import { FlyPropItem } from '../../../ui/items/flyPropItem'
import { floatBob } from '../../../ui/widgets/tweenEffects'
import { MijiDetailBox } from './mijiDetailBox'

/** 2 once it is activated, 1 while its item waits in the bag. */
export function stateOf(id: number): 0 | 1 | 2 {
  // Ownership is asked first: an owned manual with 3 more copies in the bag is still 2, not 1.
  if (MijiModel.get(id)) return 2
  return PropModel.getNum(id) > 0 ? 1 : 0
}

export class MijiItem extends Item {
  declare img_frame: Image
  declare img_miji: Image
  declare img_wear: DisplayObject
  declare icon_type: Image
  declare pro_naijiu: ProgressBar & { txt_value: Label }
  declare img_time_limit: DisplayObject
  declare img_activity_limit: DisplayObject
  declare img_type: Image
  declare lbl_name: Label
  declare g_dark: DisplayObject
  declare img_jihuo: Image
  declare img_red: DisplayObject
  private bob: Disposable | null = null

  override onReady(): void {
    this.tap(this, this.open)
    this.on('user_cardEsoSkin_change', this.showOwned, this)
    // The event carries the id of the mended manual, so items with another id skip the redraw.
    this.on('miji_durability_change', (id: number) => id === this.data && this.showOwned())
  }

  override onExit(): void {
    this.bob = disposeNull(this.bob)
  }

  override onDataUpdate(id: number | null): void {
    const row = id && manualRow(id)
    if (!row) return
    const item = getItemRow(row.propId)
    this.lbl_name.text = tr(row.name)
    this.img_type.source = `img_arm_type_${row.label}_png`
    setKnownSource(this.img_frame, `box_miji_${row.grade}_png`)
    setKnownSource(this.icon_type, `icon_arm_god_${getMijiGradeIcon(row.grade)}_png`)
    setKnownSource(this.img_miji, `img_miji_${item?.icon}_png`)
    this.img_time_limit.visible = false
    this.img_activity_limit.visible = !!row.limitScene
    // The row's count is the full bar: with 100 and a durability of 60 it stands at 60 of 100.
    this.pro_naijiu.maximum = row.count
    this.showState(stateOf(id))
  }

  private showState(state: 0 | 1 | 2): void {
    const waits = state === 1
    this.g_dark.visible = state !== 2
    this.img_jihuo.visible = this.img_red.visible = waits
    // Hidden for every state first; showOwned() below brings back what an owned manual needs.
    this.img_wear.visible = this.pro_naijiu.visible = false
    // An item can get new data while its picture still floats, so the old tween ends before
    // another starts.
    this.bob = disposeNull(this.bob)
    if (waits) this.bob = floatBob(this.img_jihuo, { offsetY: 20, duration: 1000 })
    if (state === 2) this.showOwned()
  }

  private showOwned(): void {
    // The data may be null, and an event may come for a manual that is not owned; neither changes
    // the item.
    const manual = this.data && MijiModel.get(this.data)
    if (!manual) return
    const { durability, isDress, isRed } = manual
    this.img_wear.visible = isDress
    this.img_red.visible = isRed
    this.pro_naijiu.visible = true
    this.pro_naijiu.value = durability
    this.pro_naijiu.txt_value.text = `${tr('main@naijiu')}:${durability}`
  }

  private readonly open = singly(async () => {
    const id: number = this.data
    if (stateOf(id) === 1) await activate(id)
    else MijiDetailBox.show(id)
  })
}

/** One that is owned already becomes durability. */
async function activate(id: number): Promise<void> {
  if (!PropModel.hasEnough(id, 1, true)) return
  const reply = await paidRequest('cde.a', { cId: id })
  if (!isReply(reply)) return
  MijiModel.newList.push(id)
  MijiTipView.show(id, 'get')
  // A reply without toNum counts as 0 and stays silent; a toNum of 40 is told as 40.
  const { toNum: count = 0 } = reply
  if (count > 0)
    FlyPropItem.show({ colorText: tr('main@repeatArmSkin', { name: PropModel.getQualityName(id), count }) })
}
