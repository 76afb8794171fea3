/*
 * Measures and places children that stand free of each other. Measuring takes the largest room
 * that one child needs on each axis; placing first sizes a child by its rules, then reads its
 * bounds back and sets its position from them. The two passes are plain functions that take the
 * group, with the class only handing over its target. Positions are relative to the group's full
 * size, without margins.
 */
import type { Group } from '../group'
import type { Box, UIElement } from '../uiElement'
import { eachElement, Layout } from './layoutBase'

/**
 * One scratch record for the whole module, overwritten by each bounds call, so its values must be
 * used before the next element is asked.
 */
const box: Box = { x: 0, y: 0, width: 0, height: 0 }

/** Children stand at their own x and y, or at the distances from the group's edges and centre that they ask for. */
export class BasicLayout extends Layout {
  measure(): void {
    if (this.target) measureBasic(this.target)
  }
  updateDisplayList(width: number, height: number): void {
    if (this.target) placeBasic(this.target, width, height)
  }
}

export function measureBasic(group: Group): void {
  let width = 0
  let height = 0
  eachElement(group, (element) => {
    element.getPreferredBounds(box)
    width = Math.max(width, room(element.left, element.right, element.horizontalCenter, box.x) + box.width)
    height = Math.max(height, room(element.top, element.bottom, element.verticalCenter, box.y) + box.height)
  })
  group.setMeasuredSize(width, height)
}

/** What an element needs on an axis beside its own size. */
function room(near: number, far: number, centre: number, position: number): number {
  // An offset from the centre costs its double, as the room grows on both sides: 100 wide with
  // offset 20 needs 140, where it spans 40 to 140.
  if (!Number.isNaN(centre)) return Math.abs(centre) * 2
  if (Number.isNaN(near) && Number.isNaN(far)) return position
  return (near || 0) + (far || 0)
}

export function placeBasic(group: Group, width: number, height: number): void {
  const { right, bottom } = placeChildren(group, width, height)
  group.setContentSize(right, bottom)
}

/** Answers how far they reach. */
export function placeChildren(
  group: Group,
  width: number,
  height: number,
): { right: number; bottom: number } {
  let right = 0
  let bottom = 0
  eachElement(group, (element) => {
    // NaN on both axes imposes no size; the element keeps its own position too.
    if (element.hasLayoutRules) placeByRules(element, width, height)
    else element.setLayoutSize(NaN, NaN)
    element.getLayoutBounds(box)
    right = Math.max(right, box.x + box.width)
    bottom = Math.max(bottom, box.y + box.height)
  })
  return { right, bottom }
}

function placeByRules(element: UIElement, width: number, height: number): void {
  const { left, right, top, bottom, horizontalCenter, verticalCenter } = element
  // Sizes are set before scaling, so the wanted room is divided by the scale. A scale of 0 counts
  // as 1 to avoid dividing by zero.
  element.setLayoutSize(
    stretched(left, right, element.percentWidth, width) / Math.abs(element.scaleX || 1),
    stretched(top, bottom, element.percentHeight, height) / Math.abs(element.scaleY || 1),
  )
  // Read after sizing, since the right, bottom and centre rules depend on the size the element
  // really took.
  element.getLayoutBounds(box)
  element.setLayoutBoundsPosition(
    placed(left, right, horizontalCenter, width, box.width, box.x),
    placed(top, bottom, verticalCenter, height, box.height, box.y),
  )
}

function stretched(near: number, far: number, percent: number, available: number): number {
  // Two opposite distances win over a share: 300 available with 20 and 30 gives 250, whatever the
  // percentage.
  if (!Number.isNaN(near) && !Number.isNaN(far)) return Math.max(0, available - near - far)
  return Number.isNaN(percent) ? NaN : Math.round((available * Math.min(percent, 100)) / 100)
}

function placed(
  near: number,
  far: number,
  centre: number,
  available: number,
  size: number,
  own: number,
): number {
  // The centre wins over the near edge, and that over the far one. With 300 available and a size
  // of 100, a far distance of 30 gives 170.
  if (!Number.isNaN(centre)) return Math.round((available - size) / 2 + centre)
  if (!Number.isNaN(near)) return near
  return Number.isNaN(far) ? own : available - size - far
}
