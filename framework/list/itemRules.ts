import type { ItemElement } from './itemElements'

/** Distances from the item's edges and centre, as skins set them. Nested items have those that were set only. */
type Rules = Partial<
  Record<'left' | 'right' | 'top' | 'bottom' | 'horizontalCenter' | 'verticalCenter', number>
>

interface Place {
  x: number
  y: number
}

/** Where an element's distances put it in an item of that size; where it has none it stays. */
export function placeByRules(element: ItemElement, width: number, height: number, scaled: boolean): Place {
  const { left, right, top, bottom, horizontalCenter, verticalCenter } = element as ItemElement & Rules
  const ownWidth = element.width * (scaled ? element.scaleX : 1)
  const ownHeight = element.height * (scaled ? element.scaleY : 1)
  return {
    x: place(left, right, horizontalCenter, width, ownWidth) ?? element.x,
    y: place(top, bottom, verticalCenter, height, ownHeight) ?? element.y,
  }
}

/** Its place follows from its own size, which may be another one with its next text or picture. */
export function dependsOnSize(element: ItemElement): boolean {
  const { left, right, top, bottom, horizontalCenter, verticalCenter } = element as ItemElement & Rules
  return needsSize(left, right, horizontalCenter) || needsSize(top, bottom, verticalCenter)
}

/** None without a rule, and none while a rule waits for an element to get its size. */
function place(
  near: number | undefined,
  far: number | undefined,
  centre: number | undefined,
  available: number,
  size: number,
): number | undefined {
  if (isSet(centre)) return size ? Math.floor((available - size) / 2) + centre : undefined
  if (isSet(near)) return near
  return isSet(far) && size ? available - far - size : undefined
}

function needsSize(near: number | undefined, far: number | undefined, centre: number | undefined): boolean {
  return isSet(centre) || (!isSet(near) && isSet(far))
}

function isSet(value: number | undefined): value is number {
  return typeof value === 'number' && !Number.isNaN(value)
}
