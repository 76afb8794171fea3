/*
 * Fills one row of a guild ranking from the data of a place. The same function serves a single row
 * that has these parts and, through GuildRowItem, the rows of a list. The guild's name with its
 * server is put together apart from that, so that other views of the ranking can write it the same
 * way.
 */
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { getUserField } from '../../../core/player/userField'
import { setGuildFlag } from '../../../core/view/guildFlag'
import { hasMedal, plateOf } from '../../../core/view/rankLook'
import { setForeignText } from '../../../core/view/richText'
import type { RankRow } from '../../../models/rankDataCache'

export interface GuildRow {
  grp_have: Group
  lbl_tip: Label
  img_flag: Image
  img_rank: Image
  img_other: Image
  g_rank: Group
  lbl_rank: Label
  lbl_tip2: Label
  lbl_guildName: Label
  lbl_hurt: Label
}

/** With the server, where several meet. */
export const nameOf = ({ name = '', sId }: RankRow): string =>
  name + (sId ? `(${tr('main@serverShow1', { v: sId })})` : '')

export function fillGuildRow(row: GuildRow, place: RankRow): void {
  const { rank = 0, score = 0, flag, isMe } = place
  // Only the player's own row can be homeless, when he has no guild id. Then just the hint shows,
  // and the hidden parts keep what they held.
  const isHomeless = !!isMe && !getUserField('guildId')
  row.grp_have.visible = !isHomeless
  row.lbl_tip.visible = isHomeless
  if (isHomeless) return
  const isFirst = hasMedal(rank)
  setGuildFlag(row.img_flag, flag)
  // Set both ways, since a row can be filled again with another place.
  row.img_rank.visible = isFirst
  if (isFirst) row.img_rank.source = `icon_guild_rankbg_${rank}_png`
  row.img_other.source = `box_guildDailyboss_rank_${plateOf(rank)}_png`
  // The number gives way to a medal, and rank 0 or a missing one shows lbl_tip2 in its stead.
  row.g_rank.visible = rank > 0 && !isFirst
  row.lbl_rank.text = String(rank)
  row.lbl_tip2.visible = !rank
  setForeignText(row.lbl_guildName, nameOf(place))
  row.lbl_hurt.text = String(score)
}

export class GuildRowItem extends Item<GuildRow> {
  override onDataUpdate(place: RankRow | null): void {
    if (place) fillGuildRow(this.view, place)
  }
}
