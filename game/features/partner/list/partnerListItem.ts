/*
 * Shows one partner as a card in the list and answers a tap on it. The list's data carries only
 * her id, and the model is looked up both when data arrives and when the tap comes, so the tap
 * acts on the state of that moment and not on what was drawn.
 */
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { put } from '../../../../framework/runtime/events'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { singly } from '../../../core/net/requests'
import { PartnerModel } from '../../../models/partner/partnerModel'
import { partnerIds } from '../../../shared/growth/ids'
import { showPartnerQuality } from '../../../ui/people/partnerPlate'
import type { MovieView } from '../../../ui/widgets/movieView'
import { PartnerLvup } from '../detail/partnerLvup'
import { activateOne } from './activation'
import { fillPartnerCard, type PartnerCardView } from './partnerCard'

/** Guides lead to the first that anybody meets. */
export const [GUIDED] = partnerIds
export const guidedCard = 'guide_hy_wyy'

interface PartnerCard {
  cId: number
}

/** One partner among all. Whoever could join does so at a tap. */
export class PartnerListItem extends Item implements PartnerCardView {
  declare img_quality: Image
  declare img_role: Image
  declare img_name: Image
  declare lbl_name: Label
  declare img_mask: Image
  declare g_met: Group
  declare lbl_lv: Label
  declare lbl_pg: Label
  declare lbl_getway: Label
  declare tip: MovieView
  declare mv_quality: MovieView
  declare rect_tap: Group

  override onDataUpdate(card: PartnerCard | null): void {
    const model = card && PartnerModel.get(card.cId)
    if (!model?.c) return
    const { isActive, canAct, quality } = model
    // Being met comes before canAct: 'unlock' is for her who is not met but could join, 'lock' for
    // her who can do neither.
    this.setState(isActive ? 'normal' : canAct ? 'unlock' : 'lock')
    fillPartnerCard(this, model)
    this.lbl_getway.visible = !isActive
    this.lbl_getway.text = canAct ? tr('main@partnerReady') : (model.partnerConf?.getway ?? '')
    this.tip.visible = isActive && model.isRed
    // The same item can be given another partner later, so an unmet one must clear away the movie
    // of a met one before her.
    if (isActive) showPartnerQuality(this.mv_quality, quality)
    else this.mv_quality.dispose()
  }

  override onTouchTap(): void {
    const model = PartnerModel.get(this.data?.cId)
    if (!model) return
    // Sent before the branch below, so the guide hears of the tap whether she joins or her page
    // opens.
    if (model.cId === GUIDED) put('btn_click', { name: guidedCard })
    if (model.canAct) this.activate(model)
    else PartnerLvup.show(model)
  }

  private readonly activate = singly(activateOne)
}
