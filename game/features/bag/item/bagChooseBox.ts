/*
 * Lets the player look through the contents of a choice box and take one of them. The item's row
 * leads to a row of `optional_box_json`, whose contents become Choice records for the list; those
 * of equipment also carry a built piece to be compared with what is worn. `choose` keeps the
 * selected record and fills the details beside the list, and `take` sends that same record's id to
 * the server. The box goes away after a reply, or when the bag holds no more of the item.
 */
import type { Label } from '../../../../engine/text/label'
import type { ItemTapEvent } from '../../../../engine/ui/lists'
import { cache } from '../../../../framework/data/cache'
import { getConfig } from '../../../../framework/data/tables'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { List } from '../../../../framework/ui/widgets/lists'
import { type PropertyRowData, withNext } from '../../../core/attributes/propertyRows'
import { setItemDesc } from '../../../core/items/itemDesc'
import { getItemRow } from '../../../core/items/itemTables'
import { PropModel } from '../../../core/items/propModel'
import { paidRequest } from '../../../core/net/payments'
import { isReply, singly } from '../../../core/net/requests'
import { checkCondition } from '../../../core/player/conditions'
import { addItemTapListener } from '../../../core/util/disposables'
import { callLaterTwice } from '../../../core/view/delays'
import { setQualityColor } from '../../../core/view/format'
import { getQualityGradeName } from '../../../core/view/wording'
import { getEquipMasterPer } from '../../../models/role/equipMaster'
import { EquipPropModel, wornPiece } from '../../../models/role/equipPropModel'
import { EquipSlot } from '../../../models/role/equipSlot'
import { findRow } from '../../../models/tableRows'
import type { AwardRow } from '../../../shared/tables'
import { PropertyRowItem } from '../../../ui/items/propertyRowItem'
import type { PropItemComp } from '../../../ui/items/propItemComp'
import { CommonRewardPanel } from '../../../ui/rewards/commonRewardPanel'
import { closeOnSwitchOff } from '../../../ui/views/closeOnSwitchOff'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'
import { BoxChoiceItem, type Choice, EquipChoiceItem } from './choiceItem'

/** The row's `type` of boxes that hold equipment. */
const EQUIPMENT = 1

/** Opens a box of which the player may keep one thing. */
export class BagChooseBox extends UIComponent {
  declare lbl_equip: Label
  declare list_equip: List
  declare zb: PropItemComp & { lbl_name: Label }
  declare lbl_name: Label
  declare lbl_quality: Label
  declare lbl_zhanli: Label
  declare lbl_des: Label
  declare list_shuxing: List
  /**
   * Set by `choose` alone and read by `take`. It stays null while nothing has been selected.
   */
  private chosen: Choice | null = null

  static show(itemId: number): BagChooseBox {
    return UIOpen.openBox(new BagChooseBox(itemId))
  }

  constructor(private readonly itemId: number) {
    super()
    this.skinName = 'PanelEquipBoxChooseSkin'
  }

  override onReady(): void {
    this.disposeArr.push(closeOnSwitchOff('bag', this))
    const row = getItemRow(this.itemId)
    this.lbl_equip.text = row?.desc ?? ''
    this.list_shuxing.itemRenderer = PropertyRowItem
    this.disposeArr.push(addItemTapListener(this.list_equip, ({ item }: ItemTapEvent) => this.choose(item)))
    this.tap(
      'btn_go',
      singly(() => this.take()),
    )
    // The connection may break under the answer: then the bag alone tells that the box was opened.
    cache.onChange(
      'Bag.getList',
      () => !PropModel.getNum(this.itemId) && UI.remove(this),
      null,
      this.disposeArr,
    )
    // The item's `value` is the key into the table of boxes. Without a row there the list stays
    // empty, nothing gets chosen, and the button merely asks for a choice.
    const box = getConfig('optional_box_json', Number(row?.value))
    if (!box) return
    // Renderer and records must be picked by the same test: EquipChoiceItem draws `isBetter`,
    // which `equipment` fills in and `plain` does not.
    this.list_equip.itemRenderer = box.type === EQUIPMENT ? EquipChoiceItem : BoxChoiceItem
    const choices = box.type === EQUIPMENT ? equipment(box.detail) : box.detail.map(plain)
    setListData(this.list_equip, choices)
    // The first choice is selected for the player, but later, because `choose` marks cells that
    // must already stand in the list. An empty box selects nothing. The delayed call is dropped
    // along with the view.
    this.disposeArr.push(callLaterTwice(() => choices[0] && this.choose(choices[0])))
  }

