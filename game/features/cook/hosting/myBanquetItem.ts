/*
 * Shows a banquet that the player himself has laid and lets him call it off. Drawing goes through
 * the base class, which calls show with the record; cancelling asks first, sends the request and
 * then tells what came back.
 */
import { tr } from '../../../../framework/data/locale'
import { singly } from '../../../core/net/requests'
import { screens } from '../../../core/session/screens'
import { getQualityColor } from '../../../core/view/format'
import { FoodService } from '../../../models/foodService'
import { BanquetType } from '../../../shared/food'
import { tellSuccess } from '../../../ui/widgets/tellSuccess'
import { wordsOf } from '../hall/outcomes'
import { ownCard, seat, serve, served } from '../hall/table'
import type { CookedDish } from '../records/cookedDish'
import { ManageItem, markOf } from './manageItem'

/** A table of the player's own. */
export class MyBanquetItem extends ManageItem<CookedDish> {
  override onReady(): void {
    super.onReady()
    this.btn_refuse.visible = false
    this.tap(this.btn_cancel, this.cancel)
  }

  protected override show(record: CookedDish): void {
    const { type, tUser, tUserType, endTime } = record.data
    const isPersonal = type === BanquetType.PERSON
    seat(this.cpn_goto, ownCard())
    serve(this, 1, served(record))
    // The guest's seat is filled for a personal banquet only; an open one leaves it null and shows
    // the placeholder person and the global mark instead.
    seat(this.cpn_invite, isPersonal ? tUser : null)
    serve(this, 2, 'unknown')
    this.img_person_2.visible = !isPersonal
    this.img_manage_type.source = isPersonal ? markOf(tUserType) : 'tip_banquet_manage_global_png'
    this.showTime(endTime)
  }

  private readonly cancel = singly(async () => {
    if (!this.record) return
    // Taken before the first wait, since the item may hold another record by the time the player
    // answers; the request and the message must still concern the table he tapped.
    const { id, name, quality } = this.record
    const onPaper = getQualityColor(quality, true)
    const answer = await screens.confirm({ text: tr('cook@canelConfirm', { color1: onPaper, name }) })
    if (answer !== 'yes') return
    // A failed request and a reply without awards both end in an empty list, so refund is
    // undefined and nothing is told.
    const [refund] = (await FoodService.reqCancelBanquet(id))?.awds ?? []
    const color1 = getQualityColor(quality)
    if (refund) tellSuccess('cook@canelConfirmSuc', { color1, fName: name, ...wordsOf(refund) })
  })
}
