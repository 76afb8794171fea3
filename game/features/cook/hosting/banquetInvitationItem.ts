/*
 * Shows one call to somebody else's table, with the host and his dish on the second place and the
 * player's own place still open. A tap on the free seat leads to the table, and the refuse button
 * declines after a question. The base class holds the current record, which both handlers read
 * when they are tapped.
 */
import { tr } from '../../../../framework/data/locale'
import { singly } from '../../../core/net/requests'
import { screens } from '../../../core/session/screens'
import { getQualityColor } from '../../../core/view/format'
import { escapeMarkup } from '../../../core/view/richText'
import { FoodService } from '../../../models/foodService'
import { pulse } from '../../../ui/widgets/tweenEffects'
import { goToTable } from '../hall/banquetToEatItem'
import { BREATH, seat, serve, served } from '../hall/table'
import type { BanquetInvite } from '../records/banquetInvite'
import { ManageItem, markOf } from './manageItem'

/** Somebody's table at which the player is expected. */
export class BanquetInvitationItem extends ManageItem<BanquetInvite> {
  override onReady(): void {
    super.onReady()
    this.btn_cancel.visible = false
    this.img_person_1.visible = this.img_seat.visible = true
    this.disposeArr.push(pulse(this.img_seat, BREATH))
    this.tap(this.g_seat_1, () => this.record && goToTable(this.record.data))
    this.tap(this.btn_refuse, this.refuse)
  }

  protected override show(record: BanquetInvite): void {
    const { user, tUserType, endTime } = record.data
    seat(this.cpn_goto, null)
    serve(this, 1, 'unknown')
    seat(this.cpn_invite, user)
    serve(this, 2, served(record))
    this.img_manage_type.source = markOf(tUserType)
    this.showTime(endTime)
  }

  private readonly refuse = singly(async () => {
    // The record is read before the question is asked, so the refusal goes to the table named in
    // it even if the row has been given another record meanwhile.
    if (!this.record) return
    const { id, name, quality, data } = this.record
    const color1 = getQualityColor(quality, true)
    // The host's name goes into a text with markup and must not be read as such.
    const uName = escapeMarkup(data.user.name ?? '')
    const answer = await screens.confirm({ text: tr('cook@rejectConfirm', { color1, uName, name }) })
    if (answer === 'yes') await FoodService.reqRejectBanquet(id)
  })
}
