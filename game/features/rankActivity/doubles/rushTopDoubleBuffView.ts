/*
 * Sells a competition's double rewards and shows how many are waiting. The model's id determines
 * both the buff and its price. onReady draws what stays fixed, then ties the bar to the
 * 'AwardBuff.getInfo' cache entry and the cost to the number of the item paid with. A purchase
 * only sends its request; the display follows through those two subscriptions.
 */
import type { ProgressBar } from '../../../../engine/ui/controls'
import type { Image } from '../../../../engine/ui/image'
import { cache } from '../../../../framework/data/cache'
import { tr } from '../../../../framework/data/locale'
import { Component } from '../../../../framework/ui/component'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { getItemIconRes } from '../../../core/items/itemIcons'
import { PropModel } from '../../../core/items/propModel'
import { getBlock } from '../../../core/net/getBlock'
import { paidRequest } from '../../../core/net/payments'
import { singly } from '../../../core/net/requests'
import { paramNumber } from '../../../core/util/param'
import { GREEN, RED } from '../../../core/view/colours'
import { setQualityColor } from '../../../core/view/format'
import { doubleBuffPrice } from '../../../models/rushTop/doubleBuffs'
import type { RushTopModel } from '../../../models/rushTop/rushTopModel'
import { type DoubleBuff, doubleSoldBy } from '../../../shared/doubleBuffs'
import type { PropItemComp } from '../../../ui/items/propItemComp'

const colours = { enough: GREEN, lacking: RED }

/** Some competitions sell rewards that count twice; how many wait, and what more of them cost. */
export class RushTopDoubleBuffView extends Component {
  declare lbl_tips_1: Label
  declare lbl_tips_2: Label
  declare item_1: PropItemComp
  declare item_2: PropItemComp
  declare progressBar: ProgressBar & { lbl: Label }
  declare img_cost: Image
  declare lbl_cost: Label
  declare btn_buy: Button
  private readonly buff: DoubleBuff

  constructor(private readonly model: RushTopModel) {
    super()
    // Create this view only for a competition for which doubleSoldBy finds a buff: the assertion
    // checks nothing, and onReady reads the buff's fields straight away.
    this.buff = doubleSoldBy(model.id)!
    this.skinName = 'ListDoubleSkin'
  }

  override onReady(): void {
    this.left = this.right = this.top = this.bottom = 0
    const { type, propId } = this.buff
    const [item = 0] = this.price
    this.progressBar.slideDuration = 0
    // One locale text holds the descriptions of all types, parted by "|". Type 1 takes the second
    // part; a type without a part gets an empty text.
    this.lbl_tips_2.text = tr('main@doubleBuffDesc').split('|')[type] ?? ''
    this.lbl_tips_1.text = PropModel.getName(propId)
    setQualityColor(this.lbl_tips_1, PropModel.get(propId)?.quality ?? 0)
    for (const cell of [this.item_1, this.item_2]) cell.setProp({ propId, num: 0 })
    this.img_cost.source = getItemIconRes(item)
    this.tap(
      this.btn_buy,
      singly(() => this.activate()),
    )
    // Both subscriptions are kept in disposeArr, so that they can end with the view.
    this.disposeArr.push(
      cache.onChange('AwardBuff.getInfo', this.showWaiting, this),
      PropModel.watchNum(item, this.showCost, this),
    )
    this.showWaiting()
    this.showCost()
  }

  private get price(): number[] {
    return doubleBuffPrice(this.model.id)
  }

  /**
   * Counts as 0 while the block is not there or has no entry for this buff.
   */
  private get waiting(): number {
    return getBlock('AwardBuff.getInfo')?.i[this.buff.key] ?? 0
  }

  private showWaiting(): void {
    const { waiting, progressBar: bar } = this
    bar.maximum = paramNumber(this.buff.limit)
    bar.value = waiting
    // With a limit of 20, 19 waiting reads "19", while 20 is followed by the text for the maximum
    // in brackets.
    bar.lbl.text = waiting >= bar.maximum ? `${waiting}(${tr('main@max')})` : String(waiting)
  }

  /**
   * Holding 1 of 3 needed reads "1/3" in the lacking colour. Only the button's label changes then;
   * it stays enabled, and activate() checks the amount again.
   */
  private showCost(): void {
    const [item = 0, count = 0] = this.price
    const hasEnough = PropModel.hasEnough(item, count)
    this.lbl_cost.text = `${PropModel.getNum(item)}/${count}`
    this.lbl_cost.textColor = hasEnough ? colours.enough : colours.lacking
    this.btn_buy.label = tr(hasEnough ? 'main@btnActivite' : 'main@btnGetWay')
  }

  private async activate(): Promise<void> {
    const [item = 0, count = 0] = this.price
    if (!PropModel.hasEnough(item, count, true)) return
    const { base, limit } = this.buff
    // A purchase must fit in whole. With a base of 5 and a limit of 20 it passes at 15 waiting,
    // since 20 is not above 20, but is refused at 16.
    if (this.waiting + paramNumber(base) > paramNumber(limit)) {
      tooltipTR('main@doubleBuffTip2')
      return
    }
    await paidRequest('ab.a', { type: this.model.id })
  }
}
