import { Event, PropertyEvent } from '../events/event'
import { EventDispatcher, type EventListener } from '../events/eventDispatcher'
import { ClipEffect, keepPicture, MaskEffect } from '../render/effects'
import { GroupNode, type Node, type NodeMatrix, nodeMoved, ownNode } from '../render/node'
import type { DisplayContainer } from './displayContainer'
import type { Filter } from './filters'
import { Matrix, Point, Rect } from './geometry'
import type { Stage } from './stage'

const radians = Math.PI / 180
const placement = ['x', 'y', 'scaleX', 'scaleY', 'rotation', 'skewX', 'skewY']

/** Objects that asked for ENTER_FRAME, on the stage or not. */
export const frameListeners = new Set<DisplayObject>()

/**
 * Everything that can stand on the stage. Skins and game code give objects members of any name, so what is private
 * here begins with "_". Each property is an ordinary accessor on the prototype, through which game
 * code, tweens and layouts all go, so that one object's setters can be replaced and restored (fighter heads and merged
 * lists live from that). Points and sizes are right at once after a change, without waiting for a frame.
 */
export class DisplayObject extends EventDispatcher {
  /** Its own touches; children have theirs. */
  touchEnabled = true
  /** Somebody listens for property changes. */
  protected watched = false

  private _name = ''
  private _parent: DisplayContainer | null = null
  private _stage: Stage | null = null
  private _node: Node = ownNode(this.createNode(), this)
  private _entered = false

  private _x = 0
  private _y = 0
  private _width = 0
  private _height = 0
  private _scaleX = 1
  private _scaleY = 1
  private _rotation = 0
  private _skewX = 0
  private _skewY = 0
  private _anchorX = 0
  private _anchorY = 0
  private _alpha = 1
  private _visible = true

  // Scale and rotation as a matrix, worked out at the first need after a change.
  private _a = 1
  private _b = 0
  private _c = 0
  private _d = 1
  private _turned = false
  // How much the drawn content is stretched within own pixels (a picture drawn larger than it is).
  private _stretchX = 1
  private _stretchY = 1

  private _extras: Extras | null = null

  /** What stands for the object in the renderer. Only the display's own classes draw into it. */
  get node(): Node {
    return this._node
  }

  protected createNode(): Node {
    return new GroupNode()
  }

  /** Gives the object another kind of renderer node, which takes over its place and looks. */
  protected replaceNode(next: Node): void {
    const old = this._node
    this._node = ownNode(next, this)
    next.alpha = old.alpha
    next.visible = old.visible
    next.blendMode = old.blendMode
    nodeMoved(this._node)
    if (old.parent) {
      old.parent.addChildAt(next, old.parent.children.indexOf(old))
      old.parent.removeChild(old)
    }
    const extras = this._extras
    if (extras) {
      const { mask, scrollRect, filters, cached } = this
      extras.clip?.remove()
      extras.maskEffect?.remove()
      extras.clip = extras.maskEffect = null
      extras.mask = extras.scrollRect = extras.filters = null
      extras.cached = extras.kept = false
      Object.assign(this, { mask, scrollRect, filters, cached })
      if (extras.maskOf) extras.maskOf.refreshMask()
    }
    old.destroy()
  }

  get name(): string {
    return this._name
  }

  set name(value: string) {
    this._name = value
  }

  get x(): number {
    return this._x
  }

  set x(value: number) {
    if (value === this._x) return
    this._x = value
    nodeMoved(this._node)
    this.changed('x')
  }

  get y(): number {
    return this._y
  }

