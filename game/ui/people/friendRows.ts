import type { Label } from '../../../engine/text/label'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { getUserField } from '../../core/player/userField'
import { timestampFormat } from '../../core/time/timeTexts'
import { getStatusColor } from '../../core/view/format'
import { type HeadRecord, type HeadView, setHeadView } from '../../core/view/heads'
import { setForeignText } from '../../core/view/richText'

/** Another player, as lists of friends, foes, members and applicants hold one. */
export interface FriendRecord extends HeadRecord {
  uId: number
  name: string
  /** 1 while he plays; else perhaps since when he has not. */
  online: number
  /** When he last did something. */
  acTime?: number
  /** His server, where it may be another one. */
  sId?: number
  fp: number
  lv: number
  mainTaskId?: number
}

/** A row of such a list. */
export interface FriendRow {
  img_on_off_line: Image
  lbl_time: Label
  lbl_name: Label
  lbl_zhanli: Label
  lbl_level: Label
  player: HeadView
}

export const isOnline = ({ online }: FriendRecord): boolean => online === 1

/** On paper, as all these rows. */
const here = getStatusColor(true, true).text
const away = 0x6b5a48

/** Those who play come first, then those who left last. */
export function sortFriendList<F extends FriendRecord>(list: readonly F[]): F[] {
  const lastSeen = (friend: F) => (isOnline(friend) ? Number.POSITIVE_INFINITY : (friend.acTime ?? 0))
  return list.toSorted((a, b) => {
    const [first, second] = [lastSeen(a), lastSeen(b)]
    return first === second ? a.uId - b.uId : second - first
  })
}

export function fillFriendRow(row: FriendRow, friend: FriendRecord): void {
  const isHere = isOnline(friend)
  const { sId, name, fp, lv } = friend
  row.img_on_off_line.source = isHere ? 'icon_online_friend_png' : 'icon_offline_friend_png'
  row.lbl_time.textColor = isHere ? here : away
  row.lbl_time.text = isHere ? tr('main@online') : timestampFormat(friend.acTime || friend.online)
  const isStranger = sId && sId !== getUserField('sId')
  setForeignText(row.lbl_name, name + (isStranger ? tr('main@serverShow4', { v: sId }) : ''))
  row.lbl_zhanli.text = String(fp)
  row.lbl_level.text = tr('main@lv', { lv })
  setHeadView(row.player, friend)
}
