import type { BitmapLabel } from '../../../engine/text/bitmapLabel'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import type { HorizontalLayout } from '../../../engine/ui/layout'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import type { Label } from '../../../framework/ui/widgets/labels'
import { isSelf } from '../../core/player/players'
import { getUserField } from '../../core/player/userField'
import { formatBigNumber } from '../../core/util/bigNumber'
import { type HeadView, setHeadView } from '../../core/view/heads'
import { setForeignText } from '../../core/view/richText'
import type { PlayerRole } from '../../shared/playerCard'
import type { CommonRoleComp } from '../../ui/people/commonRoleComp'

/** Views have some of these parts. */
export interface PlayerHeader {
  cop_head?: HeadView
  role?: CommonRoleComp
  lbl_name?: Label
  lbl_level?: Label
  lbl_zhanli?: BitmapLabel
  /** The name, with the sect's sign before it. */
  g_name?: Group
  g_menpai?: Group
  img_menpai_pos?: Image
  img_menpai_type?: Image
  lbl_detail_level?: Label
  lbl_guild?: Label
  lbl_id?: Label
}

/** The masters' master: his sect is none of those on the map, and has no sign. */
export const HERMIT = 253
/** Draws the name over the place of a sign that is not there. */
const overSign = -30

/** Who somebody is, wherever a page says so. */
export function fillPlayerHeader(view: PlayerHeader, record: PlayerRole): void {
  const { uId, uNa, lv = 0, fp, group: sect = 0, gNa } = record
  if (view.cop_head) setHeadView(view.cop_head, record)
  if (view.lbl_zhanli) view.lbl_zhanli.text = formatBigNumber(fp)
  if (view.lbl_name) setForeignText(view.lbl_name, uNa)
  if (view.lbl_level) view.lbl_level.text = String(lv)
  if (view.lbl_detail_level) view.lbl_detail_level.text = levelText(record)
  if (view.lbl_guild) setForeignText(view.lbl_guild, gNa || tr('main@none'))
  if (view.lbl_id) view.lbl_id.text = String(uId ?? '')
  view.role?.setRoleData({ ...record, groupId: sect })
  showSect(view, sect > 0 && uId !== HERMIT)
  if (!sect) return
  if (view.img_menpai_type) view.img_menpai_type.source = `icon_menpai_fight_${sect}_png`
  const position = record.pos ?? record.position ?? 0
  if (view.img_menpai_pos && position > 0) view.img_menpai_pos.source = `box_menpai_${position}_png`
}

function showSect({ g_name: row, g_menpai: sign }: PlayerHeader, shown: boolean): void {
  if (row) (row.layout as HorizontalLayout).gap = shown ? 0 : overSign
  if (sign) sign.visible = shown
}

/** Only the own experience is known. */
function levelText({ uId, lv = 0 }: PlayerRole): string {
  const level = tr('main@lv', { lv })
  if (!isSelf(uId)) return level
  const next = getConfig('level_json', lv)?.exp
  const most = next === undefined ? tr('main@maxLv') : formatBigNumber(next)
  return `${level}(${formatBigNumber(getUserField('exp'))}/${most})`
}
