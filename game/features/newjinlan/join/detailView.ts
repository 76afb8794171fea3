/*
 * Shows one guild with its sorted members and, where allowed, lets the player apply to it. The
 * state of the button is derived from the guild by wayInto, which both showWay and apply consult,
 * so label, enabling and question agree. Whether the player has applied is kept in guild.apply on
 * the object handed in, and setApplied changes it and redraws the button. A refusal sets it back
 * to 0, a successful request to 1.
 */
import { tr } from '../../../../framework/data/locale'
import { put } from '../../../../framework/runtime/events'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { List } from '../../../../framework/ui/widgets/lists'
import { singly } from '../../../core/net/requests'
import { getUserField } from '../../../core/player/userField'
import { screens } from '../../../core/session/screens'
import { escapeMarkup } from '../../../core/view/richText'
import { type GuildCard, JinLanProxy } from '../../../models/guild/jinLanProxy'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setEnabled } from '../../../ui/widgets/greyed'
import { setListData } from '../../../ui/widgets/listData'
import { tellSuccess } from '../../../ui/widgets/tellSuccess'
import { JinLanDetailMemberItem } from './detailMemberItem'
import { fillGuildCard, type GuildCardView } from './guildCard'
import { mayJoin } from './rejoining'

/** A guild that is not the player's own, and who belongs to it. */
export class JinLanDetailView extends UIComponent {
  declare btn_apply: Button
  declare list: List
  private guild!: GuildCard

  static show(guild: GuildCard, canApply = true): JinLanDetailView {
    // The same guild object stays in use, so the caller can read guild.apply from it after the box
    // has closed.
    return UIOpen.openBox(new JinLanDetailView(), guild, canApply)
  }

  constructor() {
    super()
    this.skinName = 'PanelJinlanpuDetailSkin'
  }

  override onReady(guild: GuildCard, canApply: boolean): void {
    this.guild = guild
    fillGuildCard(this as GuildCardView, guild)
    this.list.itemRenderer = JinLanDetailMemberItem
    // Sorted as a copy, which leaves guild.members in its order. Lower role numbers come first,
    // then greater fp: role 2 with 50, role 1 with 10 and role 2 with 80 end up as 10, 80, 50.
    const members = [...(guild.members ?? [])].sort((a, b) => a.role - b.role || b.fp - a.fp)
    setListData(this.list, members)
    this.btn_apply.visible = canApply
    if (!canApply) return
    this.showWay()
    this.tap(
      this.btn_apply,
      singly(() => this.apply()),
    )
    this.on('guild_refuse', (guildId: number) => {
      if (guildId === guild.id) this.setApplied(0)
    })
  }

  private setApplied(apply: number): void {
    this.guild.apply = apply
    this.showWay()
  }

  private showWay(): void {
    const { label, question } = wayInto(this.guild)
    this.btn_apply.label = tr(label)
    // Without a question there is nothing to apply for, so its absence also greys the button.
    setEnabled(this.btn_apply, !!question)
  }

  private async apply(): Promise<void> {
    const { id, name } = this.guild
    // Worked out again at the tap, since the player's level or guild.apply may have changed since
    // the button was drawn.
    const { question } = wayInto(this.guild)
    if (!question || !mayJoin()) return
    const text = tr(question, { name: escapeMarkup(name) })
    if ((await screens.confirm({ text, title: 'jinlan@btn1' })) !== 'yes') return
    await JinLanProxy.join({ gId: id }, () => {
      this.setApplied(1)
      // A request may take the player in at once or merely be noted. Having a guildId by now tells
      // the two apart: the first leads into the guild, the second leaves the box open with a
      // message.
      if (getUserField('guildId') > 0) {
        screens.clearBoxes()
        put('guild.open')
      } else tellSuccess('jinlan@applySuc')
    })
  }
}

/** What the button says, and what the player is asked; nothing where he cannot come. */
function wayInto(guild: GuildCard): { label: string; question?: string } {
  // The first hurdle that applies wins. At level 30, a guild with limitLv 40 and 10 of 10 members
  // reports the level, not the lack of room.
  const { apply, open, limitLv, maxNum } = guild
  if (apply) return { label: 'jinlan@applying' }
  if (open === 2) return { label: 'jinlan@apply5' }
  if (getUserField('lv') < limitLv) return { label: 'jinlan@apply4' }
  if ((guild.num || guild.mNum || 0) >= maxNum) return { label: 'jinlan@userMax' }
  return open === 3
    ? { label: 'jinlan@apply1', question: 'jinlan@joinConfirm1' }
    : { label: 'jinlan@apply2', question: 'jinlan@joinConfirm' }
}
