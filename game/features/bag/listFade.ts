import { now as clock } from '../../../engine/time/clock'
import { removeTweens, tween } from '../../../engine/time/tween'

/** A cell of a fast list. */
interface Cell {
  alpha: number
  itemIndex: number
}

/** How far a list has faded in: the last cell that was sent off, and when it is there. */
interface Progress {
  last: number
  end: number
}

/** Milliseconds between two cells, and for each of them. */
const pace = 20
const length = 200

/**
 * Lets the cells of lists fade in one after the other, also those that scrolling brings later. What has faded in once shows
 * at once when its list, known by a key, comes back.
 */
export class ListFadeAnimator {
  private key = ''
  private readonly lists = new Map<string, Progress>()
  /** Cells under way, and which one each of them shows. */
  private readonly waiting = new Map<Cell, number>()
  private readonly cells = new Set<Cell>()

  /** The cell shows another item. */
  show(cell: Cell, key: string): void {
    if (key !== this.key) {
      this.finish()
      this.key = key
    }
    this.cells.add(cell)
    this.stop(cell)
    const now = clock()
    const { itemIndex: index } = cell
    const known = this.lists.get(key)
    if (known && index <= known.last && endOf(known, index) <= now) return
    this.waiting.set(cell, index)
    this.fade(cell, endOf(this.advance(key, now), index) - length - now)
  }

  /** Everything shows, and fades in anew the next time. */
  reset(): void {
    this.finish()
    this.lists.clear()
    this.cells.clear()
  }

  private advance(key: string, now: number): Progress {
    const list = this.lists.get(key) ?? { last: 0, end: now }
    const highest = Math.max(list.last, ...this.waiting.values())
    const more = pace * (highest - list.last)
    const next = { last: highest, end: now < list.end ? list.end + more : now + length + more }
    this.lists.set(key, next)
    return next
  }

  /** One that should be on its way already begins in the middle. */
  private fade(cell: Cell, wait: number): void {
    const rest = length + Math.min(0, wait)
    if (rest <= 0) {
      this.stop(cell)
      return
    }
    cell.alpha = 1 - rest / length
    tween(cell)
      .wait(Math.max(0, wait))
      .to({ alpha: 1 }, rest)
      .call(() => this.waiting.delete(cell))
  }

  private finish(): void {
    for (const cell of this.cells) this.stop(cell)
  }

  private stop(cell: Cell): void {
    this.waiting.delete(cell)
    removeTweens(cell)
    cell.alpha = 1
  }
}

const endOf = ({ last, end }: Progress, index: number) => end - pace * (last - index)

export const listFade = new ListFadeAnimator()
