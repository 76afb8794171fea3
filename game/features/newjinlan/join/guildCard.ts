/*
 * Writes the facts of a guild into whichever labels a view has. Views of different layout share
 * fillGuildCard because each field of GuildCardView is optional and missing ones are passed over.
 * Plain texts go through one table, while names and other words written by players go through
 * setForeignText.
 */
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { getUserField } from '../../../core/player/userField'
import { formatBigNumber } from '../../../core/util/bigNumber'
import { setStatusColor } from '../../../core/view/format'
import { setGuildFlag } from '../../../core/view/guildFlag'
import { setForeignText } from '../../../core/view/richText'
import type { GuildCard } from '../../../models/guild/jinLanProxy'

/** Each view shows what it has room for. */
export interface GuildCardView {
  com_qizhi?: { img_qizhi: Image }
  lbl_member?: Label
  lbl_name?: Label
  lbl_id?: Label
  lbl_condition?: Label
  lbl_limitLv?: Label
  lbl_boss?: Label
  lbl_lv?: Label
  lbl_lv1?: Label
  lbl_des?: Label
  lbl_total_zhanli?: Label
}

/** A guild as it shows itself to whoever might join. */
export function fillGuildCard(view: GuildCardView, guild: GuildCard): void {
  const { lv, limitLv, declaration } = guild
  const condition = conditionOf(guild)
  // Each text is worked out even where its label is missing; the loop below then skips the pair.
  // The condition appears twice because views name that label differently.
  const plain: [Label | undefined, string][] = [
    [view.lbl_member, tr('jinlan@memberNum', { has: guild.num || guild.mNum, max: guild.maxNum })],
    [view.lbl_id, String(guild.id)],
    [view.lbl_condition, condition],
    [view.lbl_limitLv, condition],
    [view.lbl_lv, String(lv)],
    [view.lbl_lv1, tr('main@lv', { lv })],
    [view.lbl_total_zhanli, formatBigNumber(guild.totalFp)],
  ]
  for (const [label, text] of plain) if (label) label.text = text
  if (view.com_qizhi) setGuildFlag(view.com_qizhi.img_qizhi, guild.icon)
  // Coloured by whether the player's level reaches the limit; equal counts as reached.
  if (view.lbl_limitLv) setStatusColor(view.lbl_limitLv, getUserField('lv') >= limitLv, true)
  if (view.lbl_name) setForeignText(view.lbl_name, guild.name)
  if (view.lbl_boss) setForeignText(view.lbl_boss, guild.president)
  if (view.lbl_des) setForeignText(view.lbl_des, declaration || tr('main@declaration'))
}

function conditionOf({ open, limitLv }: GuildCard): string {
  // A level is shown just for open 1: limitLv 40 gives the level text with 40, limitLv 0 gives
  // main@none. Other values of open give jinlan@set2, whatever the limit.
  if (open !== 1) return tr('jinlan@set2')
  return limitLv ? tr('main@lv', { lv: limitLv }) : tr('main@none')
}
