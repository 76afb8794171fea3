/*
 * Fetches the day's offer for an hour of training at once, shows it in a box and claims it free,
 * for ingots or with an item. The offer lives in one field that the counts, the drawing and both
 * claims read, so it must be set before the first refresh. Both buttons go through the same check,
 * since the day may turn while the box is open. After a claim that succeeded, or when game data
 * changes, the offer is fetched anew and the box drawn again.
 */
import type { Group } from '../../../engine/ui/group'
import type { Scroller } from '../../../engine/ui/scroller'
import { tr } from '../../../framework/data/locale'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { PropModel } from '../../core/items/propModel'
import { isReply, singly, socketRequest } from '../../core/net/requests'
import { checkDayChange } from '../../core/player/dayChange'
import { getUserField } from '../../core/player/userField'
import { screens } from '../../core/session/screens'
import { Countdown } from '../../core/time/countdown'
import { isOver } from '../../core/time/gameDay'
import type { RewardEntry } from '../../core/types/records'
import { setShownInLayout } from '../../core/view/layout'
import { getVipValue } from '../../models/offers/vip'
import { FunKey } from '../../shared/funKey'
import { PropId } from '../../shared/propIds'
import { PaperPropItem } from '../../ui/items/propItem'
import { BGMoHuBehavior } from '../../ui/views/bgMoHuBehavior'
import { UIOpen } from '../../ui/views/uiOpen'
import { setListData } from '../../ui/widgets/listData'
import { claimQuickSettle } from './claims'

interface Offer {
  settleX: RewardEntry[]
  /** Used today. */
  freeTimes: number
  costTimes: number
  /** In ingots; 0 while a free one is left. */
  cost: number
  ts: number
  /** When the day ends of which it tells. */
  expire: number
}

/**
 * Gives undefined when the answer is no proper reply; show then opens nothing, and askAgain keeps
 * the offer it has.
 */
async function askOffer(): Promise<Offer | undefined> {
  const reply = await socketRequest('h.ac')
  // The end of the day is taken from the player's data as the reply arrives and stays with the
  // offer, so canClaim can later tell that the counts are of a day gone by.
  return isReply(reply) ? Object.assign(reply, { expire: getUserField('nextDayTime') }) : undefined
}

const inSight = 4
const widest = 480

/** An hour of training at once: some are free each day, others cost ever more, or a charm. */
export class QuickSettleBox extends UIComponent {
  static async show(): Promise<void> {
    if (checkDayChange()) return
    const offer = await askOffer()
    if (offer) UIOpen.openBox(new QuickSettleBox(), offer)
  }

  declare list_1: List
  declare scr_1: Scroller
  declare lbl_num: Label
  declare lbl_time: Label
  declare grp_ingot: Group
  declare lbl_ingot: Label
  declare grp_item: Group
  declare lbl_item: Label
  declare btn_get_ingot: Button
  declare btn_get_item: Button
  private offer!: Offer
  private countdown: Countdown | null = null

  constructor() {
    super()
    this.skinName = 'KuaisuGuajiSkin'
    this.addBehavior(new BGMoHuBehavior())
  }

  override onReady(offer: Offer): void {
    this.offer = offer
    this.list_1.itemRenderer = PaperPropItem
    this.btn_get_item.throttle = this.btn_get_ingot.throttle = 1000
    this.tap(this.btn_get_item, singly(this.getByItem))
    this.tap(this.btn_get_ingot, singly(this.getByIngots))
    this.on('game_data_change', this.askAgain, this)
    // onReady has no call of refresh itself: the first drawing is left to this callback. The offer
    // and the item renderer are therefore set above it.
    this.disposeArr.push(FunUnlockManager.i.bindVisibleFun(FunKey.zhaoshi, () => this.refresh()))
  }

  override onExit(): void {
    this.countdown?.dispose()
    this.countdown = null
  }

  private get freeLeft(): number {
    // Held at 0, so that a count above the allowance takes nothing away from the paid ones when
    // the two are added.
    return Math.max(0, getVipValue('freeGuaji') - this.offer.freeTimes)
  }

  private get paidLeft(): number {
    // 'guajiTime' counts the free ones too, so they are taken off first: with 3 in all, 1 free and
    // 1 paid for already, 1 is left.
    return Math.max(0, getVipValue('guajiTime') - getVipValue('freeGuaji') - this.offer.costTimes)
  }

  private refresh(): void {
    const { settleX, cost, ts } = this.offer
    this.currentState = FunUnlockManager.i.isOpen(FunKey.zhaoshi) ? 'action' : 'normal'
    setListData(this.list_1, settleX)
    this.scr_1.width = settleX.length > inSight ? widest : Number.NaN
    const left = this.freeLeft + this.paidLeft
    this.lbl_num.text = String(left)
    // refresh runs many times in the life of a box; without this each run would leave one more
    // countdown at work on the same label.
    this.countdown?.dispose()
    this.countdown = new Countdown({ component: this.lbl_time, endTime: ts, complete: () => {} })
    setShownInLayout(this.grp_ingot, cost > 0)
    this.lbl_ingot.text = `x${cost}`
    this.btn_get_ingot.enabled = this.btn_get_item.enabled = left > 0
    this.btn_get_ingot.whyNot = this.btn_get_item.whyNot = 'settle@timeEnd'
    const isFree = this.freeLeft > 0
    this.btn_get_ingot.label = tr(isFree ? 'settle@freeGet' : 'settle@get')
    this.btn_get_item.label = tr('settle@use')
    this.lbl_item.text = 'x1'
    // The item isn't offered while a free claim is left, so it can't be spent on what costs
    // nothing.
    setShownInLayout(this.grp_item, !isFree && PropModel.getNum(PropId.freeSettleItem) > 0)
  }

  private readonly getByItem = async (): Promise<void> => {
    // The number of items is read after the wait, as it may have changed while a dialog was open.
    if (!(await this.canClaim()) || !PropModel.getNum(PropId.freeSettleItem)) return
    await this.claim({ useItem: 1 })
  }

  private readonly getByIngots = async (): Promise<void> => {
    if (!(await this.canClaim())) return
    // A free claim skips the look at the ingots. Free and paid claims send the same empty request;
    // just the item is named in it.
    if (this.freeLeft || PropModel.hasEnough(PropId.gc, this.offer.cost, true)) await this.claim({})
  }

  /** What the box tells is of today, and there is something left of it. */
  private async canClaim(): Promise<boolean> {
    if (checkDayChange()) return false
    if (isOver(this.offer.expire)) {
      await screens.confirm({ text: 'main@dataChange', no: '' })
      // The new counts and cost are drawn, but the claim is dropped: the player has to tap again,
      // now knowing them.
      await this.askAgain()
      return false
    }
    if (this.freeLeft + this.paidLeft) return true
    screens.tooltip('settle@timeEnd')
    return false
  }

  private async claim(p: { useItem?: 1 }): Promise<void> {
    if (await claimQuickSettle(p)) await this.askAgain()
  }

  private async askAgain(): Promise<void> {
    const offer = await askOffer()
    // The box may have been closed during the request, and then it must not be drawn any more.
    if (!offer || !this.isEnter) return
    this.offer = offer
    this.refresh()
  }
}
