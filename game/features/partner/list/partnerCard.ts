/*
 * Fills what every card of a partner has in common, so that the list item and the roulette card
 * can wear different skins and still show her alike. The caller passes itself as the view, and all
 * is read from the model at that moment; nothing here follows later changes.
 */
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { PartnerModel } from '../../../models/partner/partnerModel'

/** A partner's card, with the skin "ItemListPartnerAllSkin" or one made of it. */
export interface PartnerCardView {
  img_quality: Image
  img_role: Image
  img_name: Image
  lbl_name: Label
  /** Lies over her until she has been met. */
  img_mask: Image
  g_met: Group
  lbl_lv: Label
  lbl_pg: Label
}

export function fillPartnerCard(
  card: PartnerCardView,
  { cId, c, quality, isActive, lv, pg }: PartnerModel,
): void {
  card.img_quality.source = `box_partner_quality_${quality}_png`
  card.img_role.source = `role_partner_${cId}_png`
  card.img_name.source = `box_partner_name_${quality}_png`
  card.lbl_name.text = c?.name ?? ''
  // Her picture and name are filled even while she is unmet; only the mask and the hidden g_met
  // tell her apart.
  card.img_mask.visible = !isActive
  card.img_mask.source = `mask_partner_lock_${quality}_png`
  card.g_met.visible = isActive
  card.lbl_lv.text = tr('main@lv', { lv })
  card.lbl_pg.text = String(pg)
}
