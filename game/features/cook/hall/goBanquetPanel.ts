/*
 * Lets the player bring one of his free dishes to another player's table, for a price. The tables
 * show both sides, DishChoice keeps the choice, and refresh redraws it whenever dishes or
 * possessions change. Paying runs through go: it claims the outcome of the dish, sends the
 * request, and then dine waits for the record of the meal. If that comes in time it is shown and
 * the panel closes; otherwise the outcome is left for the hall to tell.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { setTimeout } from '../../../../framework/runtime/timers'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { BitmapLabel, Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { singly } from '../../../core/net/requests'
import { getEatenList } from '../../../models/food'
import { FoodService } from '../../../models/foodService'
import type { Banquet, CookedDish as Dish, EatenDish } from '../../../shared/food'
import { BGMoHuBehavior } from '../../../ui/views/bgMoHuBehavior'
import { followPossessions } from '../../../ui/views/followPossessions'
import { UIOpen } from '../../../ui/views/uiOpen'
import { tellSuccess } from '../../../ui/widgets/tellSuccess'
import { BanquetInvite } from '../records/banquetInvite'
import { CookedDish } from '../records/cookedDish'
import { EatenRecord } from '../records/eatenRecord'
import { DishChoice } from './dishChoice'
import { leaveToHall, showEaten, takeOutcome, wordsOf } from './outcomes'
import { payable, showPrice } from './price'
import { ownCard, type PairTable, seat, serve, served } from './table'

/**
 * In milliseconds, counted from the moment the request has succeeded.
 */
const PATIENCE = 3000

/** Brings a dish to somebody else's table. */
export class GoBanquetPanel extends UIComponent {
  declare lbl_title: BitmapLabel
  declare ct_show: PairTable
  declare grp_no: DisplayObject
  declare list: List
  declare img_coin: Image
  declare lbl_coin_num: Label
  declare btn_coin: Button
  declare btn_choose: Button

  private dishes!: DishChoice
  /** Ends the wait for what has come of the banquet. */
  private giveUp = () => {}

  static show(banquet: Banquet): GoBanquetPanel {
    return UIOpen.openBox(new GoBanquetPanel(banquet))
  }

  constructor(private readonly banquet: Banquet) {
    super()
    this.name = 'GoBanquetPanel'
    this.skinName = 'PanelInviteBanquetSkin'
    this.addBehavior(new BGMoHuBehavior())
  }

  override onReady(): void {
    const { banquet, ct_show: table } = this
    this.setState('go')
    this.lbl_title.text = tr('cook@goBanquetTitle', { place: '' })
    this.btn_coin.label = tr('cook@goBanquetTitle', { place: ' ' })
    // The record is only borrowed: the dish and the label of the button are taken from it before
    // it goes back.
    const offered = BanquetInvite.create(banquet)
    seat(table.cpn_goto, ownCard())
    seat(table.cpn_invite, banquet.user)
    serve(table, 2, served(offered))
    this.btn_choose.label = offered.name
    BanquetInvite.recyle(offered)
    // The kind is set by the host, so this button only explains that it can't be changed.
    this.tap(this.btn_choose, () => tooltipTR('cook@notAllowChange'))
    this.tap(this.btn_coin, this.go)
    this.dishes = new DishChoice(this, () => this.refresh())
    followPossessions(this, this.refresh, ['Food.getCookedList', 'Bag.getList'], 'user_gc_change')
    // The choice is empty until it is first shown, so the check below would be true for everybody
    // without this call.
    this.refresh()
    if (this.dishes.isEmpty) tooltipTR('cook@noFoodGoBanquet')
  }

  override onExit(): void {
    // Without this, dine could wait for ever once the panel is gone, and the outcome would not be
    // left to the hall.
    this.giveUp()
  }

  private refresh(): void {
    const { dishes, banquet } = this
    // This must come first, as it settles which dishes there are and which one is chosen; all that
    // follows reads from it.
    dishes.show(banquet.fId)
    this.grp_no.visible = dishes.isEmpty
    const record = dishes.chosen && CookedDish.create(dishes.chosen)
    serve(this.ct_show, 1, record ? served(record) : null)
    if (record) CookedDish.recyle(record)
    showPrice(this, banquet.fId)
  }

  private readonly go = singly(async () => {
    // Taken once before the wait, so the outcome is claimed, asked for and given back for the same
    // dish even if the choice changes meanwhile.
    const { chosen } = this.dishes
    if (!chosen) {
      tooltipTR('cook@noFoodGoBanquet')
      return
    }
    const { id, fId, type } = this.banquet
    const price = payable(fId, true)
    // Nothing has been claimed or sent yet, so it is enough to stop here.
    if (!price) return
    // Claimed before the request, because the result may arrive as soon as it is answered. A
    // refusal and a wait in vain both give it back through leaveToHall.
    takeOutcome(chosen.id)
    if (await FoodService.reqGoBanquet(chosen.id, id, price.cost, type)) {
      tellSuccess('cook@goBanquetSuc', wordsOf(price))
      await this.dine(chosen)
    } else leaveToHall(chosen.id)
    // The table may have been gone before.
    void FoodService.reqGlobalBanquetList(false)
  })

  private async dine({ id }: Dish): Promise<void> {
    // If the panel was closed during the request there is no wait at all, and the outcome goes
    // straight to the hall.
    const eaten = this.isEnter && (await this.outcomeOf(id))
    if (eaten) {
      showEaten(EatenRecord.create(eaten))
      UI.remove(this)
      return
    }
    // The player may have closed the panel while waiting; then he gets no message, but the hall
    // still receives the outcome.
    if (this.isEnter) tooltipTR('cook@goBanquetFailed')
    leaveToHall(id)
  }

  /** It follows the answer by itself; nothing when it is late, or the player does not wait. */
  private outcomeOf(dish: number): Promise<EatenDish | undefined> {
    // A promise settles once, so the first of three decides: the fitting result, the end of the
    // patience, or the closing of the panel. Whatever comes after has no effect.
    return new Promise((resolve) => {
      this.giveUp = () => resolve(undefined)
      setTimeout(this.giveUp, null, PATIENCE, this.disposeArr)
      this.on('go_banquet_result', async () => {
        // The event doesn't say here whose result it brings, so the list is searched for the
        // player's dish. If it is not there, the wait goes on.
        const eaten = (await getEatenList()).find(({ id }) => id === dish)
        if (eaten) resolve(eaten)
      })
    })
  }
}
