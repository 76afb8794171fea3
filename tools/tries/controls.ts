import type { DisplayObject } from '../../engine/display/displayObject'
import { Rect } from '../../engine/display/geometry'
import { TouchEvent } from '../../engine/display/touch'
import { Event } from '../../engine/events/event'
import { Label } from '../../engine/text/label'
import { Button } from '../../engine/ui/controls'
import { Image } from '../../engine/ui/image'
import { ItemTapEvent, ListBase, TabBar } from '../../engine/ui/lists'
import { FastItem } from '../../framework/list/fastItem'
import { FastList } from '../../framework/list/fastList'
import { display } from '../../framework/runtime/display'
import { UI } from '../../framework/ui/ui'
import { ComponentType } from '../../framework/ui/uiComponent'
import { Item } from '../../framework/ui/widgets/item'

/** Runs in the game's page: what lies in front there, and what of it a person takes for a control. */

export interface Control {
  /** The same for all rows of a list that say the same. */
  name: string
  /** Where a finger meets it; none where something else lies over it. */
  place?: [x: number, y: number]
  under?: string
  /** So long the player waits for something to happen, where that isn't the usual time. */
  patience?: number
  isEnabled: boolean
  /** Whoever taps it may well find that nothing happens. */
  isSelected: boolean
}

export interface Front {
  /** The panel or box over all others; empty at home. */
  view: string
  controls: Control[]
}

export type Part = DisplayObject & Record<string, any>

export const nameOf = (view: object) => view.constructor.name
export const childrenOf = (part: Part): readonly Part[] => part.children ?? []
export const isSeen = (part: Part) => part.visible && part.alpha > 0.1
/** Panels and boxes lie over the scene with its menus. */
export const isOver = ({ componentType: type }: Part) =>
  type === ComponentType.Panel || type === ComponentType.Box

export const views = () =>
  UI.instance._components.filter(
    (view) => view.stage && view.visible && !/^TooltipStack$|Loading/.test(nameOf(view)),
  ) as Part[]

/** The panel or box over all others; the scene with its menus where there is none. */
export function inFront(): Part[] {
  const { _panelLayer, _boxLayer, _topBoxLayer } = UI.instance
  const all = views()
  const above = [_panelLayer, _boxLayer, _topBoxLayer].flatMap((layer) => layer.children as readonly Part[])
  const front = above.findLast((view) => all.includes(view) && isOver(view))
  return front ? [front] : all
}

/** Pictures that look like a control by what they are called; golden arrows lead from one value to the next, green ones praise. */
const inviting = /btn|button|close(?!d)|arrow(?!_gold|_book_up)|_tab|add\d*_png/i

function isControl(part: Part): boolean {
  if (!isTouchable(part)) return false
  if (part instanceof Button) return true
  if (isProse(part)) return false
  const { parent } = part
  if (parent instanceof ListBase) return isHeard(parent) || isRowHeard(part)
  if (part.hasEventListener(TouchEvent.TAP)) return true
  return part instanceof Image && inviting.test(String(part.source)) && !isInControl(part)
}

/** Whoever reads taps only where a part of the words is a link. */
const isProse = (part: Part): boolean =>
  part instanceof Label && part.text.length > 8 && !part.textFlow?.some(({ style }) => style?.href)

/** The list and the row itself listen always. */
const isRowHeard = (row: any): boolean =>
  row.bubbleListeners?.get(TouchEvent.TAP)?.length > 2 || row.onTouchTap !== Item.prototype.onTouchTap

const isInControl = (part: Part): boolean =>
  !!part.parent &&
  !isGround(part.parent as Part) &&
  (isControl(part.parent as Part) || isInControl(part.parent as Part))

function isTouchable(part: Part): boolean {
  if (!part.touchEnabled) return false
  for (let at = part.parent as Part | null; at; at = at.parent as Part | null)
    if (!at.touchChildren) return false
  return true
}

/** What covers much of the screen is no control, but the ground of a box. */
const isGround = (part: Part) =>
  !(part instanceof Button) && part.width * part.height > 0.15 * display.stageW * display.stageH

const isHeard = (list: DisplayObject) =>
  list.hasEventListener(ItemTapEvent.ITEM_TAP) || list.hasEventListener(Event.CHANGE)

export function textOf(part: Part): string {
  if (!part.visible) return ''
  return typeof part.text === 'string'
    ? part.text.slice(0, 12)
    : (childrenOf(part).map(textOf).find(Boolean) ?? '')
}

const paths = new WeakMap<Part, string>()

