/*
 * Offers two ways to get more of a daily allowance: diamonds on one side, and an item or an advert
 * on the other. A rule picked by kind supplies everything that differs between kinds; its `read`
 * gives a fresh `Allowance`, which `redraw` stores and paints. Purchases and adverts check the
 * limits, let the rule or the server act, and then redraw or close. Changes to the item counts, to
 * the user's data and to the stock lead back to `redraw`, so the stored allowance follows them.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Label } from '../../../engine/text/label'
import type { Image } from '../../../engine/ui/image'
import type { UIElement } from '../../../engine/ui/uiElement'
import { cache } from '../../../framework/data/cache'
import { tr } from '../../../framework/data/locale'
import type { Disposable } from '../../../framework/runtime/disposable'
import { tooltipTR } from '../../../framework/ui/tooltip'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import { getItemIcon } from '../../core/items/itemIcons'
import { PropModel } from '../../core/items/propModel'
import { paidRequest } from '../../core/net/payments'
import { isReply, singly } from '../../core/net/requests'
import { disposeNull } from '../../core/view/delays'
import { setStatusColor, statusHtml } from '../../core/view/format'
import { setShownInLayout } from '../../core/view/layout'
import { setHtmlText } from '../../core/view/richText'
import { PropId } from '../../shared/propIds'
import { FlyPropItem } from '../items/flyPropItem'
import { CommonRewardPanel } from '../rewards/commonRewardPanel'
import { BGMoHuBehavior } from '../views/bgMoHuBehavior'
import { tellSuccess } from '../widgets/tellSuccess'
import { type Allowance, type BuyCountRule, type BuyKind, buyCountRules, UNCOUNTED } from './buyCountRules'
import { StaminaAdverts } from './staminaAdverts'
import { showStock } from './stock'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    refresh_dailybossinfo: true
    /** Stamina or searches have been bought. */
    tili_buy_done: true
  }
}

interface BuyCountOptions {
  type: BuyKind
  val?: unknown
}

/** An advert flies in with this, whatever it was worth. */
const SHOWN_FOR_ADVERT = 10

/** More of what there is only so much of in a day: for diamonds, or for an item or an advert. */
export class CommonBuyCountPanel extends UIComponent {
  declare item_icon?: Image
  declare lbl_des_main_1?: Label
  declare img_up?: UIElement
  declare lbl_des_main_2: Label
  declare lbl_des_main_3: Label
  declare lbl_limit_1: Label
  declare lbl_limit_2: Label
  declare lbl_cost_1: Label
  declare lbl_get_1: Label
  declare btn_buy: Button
  declare icon_cost_2: Image
  declare lbl_cost_2: Label
  declare lbl_title_2: Label
  declare lbl_get_2: Label
  declare btn_buy_2: DisplayObject
  declare btn_view: DisplayObject
  declare lbl_tip: Label

  private rule!: BuyCountRule
  /**
   * The state as last painted. It is unset until the first `redraw`, so nothing may read it before
   * that.
   */
  private allowance!: Allowance
  /**
   * Belongs to the current painting: each `redraw` disposes the old one before it may make
   * another, and `onExit` disposes the last.
   */
  private stock: Disposable | null = null
  private readonly adverts = new StaminaAdverts()

  static show({ type, val }: BuyCountOptions): CommonBuyCountPanel {
    // The rule is built here from `val`, so `onReady` receives a finished rule and `val` goes no
    // further.
    return UI.openBox(new CommonBuyCountPanel(), type, buyCountRules[type](val))
  }

  constructor() {
    super()
    this.name = 'CommonBuyCountPanel'
    this.addBehavior(new BGMoHuBehavior())
    this.skinName = 'CommonAllBuySkin'
  }

  override onReady(type: BuyKind, rule: BuyCountRule): void {
    this.rule = rule
    this.currentState = `state_${type}`
    // Must come before the watchers below, which take their item ids from the allowance that this
    // call reads.
    this.redraw()
    this.tap(
      'btn_buy',
      singly(() => this.buy(true)),
    )
    this.tap(
      'btn_buy_2',
      singly(() => this.buy(false)),
    )
    this.tap(
      'btn_view',
      singly(() => this.watch()),
    )
    // The ids are taken once, from the first reading; later redraws do not change what is watched.
    // An id that is missing or 0 is skipped.
    const { itemId, other } = this.allowance
    for (const id of [itemId, other.itemId])
      if (id) this.disposeArr.push(PropModel.watchNum(id, this.redraw, this))
    // Another day has its own prices and limits, and diamonds may have come meanwhile.
    cache.onChange('User.getInfo', this.redraw, this, this.disposeArr)
    // The rule takes in the new count first, so that the redraw reads a state that already
    // includes it.
    this.on('fight_inspore_refresh', (count: number) => {
      rule.cheered?.(count)
      this.redraw()
    })
    // The other kinds are finished here. For `power` the advert is offered now and again on each
    // `activate_event`.
    if (type !== 'power') return
    this.on('activate_event', () => this.adverts.offer())
    this.adverts.offer()
  }

  override onExit(): void {
    this.stock = disposeNull(this.stock)
  }

