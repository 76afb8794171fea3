/*
 * Base of the boxes in which a player sets a count by buttons or by typing. A subclass calls
 * `begin` once it knows the item and the most that can be bought; from then on every change passes
 * through `choose`, which clamps the count, writes it back to the field and calls `showPrice`. The
 * subclass supplies `showPrice` and `buy`, and both can rely on `count` being clamped already.
 */
import { Event } from '../../../engine/events/event'
import type { EditableText } from '../../../engine/text/editableText'
import type { Label } from '../../../engine/text/label'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { tooltipTR } from '../../../framework/ui/tooltip'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import { getItemIcon } from '../../core/items/itemIcons'
import { singly } from '../../core/net/requests'
import { addDisposableListener } from '../../core/util/disposables'
import { paperColour } from '../../core/view/format'
import type { ItemRow } from '../../shared/tables'
import type { PropItemComp } from '../items/propItemComp'

/** A power of ten with one digit less than the number: 10 for 57. */
const stepFor = (most: number): number => 10 ** (String(Math.max(1, most)).length - 1)

/** Asks how many of something the player wants to buy. */
export abstract class CountBox extends UIComponent {
  declare lbl_des: Label
  declare icon: PropItemComp & { lbl_num: Label }
  /** What it costs. */
  declare img_item: Image
  declare lbl_need: Label
  declare lbl_num: EditableText
  declare btn_reduce: Button
  declare btn_min: Button
  declare btn_add: Button
  declare btn_max: Button
  declare btn_buy: Button

  protected count = 1
  protected most = 0
  /** What remains chosen when the player can buy nothing. */
  protected readonly least: number = 1
  private step = 1

  constructor() {
    super()
    this.skinName = 'PanelCommonBuy2Skin'
  }

  protected abstract showPrice(): void
  protected abstract buy(): Promise<unknown>

  /**
   * `num` is how many pieces one purchase holds and appears on the icon alone; the chosen count
   * starts at 1 whatever it is. `showPrice` runs before this returns, so a subclass must have set
   * whatever that needs.
   */
  protected begin(row: ItemRow | null, costId: number, num: number, most: number): void {
    this.lbl_des.text = tr(row?.name ?? '')
    this.lbl_des.textColor = paperColour(row?.quality ?? 0)
    if (costId) this.img_item.source = getItemIcon(costId)
    if (row) this.icon.setProp({ propId: row.id, opts: { nameVisible: false } })
    this.icon.runOnSkinLoad(() => this.showNumber(num))
    this.most = most
    this.step = stepFor(most)
    this.btn_min.label = `-${this.step}`

    this.tap('btn_reduce', () => this.reduce(1))
    // With 57 as the most, the step is 10: from 15 the button leads to 5, and from there to 1,
    // since `choose` lifts -5 to 1.
    this.tap('btn_min', () => this.reduce(this.step))
    this.tap('btn_add', () => this.raise(this.count + 1))
    this.tap('btn_max', () => this.raise(this.most))
    this.tap(
      'btn_buy',
      singly(() => this.buy()),
    )
    this.lbl_num.accepts = '0-9'
    // Typed text counts once the field loses focus; until then `count` keeps its former value.
    this.disposeArr.push(addDisposableListener(this.lbl_num, Event.FOCUS_OUT, this.takeTyped, this))
    this.choose(1)
  }

  /** Other cells leave a single one unsaid. */
  private showNumber(num: number): void {
    const { lbl_num: label } = this.icon
    label.visible = true
    label.text = `x${num}`
  }

  protected choose(count: number): void {
    // With 57 as the most, 80 becomes 57 and 0 becomes 1. `least` matters when the most is 0: the
    // inner part then gives 0, which stays 0 or becomes 1 depending on the subclass.
    this.count = Math.max(this.least, Math.min(Math.max(1, count), this.most))
    this.lbl_num.text = String(this.count)
    this.showPrice()
  }

  private reduce(step: number): void {
    if (this.count <= 1) tooltipTR('main@shopTip2')
    else this.choose(this.count - step)
  }

  private raise(count: number): void {
    if (this.count >= this.most) tooltipTR('main@shopTip1')
    else this.choose(count)
  }

  private takeTyped(): void {
    // An empty field parses to NaN and a typed 0 is falsy, so both become 1.
    const typed = Number.parseInt(this.lbl_num.text, 10) || 1
    // Only tells the player that it was too many; the clamping itself happens in `choose`.
    if (typed > this.most) tooltipTR('main@shopTip1')
    this.choose(typed)
  }
}
