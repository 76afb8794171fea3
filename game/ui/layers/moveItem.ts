import { DisplayContainer } from '../../../engine/display/displayContainer'
import type { DisplayObject } from '../../../engine/display/displayObject'
import { Point } from '../../../engine/display/geometry'
import { beforeDraw } from '../../../engine/time/frame'
import { Image } from '../../../engine/ui/image'
import { intercept, type Moved, own } from './interception'
import { type LayerItem, measureAnew } from './layerItem'
import type { SortKey } from './sortKey'

/** Told of what a list adds and removes, in place of the list's own step; it takes that itself when it wants it done. */
type ChildHook = (kind: 'add' | 'remove', item: MoveItem, child: DisplayObject, index?: number) => void

/** What has changed of an object since it was drawn: nothing, its place, or more. */
enum News {
  none,
  place,
  looks,
}

interface Showing {
  objects: Map<LayerItem, Moved[]>
  /** Nothing of it waits at the edge of a layer. */
  isWhole: boolean
}

const { removeChild, doAddChild, doRemoveChild } = DisplayContainer.prototype
const point = new Point()
const noted: MoveItem[] = []
let isFrameAsked = false

/**
 * One object that belongs to a component and may be drawn in a layer. There it stands, shows and hides as it would in its own
 * parent. Changes are noted, and all are shown together before the next frame.
 */
export class MoveItem {
  displayObj: Moved | null = null
  /** That of the object's own parent. */
  parent: MoveItem | null = null
  readonly items: MoveItem[] = []
  /** The object lies in the layer's container. */
  isMove = false
  childHook: ChildHook | null = null

  // What the object is to its own parent.
  x = 0
  y = 0
  scaleX = 1
  scaleY = 1
  rotation = 0
  alpha = 1
  visible = true

  private layer: LayerItem | null = null
  /** The layer of an object that stays at home for a while. */
  private awaited: LayerItem | null = null
  private key: SortKey | (() => SortKey) = [0]
  private depth = 0
  private news = News.none
  /** What it is together with all items above it. */
  private readonly whole = { scaleX: 1, scaleY: 1, rotation: 0, alpha: 1, visible: true }
  /** Where it stood, to its own parent, when all below it was shown. */
  private lastX = 0
  private lastY = 0
  /** Far off the screen it waits at the layer's edge. */
  private isParked = false
  /** All that shows of it in layers, until more changes than places. */
  private showing: Showing | null = null
  private isCarried = false

  /** Shows all that was noted, for whoever cannot wait for the frame. */
  static settle(): void {
    measureAnew()
    // From above: what lies below follows anyway.
    for (const item of noted.splice(0).sort((a, b) => a.depth - b.depth)) item.showNews()
  }

  /** Nothing of it changes on the screen before `updateAll`, once the whole tree of items stands. */
  init(
    object: DisplayObject,
    layer: LayerItem | null,
    parent: MoveItem | null = null,
    hook?: ChildHook,
  ): void {
    const moved = object as Moved
    if (moved.moveItem && moved.moveItem !== this) moved.moveItem.dispose()
    const { x, y, scaleX, scaleY, rotation, alpha, visible } = object
    Object.assign(this, { x, y, scaleX, scaleY, rotation, alpha, visible, parent, displayObj: moved })
    this.depth = parent ? parent.depth + 1 : 0
    this.childHook = hook ?? null
    if (parent && !parent.items.includes(this)) parent.items.push(this)
    intercept(moved, this)
    this.enter(layer)
  }

  dispose(back = true): void {
    const { displayObj: object, parent, isMove } = this
    if (!object) return
    this.leave()
    parent?.items.splice(parent.items.indexOf(this), 1)
    parent?.forgetShowing()
    // From here on it is set like any other object.
    object.moveItem = null
    const { x, y, scaleX, scaleY, rotation, alpha, visible } = this
    Object.assign(object, { x, y, scaleX, scaleY, rotation, alpha, visible })
    for (const item of [...this.items]) item.dispose(back)
    const home = back && parent?.displayObj
    if (home) this.carryTo(home as Moved & DisplayContainer)
    else if (isMove) object.parent?.removeChild(object)
    this.displayObj = this.parent = this.childHook = null
  }

