import { EventDispatcher } from '../events/eventDispatcher'
import { GroupNode, type Node, type NodeMatrix, nodeMoved, nodeShifted, ownNode } from '../render/node'
import { Matrix, type Point } from './geometry'

const radians = Math.PI / 180
const placement = ['x', 'y', 'scaleX', 'scaleY', 'rotation', 'skewX', 'skewY']

/**
 * Where an object stands in its parent. Each property is an ordinary accessor on a prototype, through which game code,
 * tweens and layouts all go, so that one object's setters can be replaced and restored (fighter heads and merged lists
 * live from that). Skins and game code give objects members of any name, so what is private begins with "_".
 */
export abstract class Placement extends EventDispatcher {
  private _node: Node = ownNode(this.createNode(), this)
  private _x = 0
  private _y = 0
  private _scaleX = 1
  private _scaleY = 1
  private _rotation = 0
  private _skewX = 0
  private _skewY = 0
  private _anchorX = 0
  private _anchorY = 0
  /** The point of the content that a scroll window brings to the object's own place. */
  private _scrollX = 0
  private _scrollY = 0
  // How much the drawn content is stretched within own pixels (a picture drawn larger than it is).
  protected _stretchX = 1
  protected _stretchY = 1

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
    nodeMoved(next)
    if (old.parent) {
      old.parent.addChildAt(next, old.parent.children.indexOf(old))
      old.parent.removeChild(old)
    }
    old.destroy()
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

  /** Both at once, for crowds that move with every frame. */
  placeAt(x: number, y: number): void {
    const { _x, _y } = this
    if (x === _x && y === _y) return
    this._x = x
    this._y = y
    nodeShifted(this._node, x - _x, y - _y)
    if (this.isFollowed()) {
      if (x !== _x) this.changed('x')
      if (y !== _y) this.changed('y')
    }
  }

  /** One step on; false, and none is done, where it would lead out of the bounds. */
  stepWithin(x: number, y: number, bounds: Bounds): boolean {
    const toX = this._x + x
    const toY = this._y + y
    if (toX < bounds.startX || toX > bounds.endX || toY < bounds.startY || toY > bounds.endY) return false
    this.placeAt(toX, toY)
    return true
  }

  get scaleX(): number {
    return this._scaleX
  }

  set scaleX(value: number) {
    if (value === this._scaleX) return
    this._scaleX = value
    nodeMoved(this._node)
    this.changed('scaleX')
  }

  get scaleY(): number {
    return this._scaleY
  }

  set scaleY(value: number) {
    if (value === this._scaleY) return
    this._scaleY = value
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
    nodeMoved(this._node)
    this.changed('rotation')
  }

  get skewX(): number {
    return this._skewX
  }

  set skewX(value: number) {
    if (value === this._skewX) return
    this._skewX = value
    nodeMoved(this._node)
    this.changed('skewX')
  }

  get skewY(): number {
    return this._skewY
  }

  set skewY(value: number) {
    if (value === this._skewY) return
    this._skewY = value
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
    nodeMoved(this._node)
    for (const property of placement) this.changed(property)
  }

  getMatrix(out: Matrix): Matrix {
    this.turn(out)
    out.tx = this._x - out.a * this._anchorX - out.c * this._anchorY
    out.ty = this._y - out.b * this._anchorX - out.d * this._anchorY
    return out
  }

  /** A point of its own in the parent's pixels. */
  toParent(x: number, y: number, out: Point): Point {
    const { a, b, c, d } = this.turn(turned)
    x -= this._anchorX + this._scrollX
    y -= this._anchorY + this._scrollY
    return out.setTo(a * x + c * y + this._x, b * x + d * y + this._y)
  }

  /** A point of the parent in own pixels. */
  fromParent(x: number, y: number, out: Point): Point {
    const { a, b, c, d } = this.turn(turned)
    const determinant = a * d - b * c
    // Scaled to nothing there is no such point: one far away, which nothing contains.
    if (!determinant) return out.setTo(Number.NEGATIVE_INFINITY, Number.NEGATIVE_INFINITY)
    x -= this._x
    y -= this._y
    return out.setTo(
      (d * x - c * y) / determinant + this._anchorX + this._scrollX,
      (a * y - b * x) / determinant + this._anchorY + this._scrollY,
    )
  }

  /**
   * Called by the setters after x, y, scaleX, scaleY, rotation, skewX, skewY, anchorOffsetX, anchorOffsetY, alpha or
   * visible took another value. Empty here; the layout half and bindings follow it.
   */
  protected changed(_property: string): void {}

  /** Whether anybody wants to be told by `changed`. */
  protected isFollowed(): boolean {
    return true
  }

  /** Stretches what is drawn; own pixels, and with them anchors and points, stay as they are. */
  protected stretch(x: number, y: number): void {
    this._stretchX = x
    this._stretchY = y
    nodeMoved(this._node)
  }

  protected scrollTo(x: number, y: number): void {
    this._scrollX = x
    this._scrollY = y
    nodeMoved(this._node)
  }

  /** @internal The node asks for its matrix when it is drawn: once, however many properties were set. */
  writeMatrix(matrix: NodeMatrix): void {
    const { a, b, c, d } = this.turn(matrix)
    const { _stretchX, _stretchY } = this
    const left = this._anchorX + this._scrollX
    const top = this._anchorY + this._scrollY
    matrix.tx = this._x - a * left - c * top
    matrix.ty = this._y - b * left - d * top
    if (_stretchX === 1 && _stretchY === 1) return
    matrix.a = a * _stretchX
    matrix.b = b * _stretchX
    matrix.c = c * _stretchY
    matrix.d = d * _stretchY
  }

  /** Scale, rotation and skew as a matrix. Worked out at need: most objects are not turned, and it costs them nothing. */
  private turn<T extends Turn>(out: T): T {
    const { _rotation, _skewX, _skewY, _scaleX, _scaleY } = this
    if (_rotation || _skewX || _skewY) {
      const x = (_rotation + _skewY) * radians
      const y = (_rotation - _skewX) * radians
      if (x !== angle) {
        angle = x
        cos = Math.cos(x)
        sin = Math.sin(x)
      }
      out.a = cos * _scaleX
      out.b = sin * _scaleX
      out.c = -(x === y ? sin : Math.sin(y)) * _scaleY
      out.d = (x === y ? cos : Math.cos(y)) * _scaleY
    } else {
      out.a = _scaleX
      out.b = out.c = 0
      out.d = _scaleY
    }
    return out
  }
}

interface Bounds {
  startX: number
  startY: number
  endX: number
  endY: number
}

interface Turn {
  a: number
  b: number
  c: number
  d: number
}

const turned = new Matrix()

// Of the object before: the parts of a figure, and crowds, mostly turn alike.
let angle = 0
let cos = 1
let sin = 0
