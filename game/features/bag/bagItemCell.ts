import type { Label } from '../../../engine/text/label'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { PropModel } from '../../core/items/propModel'
import { getSessionValue } from '../../core/session/sessionValues'
import { EquipPropModel } from '../../models/role/equipPropModel'
import { ItemType } from '../../shared/itemKinds'
import { mark } from '../../ui/items/marks'
import { PropFastItem } from '../../ui/items/propFastItem'
import type { ItemRecord } from '../../ui/items/propItemData'
import { listFade } from './listFade'

/** Fills the last row of the list. */
interface EmptyPlace {
  tId: number
}

export type BagRecord = PropModel | EquipPropModel | EmptyPlace

/** Cells are bound at every layout; what they ask of models is asked once for each time that the list is made. */
let reds = new WeakMap<BagRecord, boolean>()
export function askRedsAnew(): void {
  reds = new WeakMap()
}

function isRed(record: BagRecord): boolean {
  let red = reds.get(record)
  if (red === undefined) {
    if (record instanceof EquipPropModel) red = record.isRed || record.isChooseRed
    else red = record instanceof PropModel && record.type !== ItemType.hecheng && record.isRed
    reds.set(record, red)
  }
  return red
}

/** A thing in the bag. The list decides what a tap opens. */
export class BagItemCell extends PropFastItem {
  declare img: Image
  declare lbl_num: Label
  declare redPoint: Image
  /** What it has faded in for. */
  private place = ''
  private record: BagRecord | null = null

  override onDataUpdate(record: BagRecord | null): void {
    if (!record) return
    const list: string = getSessionValue('bagListType') ?? ''
    const place = `${list}_${this.itemIndex}`
    if (record !== this.record || place !== this.place) listFade.show(this, list)
    this.record = record
    this.place = place
    super.onDataUpdate(record)
    this.redPoint.visible = isRed(record)
  }

  override onTap(): void {}

  protected override fill(record: ItemRecord): void {
    super.fill(record)
    if ('tId' in record) this.img.visible = false
    if (!(record instanceof EquipPropModel)) return
    mark(this, 'g_level', false)
    this.lbl_num.text = tr('main@lv3') + record.lv
    this.lbl_num.visible = true
  }
}