  private choose(choice: Choice): void {
    this.chosen = choice
    // EquipChoiceItem extends BoxChoiceItem, so this reaches the cells of both kinds. Each cell
    // compares `propId` and thus also clears its own mark when another is chosen.
    for (const cell of this.list_equip.children) if (cell instanceof BoxChoiceItem) cell.mark(choice)
    const { piece, propId } = choice
    // The skin has one state for equipment and one for other things; the presence of `piece`
    // decides, as it does for the rest of this method.
    this.currentState = piece ? 'equip' : 'item'
    const row = getItemRow(propId)
    // A built piece knows its own quality best; then comes the item's row, and 1 when there is
    // neither.
    const quality = piece?.quality ?? row?.quality ?? 1
    this.lbl_name.text = row?.name ?? ''
    for (const label of [this.lbl_name, this.lbl_quality]) setQualityColor(label, quality, true)
    this.lbl_quality.text = getQualityGradeName(quality)
    this.zb.setProp(piece ?? { propId })
    // It stands beside the cell.
    this.zb.lbl_name.visible = false
    // Power and attributes exist for equipment alone, so a plain item ends with its description.
    if (!piece) {
      if (row) setItemDesc(this.lbl_des, row)
      return
    }
    this.lbl_zhanli.text = String(piece.showFp)
    setListData(this.list_shuxing, attributesOf(piece))
  }

  private async take(): Promise<void> {
    const { itemId, chosen } = this
    if (!chosen) {
      tooltipTR('main@chooseTip')
      return
    }
    // Of the box's conditions only the level is tested here, and a failed test stops before
    // anything is sent.
    if (!checkCondition({ lv: getItemRow(itemId)?.lv })) return
    // `cId` is the box being opened, `param` the thing wanted from it. One box is opened at a
    // time, whatever the bag holds.
    const reply = await paidRequest('b.c', {
      cId: itemId,
      num: 1,
      param: chosen.propId,
    })
    // Without a proper reply the view stays, with the choice still in place for another try.
    if (!isReply(reply)) return
    UI.remove(this)
    CommonRewardPanel.show(reply.awds)
  }
}

const plain = ({ propId, num }: AwardRow): Choice => ({
  propId,
  num,
  quality: getItemRow(propId)?.quality ?? 1,
})

/** Pieces that are better than what is worn come first, each group by position. */
function equipment(detail: readonly AwardRow[]): Choice[] {
  const choices = detail.map(({ propId, num }): Choice => {
    // The first attribute entry of the equipment row describes the piece. A missing row or entry
    // leaves an empty range and quality 1.
    const { range = '', quality = 1 } = findRow('equip', propId)?.attr[0] ?? {}
    // The first number of the range is used: '80,120' gives 80. Nothing readable, or 0, gives 100.
    const coe = Number(range.split(',')[0]) || 100
    const piece = new EquipPropModel().init({ cId: 0, eId: propId, coe, qlty: quality })
    // An empty place counts as -1, so even a piece of power 0 is better than wearing nothing.
    // Equal power is not better.
    const isBetter = (wornPiece(piece.pos)?.baseFp ?? -1) < piece.baseFp
    return { propId, num, quality: piece.quality, piece, isBetter }
  })
  // Better pieces at positions 3 and 1 and a worse one at position 0 come out as 1, 3, 0: the
  // position decides only within a group.
  return choices.sort(
    (a, b) => Number(b.isBetter) - Number(a.isBetter) || (a.piece?.pos ?? 0) - (b.piece?.pos ?? 0),
  )
}

/** With what the player's mastery of equipment would add. */
function attributesOf(piece: EquipPropModel): PropertyRowData[] {
  return (EquipSlot.equipKeySet[piece.pos] ?? []).map((key) => {
    const row = { key, num: piece.getBareValue(key) }
    const percent = getEquipMasterPer(key, piece.masterLv)
    // A bare value of 250 with 15 percent adds 37, as 37.5 is rounded down. With no percentage the
    // row is left without an addition.
    return percent ? withNext(row, Math.floor((row.num * percent) / 100)) : row
  })
}
