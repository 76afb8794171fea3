import type { DisplayObject } from '../../../engine/display/displayObject'

/** Runs in the page of the built game: reads what lies there as somebody would who only sees it. */

declare const ombrel: any

export type Part = DisplayObject & Record<string, any>
export type Place = [x: number, y: number]

export const nameOf = (thing: object) => thing.constructor.name
export const isNamed = (thing: object, ...names: string[]) => names.includes(nameOf(thing))

const PANEL = 2
const BOX = 4

export const isBox = ({ componentType }: Part) => componentType === BOX
export const isOver = (view: Part) => isBox(view) || view.componentType === PANEL

export const openViews = (): Part[] =>
  ombrel.UI.instance._components.filter((view: Part) => view.stage && view.visible)

/** Boxes lie over all panels, whichever came last. */
export function frontOf(views: Part[]): Part | undefined {
  const over = views.filter(
    (view) => isOver(view) && !isNamed(view, 'TooltipStack', 'EntryBanner', 'MapTitle'),
  )
  return over.findLast(isBox) ?? over.at(-1)
}

/** A part and all around it, up to the view it is in. */
function pathTo(part: Part | null, view?: Part): Part[] {
  return part && part !== view ? [part, ...pathTo(part.parent as Part | null, view)] : []
}

export const isAmong = (part: Part, is: (part: Part) => boolean) => pathTo(part).some(is)
const isWithin = (part: Part, whole: Part) => isAmong(part, (at) => at === whole)
/** Tabs are selected or down, and places for equipment show a frame. */
export const isSelected = (part: Part, view: Part) =>
  pathTo(part, view).some((at) => at.selected === true || at.currentState === 'down' || at.choose?.visible)
export const closest = (part: Part, name: string) => pathTo(part).find((at) => isNamed(at, name))
/** Where a finger moves the part. */
export const scrollerOf = (part: Part) => pathTo(part).find(({ touchScroll }) => touchScroll)

/** The name that the skin or the code around gives a part. */
export function nameIn(part: Part, view: Part): string {
  for (const at of pathTo(part, view))
    for (const owner of [...pathTo(at.parent as Part, view), view])
      for (const key in owner) if (owner[key] === at && !/^_|^(parent|stage|\d+)$/.test(key)) return key
  return nameOf(part)
}

export function textsOf(part: Part): string[] {
  if (!part.visible) return []
  return typeof part.text === 'string' ? [part.text] : (part.children ?? []).flatMap(textsOf)
}

export const textOf = (part: Part) => textsOf(part).find((text) => text && text.length < 12) ?? ''

/** Pages of a view have the same buttons at the same places. */
export function pagesOf(part: Part): string[] {
  if (!part.visible) return []
  return isNamed(part, 'RadioButton') && part.selected
    ? textsOf(part).slice(0, 1)
    : (part.children ?? []).flatMap(pagesOf)
}

export function middleOf(part: Part): Place {
  const { x, y } = part.toGlobal(part.width / 2, part.height / 2)
  return [x, y]
}

/** Whether a finger there meets the control, and nothing that lies over it. */
export function isReached(control: Part, view: Part, place: Place): boolean {
  const met = metAt(view, place)
  return !!met && (isWithin(met, control) || isWithin(control, met))
}

/** What a finger there would tap. */
export function metAt(view: Part, [x, y]: Place): Part | undefined {
  const { stage, stageH } = ombrel.display
  if (x < 0 || x > 750 || y < 0 || y > stageH) return undefined
  const met: Part | null = stage.hit(x, y)
  if (!met?.touchEnabled || met === view || !isWithin(met, view)) return undefined
  return isAmong(met, ({ enabled }) => enabled === false) ? undefined : met
}
