/*
 * Draws one position row as a card: title, figure, marks and bonuses. The marks come from
 * comparing the row's quality with that of the player's current position, and `dress` is kept
 * apart so that a subclass can change whose figure is shown.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Image } from '../../../engine/ui/image'
import { getConfig } from '../../../framework/data/tables'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { getPositionRow } from '../../core/player/sectPosition'
import { setPaperColor } from '../../core/view/format'
import type { PositionRow } from '../../shared/growth/rows/groupPosition'
import type { CommonRoleComp } from '../../ui/people/commonRoleComp'
import { setListData } from '../../ui/widgets/listData'
import { bonusesOf, PositionAttrItem } from './positionBonuses'
import { dressFor } from './positionFigure'
import { positionTitle } from './positionTitle'

/** A position beside the others: how its holders dress, and what it gives. */
export class PositionPreviewItem extends Item {
  declare img_rect_now: Image
  declare lbl_pos_now: Label
  declare role: CommonRoleComp
  declare list_1: List
  declare g_jinsheng: DisplayObject
  declare img_finish: DisplayObject
  declare img_now: DisplayObject

  override onDataUpdate(row: PositionRow | null): void {
    if (!row) return
    // Quality is compared and not the id, so a card counts as current even if the player holds
    // another position of the same quality. At quality 2, a card of 2 shows both the finished and
    // the current mark, and one of 3 only `g_jinsheng`.
    const { quality } = getPositionRow()
    const isAhead = row.quality > quality
    const isNow = row.quality === quality
    this.lbl_pos_now.text = positionTitle(row)
    setPaperColor(this.lbl_pos_now, row.quality)
    this.g_jinsheng.visible = isAhead
    this.img_finish.visible = !isAhead
    this.img_now.visible = isNow
    this.img_rect_now.source = `box_common_preview_${isNow ? 3 : 4}_png`
    this.dress(row)
    this.list_1.itemRenderer = PositionAttrItem
    // Only a position ahead is given the row below it, which colours its bonuses green; the others
    // stay brown.
    setListData(this.list_1, bonusesOf(row, isAhead ? getConfig('group_position_json', row.id - 1) : null))
  }

  protected dress({ id }: PositionRow): void {
    dressFor(this.role, id)
  }
}
