/*
 * Extends the row of JinLanDetailMemberItem with the member's donation, looked up by his buildId,
 * and shows either its name or the group for nothing given.
 */
import type { Group } from '../../../../engine/ui/group'
import { tr } from '../../../../framework/data/locale'
import { getConfig } from '../../../../framework/data/tables'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { GuildMember } from '../../../models/guild/jinLanModel'
import { JinLanDetailMemberItem } from '../join/detailMemberItem'

/** One of the player's own guild, with what he has given it today. */
export class JinLanMemberItem extends JinLanDetailMemberItem {
  declare g_build: Group
  declare lbl_build: Label
  declare g_unBuild: Group

  override onDataUpdate(member: GuildMember | null): void {
    super.onDataUpdate(member)
    // No member or no buildId looks up 0. Both groups are set on every update, so that a row never
    // keeps the state of the member it showed before.
    const donation = getConfig('brother_contract_build_json', member?.buildId ?? 0)
    this.g_build.visible = !!donation
    this.g_unBuild.visible = !donation
    if (donation) this.lbl_build.text = tr(donation.name)
  }
}
