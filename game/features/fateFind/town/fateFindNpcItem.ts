/*
 * Fills one row of a house's list from a meeting: background by house, portrait, quality and words
 * by the person's table row. Whether the partner model has her as active decides between a
 * coloured portrait with a short note and a grey one with the way to meet her. The row also
 * answers the guide when that looks for the first entry.
 */
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { getConfig } from '../../../../framework/data/tables'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { getPositionTitle } from '../../../core/player/sectPosition'
import { getUserField } from '../../../core/player/userField'
import { getRoleImage } from '../../../core/view/heads'
import { isVisibleOnStage } from '../../../core/view/layout'
import { PartnerModel } from '../../../models/partner/partnerModel'
import { tableRows } from '../../../models/tableRows'
import type { TravelMeeting } from '../../../shared/growth/rows/travel'
import { setEnabled } from '../../../ui/widgets/greyed'

/** Somebody who comes to a house; grey until the player has met her. */
export class FateFindNpcItem extends Item {
  declare img_bg: Image
  declare img_role: Image
  declare img_quality: Image
  declare lbl_name: Label
  declare lbl_talk: Label
  declare lbl_state: Label

  override onReady(): void {
    this.on('get_comp_by_name', this.getComp, this)
  }

  override onDataUpdate(meeting: TravelMeeting | null): void {
    // The data can be null; the row then keeps what it showed.
    if (!meeting) return
    const { npc, buildingId } = meeting
    const row = getConfig('npc_json', npc)!
    const isMet = !!PartnerModel.get(npc)?.isActive
    this.img_bg.source = `bg_list_relationship_${buildingId}_jpg`
    this.img_role.source = getRoleImage(row.icon, 'half')!
    setEnabled(this.img_role, isMet)
    this.img_quality.source = `icon_relationship_${row.quality}_png`
    this.lbl_name.text = row.name
    this.lbl_talk.text = row.talk ?? ''
    this.lbl_state.text = isMet ? tr('main@fateFindGet1') : tr('main@fateFindUnlock', { v: wayTo(npc) })
  }

  /**
   * Yields this row only for the guide's name, in first place and visible on the stage. Otherwise
   * the name goes back unchanged.
   */
  private getComp(name: unknown): unknown {
    const isMeant = name === 'guide_item_youli_index1' && this.itemIndex === 0
    return isMeant && isVisibleOnStage(this) ? this : name
  }
}

/** Where she can be met, and by whom. */
function wayTo(npc: number): string {
  // Position 0, also taken when there is no table row, means that no rank is asked for, so the
  // brackets are left out.
  const { getway = '', position = 0 } = tableRows.row('npc_partner_lv', npc) ?? {}
  const { group, sex } = getUserField()
  return position ? `${getway}（${getPositionTitle(group, sex, position)}）` : getway
}