  set y(value: number) {
    if (value === this._y) return
    this._y = value
    nodeMoved(this._node)
    this.changed('y')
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

  get scaleX(): number {
    return this._scaleX
  }

  set scaleX(value: number) {
    if (value === this._scaleX) return
    this._scaleX = value
    this._turned = true
    nodeMoved(this._node)
    this.changed('scaleX')
  }

  get scaleY(): number {
    return this._scaleY
  }

  set scaleY(value: number) {
    if (value === this._scaleY) return
    this._scaleY = value
    this._turned = true
    nodeMoved(this._node)
    this.changed('scaleY')
  }

  /** Degrees. */
  get rotation(): number {
    return this._rotation
  }

  set rotation(value: number) {
    if (value === this._rotation) return
    this._rotation = value
    this._turned = true
    nodeMoved(this._node)
    this.changed('rotation')
  }

  get skewX(): number {
    return this._skewX
  }

  set skewX(value: number) {
    if (value === this._skewX) return
    this._skewX = value
    this._turned = true
    nodeMoved(this._node)
    this.changed('skewX')
  }

  get skewY(): number {
    return this._skewY
  }

  set skewY(value: number) {
    if (value === this._skewY) return
    this._skewY = value
    this._turned = true
    nodeMoved(this._node)
    this.changed('skewY')
  }

  /** The transform's origin in own pixels; x and y tell where it sits in the parent. */
  get anchorOffsetX(): number {
    return this._anchorX
  }

  set anchorOffsetX(value: number) {
    if (value === this._anchorX) return
    this._anchorX = value
    nodeMoved(this._node)
    this.changed('anchorOffsetX')
  }

  get anchorOffsetY(): number {
    return this._anchorY
  }

  set anchorOffsetY(value: number) {
    if (value === this._anchorY) return
    this._anchorY = value
    nodeMoved(this._node)
    this.changed('anchorOffsetY')
  }

  get alpha(): number {
    return this._alpha
  }

  set alpha(value: number) {
    if (value === this._alpha) return
    this._alpha = value
    this._node.alpha = value
    this.changed('alpha')
  }

  get visible(): boolean {
    return this._visible
  }

  set visible(value: boolean) {
    value = !!value
    if (value === this._visible) return
    this._visible = value
    this._node.visible = value
    this.changed('visible')
  }

  /** The whole placement at once, as own pixels to the parent's. A copy; assign it to change the object. */
  get matrix(): Matrix {
    return this.getMatrix(new Matrix())
  }

  set matrix(value: Matrix) {
    const { a, b, c, d, tx, ty } = value
    this._scaleX = Math.hypot(a, b)
    this._scaleY = Math.hypot(c, d)
    const turnX = Math.atan2(b, a) / radians
    const turnY = Math.atan2(-c, d) / radians
    // One angle is a plain rotation; two differing ones are kept as skews.
    const even = Math.abs(turnX - turnY) < 1e-6
    this._rotation = even ? turnX : 0
    this._skewX = even ? 0 : -turnY
    this._skewY = even ? 0 : turnX
    this._x = tx + a * this._anchorX + c * this._anchorY
    this._y = ty + b * this._anchorX + d * this._anchorY
    this._turned = true
    nodeMoved(this._node)
    for (const property of placement) this.changed(property)
  }

  getMatrix(out: Matrix): Matrix {
    if (this._turned) this.turn()
    const { _a: a, _b: b, _c: c, _d: d, _anchorX, _anchorY } = this
    return out.setTo(a, b, c, d, this._x - a * _anchorX - c * _anchorY, this._y - b * _anchorX - d * _anchorY)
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
    for (let each: DisplayObject | null = this; each; each = each._parent) if (!each._visible) return false
    return true
  }

  /**
   * Shows the object only where the mask is: a rectangle in own pixels, or another object. That one is not drawn itself;
   * while it has no parent its place counts in own pixels.
   */
  get mask(): DisplayObject | Rect | null {
    return this._extras?.mask ?? null
  }

  set mask(value: DisplayObject | Rect | null) {
    if (value === this.mask) return
    const extras = this.needExtras()
    if (extras.mask instanceof DisplayObject) extras.mask.needExtras().maskOf = null
    extras.mask = value
    if (value instanceof DisplayObject) value.needExtras().maskOf = this
    this.refreshMask()
  }

  private refreshMask(): void {
    const extras = this.needExtras()
    const { mask } = extras
    extras.maskEffect?.remove()
    extras.maskEffect = null
    if (mask instanceof DisplayObject) {
      if (!mask._parent && mask._node.parent !== this._node) {
        this._node.allowChildren = true
        this._node.addChild(mask._node)
      }
      extras.maskEffect = new MaskEffect(this._node, mask._node)
    } else if (mask) {
      const clip = new ClipEffect(this._node)
      clip.setTo(mask.x, mask.y, mask.width, mask.height)
      extras.maskEffect = clip
    }
  }

  /**
   * A window onto the object: only this part of its own pixels shows, with the window's left top corner at the object's
   * place. Moving the window scrolls. Assign it anew to change it.
   */
  get scrollRect(): Rect | null {
    return this._extras?.scrollRect ?? null
  }

  set scrollRect(value: Rect | null) {
    if (!value && !this._extras?.scrollRect) return
    const extras = this.needExtras()
    extras.scrollRect = value
    if (value) {
      extras.clip ??= new ClipEffect(this._node)
      extras.clip.setTo(
        value.x / this._stretchX,
        value.y / this._stretchY,
        value.width / this._stretchX,
        value.height / this._stretchY,
      )
    } else {
      extras.clip?.remove()
      extras.clip = null
    }
    nodeMoved(this._node)
  }

  get filters(): Filter[] | null {
    return this._extras?.filters ?? null
  }

  set filters(value: Filter[] | null) {
    if (!value?.length && !this._extras?.filters?.length) return
    this.needExtras().filters = value
    this._node.filters = value?.map((filter) => filter.effect) ?? []
    this.keepPicture()
  }

  get blendMode(): 'normal' | 'add' | 'erase' {
    const mode = this._node.blendMode
    return mode === 'add' || mode === 'erase' ? mode : 'normal'
  }

  set blendMode(value: 'normal' | 'add' | 'erase') {
    this._node.blendMode = value === 'normal' ? 'inherit' : value
  }

  /** Kept as one picture until something inside changes. */
  get cached(): boolean {
    return this._extras?.cached ?? false
  }

  set cached(value: boolean) {
    if (value === this.cached) return
    this.needExtras().cached = value
    this.keepPicture()
  }

  private keepPicture(): void {
    const extras = this.needExtras()
    const blurred = !!extras.filters?.some((filter) => filter.costly)
    const keep = extras.cached || blurred
    if (keep !== extras.kept) keepPicture(this._node, keep, blurred)
    extras.kept = keep
  }

  toGlobal(x: number, y: number, out = new Point()): Point {
    for (let each: DisplayObject | null = this; each; each = each._parent) {
      if (each._turned) each.turn()
      const scroll = each._extras?.scrollRect
      const dx = x - each._anchorX - (scroll ? scroll.x : 0)
      const dy = y - each._anchorY - (scroll ? scroll.y : 0)
      x = each._a * dx + each._c * dy + each._x
      y = each._b * dx + each._d * dy + each._y
    }
    return out.setTo(x, y)
  }

  toLocal(x: number, y: number, out = new Point()): Point {
    if (this._parent) {
      this._parent.toLocal(x, y, out)
      return this.fromParent(out.x, out.y, out)
    }
    return this.fromParent(x, y, out)
  }

  /** A point of the parent in own pixels. */
  fromParent(x: number, y: number, out: Point): Point {
    if (this._turned) this.turn()
    const { _a: a, _b: b, _c: c, _d: d } = this
    const dx = x - this._x
    const dy = y - this._y
    const scroll = this._extras?.scrollRect
    const determinant = a * d - b * c
    // Scaled to nothing there is no such point: one far away, which nothing contains.
    if (!determinant) return out.setTo(Number.NEGATIVE_INFINITY, Number.NEGATIVE_INFINITY)
    return out.setTo(
      (d * dx - c * dy) / determinant + this._anchorX + (scroll ? scroll.x : 0),
      (a * dy - b * dx) / determinant + this._anchorY + (scroll ? scroll.y : 0),
    )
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
    if (this._turned) this.turn()
    this.getBounds(undefined, out)
    const scroll = this._extras?.scrollRect
    return boundsOf(out, (x, y, point) => {
      const dx = x - this._anchorX - (scroll ? scroll.x : 0)
      const dy = y - this._anchorY - (scroll ? scroll.y : 0)
      point.setTo(this._a * dx + this._c * dy + this._x, this._b * dx + this._d * dy + this._y)
    })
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
    if (!this._visible || this._extras?.maskOf) return null
    const { x, y } = this.fromParent(parentX, parentY, hitPoint)
    return this.isCutOff(x, y) ? null : this.hitInside(x, y)
  }

  protected hitInside(x: number, y: number): DisplayObject | null {
    return this.hitsOwnArea(x, y) ? this : null
  }

  /** Overridable: the area that takes touches, in own pixels. */
  protected hitsOwnArea(x: number, y: number): boolean {
    const scroll = this._extras?.scrollRect
    const left = scroll ? scroll.x : 0
    const top = scroll ? scroll.y : 0
    return x >= left && y >= top && x < left + this.width && y < top + this.height
  }

  private isCutOff(x: number, y: number): boolean {
    const extras = this._extras
    if (!extras) return false
    if (extras.scrollRect && !extras.scrollRect.contains(x, y)) return true
    const { mask } = extras
    if (!mask) return false
    if (mask instanceof Rect) return !mask.contains(x, y)
    if (!mask._parent) {
      const inMask = mask.fromParent(x, y, new Point())
      return !mask.hitsOwnArea(inMask.x, inMask.y)
    }
    const point = this.toGlobal(x, y, new Point())
    mask.toLocal(point.x, point.y, point)
    return !mask.hitsOwnArea(point.x, point.y)
  }

  override addEventListener(
    type: string,
    fn: EventListener,
    ctx?: unknown,
    useCapture = false,
    priority = 0,
  ): void {
    super.addEventListener(type, fn, ctx, useCapture, priority)
    if (type === Event.ENTER_FRAME) frameListeners.add(this)
    else if (type === PropertyEvent.PROPERTY_CHANGE) this.watched = true
  }

  /** The engine's own steps; events ADDED_TO_STAGE and REMOVED_FROM_STAGE follow. Overriders call super first. */
  protected onAddToStage(): void {}
  protected onRemoveFromStage(): void {}

  /**
   * Called by the setters after x, y, scaleX, scaleY, rotation, skewX, skewY, anchorOffsetX, anchorOffsetY, alpha or
   * visible took another value. Empty here; the layout half and bindings follow it.
   */
  protected changed(_property: string): void {}

  protected override propagationPath(): EventDispatcher[] {
    const path: EventDispatcher[] = []
    for (let each: DisplayObject | null = this; each; each = each._parent) path.push(each)
    return path
  }

  /** Stretches what is drawn; own pixels, and with them anchors and points, stay as they are. */
  protected stretch(x: number, y: number): void {
    if (x === this._stretchX && y === this._stretchY) return
    this._stretchX = x
    this._stretchY = y
    nodeMoved(this._node)
    if (this._extras?.scrollRect) this.scrollRect = this._extras.scrollRect
  }

  /** @internal The container's part of joining and leaving the tree. */
  setParent(parent: DisplayContainer | null): void {
    this._parent = parent
  }

  /** @internal */
  setStage(stage: Stage | null): void {
    this._stage = stage
  }

  /** @internal Runs the entering steps once, parents first. False when the object was taken off the stage by them. */
  enterStage(): void {
    if (this._entered || !this._stage) return
    this._entered = true
    // Its picture may have been lost with the graphics card's memory meanwhile.
    if (this._extras?.kept) this._node.updateCacheTexture()
    this.onAddToStage()
    if (this._entered) this.dispatch(Event.ADDED_TO_STAGE)
  }

  /** @internal */
  leaveStage(): void {
    if (!this._entered) return
    this._entered = false
    this.onRemoveFromStage()
    this.dispatch(Event.REMOVED_FROM_STAGE)
  }

  /** @internal Entering steps have run: children that come now enter at once. */
  get hasEntered(): boolean {
    return this._entered
  }

  private turn(): void {
    const { _rotation, _skewX, _skewY, _scaleX, _scaleY } = this
    this._turned = false
    if (_rotation || _skewX || _skewY) {
      const x = (_rotation + _skewY) * radians
      const y = (_rotation - _skewX) * radians
      const cos = Math.cos(x)
      const sin = Math.sin(x)
      this._a = cos * _scaleX
      this._b = sin * _scaleX
      this._c = -(x === y ? sin : Math.sin(y)) * _scaleY
      this._d = (x === y ? cos : Math.cos(y)) * _scaleY
    } else {
      this._a = _scaleX
      this._b = this._c = 0
      this._d = _scaleY
    }
  }

  /** @internal The node asks for its matrix when it is drawn: once, however many properties were set. */
  placeNode(matrix: NodeMatrix): void {
    if (this._turned) this.turn()
    const { _a: a, _b: b, _c: c, _d: d, _stretchX: stretchX, _stretchY: stretchY } = this
    let left = this._anchorX
    let top = this._anchorY
    const scroll = this._extras?.scrollRect
    if (scroll) {
      left += scroll.x
      top += scroll.y
    }
    matrix.a = a * stretchX
    matrix.b = b * stretchX
    matrix.c = c * stretchY
    matrix.d = d * stretchY
    matrix.tx = this._x - a * left - c * top
    matrix.ty = this._y - b * left - d * top
  }

  private needExtras(): Extras {
    this._extras ??= {
      mask: null,
      maskEffect: null,
      maskOf: null,
      scrollRect: null,
      clip: null,
      filters: null,
      cached: false,
      kept: false,
    }
    return this._extras
  }
}

/** What few objects have, made at the first need. */
interface Extras {
  mask: DisplayObject | Rect | null
  maskEffect: { remove(): void } | null
  /** The object that this one masks. */
  maskOf: DisplayObject | null
  scrollRect: Rect | null
  clip: ClipEffect | null
  filters: Filter[] | null
  cached: boolean
  /** Really one picture now, be it asked for or because of a filter. */
  kept: boolean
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
