import { guard } from '../events/failures'
import { frameSteps } from '../time/frame'
import type { UIElement } from './uiElement'

/** What waits for validation, by depth in the tree, so that it can be taken from the top or from the bottom. */
class DepthQueue {
  private levels: { items: UIElement[]; head: number }[] = []
  private top = 0
  private size = 0

  add(element: UIElement, depth: number): void {
    while (this.levels.length <= depth) this.levels.push({ items: [], head: 0 })
    this.levels[depth].items.push(element)
    if (!this.size++ || depth < this.top) this.top = depth
  }

  takeTop(): UIElement | undefined {
    if (!this.size) return undefined
    while (this.levels[this.top].head === this.levels[this.top].items.length) this.top++
    return this.take(this.levels[this.top])
  }

  takeBottom(): UIElement | undefined {
    if (!this.size) return undefined
    let depth = this.levels.length - 1
    while (this.levels[depth].head === this.levels[depth].items.length) depth--
    return this.take(this.levels[depth])
  }

  private take(level: { items: UIElement[]; head: number }): UIElement {
    this.size--
    const element = level.items[level.head++]
    if (level.head === level.items.length) {
      level.items = []
      level.head = 0
    }
    return element
  }
}

export const waitingProps = new DepthQueue()
export const waitingSizes = new DepthQueue()
export const waitingPlaces = new DepthQueue()

/** More rounds than any sound layout needs; one that never comes to rest goes on in the next frame. */
export const maxRounds = 20

/**
 * Settles everything that is invalid: properties from the top down, sizes from the bottom up, places from the top
 * down, and again while a later step made an earlier one invalid. What has left the stage meanwhile waits until it comes back:
 * rows that a list made then would never hear that they may go.
 */
export function validateAll(): void {
  for (let round = 0, any = true; any && round < maxRounds; round++) {
    any = false
    // What fails is out of the queues already; the others go on in the next round.
    guard(() => {
      for (let each = waitingProps.takeTop(); each; each = waitingProps.takeTop()) {
        any = true
        if (each.hasEntered) each.validateProps()
      }
      for (let each = waitingSizes.takeBottom(); each; each = waitingSizes.takeBottom()) {
        any = true
        if (each.hasEntered) each.validateSize()
      }
      for (let each = waitingPlaces.takeTop(); each; each = waitingPlaces.takeTop()) {
        any = true
        if (each.hasEntered) each.validatePlaces()
      }
    })
  }
}

frameSteps.validate = validateAll
