/*
 * Sizes and places a thumb from the content size, visible size and scroll position of a viewport.
 * Property changes of that viewport request a new layout, and scrolling along the bar's own axis
 * also makes it visible for a moment before it fades. The two subclasses only choose the axis and
 * the skin.
 */
import type { DisplayObject } from '../../display/displayObject'
import { PropertyEvent } from '../../events/event'
import { removeTweens, tween } from '../../time/tween'
import type { Group } from '../group'
import { SkinComponent } from '../skinComponent'
import type { UIElement } from '../uiElement'

/**
 * Holds for a thumb within the content; beyond an edge it may shrink further, down to 8.
 */
const shortestThumb = 30

/** Shows where in its content a viewport stands, while it moves. */
export abstract class ScrollBar extends SkinComponent {
  thumb: UIElement | null = null
  /** Seen only while the content moves. */
  autoVisibility = true
  private _view: Group | null = null
  protected abstract readonly horizontal: boolean

  constructor() {
    super()
    this.touchEnabled = this.touchChildren = false
  }

  get viewport(): Group | null {
    return this._view
  }
  set viewport(value: Group | null) {
    if (value === this._view) return
    // The old viewport is let go first, so only the current one moves the bar.
    this._view?.removeEventListener(PropertyEvent.PROPERTY_CHANGE, this.viewportChanged, this)
    this._view = value
    value?.addEventListener(PropertyEvent.PROPERTY_CHANGE, this.viewportChanged, this)
    this.alpha = this.autoVisibility ? 0 : 1
    this.invalidateDisplayList()
  }

  protected override onPart(_name: string, _instance: DisplayObject): void {
    this.invalidateDisplayList()
  }

  protected override onRemoveFromStage(): void {
    // Ends a fade that is still waiting or running.
    removeTweens(this)
    super.onRemoveFromStage()
  }

  protected override updateDisplayList(width: number, height: number): void {
    super.updateDisplayList(width, height)
    const { thumb, _view: view, horizontal } = this
    if (!thumb || !view) return
    const [content, seen, at] = horizontal
      ? [view.contentWidth, view.width, view.scrollH]
      : [view.contentHeight, view.height, view.scrollV]
    // Past this check content - seen is above zero, which the divisions below rely on.
    thumb.visible = content > seen && seen > 0
    if (!thumb.visible) return
    const length = horizontal ? width : height
    // Beyond an edge the thumb is pressed together.
    const beyond = Math.max(0, -at, at - (content - seen))
    // With content 1000, seen 200, at 820 and a bar of 200, beyond is 20 and full is 40. The size
    // becomes 20 and way 180, so the shortened thumb still touches the end.
    const full = Math.max(shortestThumb, (length * seen) / content)
    const size = Math.max(8, full - beyond)
    const way = Math.max(0, Math.min(1, at / (content - seen))) * (length - size)
    if (horizontal) {
      thumb.setLayoutSize(size, Number.NaN)
      thumb.setLayoutBoundsPosition(way, thumb.y)
    } else {
      thumb.setLayoutSize(Number.NaN, size)
      thumb.setLayoutBoundsPosition(thumb.x, way)
    }
  }

  private viewportChanged({ property }: PropertyEvent): void {
    this.invalidateDisplayList()
    if (!this.autoVisibility || property !== (this.horizontal ? 'scrollH' : 'scrollV')) return
    // Each scroll step drops the former fade and starts the wait of 400 milliseconds anew, so the
    // bar stays visible during steady scrolling.
    removeTweens(this)
    this.alpha = 1
    tween(this).wait(400).to({ alpha: 0 }, 300)
  }
}

export class HScrollBar extends ScrollBar {
  protected readonly horizontal = true
  protected override get defaultSkinKey(): string {
    return 'HScrollBar'
  }
}

export class VScrollBar extends ScrollBar {
  protected readonly horizontal = false
  protected override get defaultSkinKey(): string {
    return 'VScrollBar'
  }
}