/** The last of the names by which the views and skins around it know a part. */
export function pathOf(part: Part, view: Part): string {
  const path = paths.get(part) ?? findPath(part, view)
  paths.set(part, path)
  return path
}

function findPath(part: Part, view: Part): string {
  const names: string[] = []
  for (let at: Part | null = part; at && at !== view; at = at.parent as Part | null) {
    let owner = at.parent as Part | null
    let name: string | undefined
    while (owner && !name) {
      name = Object.keys(owner).find((key) => owner![key] === at && !/^_|^(parent|stage|\d+)$/.test(key))
      owner = owner === view ? null : (owner.parent as Part | null)
    }
    if (name && name !== names[0]) names.unshift(name)
  }
  if (part instanceof Image && !part.name) names.push(String(part.source))
  return names.slice(-3).join('.') || nameOf(part)
}

type Box = Pick<DisplayObject, 'x' | 'y' | 'width' | 'height'>
const SPOTS = [
  [0.5, 0.5],
  [0.2, 0.5],
  [0.8, 0.5],
  [0.5, 0.2],
  [0.5, 0.8],
] as const

/** Whether a finger there finds the part, and no other control in front of it. */
function isMetAt(x: number, y: number, part: Part): boolean {
  let at = display.stage!.hit(x, y) as Part | null
  while (at && at !== part && !isControl(at)) at = at.parent as Part | null
  return at === part
}

/** A point where the finger meets the part: others may lie over its middle. */
function placeOn(part: Part, box: Box): [number, number] | undefined {
  // What is switched off lets the finger through, and people tap it all the same.
  const isOff = part.enabled === false
  for (const [across, down] of SPOTS) {
    const { x, y } = part.toGlobal(box.x + box.width * across, box.y + box.height * down)
    if (isOff || isMetAt(x, y, part)) return [x, y]
  }
  return undefined
}

/** Whatever a scroller or a mask cuts off is not there for the player. */
function isInSight(part: Part, box: Box): boolean {
  const { x, y } = part.toGlobal(box.x + box.width / 2, box.y + box.height / 2)
  if (x < 1 || y < 1 || x >= display.stageW - 1 || y >= display.stageH - 1) return false
  for (let at: Part | null = part; at; at = at.parent as Part | null) {
    const { mask, scrollRect } = at
    const local = at.toLocal(x, y)
    if (scrollRect && !scrollRect.contains(local.x, local.y)) return false
    if (mask && !(mask instanceof Rect ? mask.contains(local.x, local.y) : (mask as Part).hitTest(x, y)))
      return false
  }
  return true
}

const beside = (): Control => ({
  name: 'beside',
  place: [display.stageW / 2, display.stageH * 0.95],
  // Some views only pass by.
  patience: 5000,
  isEnabled: true,
  isSelected: false,
})

export function findControls(): Front {
  const controls: Control[] = []
  const front = inFront()
  const add = (part: Part, view: Part, box: Box, item?: FastItem) => {
    if (!isInSight(part, box)) return
    // Rows of one list do the same, whatever they tell of.
    const isRow = item || (part.parent instanceof ListBase && !(part.parent instanceof TabBar))
    const text = isRow ? '' : textOf(part).replace(/\d+/g, '#')
    const name = [pathOf(part, view), item && nameOf(item), text]
    const place = placeOn(part, box)
    const { x, y } = part.toGlobal(box.x + box.width / 2, box.y + box.height / 2)
    controls.push({
      name: name.filter(Boolean).join(' '),
      place,
      under: place ? '' : pathOf(display.stage!.hit(x, y) as Part, display.stage!),
      isEnabled: (item ?? part).enabled !== false,
      isSelected: (item ?? part).selected === true || part.choose?.visible === true,
    })
  }
  const search = (part: Part, view: Part) => {
    if (!isSeen(part)) return
    if (part instanceof FastList)
      for (const item of part._indexToRenderer.values())
        if (isHeard(part) || item.onTap !== FastItem.prototype.onTap) add(part, view, item, item)
    const { width, height } = part
    if (!isGround(part) && width > 8 && isControl(part)) add(part, view, { x: 0, y: 0, width, height })
    if (!(part instanceof Button) || part.touchChildren)
      for (const child of childrenOf(part)) search(child, view)
  }
  for (const view of front) search(view, view)
  const view = front.length === 1 && isOver(front[0]!) ? nameOf(front[0]!) : ''
  // Whoever finds nothing to tap there taps beside it. Where something lies over the controls that may take it away.
  if (view && !controls.length) controls.push(beside())
  else if (view && controls.some(({ place }) => !place)) controls.push({ ...beside(), isSelected: true })
  return { view, controls }
}
