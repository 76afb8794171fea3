import { Event, PropertyEvent } from '../events/event'
import type { EventDispatcher } from '../events/eventDispatcher'
import { together } from '../events/failures'
import type { DisplayContainer } from './displayContainer'
import { Point, Rect } from './geometry'
import { Looks } from './looks'
import type { Stage } from './stage'

/** Objects that asked for ENTER_FRAME, on the stage or not. */
export const frameListeners = new Set<DisplayObject>()

/**
 * Everything that can stand on the stage. Points and sizes are right at once after a change, without waiting for a
 * frame.
 */
export class DisplayObject extends Looks {
  /** Its own touches; children have theirs. */
  touchEnabled = true
  /** Somebody listens for property changes. */
  protected watched = false
  private _name = ''
  private _parent: DisplayContainer | null = null
  private _stage: Stage | null = null
  private _entered = false
  private _width = 0
  private _height = 0

  get name(): string {
    return this._name
  }

  set name(value: string) {
    this._name = value
  }

  /** Layout size: the explicit or laid-out one, unscaled. Setting it never scales. */
  get width(): number {
    return this._width
  }

  set width(value: number) {
    this._width = value
  }

  get height(): number {
    return this._height
  }

  set height(value: number) {
    this._height = value
  }

  get parent(): DisplayContainer | null {
    return this._parent
  }

  get stage(): Stage | null {
    return this._stage
  }

  /** Visible itself and in every ancestor up to the stage. */
  get shown(): boolean {
    if (!this._stage) return false
    for (let each: DisplayObject | null = this; each; each = each._parent) if (!each.visible) return false
    return true
  }

  /** True for the ancestor itself too. */
  isInside(ancestor: DisplayObject): boolean {
    for (let each: DisplayObject | null = this; each; each = each._parent) if (each === ancestor) return true
    return false
  }

  toGlobal(x: number, y: number, out = new Point()): Point {
    this.toParent(x, y, out)
    for (let each = this._parent; each; each = each.parent) each.toParent(out.x, out.y, out)
    return out
  }

  toLocal(x: number, y: number, out = new Point()): Point {
    if (this._parent) this._parent.toLocal(x, y, out)
    else out.setTo(x, y)
    return this.fromParent(out.x, out.y, out)
  }

  /** What it covers, in the coordinates of the given object (its own when none is given). */
  getBounds(relativeTo?: DisplayObject, out = new Rect()): Rect {
    this.contentBounds(out)
    const scroll = this.scrollRect
    if (scroll) out.setTo(scroll.x, scroll.y, scroll.width, scroll.height)
    if (!relativeTo || relativeTo === this) return out
    return boundsOf(out, (x, y, point) => {
      this.toGlobal(x, y, point)
      relativeTo.toLocal(point.x, point.y, point)
    })
  }

  /** The same in the parent's coordinates. */
  boundsInParent(out: Rect): Rect {
    return boundsOf(this.getBounds(undefined, out), (x, y, point) => this.toParent(x, y, point))
  }

  /** Overridable: what is drawn, in own pixels. */
  protected contentBounds(out: Rect): Rect {
    return out.setTo(0, 0, this.width, this.height)
  }

  /** Is the stage point on it: its area, or with `opaque` a pixel that shows. */
  hitTest(stageX: number, stageY: number, opaque = false): boolean {
    const { x, y } = this.toLocal(stageX, stageY, hitPoint)
    const bounds = this.getBounds(undefined, hitRect)
    if (!bounds.contains(x, y) && !this.hitsOwnArea(x, y)) return false
    return !opaque || this.opaqueAt(x, y)
  }

  /** Set by the texture module, which knows how to draw a point of an object. */
  protected opaqueAt(x: number, y: number): boolean {
    return opaqueProbe.test(this, x, y)
  }

