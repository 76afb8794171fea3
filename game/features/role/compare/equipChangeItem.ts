/*
 * Draws one row of the list of pieces for a position and handles its two buttons. Drawing sorts a
 * piece into worn, not yet appraised, wearable or above the player's level, and shows at most one
 * button accordingly. Both buttons lead to the same choose function, which decides from the piece
 * itself what has to happen.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Image } from '../../../../engine/ui/image'
import type { UIElement } from '../../../../engine/ui/uiElement'
import { put } from '../../../../framework/runtime/events'
import type { Button } from '../../../../framework/ui/widgets/button'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { singly } from '../../../core/net/requests'
import { getUserField } from '../../../core/player/userField'
import { setShownInLayout } from '../../../core/view/layout'
import type { EquipPropModel } from '../../../models/role/equipPropModel'
import { EquipEntryItem } from '../../../ui/details/equipEntryItem'
import type { PropItemComp } from '../../../ui/items/propItemComp'
import { setListData } from '../../../ui/widgets/listData'
import { appraiseThenCompare, wearEquip } from '../wearEquip'
import { showPiece } from './pieceView'

/** Taps on any of the rows wait for what the first one began. */
const choose = singly(async (piece: EquipPropModel) => {
  const worn = piece.posModel.propModel
  // Only a piece with unopened entries that would replace another is appraised and compared. An
  // empty place or an appraised piece goes straight to wearEquip, whose callback announces the
  // choice so that the list view closes.
  if (worn && !piece.isEntryOpen) await appraiseThenCompare(worn, piece)
  else await wearEquip(piece.cId, () => put('CLOSE_EQUIP_CHANGE_VIEW'))
})

/** A piece that could be worn, beside the one that is. */
export class EquipChangeItem extends Item {
  declare zb: PropItemComp
  declare lbl_name: Label
  declare lbl_quality: Label
  declare lbl_pingfen: Label
  declare img_arrow: Image
  declare img_weijianding: DisplayObject
  declare g_citiao: UIElement
  declare list_citiao: List
  declare lbl_wucitiao: DisplayObject
  declare btn_wear: Button
  declare btn_jianding: Button
  declare lbl_unlevel: DisplayObject

  override onReady(): void {
    // The data is read at the tap and not when the row is made, so a row that has been given
    // another piece acts on that one.
    for (const button of [this.btn_wear, this.btn_jianding]) this.tap(button, () => choose(this.data))
  }

  override onDataUpdate(piece: EquipPropModel | null): void {
    if (!piece?.p) return
    const { isDress, isEntryOpen, wearFp, posModel } = piece
    this.currentState = isDress ? 'wear' : 'other'
    showPiece(this, piece)
    // A piece with 1200 against 1000 on its position leads by 200 and gets the arrow up; one with
    // 900 gets it down.
    const lead = wearFp - posModel.equipWearFp
    // For equal power the source below would be the arrow down, so hiding it here matters.
    this.img_arrow.visible = !isDress && lead !== 0
    this.img_arrow.source = `arrow_book_${lead > 0 ? 'up' : 'down'}_png`
    this.img_weijianding.visible = !isDress && !isEntryOpen
    const entries = piece.getEntriesDatas()
    setShownInLayout(this.g_citiao, entries.length > 0)
    this.lbl_wucitiao.visible = !entries.length
    this.list_citiao.itemRenderer = EquipEntryItem
    setListData(this.list_citiao, entries)
    // Reaching the level exactly is enough.
    const levelAllows = getUserField('lv') >= piece.useLv
    // These three exclude each other. A worn piece shows none of them, an unopened one offers
    // appraisal whatever the level, and an opened one shows either the wear button or the level
    // note.
    this.btn_wear.visible = !isDress && isEntryOpen && levelAllows
    this.lbl_unlevel.visible = !isDress && isEntryOpen && !levelAllows
    this.btn_jianding.visible = !isDress && !isEntryOpen
  }
}
