/*
 * Lists the equipment slots of one side, with a row for an empty slot too. Each row takes its
 * picture, quality, name and power from the slot's piece, and a tap on the quality frame opens the
 * details of that piece.
 */
import type { DisplayObject } from '../../../../../engine/display/displayObject'
import { tr } from '../../../../../framework/data/locale'
import type { Label } from '../../../../../framework/ui/widgets/labels'
import { getItemIconRes } from '../../../../core/items/itemIcons'
import { formatBigNumber } from '../../../../core/util/bigNumber'
import type { EquipSlot } from '../../../../models/role/equipSlot'
import { EquipDetailPanel } from '../../../../ui/details/equipDetailPanel'
import { ContrastView, type Side } from '../contrastView'
import { ThingRow } from '../thingRow'
import { getContrastSlots } from './slots'

/** The worn pieces. */
export class ContrastEquipView extends ContrastView {
  constructor() {
    super('GrpDataContrastEquipSkin')
  }

  protected override fill(side: Side): void {
    this.showRows(
      side,
      ContrastEquipItem,
      getContrastSlots(side).map((slot) => ({ slot })),
    )
  }
}

interface Row {
  side: Side
  slot: EquipSlot
}

class ContrastEquipItem extends ThingRow {
  declare g_strengthen_level: DisplayObject
  declare lbl_strengthen_level: Label

  override onReady(): void {
    this.tap(this.quality, () => {
      // The slot is read from data at the moment of the tap, so a row that has been given another
      // slot since onReady opens the right piece.
      const { slot } = this.data as Row
      if (!slot.isEmpty()) EquipDetailPanel.show(slot.propModel!, false, false)
    })
  }

  override onDataUpdate(row: Row | null): void {
    if (!row) return
    const { side, slot } = row
    const { strengthC: step } = slot
    // The level shows only with a piece and a strengthening step present. Without a step the text
    // becomes "+0", which stays hidden.
    this.g_strengthen_level.visible = !slot.isEmpty() && !!step
    this.lbl_strengthen_level.text = `+${step?.lv ?? 0}`
    // An empty slot has to leave here, before propModel is read as present.
    if (slot.isEmpty()) {
      this.show({ side, picture: '', quality: 1, name: 'main@noEquip', text: '' })
      return
    }
    const piece = slot.propModel!
    this.show({
      side,
      picture: getItemIconRes(piece.itemC?.icon ?? ''),
      quality: piece.quality,
      name: piece.itemC?.name ?? '',
      text: tr('main@fp', { num: formatBigNumber(piece.showFp) }),
    })
  }
}
