/*
 * Shows one child at a time, chosen by `selectedIndex`. Adding or removing a child updates
 * `labels` first and then, where needed, the index. An index change switches the visible page and
 * then announces itself, which is how a tab bar keeps up.
 */
import { ArrayCollection } from '../../data/arrayCollection'
import type { DisplayObject } from '../../display/displayObject'
import { Group } from '../group'
import { propertyChanged } from '../propertyChange'
import type { UIElement } from '../uiElement'

/** Shows one of its children; a tab bar may take it as its data. */
export class ViewStack extends Group {
  /** Names of the children, as tabs show them. */
  readonly labels = new ArrayCollection<string>()
  private _index = -1

  get selectedIndex(): number {
    return this._index
  }
  set selectedIndex(value: number) {
    // 2.7 becomes 2, −5 becomes −1, and what is not a number becomes 0. There is no upper limit:
    // an index past the last child hides them all.
    value = Math.max(-1, Math.floor(+value) || 0)
    if (value === this._index) return
    this._index = value
    this.showSelected()
    propertyChanged(this, 'selectedIndex')
  }

  get selectedChild(): DisplayObject | null {
    return this.getChildAt(this._index)
  }
  set selectedChild(child: DisplayObject | null) {
    this.selectedIndex = child ? this.getChildIndex(child) : -1
  }

  protected override childAdded(child: DisplayObject, index: number): void {
    super.childAdded(child, index)
    this.labels.addAt(child.name, index)
    if (this._index < 0) this.selectedIndex = 0
    else if (index <= this._index && index < this.numChildren - 1) this.selectedIndex++
    // Needed even when the index stays: a page added behind the chosen one has to be hidden.
    this.showSelected()
  }

  protected override childRemoved(child: DisplayObject, index: number): void {
    super.childRemoved(child, index)
    this.labels.removeAt(index)
    if (index < this._index || this._index >= this.numChildren) this.selectedIndex = this._index - 1
    this.showSelected()
  }

  private showSelected(): void {
    this.children.forEach((child, i) => {
      child.visible = i === this._index
      ;(child as UIElement).includeInLayout = i === this._index
    })
  }
}
