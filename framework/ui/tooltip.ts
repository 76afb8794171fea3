/*
 * Shows short messages that come in, stay for a while and go away by themselves. A call to tooltip
 * finds or adds the one stack, moves it above open top boxes and hands it the text; the stack then
 * takes an item, starts its animation and lays out the list. Showing, holding and hiding are
 * chained through callbacks, and the last of them takes the item off and gives it back to the
 * pool, unless it is the single item that is kept for reuse.
 */
import { HtmlTextParser } from '../../engine/text/htmlTextParser'
import type { Label } from '../../engine/text/label'
import { callLater } from '../../engine/time/frame'
import { removeTweens, tween } from '../../engine/time/tween'
import { type TextParams, tr } from '../data/locale'
import { display } from '../runtime/display'
import { pool } from '../runtime/pool'
import { style, type TooltipStyle } from './style'
import { UI } from './ui'
import { type ShowAnimation, UIComponent } from './uiComponent'

const markup = new HtmlTextParser()
/**
 * Milliseconds between the end of the show animation and the start of the hide animation, unless
 * the animation passes its own time to done.
 */
const holdMs = 2000

export class TooltipItem extends UIComponent {
  declare label?: Label | null
  text = ''
  style = style.tooltip

  override init(text: string, look: TooltipStyle): void {
    this.text = text
    this.style = look
    this.skinName = look.skinName
    // A reused item may have its label already, while a new one may get it later; refresh does
    // nothing without a label, and onReady calls it again.
    this.refresh()
  }

  override onReady(): void {
    this.refresh()
  }

  private refresh(): void {
    const { label } = this
    if (!label) return
    label.textColor = this.style.textColor
    label.textFlow = markup.parser(this.text)
  }
}

/** Jumps in from double size and fades away. */
const jumpIn: ShowAnimation = {
  show(item: TooltipItem, done) {
    item.visible = true
    item.scaleX = item.scaleY = 2
    // A pooled item still has the alpha of 0 that its last fade left, so it must be set back here.
    item.alpha = 1
    tween(item).to({ scaleX: 1, scaleY: 1 }, 300).call(done)
  },
  hide(item: TooltipItem, done) {
    tween(item).to({ alpha: 0 }, 200).call(done)
  },
}

/** The short messages in the middle of the screen, the newest lowest. */
class TooltipStack extends UIComponent {
  private static readonly OFFSET_Y = 0
  private readonly items: TooltipItem[] = []
  /** The one item of games that want no stack. */
  private single: TooltipItem | null = null

  constructor() {
    super()
    this.touchEnabled = this.touchChildren = false
  }

  show(text: string, look: TooltipStyle): void {
    const item = this.takeItem(text, look)
    look.effectFun?.()
    this.addChild(item)
    // The single item may be listed already; taking it out first moves it to the end and keeps it
    // from being listed twice.
    this.dropFromList(item)
    this.items.push(item)
    const animation = style.animation.tooltip ?? jumpIn
    // The one item may still be waiting for the end of its last text.
    removeTweens(item)
    animation.show(item, (hold: number = holdMs) => {
      tween(item)
        .wait(hold)
        .call(() => animation.hide(item, () => this.removeItem(item)))
    })
    this.arrange()
    // The second pass lays the items out with the heights they have by then.
    callLater(this.arrange, this)
  }

  private takeItem(text: string, look: TooltipStyle): TooltipItem {
    // The shared style decides between one item and many, whatever look was passed in.
    if (!style.tooltip.onlyOne) return pool(TooltipItem).get(text, look)
    this.single ??= new TooltipItem()
    this.single.init(text, look)
    return this.single
  }

  private removeItem(item: TooltipItem): void {
    // An item that is no longer listed was removed before, and must not go into the pool twice.
    if (!this.dropFromList(item)) return
    if (item !== this.single) pool(TooltipItem).recycle(item)
    this.removeChild(item)
  }

  private dropFromList(item: TooltipItem): boolean {
    const at = this.items.indexOf(item)
    if (at >= 0) this.items.splice(at, 1)
    return at >= 0
  }

  /**
   * Places the newest item first and goes upwards from it. Items that leave do not cause a new
   * layout; the others stay where they are until the next message.
   */
  private arrange(): void {
    const { items } = this
    const gap = TooltipStack.OFFSET_Y
    const total = items.reduce((sum, item) => sum + item.height + gap, 0)
    // The centre of the newest item: the middle of the screen, or lower when the pile is tall, but
    // at most 80% down. With a stage height of 1000, a total of 300 gives 500, 700 gives 700 and
    // 900 gives 800.
    let y = Math.min(Math.max(total, display.stageH / 2), display.stageH * 0.8)
    for (const item of items.toReversed()) {
      item.anchorOffsetX = item.width / 2
      item.anchorOffsetY = item.height / 2
      item.x = display.stageW / 2
      item.y = y
      y -= item.height + gap
    }
  }
}

let stack: TooltipStack | null = null

/** Shows a short message; markup is allowed, keys are not looked up. */
export function tooltip(text: string, look: TooltipStyle = style.tooltip): void {
  // A stack that was removed from the UI is not used again; a new one is added.
  if (!stack || !UI.hasUIComponent(stack)) stack = UI.addTooltip(TooltipStack)
  bringToFront(stack)
  stack.show(text, look)
}

/** What a dialog has to say must not lie behind that dialog. */
function bringToFront(view: TooltipStack): void {
  const { _tooltipLayer, _topBoxLayer } = UI.instance
  // The stack itself does not count, or it would hold itself on the top box layer after the last
  // dialog has closed.
  const layer = _topBoxLayer.children.some((each) => each !== view) ? _topBoxLayer : _tooltipLayer
  if (layer.children.at(-1) !== view) layer.addChild(view)
}

export function tooltipTR(key: string, params?: TextParams | string | null, look?: TooltipStyle): void {
  // A look left out arrives as undefined, so the default of tooltip applies.
  tooltip(tr(key, params), look)
}
