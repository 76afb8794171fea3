/*
 * Fills the damage ranking after a fight: a list of ranks and, below it, one row for the player or
 * his guild. The list rows and the row below go through the same filler and differ in how their
 * plate is chosen. Whether guilds are ranked and whether servers are named is settled once per
 * call and travels with the row data. Nothing is kept here between calls.
 */
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { getOwnGuildName } from '../../core/player/players'
import { getUserField } from '../../core/player/userField'
import { formatBigNumber } from '../../core/util/bigNumber'
import { setGuildFlag } from '../../core/view/guildFlag'
import { type RankItemView, setRankItemView } from '../../core/view/heads'
import { plateOf } from '../../core/view/rankLook'
import { setForeignText } from '../../core/view/richText'
import type { DamageRank } from '../../shared/fight'
import { setListData } from '../../ui/widgets/listData'
import type { HurtRanks } from '../fighter'

/** Who is ranked by the damage he has done. */
export enum HurtRankKind {
  guild = 1,
  person,
}

type RankParts = RankItemView & {
  currentState: string
  img_other: Image
  img_flag: Image
  lbl_guildName: Label
  lbl_hurt: Label
  lbl_service?: Label
}

/**
 * Both flags ride along with the rank because a list item fills itself from its own data alone.
 */
interface Shown {
  rank: DamageRank
  isCross: boolean
  isGuild: boolean
}

/**
 * Plate of the row below the list, whatever its rank; the rows in the list get theirs from
 * plateOf.
 */
const ownPlate = 5

function showRank(row: RankParts, { rank, isCross, isGuild }: Shown, plate: number): void {
  row.currentState = isCross ? 'state_service' : 'state_local'
  row.img_other.source = `box_guildDailyboss_rank_${plate}_png`
  setRankItemView(row, rank)
  setForeignText(row.lbl_guildName, rank.name)
  row.lbl_hurt.text = formatBigNumber(rank.score)
  row.img_flag.visible = isGuild
  // For persons the image was hidden just above, so a flag left from earlier data does not show.
  if (isGuild) setGuildFlag(row.img_flag, rank.flag)
  if (isCross && row.lbl_service) row.lbl_service.text = tr('main@serverShow1', { v: rank.sId })
}

class HurtRankResultItem extends Item<RankParts> {
  override onDataUpdate(shown: Shown | null): void {
    if (shown) showRank(this.view, shown, plateOf(shown.rank.rank))
  }
}

export interface RankingParts {
  list_hurtRank: List
  comp_my: RankParts & Group
  lbl_rank_title1: Label
  lbl_rank_title2: Label
  lbl_flag_title: Label
  lbl_flag_title2: Label
  grp_local: Group
  grp_service: Group
}

/** The ranking, and under it the player's own place or that of his guild. */
export function showRanking(parts: RankingParts, { l, self, type }: HurtRanks, isCross: boolean): void {
  const isGuild = type === HurtRankKind.guild
  parts.grp_local.visible = !isCross
  parts.grp_service.visible = isCross
  for (const title of [parts.lbl_flag_title, parts.lbl_flag_title2]) title.visible = isGuild
  for (const title of [parts.lbl_rank_title1, parts.lbl_rank_title2])
    title.text = tr(isGuild ? 'main@rushTop2' : 'main@mingcheng')
  parts.list_hurtRank.itemRenderer = HurtRankResultItem
  const rows = l.map((rank): Shown => ({ rank, isCross, isGuild }))
  setListData(parts.list_hurtRank, rows, { donotReset: true })
  const { uId, uNa, sId } = getUserField()
  // Stands in when the fight reports no own rank: score 0 and rank 0, with the guild's name in a
  // guild ranking although the id is still the player's.
  const unranked = { id: uId, name: isGuild ? getOwnGuildName() : uNa, score: 0, rank: 0 }
  // sId comes after the spread, so the player's own server replaces one that self may carry.
  showRank(parts.comp_my, { rank: { ...(self ?? unranked), sId }, isCross, isGuild }, ownPlate)
}
