import { levelGrowth } from '../levels'
import type { Attributes } from '../power'

/**
 * The measure of everything that gives attributes: a share of what the body has at the level where the thing is
 * usual. A new source gets a share, never a curve of its own, and so keeps its weight beside all others.
 */
export function part(lv: number, atk: number, def = 0, hp = 0): Attributes {
  const body = levelGrowth(lv)
  const shares = { atk, def, hp }
  const attributes: Attributes = {}
  for (const key of ['atk', 'def', 'hp'] as const)
    if (shares[key]) attributes[key] = Math.max(1, Math.round(body[key] * shares[key]))
  return attributes
}
