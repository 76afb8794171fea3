/*
 * Draws a gift with the number owned and sends it by tap or by holding the button. follow() ties
 * the item to its current data and runs both when the item becomes ready and when the data changes
 * later. Taps and repeats end in the same send, which singly guards, so a repeat that comes during
 * a running request starts no second one.
 */
import { TouchEvent } from '../../../../engine/display/touch'
import { tr } from '../../../../framework/data/locale'
import { type Disposable, dispose } from '../../../../framework/runtime/disposable'
import { put } from '../../../../framework/runtime/events'
import type { Button } from '../../../../framework/ui/widgets/button'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { playSound } from '../../../core/audio/sounds'
import { PropModel } from '../../../core/items/propModel'
import { paidRequest } from '../../../core/net/payments'
import { isReply, singly } from '../../../core/net/requests'
import { addDisposableListener } from '../../../core/util/disposables'
import { FlyPropItem } from '../../../ui/items/flyPropItem'
import type { PropItemComp } from '../../../ui/items/propItemComp'
import { LongPressRepeater } from '../../../ui/widgets/longPress'

interface Gift {
  itemId: number
  /** For whom. */
  cId: number
}

/** A kind of gift. While the button is held one follows the other, each when the one before has arrived. */
export class PartnerGiftItem extends Item {
  declare item: PropItemComp
  declare lbl_add: Label
  declare btn_send: Button

  private held: LongPressRepeater | null = null
  /**
   * Tells the tap that ends a long press from a plain one.
   */
  private wasHeld = false
  private watchers: Disposable[] = []

  override onReady(): void {
    this.held = new LongPressRepeater(this.btn_send, () => {
      this.wasHeld = true
      this.send()
    })
    const begin = () => {
      // Each touch starts as a plain tap; without this, one long press would silence the taps
      // after it.
      this.wasHeld = false
    }
    this.disposeArr.push(this.held, addDisposableListener(this.btn_send, TouchEvent.BEGIN, begin))
    // Letting go after a long press can count as a tap too, and would send one gift more than the
    // hold did.
    this.tap(this.btn_send, () => this.wasHeld || this.send())
    this.follow()
  }

  override onExit(): void {
    this.watchers = dispose(this.watchers)
  }

  override onDataUpdate(): void {
    // Before the item is ready its parts can't be filled; onReady calls follow() itself.
    if (this.isEnter) this.follow()
  }

  private follow(): void {
    const gift = this.data as Gift | null
    // The old watcher must go before other data is followed, as its callback would write the
    // former gift's number into this item.
    this.watchers = dispose(this.watchers)
    if (!gift) return
    const show = () => this.item.setProp({ propId: gift.itemId, num: PropModel.getNum(gift.itemId) })
    show()
    this.lbl_add.text = `+${PropModel.getValue(gift.itemId, 'value')}`
    this.watchers.push(PropModel.watchNum(gift.itemId, show))
  }

  private readonly send = singly(async () => {
    // Read before the request, so the message names the gift that was sent even if the item has
    // been given other data by then.
    const { itemId, cId } = this.data as Gift
    if (!PropModel.hasEnough(itemId, 1, true)) {
      // Otherwise the held button would go on repeating a check that fails.
      this.held?.stop()
      return
    }
    if (!isReply(await paidRequest('nfa.b', { cId, itemId, num: 1 }))) return
    put('partner_send_gift')
    const words = { name: PropModel.getQualityName(itemId, 1), num: PropModel.getValue(itemId, 'value') }
    FlyPropItem.show({ colorText: tr('main@partnerGiftTip', words) })
    playSound('heartup_mp3')
  })
}