  /**
   * The object that a finger at this point of the parent meets, touchable or not: the caller looks further down when it
   * is not.
   */
  hit(parentX: number, parentY: number): DisplayObject | null {
    // A part that is drawn elsewhere than in its own parent may be hidden by that one, and visible by itself.
    if (!this.node.visible || this.isMask) return null
    const { x, y } = this.fromParent(parentX, parentY, hitPoint)
    return this.isCutOff(x, y) ? null : this.hitInside(x, y)
  }

  protected hitInside(x: number, y: number): DisplayObject | null {
    return this.hitsOwnArea(x, y) ? this : null
  }

  /** Overridable: the area that takes touches, in own pixels. */
  protected hitsOwnArea(x: number, y: number): boolean {
    const scroll = this.scrollRect
    const left = scroll ? scroll.x : 0
    const top = scroll ? scroll.y : 0
    return x >= left && y >= top && x < left + this.width && y < top + this.height
  }

  private isCutOff(x: number, y: number): boolean {
    if (!this._extras) return false
    const { scrollRect } = this
    const mask = this.mask as DisplayObject | Rect | null
    if (scrollRect && !scrollRect.contains(x, y)) return true
    if (!mask) return false
    if (mask instanceof Rect) return !mask.contains(x, y)
    const point = new Point()
    if (mask._parent) {
      this.toGlobal(x, y, point)
      mask.toLocal(point.x, point.y, point)
    } else mask.fromParent(x, y, point)
    return !mask.hitsOwnArea(point.x, point.y)
  }

  protected override listenerAdded(type: string): void {
    if (type === Event.ENTER_FRAME) frameListeners.add(this)
    else if (type === PropertyEvent.PROPERTY_CHANGE) this.watched = true
  }

  /** The engine's own steps; events ADDED_TO_STAGE and REMOVED_FROM_STAGE follow. Overriders call super first. */
  protected onAddToStage(): void {}
  protected onRemoveFromStage(): void {}

  protected override propagationPath(): EventDispatcher[] {
    const path: EventDispatcher[] = []
    for (let each: DisplayObject | null = this; each; each = each._parent) path.push(each)
    return path
  }

  /** @internal The container's part of joining and leaving the tree. */
  setParent(parent: DisplayContainer | null): void {
    this._parent = parent
    this.updateMasked()
  }

  /** @internal */
  setStage(stage: Stage | null): void {
    this._stage = stage
  }

  /** @internal Runs the entering steps once, parents first. They may take the object off the stage again. */
  enterStage(): void {
    if (this._entered || !this._stage) return
    this._entered = true
    this.keepPicture()
    together(
      () => this.onAddToStage(),
      () => this._entered && this.dispatch(Event.ADDED_TO_STAGE),
    )
  }

  /** @internal */
  leaveStage(): void {
    if (!this._entered) return
    this._entered = false
    this.keepPicture()
    together(
      () => this.onRemoveFromStage(),
      () => this.dispatch(Event.REMOVED_FROM_STAGE),
    )
  }

  /** @internal Entering steps have run: children that come now enter at once. */
  get hasEntered(): boolean {
    return this._entered
  }
}

export const opaqueProbe = { test: (_object: DisplayObject, _x: number, _y: number): boolean => true }

const hitPoint = new Point()
const hitRect = new Rect()
const corner = new Point()

/** The upright rectangle around a mapped one. */
function boundsOf(rect: Rect, map: (x: number, y: number, out: Point) => void): Rect {
  const { x, y, right, bottom } = rect
  let [minX, minY, maxX, maxY] = [Infinity, Infinity, -Infinity, -Infinity]
  for (let i = 0; i < 4; i++) {
    map(i & 1 ? right : x, i & 2 ? bottom : y, corner)
    minX = Math.min(minX, corner.x)
    minY = Math.min(minY, corner.y)
    maxX = Math.max(maxX, corner.x)
    maxY = Math.max(maxY, corner.y)
  }
  return rect.setTo(minX, minY, maxX - minX, maxY - minY)
}
