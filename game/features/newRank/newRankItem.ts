/*
 * Fills a ranking row, for list entries as well as for the player's own line, so that both look
 * alike. The ranking type decides which person data is taken, whether a head may appear, and which
 * three texts come out of the ranking's own cells function. List items carry their type along with
 * the row, because the renderer knows nothing of the panel.
 */
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import type { SkinComponent } from '../../../engine/ui/skinComponent'
import type { UIElement } from '../../../engine/ui/uiElement'
import { tr } from '../../../framework/data/locale'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import { setGuildFlag } from '../../core/view/guildFlag'
import { type HeadRecord, type HeadView, setHeadView } from '../../core/view/heads'
import { setForeignText } from '../../core/view/richText'
import type { RankRow } from '../../models/rankDataCache'
import { ownRow, personOf } from '../../models/rankedPeople'
import { rankingOf } from './rankings'

/** A row of the list, or the player's own one beneath it. */
export type RankRowView = SkinComponent & {
  lbl_rank: Label
  head: HeadView
  g_flag: Group
  img_flag: Image
  lbl_1: Label
  lbl_2: Label
  lbl_3: Label
  g_have?: UIElement
  lbl_no_guild?: Label
}

export function fillRankRow(view: RankRowView, row: RankRow, type: string, isOwn = false): void {
  const isGuild = type === 'guild2'
  const shown = isOwn && !isGuild ? ownRow(row) : personOf(row)
  // False only for the player's own line among guilds when it has no gId. Then g_have gives way to
  // lbl_no_guild; list rows may lack both parts.
  const hasPlace = !isGuild || !isOwn || !!row.gId
  if (view.g_have) view.g_have.visible = hasPlace
  if (view.lbl_no_guild) view.lbl_no_guild.visible = !hasPlace
  // Rank 0 or a missing rank means no place and shows the word for none.
  view.lbl_rank.text = row.rank ? String(row.rank) : tr('main@none')
  view.g_flag.visible = !!row.gId
  view.head.visible = !isGuild
  if (row.gId) setGuildFlag(view.img_flag, row.icon)
  else if (!isGuild) setHeadView(view.head, shown as HeadRecord)
  // The cells come in the order of the column titles, one for each label.
  const cells = rankingOf(type).cells(shown)
  for (const [at, label] of [view.lbl_1, view.lbl_2, view.lbl_3].entries()) setForeignText(label, cells[at])
}

export interface RankItemData {
  row: RankRow
  type: string
}

export class NewRankItem extends Item<RankRowView> {
  override onDataUpdate(data: RankItemData | null): void {
    if (data) fillRankRow(this.view, data.row, data.type)
  }
}
