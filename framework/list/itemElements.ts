import type { UIElement } from '../../engine/ui/uiElement'

/** What an item's skin holds: display objects, and smaller items that have the same members. */
export interface ItemElement
  extends Pick<UIElement, 'x' | 'y' | 'width' | 'height' | 'scaleX' | 'scaleY' | 'visible' | 'alpha'> {
  readonly hashCode: number
}

interface Place {
  x: number
  y: number
  scaleX: number
  scaleY: number
}

/** How an element stands in its unscaled item, and how that was last shown. */
interface ScaledPlace {
  own: Place
  shown: Place
}

/**
 * The elements of one item. They lie in layers that all items of a list share, and follow their item as if they were
 * children of a container of its own.
 */
export class ItemElements {
  /** The skin's own list: what is added there belongs to the item at once. */
  list: ItemElement[] = []
  x = 0
  y = 0
  scaleX = 1
  scaleY = 1
  visible = true
  alpha = 1
  /** Whether an element shows when its item does: what it was when first seen. */
  private readonly shownAlone = new Map<number, boolean>()
  /** Kept while the item is scaled, so that its elements return exactly to where they were. */
  private scaled: Map<ItemElement, ScaledPlace> | null = null
  /** While the item is faded: how opaque its elements are by themselves. */
  private faded: Map<ItemElement, number> | null = null

  /** Elements that stand as their skin puts them, at 0, 0 and unscaled, become this item's. */
  adopt(list: ItemElement[]): void {
    const { x, y, scaleX, scaleY, alpha } = this
    this.scaled = null
    this.setAlpha(1)
    this.x = this.y = 0
    this.scaleX = this.scaleY = 1
    this.list = list
    for (const element of list) this.join(element)
    this.setScale(scaleX, scaleY)
    this.moveTo(x, y)
    this.setAlpha(alpha)
  }

  join(element: ItemElement): void {
    if (!this.shownAlone.has(element.hashCode)) this.shownAlone.set(element.hashCode, element.visible)
    if (!this.visible) element.visible = false
  }

  moveTo(x: number, y: number): void {
    const dx = x - this.x
    const dy = y - this.y
    this.x = x
    this.y = y
    if (!dx && !dy) return
    for (const element of this.list) {
      if (dx) element.x += dx
      if (dy) element.y += dy
    }
    if (!this.scaled) return
    for (const { shown } of this.scaled.values()) {
      shown.x += dx
      shown.y += dy
    }
  }

  setScale(scaleX: number, scaleY: number): void {
    if (scaleX === this.scaleX && scaleY === this.scaleY) return
    const { x, y, list } = this
    const places = new Map<ItemElement, ScaledPlace>()
    for (const element of list) {
      const own = this.ownPlace(element)
      element.x = x + own.x * scaleX
      element.y = y + own.y * scaleY
      element.scaleX = own.scaleX * scaleX
      element.scaleY = own.scaleY * scaleY
      places.set(element, { own, shown: placeOf(element) })
    }
    this.scaleX = scaleX
    this.scaleY = scaleY
    this.scaled = scaleX === 1 && scaleY === 1 ? null : places
  }

  setVisible(visible: boolean): void {
    if (visible === this.visible) return
    this.visible = visible
    for (const element of this.list)
      element.visible = visible && this.shownAlone.get(element.hashCode) !== false
  }

  setAlpha(alpha: number): void {
    if (alpha === this.alpha) return
    this.faded ??= new Map()
    for (const element of this.list) {
      if (!this.faded.has(element)) this.faded.set(element, element.alpha)
      element.alpha = this.faded.get(element)! * alpha
    }
    this.alpha = alpha
    if (alpha === 1) this.faded = null
  }

  /** Runs a step that reads and sets places as the skin has them: measured from the item's origin, unscaled. */
  inOwnPixels(step: () => void): void {
    const { x, y, scaleX, scaleY } = this
    this.setScale(1, 1)
    this.moveTo(0, 0)
    try {
      step()
    } finally {
      this.moveTo(x, y)
      this.setScale(scaleX, scaleY)
    }
  }

  /** Binding an item may place and scale its elements while an effect has it scaled. */
  private ownPlace(element: ItemElement): Place {
    const place = this.scaled?.get(element)
    const { x, y, scaleX, scaleY } = element
    if (!place) return { x: x - this.x, y: y - this.y, scaleX, scaleY }
    const { own, shown } = place
    return {
      x: own.x + x - shown.x,
      y: own.y + y - shown.y,
      scaleX: scaleX === shown.scaleX ? own.scaleX : scaleX,
      scaleY: scaleY === shown.scaleY ? own.scaleY : scaleY,
    }
  }
}

function placeOf({ x, y, scaleX, scaleY }: ItemElement): Place {
  return { x, y, scaleX, scaleY }
}
