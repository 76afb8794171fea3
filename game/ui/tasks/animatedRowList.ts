import { Event } from '../../../engine/events/event'
import { tween } from '../../../engine/time/tween'
import { Group } from '../../../engine/ui/group'
import type { Scroller } from '../../../engine/ui/scroller'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { functions } from '../../../framework/runtime/functions'
import { pool } from '../../../framework/runtime/pool'
import { getSessionValue } from '../../core/session/sessionValues'
import { addDisposableListener } from '../../core/util/disposables'
import { callLaterTwice } from '../../core/view/delays'
import { refreshImageSources } from '../items/refreshImageSources'
import { tickFadeIn } from '../widgets/tweenEffects'
import type { ListRow, SortedRow } from './listRow'
import { mergeRows } from './rowMerge'

interface Options<R extends SortedRow> {
  scroller: Scroller
  /** Holds the rows, inside the scroller. */
  group: Group
  row: new () => ListRow<R>
  height: number
  /** Where the first row's anchor goes. */
  x: number
  top: number
  /** From here rows slide in that take another one's place. */
  from: number
  /** The session value that is true while something is being claimed: only then rows move. */
  flag: string
  /** A row has faded in when it has become visible, not when it begins to. */
  fadesWhole?: boolean
}

const scrollMs = 1000 / 30
const [stepMs, fadeMs, staggerMs] = [150, 200, 32]

/**
 * Rows in a scroller, with items for those in sight only. While something is claimed they change places before the
 * player's eyes. It follows the scroller by itself; its page updates it, and disposes of it when it goes.
 */
export class AnimatedRowList<R extends SortedRow> implements Disposable {
  private slots: (ListRow<R> | null)[] | null = []
  private rows: readonly R[] = []
  private first = -1
  private readonly faded = new Set<number>()
  private readonly fades = new Map<ListRow<R>, Disposable>()
  /** Shrinking, no longer in any place. */
  private readonly leaving = new Set<ListRow<R>>()
  private isMoving = false
  private listeners: Disposable[]
  /** Stands below the last row: one can scroll to rows that have no item yet. */
  private readonly end = new Group()

  constructor(private readonly options: Options<R>) {
    const { scroller, group } = options
    const scrolled = functions.throttle(() => this.update(), scrollMs, { immediate: true })
    const resized = () => callLaterTwice(() => this.merge(this.rows))
    this.listeners = [
      addDisposableListener(scroller, Event.CHANGE, scrolled),
      addDisposableListener(scroller, Event.RESIZE, resized),
    ]
    group.addChild(this.end)
  }

  /** In the order of their keys; without rows after a scroll, when those in sight may be others. */
  update(rows?: readonly R[]): void {
    const first = Math.floor(this.scrolled / this.options.height)
    if (!rows && first === this.first) return
    this.first = first
    this.merge(rows ?? this.rows)
  }

  /** Rows that come next fade in as on the first day. */
  clear(): void {
    for (const item of [...(this.slots ?? []), ...this.leaving]) if (item) this.recycle(item)
    this.leaving.clear()
    this.faded.clear()
    this.rows = []
    this.first = -1
    if (this.slots) this.slots = []
    const { viewport } = this.options.scroller
    if (viewport) viewport.scrollV = 0
  }

  dispose(): void {
    this.clear()
    this.slots = null
    this.listeners = dispose(this.listeners)
  }

  private get scrolled(): number {
    return this.options.scroller.viewport?.scrollV ?? 0
  }

  private yOf(at: number): number {
    return this.options.top + at * this.options.height
  }

  private merge(rows: readonly R[]): void {
    if (!this.slots) return
    this.settle()
    this.rows = rows
    const { scroller, height, flag } = this.options
    // Not laid out yet; that makes it resize.
    if (!scroller.height) return
    this.end.y = rows.length ? this.yOf(rows.length - 1) + height / 2 : 0
    const [top, bottom] = [this.scrolled - height / 2, this.scrolled + scroller.height + height]
    const isVisible = (at: number) => this.yOf(at) >= top && this.yOf(at) <= bottom
    const { places, gone } = mergeRows(this.slots, rows, isVisible)
    const moves = getSessionValue(flag) === true
    this.isMoving = moves
    for (const item of gone) this.leave(item, moves)
    let appeared = 0
    this.slots = places.map(({ item, how }, at) => {
      if (how === 'hidden') return null
      if (item) {
        this.keep(item, at, moves)
        return item
      }
      const made = this.take(at)
      if (how === 'open' && moves) grow(made)
      if (how === 'appear') this.fadeIn(made, appeared++)
      return made
    })
  }

  /** Whatever is on its way arrives: its place may be another one's after the next merge. */
  private settle(): void {
    if (!this.isMoving) return
    this.isMoving = false
    for (const item of this.leaving) this.recycle(item)
    this.leaving.clear()
    for (const [at, item] of this.slots!.entries()) if (item) this.put(item, at)
  }

  private put(item: ListRow<R>, at: number): void {
    item.rest()
    item.x = this.options.x
    item.y = this.yOf(at)
    const row = this.rows[at]
    if (row && item.cId !== row.cId) item.bind(row)
  }

  private take(at: number): ListRow<R> {
    const item = pool(this.options.row).get()
    // What was freed while it lay there comes back.
    refreshImageSources(item)
    this.put(item, at)
    item.bind(this.rows[at]!)
    this.options.group.addChild(item)
    return item
  }

  private keep(item: ListRow<R>, at: number, moves: boolean): void {
    const row = this.rows[at]!
    const [x, y] = [this.options.x, this.yOf(at)]
    if (moves && item.cId !== row.cId) {
      item.touchChildren = false
      tween(item)
        .to({ scaleX: 0, scaleY: 0 }, stepMs)
        .call(() => item.bind(row))
        .wait(stepMs)
        .set({ x: this.options.from, y, scaleX: 1, scaleY: 1 })
        .to({ x }, stepMs)
        .call(() => item.rest())
      return
    }
    item.bind(row)
    if (!moves) item.y = y
    else if (item.y !== y) tween(item).wait(stepMs).to({ x, y }, stepMs)
  }

  private leave(item: ListRow<R>, moves: boolean): void {
    if (!moves) {
      this.recycle(item)
      return
    }
    this.endFade(item)
    item.rest()
    item.touchChildren = false
    this.leaving.add(item)
    tween(item)
      .to({ scaleX: 0, scaleY: 0 }, stepMs)
      .call(() => {
        this.leaving.delete(item)
        this.recycle(item)
      })
  }

  private fadeIn(item: ListRow<R>, before: number): void {
    const { cId } = item
    if (this.faded.has(cId)) return
    const { fadesWhole } = this.options
    if (!fadesWhole) this.faded.add(cId)
    const complete = () => {
      this.faded.add(cId)
      this.fades.delete(item)
    }
    this.fades.set(item, tickFadeIn(item, { wait: before * staggerMs, dur: fadeMs, complete }))
  }

  private endFade(item: ListRow<R>): void {
    this.fades.get(item)?.dispose()
    this.fades.delete(item)
  }

  private recycle(item: ListRow<R>): void {
    this.endFade(item)
    item.rest()
    item.parent?.removeChild(item)
    pool(this.options.row).recycle(item)
  }
}

/** Once the rows below have made room. */
function grow(item: ListRow): void {
  item.touchChildren = false
  item.scaleX = item.scaleY = 0
  tween(item)
    .wait(2 * stepMs)
    .to({ scaleX: 1, scaleY: 1 }, stepMs)
    .call(() => item.rest())
}