  // Order

  setSort(key: SortKey | (() => SortKey)): void {
    this.key = key
    this.onSortChange()
  }

  getSort(): SortKey {
    return typeof this.key === 'function' ? this.key() : this.key
  }

  onSortChange(): void {
    this.layer?.updateSort()
  }

  // Layers

  /** Without another layer the object is shown nowhere. */
  changeLayer(layer: LayerItem | null): void {
    const { layer: old, displayObj: object } = this
    if (!old || old === layer) return
    this.leave()
    old.updateSort()
    this.enter(layer)
    if (!this.isMove) object?.parent?.removeChild(object)
    this.onSortChange()
    this.updateAll()
  }

  /** Brings the object back into its own parent for a while, for what works on a whole component, or into its layer again. */
  stayHome(home: boolean): void {
    const { layer, awaited, parent } = this
    if (home ? !layer : !awaited) return
    this.awaited = null
    if (home) {
      this.leave()
      this.awaited = layer
      this.carryTo(parent!.displayObj as Moved & DisplayContainer)
      // What is above it counts by itself there.
      for (const name of ['scaleX', 'scaleY', 'alpha'] as const)
        own[name].set.call(this.displayObj!, this[name])
    } else {
      this.enter(awaited)
      this.onSortChange()
    }
    this.updateAll()
  }

  private enter(layer: LayerItem | null): void {
    this.layer = layer
    if (!layer?.displayObj || layer.hasItem(this)) return
    layer.addItem(this)
    this.isMove = true
    this.carryTo(layer.displayObj)
  }

  private leave(): void {
    this.layer?.removeItem(this)
    this.layer = null
    this.isMove = false
  }

  /** It only changes its container: whoever ends with its time on the stage must go on. */
  private carryTo(container: DisplayContainer): void {
    const object = this.displayObj!
    const { lockDispose } = object
    this.isCarried = true
    if (lockDispose !== undefined) object.lockDispose = true
    container.adopt(object)
    if (lockDispose !== undefined) object.lockDispose = lockDispose
    this.isCarried = false
  }

  // What is done to the object

  move(x: number, y: number): void {
    if (x === this.x && y === this.y) return
    this.x = x
    this.y = y
    if (!this.isMove) this.displayObj!.placeAt(x, y)
    this.note(News.place)
  }

  change(name: 'scaleX' | 'scaleY' | 'rotation' | 'alpha', value: number): void {
    if (value === this[name]) return
    this[name] = value
    if (!this.isMove) own[name].set.call(this.displayObj!, value)
    this.note(News.looks)
  }

  show(visible: boolean): void {
    if (visible === this.visible) return
    this.visible = visible
    if (!this.isMove) this._superSetVisible(visible)
    this.note(News.looks)
  }

  /** Lists that leave rows undrawn put their own step here. */
  _superSetVisible(visible: boolean): void {
    if (this.displayObj) own.visible.set.call(this.displayObj, visible)
  }

  /** A child may be taken from its own parent wherever it lies. */
  removeChild<T extends DisplayObject>(child: T): T {
    const { moveItem: item } = child as unknown as Moved
    if (!item || item.parent !== this) return removeChild.call(this.displayObj as never, child) as T
    if (!item.isCarried) item.dispose(false)
    if (child.parent) removeChild.call(child.parent, child)
    return child
  }

  /** A list's own steps, for its hook. */
  _superDoAddChild(child: DisplayObject, index: number): void {
    doAddChild.call(this.displayObj as never, child, index)
  }

  _superDoRemoveChild(child: DisplayObject): void {
    doRemoveChild.call(this.displayObj as never, child)
  }

  /** Something around it has moved that has no item. */
  updateLater(): void {
    this.note(News.looks)
  }

  private note(news: News): void {
    if (!this.news) noted.push(this)
    if (news > this.news) this.news = news
    if (isFrameAsked) return
    isFrameAsked = true
    beforeDraw(() => {
      isFrameAsked = false
      MoveItem.settle()
    })
  }

