import { everyone, Failures } from '../events/failures'
import { drawApart } from '../render/effects'
import { insertNode, moveNode, removeNode } from '../render/node'
import { UIElement } from '../ui/uiElement'
import type { DisplayObject } from './displayObject'
import { Rect } from './geometry'
import type { Stage } from './stage'

/**
 * The stage is set on the whole subtree before any hook runs; hooks and events run parents before children, children
 * in display order. On leaving it is the same order, and the hooks still find parent and stage in place. Hooks that fail
 * keep nobody from coming or going; the first failure is thrown when all is done. Adding a child again to its own parent
 * only moves it to the top.
 */
export class DisplayContainer extends UIElement {
  touchChildren = true
  /** Empty areas let touches pass to what lies below. */
  passThrough = false
  private readonly _children: DisplayObject[] = []
  private _isApart = false
  private _isDrawnApart = false

  /** For few containers, whose children come and go all the time: drawn by itself, it spares all others the rearranging. */
  get drawnApart(): boolean {
    return this._isApart
  }

  set drawnApart(value: boolean) {
    if (value === this._isApart) return
    this._isApart = value
    this.updateApart()
  }

  get numChildren(): number {
    return this._children.length
  }

  get children(): readonly DisplayObject[] {
    return this._children
  }

  addChild<T extends DisplayObject>(child: T): T {
    return this.addChildAt(child, this._children.length)
  }

  addChildAt<T extends DisplayObject>(child: T, index: number): T {
    if (child.parent === this) {
      this.setChildIndex(child, Math.min(index, this._children.length - 1))
      return child
    }
    if (this.isInside(child)) throw new Error('An object cannot be put into itself')
    child.parent?.removeChild(child)
    this.doAddChild(child, Math.max(0, Math.min(index, this._children.length)))
    return child
  }

  /**
   * Takes a child over from another container on the stage. It never leaves the stage, so nobody lets go of anything and
   * nothing begins anew: for parts that are drawn elsewhere than in their view. What is not on the stage yet, comes as
   * always.
   */
  adopt<T extends DisplayObject>(child: T, index = this._children.length): T {
    const { parent } = child
    const moves = parent && parent !== this && child.hasEntered && this.hasEntered
    if (!moves || this.isInside(child) || child.stage !== this.stage) return this.addChildAt(child, index)
    parent.takeOut(child, parent._children.indexOf(child))
    this.putIn(child, Math.max(0, Math.min(index, this._children.length)))
    updateDepth(child)
    return child
  }

  removeChild<T extends DisplayObject>(child: T): T {
    if (child.parent === this) this.doRemoveChild(child)
    return child
  }

  removeChildAt(index: number): DisplayObject | null {
    const child = this._children[index]
    return child ? this.removeChild(child) : null
  }

  removeChildren(): void {
    everyone(this._children.toReversed(), (child) => this.removeChild(child))
  }

  getChildAt(index: number): DisplayObject | null {
    return this._children[index] ?? null
  }

  getChildIndex(child: DisplayObject): number {
    return this._children.indexOf(child)
  }

  setChildIndex(child: DisplayObject, index: number): void {
    const list = this._children
    index = Math.max(0, Math.min(index, list.length - 1))
    if (list[index] === child) return
    const from = list.indexOf(child)
    if (from < 0) return
    if (from < index) list.copyWithin(from, from + 1, index + 1)
    else list.copyWithin(index + 1, index, from)
    list[index] = child
    moveNode(this.node, from, index)
    this.childMoved(child, from, index)
  }

  /** Crowds are put in order every frame, and mostly stand right already. */
  sortChildren(compare: (a: DisplayObject, b: DisplayObject) => number): void {
    const list = this._children
    let ordered = 1
    while (ordered < list.length && compare(list[ordered - 1], list[ordered]) <= 0) ordered++
    if (ordered >= list.length) return
    for (const [index, child] of list.toSorted(compare).entries()) this.setChildIndex(child, index)
  }

  /** Direct children only, by the engine name. */
  getChildByName(name: string): DisplayObject | null {
    return this._children.find((child) => child.name === name) ?? null
  }

  /** True for the container itself too. */
  contains(child: DisplayObject): boolean {
    return child.isInside(this)
  }

