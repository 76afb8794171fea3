import { DisplayContainer } from '../../../engine/display/displayContainer'
import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Rect } from '../../../engine/display/geometry'
import { beforeDraw } from '../../../engine/time/frame'
import { Image } from '../../../engine/ui/image'
import { UI } from '../../../framework/ui/ui'
import { ComponentType, type UIComponent } from '../../../framework/ui/uiComponent'
import { UIEvent } from '../../../framework/ui/uiEvent'

/** The stroke of ink behind the title of a page or box; the letters come right after it. */
const STROKE = 'box_title_png'
/** Titles lie no deeper in their views. */
const DEEPEST = 3

/** Only left out of the picture: whether they are visible is the business of their views, also meanwhile. */
const covered = new Set<DisplayObject>()
let isPlanned = false

function strokesIn(part: DisplayObject, depth = 0): Image[] {
  if (!part.stage || !part.visible) return []
  if (part instanceof Image) return part.source === STROKE ? [part] : []
  if (!(part instanceof DisplayContainer) || depth === DEEPEST) return []
  return part.children.flatMap((child) => strokesIn(child, depth + 1))
}

/** What sits on the upper edge of a page or box: its titles, and the way out. */
function headOf(view: UIComponent & { btn_close?: DisplayObject }): DisplayObject[] {
  const { btn_close: out } = view
  return [...strokesIn(view), ...(out?.shown ? [out] : [])]
}

function overlap(one: DisplayObject, other: DisplayObject): boolean {
  const [a, b] = [one, other].map((part) => part.getBounds(part.stage!.root)) as [Rect, Rect]
  return a.x < b.right && b.x < a.right && a.y < b.bottom && b.y < a.bottom
}

function refresh(): void {
  isPlanned = false
  for (const part of covered) part.leftOut = false
  covered.clear()
  const above: DisplayObject[] = []
  const views = [ComponentType.Box, ComponentType.Panel].flatMap((type) =>
    UI.getUIComponentAll<UIComponent>(type).toReversed(),
  )
  for (const view of views) {
    const own = headOf(view)
    for (const part of own) {
      if (!above.some((upper) => overlap(upper, part))) continue
      covered.add(part)
      const next = part.parent!.getChildAt(part.parent!.getChildIndex(part) + 1)
      if (part instanceof Image && next?.visible && next.height <= part.height) covered.add(next)
    }
    above.push(...own)
  }
  for (const part of covered) part.leftOut = true
}

/**
 * A box often begins in the middle of the title below it: half a title is none, and goes until the box has gone. So does a way
 * out that would look out behind the box's own.
 */
export function installOneTitle(): void {
  const plan = () => {
    if (isPlanned) return
    isPlanned = true
    beforeDraw(refresh)
  }
  for (const kind of [UIEvent.ADD, UIEvent.REMOVE]) UI.instance.addEventListener(kind, plan)
}
