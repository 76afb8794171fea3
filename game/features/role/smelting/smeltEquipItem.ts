import type { DisplayObject } from '../../../../engine/display/displayObject'
import { Event } from '../../../../engine/events/event'
import type { CheckBox } from '../../../../framework/ui/widgets/toggles'
import { addDisposableListener } from '../../../core/util/disposables'
import type { EquipPropModel } from '../../../models/role/equipPropModel'
import { EquipDetailPanel } from '../../../ui/details/equipDetailPanel'
import { PropItem } from '../../../ui/items/propItem'
import { lockTouchBriefly } from '../../../ui/views/touchLock'

/** A piece that can be melted together with others, or by itself from its details. */
export class SmeltEquipItem extends PropItem {
  declare g_icon: DisplayObject
  declare check: CheckBox

  override onReady(): void {
    this.tap(this.g_icon, this.openPiece, this)
    const choose = () => {
      this.data.inBreak = this.check.selected
    }
    this.disposeArr.push(addDisposableListener(this.check, Event.CHANGE, choose))
  }

  override onDataUpdate(piece: EquipPropModel | null): void {
    if (!piece?.p) return
    super.onDataUpdate(piece)
    this.check.selected = piece.inBreak
  }

  /** A tap beside its picture is none for the piece. */
  protected override openDetails(): void {}

  private openPiece(): void {
    lockTouchBriefly()
    EquipDetailPanel.show(this.data, false, false, true)
  }
}