  // What is drawn

  /** Shows it and all below it as they are now. */
  updateAll(): void {
    // What stands right already must not go the way of all others later.
    this.parent?.catchUp()
    this.forgetShowing()
    this.update()
  }

  private catchUp(): void {
    this.parent?.catchUp()
    if (this.news === News.place) this.shift()
  }

  private forgetShowing(): void {
    this.showing = null
    this.parent?.forgetShowing()
  }

  private showNews(): void {
    // It may have gone before the frame, and something above may have shown it by now.
    if (!this.displayObj) this.news = News.none
    else if (this.news === News.place) this.shift()
    else if (this.news) this.updateAll()
  }

  private update(): void {
    const { displayObj: object, parent, whole } = this
    if (!object) return
    this.news = News.none
    this.showing = null
    this.lastX = this.x
    this.lastY = this.y
    const above = parent?.whole
    whole.scaleX = this.scaleX * (above?.scaleX ?? 1)
    whole.scaleY = this.scaleY * (above?.scaleY ?? 1)
    whole.rotation = this.rotation + (above?.rotation ?? 0)
    whole.alpha = this.alpha * (above?.alpha ?? 1)
    whole.visible = this.visible && (above?.visible ?? true)
    own.rotation.set.call(object, whole.rotation)
    if (this.isMove) {
      own.alpha.set.call(object, whole.alpha)
      own.scaleX.set.call(object, whole.scaleX)
      own.scaleY.set.call(object, whole.scaleY)
      this.stand()
      this._superSetVisible(whole.visible)
    } else object.placeAt(this.x, this.y)
    for (const item of this.items) item.update()
  }

  /** Puts it where it would be in its own parent; what is hidden waits until it shows again. */
  private stand(): void {
    const { displayObj: object, parent, x, y } = this
    const container = object!.parent
    if (!parent?.displayObj) object!.placeAt(x, y)
    else if (this.whole.visible && container) {
      parent.displayObj.toGlobal(x, y, point)
      container.toLocal(point.x, point.y, point)
      const { startX, startY, endX, endY } = this.layer!.layerScreenPos
      const isFarX = point.x < startX || point.x > endX
      const isFarY = point.y < startY || point.y > endY
      this.isParked = isFarX || isFarY
      object!.placeAt(isFarX ? startX : point.x, isFarY ? startY : point.y)
    }
  }

  /** The whole has only gone somewhere else: all that shows of it goes the same way. */
  private shift(): void {
    const { x, y, displayObj: object, parent } = this
    const from = (parent ? parent.displayObj : object?.parent) as DisplayContainer
    // Steps within what is turned lead elsewhere.
    if (!from || parent?.whole.rotation) {
      this.updateAll()
      return
    }
    this.news = News.none
    const [stepX, stepY] = [x - this.lastX, y - this.lastY]
    this.lastX = x
    this.lastY = y
    this.showing ??= this.findShowing({ objects: new Map(), isWhole: true })
    let { objects, isWhole } = this.showing
    for (const [layer, near] of objects) {
      const { scaleX, scaleY, screen } = layer.stepsFrom(from)
      const [inX, inY] = [stepX * scaleX, stepY * scaleY]
      for (const object of near) if (!object.stepWithin(inX, inY, screen)) isWhole = false
    }
    if (!isWhole) this.updateAll()
  }

  private findShowing(found: Showing): Showing {
    if (!this.whole.visible) return found
    if (this.isParked) found.isWhole = false
    else if (this.isMove) {
      const near = found.objects.get(this.layer!)
      if (near) near.push(this.displayObj!)
      else found.objects.set(this.layer!, [this.displayObj!])
    }
    for (const item of this.items) item.findShowing(found)
    return found
  }
}

/** Pictures lie beside their equals. */
export class SourceMoveItem extends MoveItem {
  override getSort(): SortKey {
    const { displayObj: image } = this
    const source = image instanceof Image ? image.source : null
    return [...super.getSort(), source ? String(source) : 0]
  }
}
