import { Point } from '../../../engine/display/geometry'
import { getFlightRefDistance } from '../../core/view/layout'
import type { FightHeadBase } from '../heads/fightHeadBase'

/** An ordinary blow lands so long after it was told of, however far it flies. */
const landing = 500
const shortest = 100

/** Where blows strike a head, on the stage. */
export const hitPointOf = (head: FightHeadBase, out = new Point()): Point => head.toGlobal(138, 50, out)

const distance = (from: Point, to: Point) => Math.hypot(to.x - from.x, to.y - from.y)

/** `spent` was taken by what came before the flight. */
export function flightMs(from: Point, to: Point, spent = 0): number {
  const reference = getFlightRefDistance()
  const ms = reference > 0 ? (landing * distance(from, to)) / reference : landing
  return Math.max(shortest, ms - spent)
}

/** Near ones wait, so that all land at the same time. */
export function waitBeforeFlight(atk: FightHeadBase, def: FightHeadBase): number {
  const reference = getFlightRefDistance()
  if (reference <= 0) return 0
  return Math.max(0, landing - (landing * distance(hitPointOf(atk), hitPointOf(def))) / reference)
}
