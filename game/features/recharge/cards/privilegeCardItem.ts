/*
 * Shows one card in one of two states: for sale with its price, or running with the days left and
 * a daily reward to claim. Static pictures and amounts come from the card and the tables, whereas
 * the state comes from the player's record under the card's key. Data updates draw both parts; the
 * end of the countdown redraws just the state. Buying and claiming send their requests and leave
 * the redrawing to the view that holds the list.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { getConfig } from '../../../../framework/data/tables'
import { type Disposable, dispose } from '../../../../framework/runtime/disposable'
import type { RedPointView } from '../../../../framework/ui/redPointView'
import type { Button } from '../../../../framework/ui/widgets/button'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { buy } from '../../../boot/platforms/buy'
import { getPriceText } from '../../../boot/platforms/prices'
import { paidRequest } from '../../../core/net/payments'
import { isReply, singly } from '../../../core/net/requests'
import { getUserField } from '../../../core/player/userField'
import { Countdown } from '../../../core/time/countdown'
import { isOver, isToday } from '../../../core/time/gameDay'
import { setShownInLayout } from '../../../core/view/layout'
import { DAY } from '../../../shared/time'
import { FlyPropItem } from '../../../ui/items/flyPropItem'
import type { PropItemComp } from '../../../ui/items/propItemComp'
import { setEnabled } from '../../../ui/widgets/greyed'
import type { MovieView } from '../../../ui/widgets/movieView'
import { PrivilegeRewardBox } from './privilegeRewardBox'

export interface PrivilegeCard {
  /** By which its pictures are named. */
  id: 1 | 3
  /**
   * Names the field of the player's record with the card's end and last claim, and also picks the
   * contents of the reward box.
   */
  key: 'tq1' | 'tq2'
  rechargeId: number
  redName: string
}

/** A card that pays every day: what it costs and brings, or how long it still runs. */
export class PrivilegeCardItem extends Item {
  declare img_bg: Image
  declare img_des: Image
  declare mv: MovieView
  declare lbl_gc: Label
  declare lbl_vipExp: Label
  declare icon_daily: PropItemComp
  declare g_time: Group
  declare lbl_time: Label
  declare img_inactive: DisplayObject
  declare btn_buy: Button
  declare btn_get: Button & { tip: RedPointView }
  declare btn_help: Button
  /**
   * Holds one countdown at most, replaced whenever the state is drawn and released on exit.
   */
  private clock: Disposable[] = []

  override onReady(): void {
    this.tap(
      this.btn_buy,
      singly(async () => buy(this.card.rechargeId)),
    )
    this.tap(
      this.btn_get,
      singly(() => this.claim()),
    )
    this.tap(this.btn_help, () => PrivilegeRewardBox.show(this.card.key))
  }

  override onExit(): void {
    this.clock = dispose(this.clock)
  }

  override onDataUpdate(card: PrivilegeCard | null): void {
    if (!card) return
    const { id, rechargeId, redName } = card
    this.img_bg.source = `bg_rechange_${id}_bg_png`
    this.img_des.source = `tip_panel_rechange_des_${id}_3_png`
    this.mv.file = `tequan_light_${id}_ske_json`
    this.btn_get.tip.funName = redName
    const good = getConfig('recharge_json', rechargeId)
    // A recharge without a row in the table shows x0 here and +0 below instead of failing.
    this.lbl_gc.text = `x${good?.num ?? 0}`
    this.lbl_vipExp.text = `+${good?.vipExp ?? 0}`
    // Just the first of the daily awards has room here; without one the icon is left as it was.
    const daily = getConfig('privilege_card_json', rechargeId)?.dailyAwards[0]
    if (daily) this.icon_daily.setProp({ ...daily, opts: { nameVisible: false } })
    this.btn_buy.label = getPriceText(rechargeId)
    this.showState()
  }

  private get card(): PrivilegeCard {
    return this.data
  }

  private showState(): void {
    // Released before the check below, because a card that has run out returns early and must not
    // keep an old clock.
    this.clock = dispose(this.clock)
    const { time, awardTs } = getUserField(this.card.key)
    const isActive = !isOver(time)
    setShownInLayout(this.g_time, isActive)
    this.btn_get.visible = isActive
    // The sale side is the exact opposite of the running side, so one of the two buttons is
    // visible at a time.
    this.btn_buy.visible = this.img_inactive.visible = !isActive
    if (!isActive) return
    // A claim made today keeps the button in sight but disabled, with another label, until the day
    // changes and the item is drawn again.
    const isTaken = isToday(awardTs)
    setEnabled(this.btn_get, !isTaken)
    this.btn_get.label = tr(isTaken ? 'main@awded' : 'main@awd')
    // Rounded up, so a day that has begun counts in full: 1.2 days left show as 2, and the last
    // hours as 1.
    const trKey = (left: number) => tr('main@leftDays', { v: Math.ceil(left / DAY) })
    // Nobody tells when it ends.
    this.clock = [
      new Countdown({ component: this.lbl_time, endTime: time, trKey, complete: () => this.showState() }),
    ]
  }

  private async claim(): Promise<void> {
    const reply = await paidRequest('awd.a', { rId: this.card.rechargeId })
    // Just shows what was won. The button turns grey once the player's record has a new awardTs
    // and PrivilegeCardView redraws its items.
    if (isReply(reply)) FlyPropItem.show(reply.awards)
  }
}
