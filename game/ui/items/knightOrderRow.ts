import { UIElement } from '../../../engine/ui/uiElement'
import type { Label } from '../../../framework/ui/widgets/labels'
import { show } from '../../core/util/display'
import { KnightOrderModel } from '../../models/offers/knightOrderModel'
import type { KnightLevelRow } from '../../shared/growth/rows/knightOrder'
import type { AwardRow } from '../../shared/tables'
import type { PropItemComp } from './propItemComp'
import type { ItemView } from './propItemData'

type Cell = PropItemComp &
  ItemView & {
    /** The lock on what only buyers get, and the order's own picture. */
    g_xiashiling?: UIElement
    img_xiashiling?: UIElement
  }

/** A level of the chivalry order: one reward for everybody, two for buyers, and a piece of the bar beside them. */
export interface KnightOrderRowView {
  cop_item_1: Cell
  cop_item_2: Cell
  cop_item_3: Cell
  lbl_level?: Label
  img_mask?: UIElement
  /** The bar from this level to the next, and what is below the first. */
  grp_thum?: UIElement
  thumb?: UIElement
  grp_thum_1?: UIElement
  thumb_1?: UIElement
}

export function fillKnightOrderRow(view: KnightOrderRowView, row: KnightLevelRow): void {
  const order = KnightOrderModel.Inst
  const { id, awards1, awards2 } = row
  const lv = order.getLv()
  if (view.lbl_level) view.lbl_level.text = String(id)
  show(view.img_mask, lv < id)
  show(view.grp_thum, id !== order.maxNum)
  show(view.thumb, lv > id)
  show(view.grp_thum_1, id === 1)
  show(view.thumb_1, id === 1 && lv >= 1)

  const taken = order.getAwds()[id] ?? []
  const isLocked = order.getProxy('isBuy') !== 1
  fillCell(view.cop_item_1, awards1[0], taken.includes('awards1'), false)
  fillCell(view.cop_item_2, awards2[0], taken.includes('awards2'), isLocked)
  fillCell(view.cop_item_3, awards2[1], taken.includes('awards2'), isLocked)
}

function fillCell(cell: Cell, award: AwardRow | undefined, isGet: boolean, isLocked: boolean): void {
  cell.visible = award !== undefined
  // Rows have no room for names.
  const opts = { nameVisible: false }
  cell.setProp({ propId: award?.propId ?? 0, num: award?.num, isGet, opts })
  cell.runOnSkinLoad(() => {
    show(cell.g_xiashiling, isLocked)
    show(cell.img_xiashiling, false)
    if (award) showAmount(cell, award.num)
  })
}

function showAmount({ g_num: group, bg_num: shade, lbl_num: label }: Cell, amount: number): void {
  show(group, true)
  show(shade, true)
  if (!label) return
  label.visible = true
  label.text = `x${amount}`
  if (!shade) return
  shade.width = label.textWidth + 61
  if (shade instanceof UIElement) shade.horizontalCenter = 11
}
