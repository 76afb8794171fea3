/*
 * Draws one row of a ranking from its record and the kind of ranking. The kind picks the skin
 * state and whether a flag, a head or neither stands for the row; the rank picks between medal,
 * number and the sign for being unplaced. fillRankRow keeps no state and sets every visibility
 * anew, so a view can be filled again with another row. ActivityRankRow only hands its list data
 * on to it.
 */
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import type { SkinComponent } from '../../../engine/ui/skinComponent'
import { tr } from '../../../framework/data/locale'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import { type HeadRecord, type HeadView, setHeadView } from '../../core/view/heads'
import { hasMedal } from '../../core/view/rankLook'
import { setForeignText } from '../../core/view/richText'
import type { RankRow } from '../../models/rankDataCache'

/** Whom a ranking is about: players of one server or of all, servers, guilds of one server or of all. */
export type RankKind = 'locale' | 'personal' | 'sv' | 'guild' | 'pGuild'

export const isGuildKind = (kind: RankKind): boolean => kind === 'guild' || kind === 'pGuild'

/** Says that a ranking is empty. */
export const nobodyIn: Record<RankKind, string> = {
  locale: 'main@noPeople',
  personal: 'main@noPeople',
  sv: 'main@noServer',
  guild: 'main@noGuild',
  pGuild: 'main@noGuild',
}

/** Over faces, names and values. */
export const titlesOf = (kind: RankKind): [face: string, name: string, value: string] =>
  isGuildKind(kind)
    ? ['main@rushTop1', 'main@rushTop2', 'main@jifen']
    : ['main@head', 'main@name', 'main@exp']

export type RankRowView = SkinComponent & {
  head: HeadView
  g_flag: Group
  img_flag: Image
  img_rank: Image
  g_rank: Group
  lbl_rank: Label
  lbl_rank_out: Label
  lbl_1: Label
  lbl_2: Label
  lbl_3: Label
}

/**
 * Guild rankings share the states of the players' ones; fillRankRow then shows the flag in place
 * of the head.
 */
const states = {
  personal: 'state_personal',
  pGuild: 'state_personal',
  sv: 'state_server',
  locale: 'state_personal_locale',
  guild: 'state_personal_locale',
}
/** Of texts, by whose row it is. */
const onDark = { own: 0x6ac843, other: 0xf8efbe }

/** The player's own row beneath the list is drawn like those in it. */
export function fillRankRow(view: RankRowView, row: RankRow, kind: RankKind, colours = onDark): void {
  const { rank = 0, name, sId, score, flag, isMe } = row
  view.currentState = states[kind]
  const isGuild = isGuildKind(kind)
  view.g_flag.visible = isGuild
  view.head.visible = !isGuild && kind !== 'sv'
  // A guild without a flag gets number 1, that is "img_flag_1_1_png".
  if (isGuild) view.img_flag.source = `img_flag_1_${flag ?? 1}_png`
  else if (view.head.visible) setHeadView(view.head, row as HeadRecord)
  // A rank of 0 or none at all shows lbl_rank_out; from 4 on the number shows in g_rank.
  view.lbl_rank_out.visible = !rank
  view.img_rank.visible = hasMedal(rank)
  view.g_rank.visible = rank > 3
  if (view.img_rank.visible) view.img_rank.source = `icon_guild_rankbg_${rank}_png`
  view.lbl_rank.text = String(rank)
  // Names are written by players, so markup in them has to stay plain text; a missing name leaves
  // the label empty.
  setForeignText(view.lbl_1, name == null ? '' : String(name))
  view.lbl_2.text = sId ? tr('main@serverShow1', { v: sId }) : ''
  view.lbl_3.text = String(score ?? 0)
  for (const label of [view.lbl_1, view.lbl_2, view.lbl_3])
    label.textColor = isMe ? colours.own : colours.other
}

export interface ActivityRankData {
  row: RankRow
  kind: RankKind
}

export class ActivityRankRow extends Item<RankRowView> {
  override onDataUpdate(data: ActivityRankData | null): void {
    // Without data the row stays as it was last drawn.
    if (data) fillRankRow(this.view, data.row, data.kind)
  }
}