  private redraw(): void {
    this.allowance = this.rule.read()
    const { itemId, has, stock, about, info = '', note = '' } = this.allowance
    // Disposed before the branch, so that an earlier stock display does not go on writing to the
    // label when the new allowance has only a plain text.
    this.stock = disposeNull(this.stock)
    if (stock) this.stock = showStock(this.lbl_des_main_2, stock, () => this.redraw())
    else setHtmlText(this.lbl_des_main_2, about ?? '')
    if (this.item_icon && itemId) this.item_icon.source = getItemIcon(itemId)
    setHtmlText(this.lbl_des_main_3, info)
    this.lbl_tip.text = note
    if (this.lbl_des_main_1) setHtmlText(this.lbl_des_main_1, statusHtml(`${has}%`, true, true))
    if (this.img_up) setShownInLayout(this.img_up, !!this.allowance.canRise)
    this.showWays(this.allowance)
  }

  private showWays({ diamonds, other }: Allowance): void {
    showLeft(this.lbl_limit_1, diamonds.left)
    showLeft(this.lbl_limit_2, other.left)
    this.lbl_cost_1.text = `${PropModel.getShowNum(PropId.gc)}/${diamonds.cost}`
    setStatusColor(this.lbl_cost_1, PropModel.hasEnoughGc(diamonds.cost), true)
    this.lbl_get_1.text = diamonds.gain
    this.lbl_get_2.text = other.gain
    const { itemId } = other
    // An item id decides what the second side is: with one, its icon and `btn_buy_2` show; without
    // one, `btn_view` takes their place and leads to the advert.
    this.icon_cost_2.visible = this.btn_buy_2.visible = !!itemId
    this.btn_view.visible = !itemId
    this.lbl_title_2.text = tr(itemId ? 'main@commBuyCountInfo3' : 'main@commBuyCountInfo2')
    if (!itemId) {
      this.lbl_cost_2.text = tr('main@watchVideo')
      return
    }
    this.icon_cost_2.source = getItemIcon(itemId)
    // The second way takes one piece per purchase, so the 1 here must agree with the amount
    // checked in `buy`.
    this.lbl_cost_2.text = `${PropModel.getShowNum(itemId)}/1`
    setStatusColor(this.lbl_cost_2, PropModel.hasEnough(itemId, 1), true)
  }

  private async buy(withDiamonds: boolean): Promise<void> {
    // `has` is kept from before the request, because a redraw may replace `this.allowance` while
    // the reply is awaited.
    const { diamonds, other, has } = this.allowance
    const way = withDiamonds ? diamonds : other
    const isPaid = withDiamonds
      ? PropModel.hasEnoughGc(diamonds.cost, true)
      : PropModel.hasEnough(other.itemId!, 1, true)
    // The checks stop at the first that fails, so a player who cannot pay gets no tooltip about
    // limits as well.
    if (!isPaid || this.isSpent(way.left, 'main@powerMaxBuy') || this.isFull()) return
    // Without a route there is nothing to ask the server here: the rule's `bought` handles the
    // purchase, and the panel stays open without a redraw of its own.
    if (!way.route) {
      this.rule.bought?.(withDiamonds)
      return
    }
    const reply = await paidRequest(way.route, { ...way.p })
    if (!isReply(reply)) return
    this.rule.bought?.(withDiamonds)
    // `bought` has run by now, so a rule that updates its own numbers there is read with them.
    // Going from 40 to 60 reports success; an unchanged value stays silent.
    if (this.rule.read().has > has) tellSuccess('main@buyDone')
    if (reply.awds) {
      CommonRewardPanel.show(reply.awds)
      // Rewards close the panel. Without them it stays, and is redrawn unless the player left it
      // during the request.
      UI.remove(this)
    } else if (this.isEnter) this.redraw()
  }

  private async watch(): Promise<void> {
    if (this.isFull() || this.isSpent(this.allowance.other.left, 'main@powerMaxWatch')) return
    const result = await this.adverts.watch()
    if (!result) return
    const { gain, isWatched } = result
    if (gain > 0) {
      tellSuccess(isWatched ? 'main@watchDone' : 'main@watchDone1')
      // A gain of 0 skips both the message and the flying item, even if the advert was watched.
      // Otherwise the number shown is 10 for a watched advert and the real gain for anything else.
      FlyPropItem.show({ propId: PropId.tili, num: isWatched ? SHOWN_FOR_ADVERT : gain })
    }
    // The panel may have been closed while the advert ran; its labels are then left alone and no
    // further advert is offered.
    if (!this.isEnter) return
    this.redraw()
    if (isWatched) this.adverts.offer()
  }

  private isSpent(left: number | undefined, text: string): boolean {
    // An undefined number means that there is no limit to check, whereas 0 means that nothing is
    // left.
    const isSpent = left !== undefined && left <= 0
    if (isSpent) tooltipTR(text)
    return isSpent
  }

  private isFull(): boolean {
    // Reads the rule anew instead of using the painted allowance, which may be older. A rule
    // without `isFull` never counts as full.
    const isFull = !!this.rule.isFull?.(this.rule.read())
    if (isFull) tooltipTR('main@tiliLimit')
    return isFull
  }
}

/**
 * Undefined hides the label, a number below `UNCOUNTED` is shown as what is left, and anything
 * from `UNCOUNTED` up reads as no limit. So 0 stays visible, in the colour for a status that is
 * not met.
 */
function showLeft(label: Label, left: number | undefined): void {
  label.visible = left !== undefined
  if (left === undefined) return
  const isCounted = left < UNCOUNTED
  const text = isCounted
    ? tr('main@limitBuy', { v: statusHtml(left, left > 0, true) })
    : statusHtml(tr('main@noLimit'), true, true)
  setHtmlText(label, text)
}
