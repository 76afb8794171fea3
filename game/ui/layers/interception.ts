/*
 * Lays accessors and methods over those of a single display object, so that a MoveItem can stand
 * between the object and whoever uses it. `intercept` adds them on an object's first call and
 * afterwards only exchanges `moveItem`; MoveItem.dispose sets that to null, which hands control
 * back to the object's own members. Values kept in the item reach the screen through `own`, by
 * which the item and the layers get past the interception.
 */
import { DisplayContainer } from '../../../engine/display/displayContainer'
import { DisplayObject } from '../../../engine/display/displayObject'
import { Image } from '../../../engine/ui/image'
import type { MoveItem } from './moveItem'

/**
 * While an object has an item, what is set on it goes to the item, and reading gives back what was set: tweens and layouts go
 * on as if the object still lay in its own parent. All objects share these functions and keep them for good, so that browsers
 * hold them in one quick shape; without an item they do what the object's own members do.
 */
export type Moved = DisplayObject & { moveItem: MoveItem | null; lockDispose?: boolean }

interface Accessor<Value> {
  get(this: DisplayObject): Value
  set(this: DisplayObject, value: Value): void
}

/**
 * Climbs from the object itself to the nearest holder of the name, as an accessor may be
 * inherited. The name must exist somewhere on the chain: past its end the lookup meets null and
 * throws a TypeError.
 */
export function memberOf(object: object, name: string): PropertyDescriptor {
  for (let each = object; ; each = Object.getPrototypeOf(each)) {
    const found = Object.getOwnPropertyDescriptor(each, name)
    if (found) return found
  }
}

const number = (name: string) => memberOf(DisplayObject.prototype, name) as Accessor<number>

/** The objects' own members: what they are given is drawn. */
export const own = {
  x: number('x'),
  y: number('y'),
  scaleX: number('scaleX'),
  scaleY: number('scaleY'),
  rotation: number('rotation'),
  alpha: number('alpha'),
  visible: memberOf(DisplayObject.prototype, 'visible') as Accessor<boolean>,
}
const source = memberOf(Image.prototype, 'source') as Accessor<Image['source']>
/**
 * Called with the container as `this`. Calling them by name on an intercepted container would lead
 * back into the functions below.
 */
const { removeChild, doAddChild, doRemoveChild } = DisplayContainer.prototype

const anyObject = Object.getOwnPropertyDescriptors({
  get x() {
    return this.moveItem ? this.moveItem.x : own.x.get.call(this)
  },
  set x(value) {
    // `move` takes both coordinates, so the other one is passed as the item holds it, not as the
    // object is drawn in its layer.
    if (this.moveItem) this.moveItem.move(value, this.moveItem.y)
    else own.x.set.call(this, value)
  },
  get y() {
    return this.moveItem ? this.moveItem.y : own.y.get.call(this)
  },
  set y(value) {
    if (this.moveItem) this.moveItem.move(this.moveItem.x, value)
    else own.y.set.call(this, value)
  },
  get scaleX() {
    return this.moveItem ? this.moveItem.scaleX : own.scaleX.get.call(this)
  },
  set scaleX(value) {
    if (this.moveItem) this.moveItem.change('scaleX', value)
    else own.scaleX.set.call(this, value)
  },
  get scaleY() {
    return this.moveItem ? this.moveItem.scaleY : own.scaleY.get.call(this)
  },
  set scaleY(value) {
    if (this.moveItem) this.moveItem.change('scaleY', value)
    else own.scaleY.set.call(this, value)
  },
  get rotation() {
    return this.moveItem ? this.moveItem.rotation : own.rotation.get.call(this)
  },
  set rotation(value) {
    if (this.moveItem) this.moveItem.change('rotation', value)
    else own.rotation.set.call(this, value)
  },
  get alpha() {
    return this.moveItem ? this.moveItem.alpha : own.alpha.get.call(this)
  },
  set alpha(value) {
    if (this.moveItem) this.moveItem.change('alpha', value)
    else own.alpha.set.call(this, value)
  },
  get visible() {
    return this.moveItem ? this.moveItem.visible : own.visible.get.call(this)
  },
  set visible(value) {
    // `show` compares with ===, so 1 in place of true would count as a change.
    if (this.moveItem) this.moveItem.show(!!value)
    else own.visible.set.call(this, value)
  },
} as Moved)

const container = Object.getOwnPropertyDescriptors({
  removeChild(child) {
    return this.moveItem ? this.moveItem.removeChild(child) : removeChild.call(this, child)
  },
  // An item alone is not enough: only a childHook takes over the step. The hook then uses the
  // item's `_superDoAddChild`, because calling `doAddChild` on the container would run the hook
  // again without end.
  doAddChild(child, index) {
    const { moveItem: item } = this
    if (item?.childHook) item.childHook('add', item, child, index)
    else doAddChild.call(this, child, index)
  },
  doRemoveChild(child) {
    const { moveItem: item } = this
    if (item?.childHook) item.childHook('remove', item, child)
    else doRemoveChild.call(this, child)
  },
} as DisplayContainer & Moved)

const picture = Object.getOwnPropertyDescriptors({
  get source() {
    return source.get.call(this)
  },
  set source(value) {
    const before = source.get.call(this)
    source.set.call(this, value)
    // Setting the same picture again asks for no sorting. A new one can change the order, as
    // SourceMoveItem ends its key with the source.
    if (source.get.call(this) !== before) this.moveItem?.onSortChange()
  },
} as Image & Moved)

export function intercept(object: Moved, item: MoveItem): void {
  // The property outlives the item, holding null, so an object that gets a second item is not
  // given the members twice.
  if (!Object.hasOwn(object, 'moveItem')) {
    Object.defineProperties(object, anyObject)
    if (object instanceof DisplayContainer) Object.defineProperties(object, container)
    if (object instanceof Image) Object.defineProperties(object, picture)
  }
  object.moveItem = item
}
