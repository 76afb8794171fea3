/*
 * Puts the worn piece on side 1 and the found one on side 2, with arrows for what the found one
 * has more or less of. Both sides run through showSide, which collects the numbered parts of the
 * skin. A button stores the player's choice and then closes the box, so the opener can read the
 * choice from the box afterwards; a box closed otherwise keeps null.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Image } from '../../../../engine/ui/image'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import type { PropertyRowData } from '../../../core/attributes/propertyRows'
import { getUserField } from '../../../core/player/userField'
import type { EquipPropModel } from '../../../models/role/equipPropModel'
import { EquipEntryItem } from '../../../ui/details/equipEntryItem'
import { PropertyRowItem } from '../../../ui/items/propertyRowItem'
import type { PropItemComp } from '../../../ui/items/propItemComp'
import { BGMoHuBehavior } from '../../../ui/views/bgMoHuBehavior'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'
import { showPiece } from './pieceView'

/** One side of the comparison; its parts end with the side's number. */
interface Side {
  zb: PropItemComp
  lbl_name: Label
  lbl_quality: Label
  lbl_pingfen: Label
  list_shuxing: List
  g_citiao: DisplayObject
  list_citiao: List
  lbl_des: Label
}

/**
 * These names must match the fields of Side, since the cast in showSide hides a missing one from
 * the compiler. With the side's number added, 'zb' becomes 'zb1' or 'zb2'.
 */
const parts = [
  'zb',
  'lbl_name',
  'lbl_quality',
  'lbl_pingfen',
  'list_shuxing',
  'g_citiao',
  'list_citiao',
  'lbl_des',
]

/**
 * The rows of the worn piece carry no difference, so they show no arrow.
 */
interface ComparedRow extends PropertyRowData {
  /** More than the worn piece has of it. */
  add?: number
}

class PropertyCompareRow extends PropertyRowItem {
  declare img_arrow: Image

  override onDataUpdate(row: ComparedRow | null, key: string): void {
    super.onDataUpdate(row, key)
    // The base class has dealt with the empty row already; there is no difference to draw.
    if (!row) return
    const { add = 0 } = row
    this.img_arrow.visible = add !== 0
    this.img_arrow.source = `arrow_book_${add > 0 ? 'up' : 'down'}_png`
  }
}

/** What is worn beside what was found: the player keeps the one or takes the other. */
export class EquipCompareBox extends UIComponent {
  declare btn_change1: Button
  declare btn_change2: Button
  declare lbl_unlevel: DisplayObject

  /** Nothing when the box was only closed. */
  choice: 'worn' | 'found' | null = null

  static show(worn: EquipPropModel, found: EquipPropModel): EquipCompareBox {
    return UIOpen.openBox(new EquipCompareBox(), worn, found)
  }

  constructor() {
    super()
    this.skinName = 'PanelEquipContrastSkin'
    this.addBehavior(new BGMoHuBehavior())
  }

  override onReady(worn: EquipPropModel, found: EquipPropModel): void {
    // Numbers of the worn piece by property key, to be looked up for each row of the found one.
    const known = new Map(worn.getPropertys(true).map(({ key, num }) => [key, num]))
    this.showSide(1, worn, worn.getPropertys(true))
    // With 120 found against 100 worn the row gets 20 and an arrow up, with 80 it gets -20 and an
    // arrow down. A property that the worn piece lacks counts as 0 there, so its whole number is
    // the gain. One that only the worn piece has appears on side 1 alone.
    this.showSide(
      2,
      found,
      found.getPropertys(true).map((row) => ({ ...row, add: row.num - (known.get(row.key) ?? 0) })),
    )
    // The level limits only taking the found piece; keeping the worn one is possible at any level.
    const levelAllows = found.useLv <= getUserField('lv')
    this.btn_change2.visible = levelAllows
    this.lbl_unlevel.visible = !levelAllows
    this.tap(this.btn_change1, () => this.choose('worn'))
    this.tap(this.btn_change2, () => this.choose('found'))
  }

  private showSide(number: 1 | 2, piece: EquipPropModel, rows: ComparedRow[]): void {
    const side = Object.fromEntries(
      parts.map((part) => [part, this.getView(part + number)]),
    ) as unknown as Side
    showPiece(side, piece)
    side.list_shuxing.itemRenderer = PropertyCompareRow
    setListData(side.list_shuxing, rows)
    const entries = piece.getEntriesDatas()
    side.g_citiao.visible = entries.length > 0
    side.list_citiao.itemRenderer = EquipEntryItem
    // Copies carry the mark for the comparison, so the entries of the piece itself stay as they
    // were.
    setListData(
      side.list_citiao,
      entries.map((entry) => ({ ...entry, isContrast: true })),
    )
    side.lbl_des.text = piece.itemC?.desc ?? ''
  }

  private choose(choice: 'worn' | 'found'): void {
    // Set before the removal, so that code which runs when the box goes already finds the choice.
    this.choice = choice
    UI.remove(this)
  }
}
