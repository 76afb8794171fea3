/*
 * Fills one entry of a ranking: plate or number, head and three cells. The same fillEntry() serves
 * the rows of the list and the player's own entry, and what the cells hold comes from rankKinds by
 * type. A row first passes through personOf(), while the panel prepares its own entry itself.
 */
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { type HeadRecord, type HeadView, setHeadView } from '../../../core/view/heads'
import { hasMedal, plateOf } from '../../../core/view/rankLook'
import { setForeignText } from '../../../core/view/richText'
import type { RankRow } from '../../../models/rankDataCache'
import { personOf } from '../../../models/rankedPeople'
import { rankKinds } from './rankKinds'

/** A row of the list, and the player's own entry over it. */
export interface RankEntryView {
  img_rank: Image
  lbl_rank: Label
  head: HeadView
  lbl_1: Label
  lbl_2: Label
  lbl_3: Label
}

export interface RankItemData {
  row: RankRow
  type: string
  sect: number
}

export function fillEntry(view: RankEntryView, { row, type, sect }: RankItemData): void {
  // A missing rank counts as 0, and then a text is written in place of a number.
  const { rank = 0 } = row
  view.img_rank.source = `icon_huashan_rank_${plateOf(rank)}_png`
  view.lbl_rank.visible = !hasMedal(rank)
  view.lbl_rank.text = rank ? String(rank) : tr('group@Wu')
  setHeadView(view.head, row as HeadRecord)
  const cells = rankKinds[type]!.cells(row, sect)
  // Cells go to the labels by position, so cells() must keep the order of the column titles.
  for (const [at, label] of [view.lbl_1, view.lbl_2, view.lbl_3].entries()) setForeignText(label, cells[at])
}

export class GroupRankItem extends Item<RankEntryView> {
  override onDataUpdate(data: RankItemData | null): void {
    if (!data) return
    const row = personOf(data.row)
    // Merged into a new object, so the data held by the list keeps its original row.
    fillEntry(this.view, Object.assign({}, data, { row }))
  }
}
