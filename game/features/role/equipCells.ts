/*
 * Finds the cells of the equipment places in a view and draws the slots into them. Both functions
 * follow the order of EquipSlot.getList, so cells from slotCells fit showSlots index by index.
 */
import { partOf } from '../../../engine/ui/partOf'
import type { UIElement } from '../../../engine/ui/uiElement'
import type { Component } from '../../../framework/ui/component'
import type { Label } from '../../../framework/ui/widgets/labels'
import { setPaperColor } from '../../core/view/format'
import { EquipSlot } from '../../models/role/equipSlot'
import type { EquipSlotView, Part } from '../../models/role/equipSlotView'

/** A place for equipment, drawn with "EquipSlotSkin". */
export type EquipCell = Component & EquipSlotView & { choose: Part; img_tip_up: UIElement; lbl_name: Label }

/** Those of a view whose six places are numbered. */
export const slotCells = (view: object, prefix: string): EquipCell[] =>
  EquipSlot.getList().map(({ pos }) => partOf<EquipCell>(view, prefix + pos)!)

const paper = 0xf6ecd5

/** Names stand on the painting behind the panel. */
export function showName(label: Label, name: string, quality: number): void {
  label.text = name
  setPaperColor(label, quality)
  label.strokeColor = paper
}

export function showSlots(cells: readonly EquipCell[], chosen = 0): void {
  for (const [at, slot] of EquipSlot.getList().entries()) {
    // Fewer cells than slots would break here, so pass the full set.
    const cell = cells[at]!
    slot.refreshView(cell)
    // The default 0 marks no cell as long as no slot has that position.
    cell.choose.visible = slot.pos === chosen
    // An empty place gets an empty name and the colour of quality 1.
    showName(cell.lbl_name, slot.equipC?.name ?? '', slot.propModel?.quality ?? 1)
  }
}
