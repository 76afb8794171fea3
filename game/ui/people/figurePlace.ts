/*
 * Shifts a person's picture by offsets that the table icon_adjust_json holds for an icon and a
 * place key. Some keys move the whole view to fixed distances; with others the parts inside it are
 * shifted from where the layout has them, and the speech follows. The distances of the layout are
 * remembered at the first change, so a view can be placed again and again for different people
 * without the shifts adding up.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import { Event } from '../../../engine/events/event'
import type { UIElement } from '../../../engine/ui/uiElement'
import { getConfig } from '../../../framework/data/tables'

/** How far a person's picture lies from where its layout has it, by the place that it is shown in. */
export interface FigurePlaces {
  anim?: UIElement
  img_role?: UIElement
  grp_player?: UIElement
  /** What the person says. */
  grp_cop?: UIElement
}

type View = DisplayObject & FigurePlaces
type Edge = 'left' | 'top' | 'bottom' | 'horizontalCenter' | 'verticalCenter'
type Offset = [dx: number, dy: number]

/** Distances as the layouts have them. */
const layouts = new WeakMap<DisplayObject, Map<Edge, number>>()

/** A distance that the layout does not have stays out of it. */
function place(
  part: (DisplayObject & Partial<Record<Edge, number>>) | undefined,
  edge: Edge,
  value: number,
  isAbsolute = false,
): void {
  // An edge that is unset, null or NaN is left alone, so callers may name more edges than a part
  // uses.
  if (!part || part[edge] == null || Number.isNaN(part[edge])) return
  const own = layouts.get(part) ?? new Map<Edge, number>()
  layouts.set(part, own)
  // Kept only the first time, before the value is overwritten. With a bottom of 20, an offset of 5
  // gives 25 and a later one of -3 gives 17, not 22.
  if (!own.has(edge)) own.set(edge, part[edge])
  part[edge] = isAbsolute ? value : own.get(edge)! + value
  part.dispatch(Event.CHANGE)
}

function restore(part: DisplayObject | undefined, ...edges: Edge[]): void {
  const own = part && layouts.get(part)
  // An edge that was never moved has no entry and is not touched; for the others a shift of 0
  // writes the layout's own distance back.
  for (const edge of edges) if (own?.has(edge)) place(part, edge, 0)
}

/** These move the whole view, to the given distances. */
const ofView: Record<string, { dx: Edge; dy: Edge; always?: true } | undefined> = {
  adjust1: { dx: 'left', dy: 'bottom' },
  adjust7: { dx: 'horizontalCenter', dy: 'top', always: true },
  adjust9: { dx: 'horizontalCenter', dy: 'bottom' },
  adjust10: { dx: 'horizontalCenter', dy: 'bottom' },
  adjust11: { dx: 'horizontalCenter', dy: 'bottom' },
}

function offsetOf(icon: number | string, key: string): Offset | null {
  const text = getConfig<string>('icon_adjust_json', `${icon}.${key}`, '')
  // A text such as "12,-30" becomes [12, -30]. No text gives null, which callers treat differently
  // from "0,0": that still counts as an offset.
  return text ? (text.split(',').map(Number) as Offset) : null
}

export function placeFigure(view: View, icon: number | string, key: string | undefined, scale: number): void {
  const offset = key ? offsetOf(icon, key) : null
  const edges = key ? ofView[key] : undefined
  // The view itself is moved here, to absolute distances. Its parts and the speech are not touched
  // in this case.
  if (offset && edges) {
    const [dx, dy] = offset
    place(view, edges.dy, dy, true)
    // A dx of 0 is written only for adjust7; for the other keys it leaves the horizontal edge as
    // it is.
    if (dx || edges.always) place(view, edges.dx, dx, true)
    return
  }
  const [dx, dy] = offset ?? [0, 0]
  const { anim, img_role: picture, grp_player: player } = view
  if (offset) {
    for (const part of [anim, picture, player]) {
      place(part, 'bottom', dy)
      place(part, 'horizontalCenter', dx)
    }
    place(player, 'verticalCenter', dy)
  } else {
    // The view may have been placed for somebody else before, so what was moved then goes back.
    restore(view, 'bottom', 'left')
    for (const part of [anim, picture, player]) restore(part, 'bottom', 'horizontalCenter', 'verticalCenter')
  }
  // The speech takes its own offset plus that of the figure. With "10,200" for adjust4 and [5,
  // -20] for the figure, it moves by 15 and 180.
  placeTalk(view.grp_cop, offsetOf(icon, 'adjust4'), [dx, dy], scale)
}

function placeTalk(talk: UIElement | undefined, own: Offset | null, [dx, dy]: Offset, scale: number): void {
  if (!talk) return
  // Without an offset of its own the speech returns to its layout, even if the figure was shifted.
  if (!own) {
    restore(talk, 'bottom', 'horizontalCenter')
    return
  }
  talk.scaleX = scale
  place(talk, 'bottom', own[1] + dy)
  place(talk, 'horizontalCenter', own[0] + dx)
}
