/*
 * Checks that objects drawn in a layer look and behave as if they still lay in their own parents,
 * and that layers keep their order. Each test starts from a fresh stage with the chain component,
 * inner, part, where only part lies in the layer. Most tests change something through the ordinary
 * properties, run a frame so that the noted changes are shown, and compare rounded stage positions
 * or the underscored fields, which hold what is really drawn.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { DisplayContainer } from '../../../engine/display/displayContainer'
import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Stage } from '../../../engine/display/stage'
import { newTestStage } from '../../../engine/display/testStage'
import { runFrame } from '../../../engine/time/frame'
import { tween } from '../../../engine/time/tween'
import { Image } from '../../../engine/ui/image'
import { UI } from '../../../framework/ui/ui'
import '../../../framework/ombrel'
import { layerOf } from './layerItem'
import { MoveItem, SourceMoveItem } from './moveItem'
import { compareKeys, type SortKey } from './sortKey'

let stage: Stage | undefined
let component: DisplayContainer
let inner: DisplayContainer
let part: DisplayContainer
let layer: DisplayContainer
let root: MoveItem

const put = (parent: DisplayContainer, x = 0, y = 0, scale = 1) =>
  Object.assign(parent.addChild(new DisplayContainer()), { x, y, scaleX: scale, scaleY: scale })
/**
 * An intercepted object has its own `x` accessor, which answers in terms of its own parent, so the
 * drawn `_x` is read instead. `object.parent` is the layer's container while it lies there.
 * Rounding hides small floating-point differences.
 */
const globalOf = (object: DisplayObject) => {
  const { x, y } = object.parent!.toGlobal(
    Object.getOwnPropertyDescriptor(object, 'x') ? (object as any)._x : object.x,
    (object as any)._y,
  )
  return [Math.round(x), Math.round(y)]
}
const drawn = (object: any) => [object._visible, object._alpha, object._scaleX]
const frame = () => runFrame(false)

/**
 * With `into` null the object gets an item but stays in its own parent. Parents must be lent
 * before their children, and nothing is placed until `updateAll` or a frame.
 */
function lend(
  object: DisplayObject,
  into: DisplayContainer | null,
  parent: MoveItem | null,
  Kind = MoveItem,
) {
  const item = new Kind()
  item.init(object, into && layerOf(into), parent)
  return item
}

beforeEach(async () => {
  stage?.dispose()
  stage = await newTestStage()
  UI.setRoot(stage.root)
  // Ground and layer share the scale 0.5 but not the place, so positions must really be converted.
  // Part stands at x = 0.5 * (100 + 20 + 0.8 * 50) = 80 and y = 0.5 * (200 + 0.8 * 30) = 112 on
  // the stage, which is (140, 204) inside the layer.
  const ground = put(stage.root, 0, 0, 0.5)
  layer = put(stage.root, 10, 10, 0.5)
  component = put(ground, 100, 200)
  inner = put(component, 20, 0, 0.8)
  part = put(inner, 50, 30)
  root = lend(component, null, null)
  const stays = lend(inner, null, root)
  lend(part, layer, stays)
  root.updateAll()
})

test('an object in a layer takes touches only while its own parent shows it', () => {
  part.width = part.height = 20
  const [x, y] = globalOf(part)
  // Part covers 20 * 0.8 * 0.5 = 8 stage pixels each way, so a point 2 pixels in lies well inside
  // it.
  const met = () => layer.hit(x + 2, y + 2)
  // Areas for fingers are drawn with next to nothing.
  for (const [visible, alpha, found] of [
    [true, 1, part],
    [false, 1, null],
    [true, 0.01, part],
  ] as const) {
    Object.assign(inner, { visible, alpha })
    frame()
    expect(met()).toBe(found)
  }
})

test('an object in a layer stands, grows, fades and hides as in its own parent', () => {
  expect([part.parent, globalOf(part)]).toEqual([layer, [80, 112]])
  expect([part.x, part.scaleX]).toEqual([50, 1])
  component.x += 100
  inner.alpha = 0.5
  frame()
  expect([globalOf(part), drawn(part)]).toEqual([
    [130, 112],
    [true, 0.5, 0.8],
  ])
  // A hidden object is not placed, so the next step of component leaves it at 130. Its own
  // `visible` still reads true, since only inner was hidden.
  inner.visible = false
  frame()
  component.x += 100
  frame()
  expect([drawn(part)[0], part.visible, globalOf(part)]).toEqual([false, true, [130, 112]])
  inner.visible = true
  // Component is now at 300: x = 0.5 * (300 + 2 * (20 + 0.8 * 50)) = 210, and the drawn scale is 2
  // * 0.8 = 1.6.
  component.scaleX = component.scaleY = 2
  frame()
  expect([globalOf(part), drawn(part)[2]]).toEqual([[210, 124], 1.6])
})

test('whoever goes right after a step does not keep the others from moving', () => {
  const other = put(stage!.root)
  const gone = lend(other, null, null)
  // This first change asks for the one shared frame call. It belongs to no single item, so
  // component's step is still shown after `gone` has been disposed.
  other.x += 10
  component.x += 100
  gone.dispose()
  frame()
  expect(globalOf(part)).toEqual([130, 112])
})

