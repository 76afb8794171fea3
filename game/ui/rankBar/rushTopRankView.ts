/*
 * Asks the server for a ranking of members and opens a box that lists them. `show` is the way in:
 * it picks the request by kind, and only a usable reply leads to a view. The constructor keeps the
 * activity and guild for the message button, while members, kind and task travel through `openBox`
 * to `onReady`. There the kind 'exp' selects guild wording and the message button, and each member
 * fills one row of the list.
 */
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { isReply, socketRequest } from '../../core/net/requests'
import { OpenModule } from '../../core/openers/openModule'
import { getSessionValue } from '../../core/session/sessionValues'
import { hasMedal, plateOf } from '../../core/view/rankLook'
import { setForeignText } from '../../core/view/richText'
import { MemberTask } from '../../shared/goals'
import { UIOpen } from '../views/uiOpen'
import { setListData } from '../widgets/listData'

/** What is counted for each kind of task; where none is said, what was paid. */
const counted = {
  [MemberTask.none]: 'main@vipExp',
  [MemberTask.recharge]: 'main@vipExp',
  [MemberTask.task]: 'main@tili',
  [MemberTask.ad]: 'main@watchNum',
}

/** What the members of a guild have done in a competition, or how far they are with an event's tasks. */
type MemberRanking = 'exp' | 'coin' | 'xiake'

interface Member {
  rank: number
  name: string
  score: number
}

export class RushTopRankView extends UIComponent {
  declare lbl_title: Label
  declare lbl_2: Label
  declare list: List
  declare btn_close: Button
  declare btn_message: Button

  static async show(
    activity: string,
    guildId = 0,
    kind: MemberRanking = 'exp',
    task = MemberTask.none,
  ): Promise<void> {
    // Both paid tasks send no `kind` with 'ac.rk'; any other task is sent along as it is. For the
    // ranking 'exp' the task plays no part in the request.
    const isPaid = task === MemberTask.none || task === MemberTask.recharge
    const reply = await (kind === 'exp'
      ? socketRequest('ac.pk', { type: activity, guild: guildId })
      : socketRequest('ac.rk', { type: activity, ...(!isPaid && { kind: task }) }))
    if (isReply(reply)) UIOpen.openBox(new RushTopRankView(activity, guildId), reply.l, kind, task)
  }

  constructor(
    private readonly activity: string,
    private readonly guildId: number,
  ) {
    super()
    this.skinName = 'ViewGuildrenwuRankSkin'
  }

  override onReady(members: Member[], kind: MemberRanking, task: MemberTask): void {
    const isOfGuild = kind === 'exp'
    // 'rushTop_type' has to be in the session values before the box opens, as it picks the row of
    // the table. Without a title there, '' makes the caption fall back to 'main@jifen'.
    const title = getConfig<string>('activity_rank_json', `${getSessionValue('rushTop_type')}.title`, '')
    this.lbl_title.text = tr(isOfGuild ? 'main@rushTopTit' : 'main@rushTopTit1')
    this.lbl_2.text = isOfGuild ? tr(title || 'main@jifen') : tr(counted[task], { num: '' })
    this.list.itemRenderer = MemberRow
    setListData(this.list, members)
    this.btn_close.visible = true
    // The button passes on `guildId`, which is 0 unless the caller named a guild.
    this.btn_message.visible = isOfGuild
    this.tap(this.btn_close, () => UI.remove(this))
    this.tap(
      this.btn_message,
      () => void OpenModule.openNewJinLan([this.guildId, false, 'rank', this.activity]),
    )
  }
}

class MemberRow extends Item {
  declare img_rank: Image
  declare img_mingci: Image
  declare lbl_rank: Label
  declare lbl_guildName: Label
  declare lbl_score: Label

  override onDataUpdate(member: Member | null): void {
    if (!member) return
    const { rank, name, score } = member
    const isFirst = hasMedal(rank)
    this.img_rank.source = `icon_guild_rankbg_${plateOf(rank)}_png`
    // Picture and number exclude each other. Both are written for every member, so a row used
    // again keeps nothing of the one before: a rank without a medal, say 12, clears the picture
    // and shows "12".
    this.img_mingci.source = isFirst ? `box_paihang_mingci_${rank}_png` : null
    this.lbl_rank.text = isFirst ? '' : String(rank)
    setForeignText(this.lbl_guildName, name)
    this.lbl_score.text = String(score)
  }
}
