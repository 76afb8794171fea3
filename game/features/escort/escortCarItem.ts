/*
 * Draws one order of the escort office from its id, which is the item's data. The same redraw runs
 * when the list hands over an id and when 'Escort_list_sel' is put on the bus, so the order just
 * left turns dark and the new one bright without the list being filled again. An id without an
 * order leaves the item as it was.
 */
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import { setNightColor } from '../../core/view/format'
import { EscortCarList, orderOf, ownCart } from './escortCarList'

/** An order on the office's wall. */
export class EscortCarItem extends Item {
  declare imgBg: Image
  declare imgType: Image
  declare img_lb_bg: Image
  declare img_ing: Image
  declare lbl_content: Label
  declare lbl_level: Label

  override onReady(): void {
    this.on('Escort_list_sel', this.refresh, this)
  }

  override onDataUpdate(): void {
    this.refresh()
  }

  private refresh(): void {
    const order = orderOf(Number(this.data))
    if (!order) return
    const { id, mapid, quality, type } = order
    const light = id === EscortCarList.Instance.curSelId ? 'bright' : 'dark'
    this.imgBg.source = `icon_escort_biaodan_${quality}_${light}_png`
    this.imgType.source = `icon_escort_leixing_${type}_${light}_png`
    this.img_lb_bg.source = `bg_escort_biaodan_${light}_png`
    const map = getConfig('map_json', mapid)
    this.lbl_content.text = map?.name ?? ''
    this.lbl_level.text = `(${tr('main@lv', { lv: map?.lv ?? 0 })})`
    const { status, carId } = ownCart()
    // Both must hold, a cart under way and this very order; the road picture then takes the place
    // of the two labels.
    const isOnRoad = !!status && carId === id
    this.img_ing.visible = isOnRoad
    for (const label of [this.lbl_content, this.lbl_level]) {
      label.visible = !isOnRoad
      setNightColor(label, quality)
    }
  }
}
