import { EventDispatcher } from '../../events/eventDispatcher'
import type { Group } from '../group'
import type { UIElement } from '../uiElement'

/** Places a group's children. Virtual layouts ask the target only for the elements in view. */
export abstract class Layout extends EventDispatcher {
  private group: Group | null = null
  private virtual = false
  protected typicalWidth = 0
  protected typicalHeight = 0

  get target(): Group | null {
    return this.group
  }
  set target(value: Group | null) {
    if (this.group === value) return
    this.group = value
    this.clearVirtualLayoutCache()
  }

  get useVirtualLayout(): boolean {
    return this.virtual
  }
  set useVirtualLayout(value: boolean) {
    if (this.virtual === !!value) return
    this.virtual = !!value
    this.clearVirtualLayoutCache()
    this.target?.invalidateProps()
    this.invalidate()
  }

  abstract measure(): void
  abstract updateDisplayList(width: number, height: number): void

  scrollPositionChanged(): void {}

  /** Typical element size for what has not been laid out yet. */
  setTypicalSize(width: number, height: number): void {
    if (this.typicalWidth === width && this.typicalHeight === height) return
    this.typicalWidth = width
    this.typicalHeight = height
    this.typicalSizeChanged()
    if (this.virtual) this.invalidate()
  }

  clearVirtualLayoutCache(): void {}
  elementAdded(_index: number): void {}
  elementRemoved(_index: number): void {}

  protected typicalSizeChanged(): void {}

  protected invalidate(): void {
    this.group?.invalidateSize()
    this.group?.invalidateDisplayList()
  }
}

/** Calls back with each child that takes part in its group's layout. */
export function eachElement(group: Group, fn: (element: UIElement, index: number) => void): void {
  const count = group.numElements
  for (let i = 0; i < count; i++) {
    const element = group.getElementAt(i) as UIElement | null
    if (element?.includeInLayout) fn(element, i)
  }
}