test('steps of a group and of what it stands in add up, far away too', () => {
  const begin = globalOf(part)
  const step = (group: number, whole: number) => {
    inner.x += group
    component.x += whole
    frame()
    const stands = globalOf(part)
    // `updateAll` computes each place from scratch, so it must agree with what the frame reached
    // by adding steps.
    root.updateAll()
    expect(stands).toEqual(globalOf(part))
  }
  step(10, 0)
  step(-4, 100)
  step(20, 100_000)
  step(-20, -100_000)
  step(-6, -100)
  expect(globalOf(part)).toEqual(begin)
  // It shows before the frame, where both have gone already.
  inner.x += 10
  // Part is hidden while inner's step of 10 is shown, so it misses that step. When inner steps
  // back, part must be placed anew and not shifted by -10.
  part.visible = false
  root.updateAll()
  part.visible = true
  inner.x -= 10
  frame()
  expect(globalOf(part)).toEqual(begin)
})

test('tweens begin where the object is in its own parent', () => {
  // The tween reads 50, the place in inner, not the 140 at which part is drawn. At the end x = 0.5
  // * (300 + 20 + 0.8 * 60) = 184.
  tween(part).to({ x: 60 }, 0)
  tween(component).to({ x: 300 }, 0)
  frame()
  frame()
  expect([part.x, globalOf(part)]).toEqual([60, [184, 112]])
})

test('far off the screen objects wait at the edge, and come back', () => {
  component.x = 100_000
  frame()
  // Waiting objects take the layer's start edge, one stage width to the left, even when they left
  // to the right.
  expect(globalOf(part)[0]).toBe(-750)
  component.x = 100
  frame()
  expect(globalOf(part)).toEqual([80, 112])
})

test('nobody hears that an object changes its container', () => {
  const heard = vi.fn()
  class Listener extends DisplayContainer {
    protected override onAddToStage(): void {
      super.onAddToStage()
      heard('in')
    }
    protected override onRemoveFromStage(): void {
      super.onRemoveFromStage()
      heard('out')
    }
  }
  const child = inner.addChild(new Listener())
  // Carrying the child into the layer and back must add neither an 'in' nor an 'out' to the first
  // 'in'.
  const item = lend(child, layer, part.parent && (inner as any).moveItem)
  item.dispose()
  expect([child.parent, heard.mock.calls.flat()]).toEqual([inner, ['in']])
  // Taken from its own parent it goes, wherever it lies.
  lend(child, layer, (inner as any).moveItem)
  inner.removeChild(child)
  // The one item left in the layer is that of part.
  expect([child.parent, layerOf(layer).items.size, heard.mock.calls.flat()]).toEqual([null, 1, ['in', 'out']])
})

test('layers are put in order once before a frame, and again when a picture changes', () => {
  const other = put(stage!.root)
  const images = ['b_png', 'a_png', null].map((source) => {
    const image = inner.addChild(new Image(source))
    lend(image, other, root, SourceMoveItem).setSort([1])
    return image
  })
  const sorted = vi.spyOn(other, 'setChildIndex')
  const late = lend(put(inner), other, root)
  late.setSort([0])
  // The later key replaces the earlier one, and a function is called only when the layer sorts.
  late.setSort(() => [2])
  frame()
  expect(other.children).toEqual([images[2], images[1], images[0], late.displayObj])
  // Four items, each placed once: the many requests led to a single pass.
  expect(sorted).toHaveBeenCalledTimes(4)
  images[0]!.source = '0_png'
  frame()
  // The image without a source has the number 0 at the end of its key, which comes before any
  // name, even '0_png'.
  expect(other.children.slice(0, 3)).toEqual([images[2], images[0], images[1]])
})

test('an object changes layers, stays at home for a while, and comes back for good', () => {
  const above = put(stage!.root)
  const item = (part as any).moveItem as MoveItem
  // `above` has scale 1 and no offset, unlike the first layer, yet the place on the stage must
  // stay the same.
  item.changeLayer(layerOf(above))
  expect([part.parent, globalOf(part)]).toEqual([above, [80, 112]])
  item.stayHome(true)
  expect([part.parent, (part as any)._x]).toEqual([inner, 50])
  // Changed while part is at home, so its return has to take in this step as well: 0.5 * (200 + 20
  // + 40) = 130.
  component.x = 200
  item.stayHome(false)
  frame()
  expect([part.parent, globalOf(part)]).toEqual([above, [130, 112]])
  part.alpha = 0.3
  root.dispose()
  // Disposing the root disposes the items below it too. Part gets back its own scale 1 and x 50 in
  // place of the combined values, and keeps the alpha set meanwhile.
  expect([part.parent, drawn(part), (part as any)._x]).toEqual([inner, [true, 0.3, 1], 50])
  expect([layerOf(above).items.size, layerOf(layer).items.size]).toEqual([0, 0])
  // From now on it is an object like all others.
  part.x = 70
  expect((part as any)._x).toBe(70)
  // Both calls must do nothing on an item that has already let go of its object.
  root.updateAll()
  root.dispose()
})

test('a group comes before its parts, and numbers before names', () => {
  // Keys are compared place by place, and a key that is the beginning of another comes first: [1,
  // 0] before [1, 0, 5].
  const keys: SortKey[] = [[1, 'b'], [1], [1, 0, 5], [0], [1, 'a'], [1, 0]]
  expect(keys.toSorted(compareKeys)).toEqual([[0], [1], [1, 0], [1, 0, 5], [1, 'a'], [1, 'b']])
})
