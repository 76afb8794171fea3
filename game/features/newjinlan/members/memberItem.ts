import type { Group } from '../../../../engine/ui/group'
import { tr } from '../../../../framework/data/locale'
import { getConfig } from '../../../../framework/data/tables'
import { singleton } from '../../../../framework/runtime/singleton'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { isSelf } from '../../../core/player/players'
import { timestampFormat } from '../../../core/time/timeTexts'
import { formatBigNumber } from '../../../core/view/format'
import { type HeadView, setHeadView } from '../../../core/view/heads'
import { setForeignText } from '../../../core/view/richText'
import { type GuildMember, JinLanModel } from '../../../models/guild/jinLanModel'
import { type GuildRoleBadge, setGuildRoleIcon } from '../roleBadge'
import { JinLanMemberMenu } from './memberMenu'

export class JinLanMemberItem extends Item {
  declare player: HeadView
  declare com_position: GuildRoleBadge
  declare lbl_name: Label
  declare lbl_lv: Label
  declare lbl_fp: Label
  declare g_online: Group
  declare g_outline: Group
  declare lbl_outlineTime: Label
  declare g_build: Group
  declare lbl_build: Label
  declare g_unBuild: Group

  override onReady(): void {
    this.tap('player', () => {
      const member: GuildMember | null = this.data
      if (member && !isSelf(member))
        JinLanMemberMenu.show(member, this.player, singleton(JinLanModel).canManage(member.uId))
    })
  }

  override onDataUpdate(member: GuildMember | null): void {
    if (!member) return
    setHeadView(this.player, member)
    setGuildRoleIcon(this.com_position, member.role)
    setForeignText(this.lbl_name, member.name)
    this.lbl_lv.text = tr('main@lv', { lv: member.lv })
    this.lbl_fp.text = formatBigNumber(member.fp)
    const isOnline = member.online === 1
    this.g_online.visible = isOnline
    this.g_outline.visible = !isOnline
    if (!isOnline) this.lbl_outlineTime.text = timestampFormat(member.online)
    const donation = getConfig('brother_contract_build_json', member.buildId ?? 0)
    this.g_build.visible = !!donation
    this.g_unBuild.visible = !donation
    if (donation) this.lbl_build.text = tr(donation.name)
  }
}
