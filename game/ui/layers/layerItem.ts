import type { DisplayContainer } from '../../../engine/display/displayContainer'
import { Point } from '../../../engine/display/geometry'
import { now } from '../../../engine/time/clock'
import { beforeDraw } from '../../../engine/time/frame'
import { display } from '../../../framework/runtime/display'
import { own } from './interception'
import type { MoveItem } from './moveItem'
import { compareKeys } from './sortKey'

export type LayerContainer = DisplayContainer & { layerItem?: LayerItem | null }

let pass = 0

/** Whatever was measured counts no longer. */
export function measureAnew(): void {
  pass++
}

/** How long the stage's place in a layer is taken as known. */
const FRAME = 1000 / 30
const point = new Point()

/** How large one pixel of a container is on the stage. */
interface Measure {
  pass: number
  container: DisplayContainer | null
  scaleX: number
  scaleY: number
}

/** Of where steps were made last: what moves there mostly lies in several layers. */
const origin: Measure = { pass: -1, container: null, scaleX: 1, scaleY: 1 }

function measure(last: Measure, container: DisplayContainer): void {
  if (last.pass === pass && last.container === container) return
  last.pass = pass
  last.container = container
  last.scaleX = last.scaleY = 1
  for (let each: DisplayContainer | null = container; each; each = each.parent) {
    last.scaleX *= own.scaleX.get.call(each)
    last.scaleY *= own.scaleY.get.call(each)
  }
}

interface ScreenBounds {
  startX: number
  startY: number
  endX: number
  endY: number
}

/**
 * Draws objects of many components in one container, in the order of their keys: equal pictures then follow each other, and
 * the renderer draws them together.
 */
export class LayerItem {
  displayObj: LayerContainer | null = null
  readonly items = new Set<MoveItem>()
  private isSortAsked = false
  private readonly screen = { startX: 0, startY: 0, endX: 0, endY: 0 }
  private screenUntil = 0
  private readonly steps = {
    pass: -1,
    from: null as DisplayContainer | null,
    scaleX: 1,
    scaleY: 1,
    screen: this.screen,
  }
  private readonly own: Measure = { pass: -1, container: null, scaleX: 1, scaleY: 1 }

  init(container: LayerContainer): void {
    this.displayObj = container
  }

  addItem(item: MoveItem): void {
    this.items.add(item)
  }

  hasItem(item: MoveItem): boolean {
    return this.items.has(item)
  }

  removeItem(item: MoveItem): void {
    this.items.delete(item)
  }

  /** The stage and one more on each side, in the layer's coordinates. */
  get layerScreenPos(): Readonly<ScreenBounds> {
    const { screen, displayObj: container } = this
    const time = now()
    if (time < this.screenUntil || !container) return screen
    this.screenUntil = time + FRAME
    const { stageW, stageH } = display
    container.toLocal(-stageW, -stageH, point)
    screen.startX = point.x
    screen.startY = point.y
    container.toLocal(2 * stageW, 2 * stageH, point)
    screen.endX = point.x
    screen.endY = point.y
    return screen
  }

  /** How large a step in another container is here: only scales count, as nothing is turned. */
  stepsFrom(from: DisplayContainer): Readonly<LayerItem['steps']> {
    const { steps, own, displayObj: container } = this
    if (steps.pass === pass && steps.from === from) return steps
    measure(own, container!)
    measure(origin, from)
    steps.pass = pass
    steps.from = from
    steps.scaleX = origin.scaleX / own.scaleX
    steps.scaleY = origin.scaleY / own.scaleY
    steps.screen = this.layerScreenPos
    return steps
  }

  /** Once before the next frame, however often it is asked for. */
  updateSort(): void {
    if (this.isSortAsked) return
    this.isSortAsked = true
    beforeDraw(this.sort, this)
  }

  dispose(): void {
    if (this.displayObj) this.displayObj.layerItem = null
    this.displayObj = null
  }

  private sort(): void {
    this.isSortAsked = false
    const { displayObj: container } = this
    if (!container) {
      console.log('move item error')
      return
    }
    // Who has left the container by another way is not drawn into it again.
    const held = [...this.items].filter(({ displayObj }) => displayObj?.parent === container)
    const keys = new Map(held.map((item) => [item, item.getSort()]))
    held.sort((a, b) => compareKeys(keys.get(a)!, keys.get(b)!))
    for (const [index, { displayObj }] of held.entries()) container.setChildIndex(displayObj!, index)
  }
}

/** All who use a container share one layer over it. */
export function layerOf(container: LayerContainer): LayerItem {
  if (!container.layerItem) {
    container.layerItem = new LayerItem()
    container.layerItem.init(container)
  }
  return container.layerItem
}
