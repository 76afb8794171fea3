/*
 * Adds a price to an ordinary confirm dialog. askWithCost takes the dialog from getConfirm and
 * fills its cost row with the item's icon and count as soon as the skin is there; confirmWithCost
 * uses it and hands on only the promise of the answer.
 */
import type { Label } from '../../../engine/text/label'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { type ConfirmAnswer, type ConfirmDialog, getConfirm } from '../../../framework/ui/confirm'
import { getItemIcon } from '../../core/items/itemIcons'

type CostDialog = ConfirmDialog & { g_cost: Group; textname: Label; img_item: Image; textnum: Label }

/** A question whose answer costs items, which the dialog shows. */
export function confirmWithCost(text: string, item: number, count: number): Promise<ConfirmAnswer> {
  return askWithCost(text, item, count).promise()
}

/** The same for callers who follow the dialog themselves. */
export function askWithCost(text: string, item: number, count: number): ConfirmDialog {
  const dialog = getConfirm(text) as CostDialog
  // The row and its labels are parts of the skin and can't be touched before it has loaded.
  dialog.runOnSkinLoad(() => {
    // Both flags are needed: a row left out of the layout would show without being given room.
    dialog.g_cost.visible = dialog.g_cost.includeInLayout = true
    dialog.textname.text = tr('main@cost')
    dialog.img_item.source = getItemIcon(item)
    dialog.textnum.text = `x${count}`
  })
  return dialog
}