  /** The one way in and the one way out: replaceable on a single container, with the original still callable. */
  doAddChild(child: DisplayObject, index: number): void {
    const { stage } = this
    if (stage) setStage(child, stage)
    this.putIn(child, index)
    if (!stage || !this.hasEntered) return
    const failures = new Failures()
    enter(child, failures)
    failures.end()
  }

  doRemoveChild(child: DisplayObject): void {
    const failures = new Failures()
    if (this.stage) leave(child, failures)
    const index = this._children.indexOf(child)
    // The hooks may have moved it on already.
    if (index >= 0 && child.parent === this) {
      setStage(child, null)
      this.takeOut(child, index)
    }
    failures.end()
  }

  private putIn(child: DisplayObject, index: number): void {
    this._children.splice(index, 0, child)
    insertNode(this.node, child.node, index)
    child.setParent(this)
    if (this.numChildren === 1) this.updateApart()
    this.childAdded(child, index)
  }

  private takeOut(child: DisplayObject, index: number): void {
    this._children.splice(index, 1)
    removeNode(this.node, child.node)
    child.setParent(null)
    if (!this.numChildren) this.updateApart()
    this.childRemoved(child, index)
  }

  /** @internal */
  override enterStage(): void {
    try {
      super.enterStage()
    } finally {
      this.updateApart()
    }
  }

  /** @internal */
  override leaveStage(): void {
    try {
      super.leaveStage()
    } finally {
      this.updateApart()
    }
  }

  /**
   * Empty ones would part the draw calls around them for nothing, and those that have left the stage would stay with the
   * renderer for ever, with all that lies in them.
   */
  private updateApart(): void {
    const isDrawn = this._isApart && this.numChildren > 0 && this.hasEntered
    if (isDrawn === this._isDrawnApart) return
    this._isDrawnApart = isDrawn
    drawApart(this.node, isDrawn)
  }

  /** Overridable steps behind all of the above. */
  protected childAdded(_child: DisplayObject, _index: number): void {}
  protected childRemoved(_child: DisplayObject, _index: number): void {}
  protected childMoved(_child: DisplayObject, _from: number, _to: number): void {}

  /** Around all that shows inside. */
  protected override contentBounds(out: Rect): Rect {
    let [minX, minY, maxX, maxY] = [Infinity, Infinity, -Infinity, -Infinity]
    for (const child of this._children) {
      if (!child.visible) continue
      const { x, y, right, bottom } = child.boundsInParent(new Rect())
      if (right <= x || bottom <= y) continue
      minX = Math.min(minX, x)
      minY = Math.min(minY, y)
      maxX = Math.max(maxX, right)
      maxY = Math.max(maxY, bottom)
    }
    return minX > maxX ? out.setTo(0, 0, 0, 0) : out.setTo(minX, minY, maxX - minX, maxY - minY)
  }

  protected override hitInside(x: number, y: number): DisplayObject | null {
    let touched = false
    for (let i = this._children.length - 1; i >= 0; i--) {
      const found = this._children[i].hit(x, y)
      if (!found) continue
      if (!this.touchChildren) return this
      if (found.touchEnabled) return found
      // What takes no touches lets them through to its neighbours below, and at last to the group that it belongs to.
      touched = true
    }
    return touched || this.hitsOwnArea(x, y) ? this : null
  }

  protected override hitsOwnArea(x: number, y: number): boolean {
    return !this.passThrough && super.hitsOwnArea(x, y)
  }
}

function setStage(object: DisplayObject, stage: Stage | null): void {
  object.setStage(stage)
  if (object instanceof DisplayContainer) for (const child of object.children) setStage(child, stage)
}

function updateDepth(object: DisplayObject): void {
  if (object instanceof UIElement) object.updateDepth()
  if (object instanceof DisplayContainer) for (const child of object.children) updateDepth(child)
}

function enter(object: DisplayObject, failures: Failures): void {
  failures.watch(() => object.enterStage())
  if (!(object instanceof DisplayContainer) || !object.hasEntered || !object.numChildren) return
  // Children that a hook adds meanwhile enter when they are added.
  for (const child of [...object.children])
    if (child.parent === object && object.hasEntered) enter(child, failures)
}

function leave(object: DisplayObject, failures: Failures): void {
  failures.watch(() => object.leaveStage())
  if (!(object instanceof DisplayContainer) || object.hasEntered || !object.numChildren) return
  for (const child of [...object.children])
    if (child.parent === object && !object.hasEntered) leave(child, failures)
}
