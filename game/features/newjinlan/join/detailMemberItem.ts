/*
 * Fills one row of a member list and opens a menu on a tap at the head. The tap is bound once in
 * onReady, while onDataUpdate refills the labels for each member the row is given. Both meet in
 * the row's data, which the tap reads at the moment it happens.
 */
import type { Group } from '../../../../engine/ui/group'
import { tr } from '../../../../framework/data/locale'
import { singleton } from '../../../../framework/runtime/singleton'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { isSelf } from '../../../core/player/players'
import { timestampFormat } from '../../../core/time/timeTexts'
import { formatBigNumber } from '../../../core/util/bigNumber'
import { type HeadView, setHeadView } from '../../../core/view/heads'
import { setForeignText } from '../../../core/view/richText'
import { type GuildMember, JinLanModel } from '../../../models/guild/jinLanModel'
import { JinLanMemberMenu } from '../members/memberMenu'
import { type GuildRoleBadge, setGuildRoleIcon } from '../roleBadge'

/** Somebody of a guild, maybe of another one. */
export class JinLanDetailMemberItem extends Item {
  declare player: HeadView
  declare com_position: GuildRoleBadge
  declare lbl_name: Label
  declare lbl_lv: Label
  declare lbl_fp: Label
  declare g_online: Group
  declare g_outline: Group
  declare lbl_outlineTime: Label

  override onReady(): void {
    this.tap('player', () => {
      // Read here and not captured earlier, because the row may have been given another member
      // since. An empty row and the player's own head open no menu.
      const member: GuildMember | null = this.data
      if (member && !isSelf(member))
        JinLanMemberMenu.show(member, this.player, singleton(JinLanModel).canManage(member.uId))
    })
  }

  override onDataUpdate(member: GuildMember | null): void {
    if (!member) return
    // One number carries three cases: 1 means online, 0 shows neither group, and anything greater
    // is the time formatted as the last sign of the member.
    const { online } = member
    setHeadView(this.player, member)
    setGuildRoleIcon(this.com_position, member.role)
    setForeignText(this.lbl_name, member.name)
    this.lbl_lv.text = tr('main@lv', { lv: member.lv })
    this.lbl_fp.text = formatBigNumber(member.fp)
    this.g_online.visible = online === 1
    // 0: nobody knows since when.
    this.g_outline.visible = online > 1
    if (online > 1) this.lbl_outlineTime.text = timestampFormat(online)
  }
}
