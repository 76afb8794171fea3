/*
 * Keeps a scrolled list of entries, making rows just for the places in view and reusing those that
 * leave. update compares the new ids with the settled ones and either settles at once or starts
 * motions, holding the coming state in next. finish, called by the last motion or by whatever
 * interrupts it, puts that state in place and settles. While next is set, scrolling makes and
 * releases no rows.
 */
import { Event } from '../../../../engine/events/event'
import { removeTweens, type Tween, tween } from '../../../../engine/time/tween'
import type { Group } from '../../../../engine/ui/group'
import type { Scroller } from '../../../../engine/ui/scroller'
import { UIElement } from '../../../../engine/ui/uiElement'
import type { Disposable } from '../../../../framework/runtime/disposable'
import { serverNow } from '../../../core/time/serverClock'
import { addDisposableListener } from '../../../core/util/disposables'
import { ArmBookGuideItem } from './armBookGuideItem'
import { diffRows } from './diffRows'

type Row = ArmBookGuideItem
type Ends = Partial<Pick<Row, 'y' | 'alpha' | 'scaleX' | 'scaleY'>>

const size = { width: 597, height: 138 }
const gap = 10
const stride = size.height + gap
const centre = 303
const motion = 300
/** New rows come into view one after the other. */
const fade = { pace: 120, ms: 150 }

/**
 * Rows are anchored at their middle, so this is the middle's y: 69 for place 0, 365 for place 2.
 */
const placeOf = (at: number) => stride * at + size.height / 2
const scaled = (scale: number) => ({ scaleX: scale, scaleY: scale })

/**
 * The entries of a tab, of which only rows in view exist. They slide to their new places when the order changes, and
 * those that come and go grow and shrink.
 */
export class GuideList implements Disposable {
  private ids: readonly number[] = []
  /** Rows by their places. */
  private rows = new Map<number, Row>()
  /** Where running motions lead; what comes meanwhile waits for their end. */
  private readonly ends = new Map<Row, Ends>()
  /**
   * Rows that are shrinking. They belong to no place any more and are released when the change
   * finishes.
   */
  private leaving: Row[] = []
  /** Out of view, for the next one that comes into it. */
  private spare: Row[] = []
  /**
   * What ids and rows become when the running change ends; null when nothing is under way.
   */
  private next: { ids: readonly number[]; rows: Map<number, Row> } | null = null
  /** Its place keeps room for all rows. */
  private readonly floor = Object.assign(new UIElement(), { width: 0, height: 0 })
  private lastOffset = 0
  /**
   * When the row at place 0 was first made, from which all fades are timed; 0 until then and after
   * clear.
   */
  private firstAdded = 0
  private readonly listener: Disposable

  constructor(
    private readonly scroller: Scroller,
    private readonly group: Group,
  ) {
    group.removeChildren()
    group.addChild(this.floor)
    this.listener = addDisposableListener(scroller, Event.CHANGE, this.fill, this)
  }

  dispose(): void {
    this.listener.dispose()
    this.clear()
    // clear has just put its rows in here, so this must come after it.
    this.spare = []
  }

  /** For another tab: its rows come from the top. */
  clear(): void {
    // Ends a running change first, so that its rows are all in rows or already released and none
    // is left behind in the group.
    this.finish()
    for (const row of this.rows.values()) this.release(row)
    this.rows.clear()
    this.ids = []
    this.firstAdded = this.lastOffset = 0
    this.scroller.stopAnimation()
    this.group.scrollV = 0
  }

  update(ids: readonly number[]): void {
    this.finish()
    const { added, removed, moved } = diffRows(this.ids, ids)
    // A first filling and an unchanged order need no motion, but settle still draws the rows in
    // view again, as their content may have changed.
    if (!this.ids.length || !(added.length + removed.length + moved.length)) {
      this.ids = ids
      this.settle()
      return
    }
    // Old and new rows share the group during the change, so the longer list decides; settle cuts
    // it to the new length.
    this.makeRoom(Math.max(ids.length, this.ids.length))
    this.next = { ids, rows: new Map(this.rows) }
    const { rows } = this.next
    for (const at of removed) this.shrink(at)
    const movers = moved.map(([from, to]) => ({ row: this.rows.get(from), from, to }))
    // All old places are cleared before any new one is set. If rows 1 and 3 swapped one by one,
    // clearing place 3 for the second would drop the first, just put there.
    for (const { from } of movers) rows.delete(from)
    // A row out of view is made at its old place when its new one is in view, so it slides in. One
    // in view slides out even if its new place is not. With both out of view nothing is made.
    for (const { row, from, to } of movers)
      if (row || this.isInView(to)) rows.set(to, this.slide(row ?? this.make(from, ids[to]!), to))
    for (const at of added) if (this.isInView(at)) rows.set(at, this.grow(at, ids[at]!))
    for (const [at, row] of rows) row.show(ids[at]!)
    // When no motion was started, no tween will end the change, so it is ended here.
    if (!this.ends.size) this.finish()
  }

  // Motions

  private shrink(at: number): void {
    const row = this.rows.get(at)
    if (!row) return
    this.next!.rows.delete(at)
    this.leaving.push(row)
    this.move(row, scaled(0))
  }

  private slide(row: Row, to: number): Row {
    this.move(row, { y: placeOf(to) })
    return row
  }

  private grow(at: number, id: number): Row {
    const row = Object.assign(this.make(at, id), scaled(0))
    this.move(row, scaled(1))
    return row
  }

  private move(row: Row, end: Ends): void {
    row.touchEnabled = row.touchChildren = false
    // One that still fades in is seen from now on.
    removeTweens(row)
    row.alpha = 1
    this.ends.set(row, end)
    tween(row)
      .to(end, motion)
      .call(() => {
        this.stop(row)
        if (!this.ends.size) this.finish()
      })
  }

  private stop(row: Row): void {
    removeTweens(row)
    // Sets the exact end values, so a motion cut short lands where a full one would.
    Object.assign(row, this.ends.get(row))
    this.ends.delete(row)
    row.touchEnabled = row.touchChildren = true
  }

  /** Brings a change to its end at once. */
  private finish(): void {
    const { next } = this
    if (!next) return
    // Cleared before settle, because fill does nothing while a change is pending.
    this.next = null
    for (const row of [...this.ends.keys()]) this.stop(row)
    for (const row of this.leaving) this.release(row)
    this.leaving = []
    Object.assign(this, next)
    this.settle()
  }

  // Rows in view

  private settle(): void {
    // Comes before fill, as it may pull the scroll position back, and that decides which rows are
    // in view.
    this.makeRoom(this.ids.length)
    this.fill()
    for (const [at, row] of this.rows) row.show(this.ids[at]!)
  }

  private makeRoom(rows: number): void {
    // Three rows take 148 * 3 - 10 = 434. An empty list would give -10 and is held at 0.
    const height = Math.max(0, stride * rows - gap)
    this.floor.y = height
    const furthest = Math.max(0, height - this.scroller.height)
    if (this.group.scrollV <= furthest) return
    this.scroller.stopAnimation()
    this.group.scrollV = furthest
  }

  private isInView(at: number): boolean {
    const { scrollV } = this.group
    // A row counts with half the gap on either side: place 1 spans 143 to 291.
    const top = stride * at - gap / 2
    return top <= scrollV + this.scroller.height && top + stride >= scrollV
  }

  private fill(): void {
    if (this.next) return
    const { scrollV } = this.group
    // Only rows met on the way down fade in, and an offset of 0 counts as such; on the way back up
    // they are there at once.
    const isDown = !this.lastOffset || this.lastOffset < scrollV
    this.lastOffset = scrollV
    // Rows out of view are released first, so that make can take them from spare for the places
    // that follow.
    for (const [at, row] of this.rows) {
      if (at < this.ids.length && this.isInView(at)) continue
      this.release(row)
      this.rows.delete(at)
    }
    for (const [at, id] of this.ids.entries()) {
      if (this.rows.has(at) || !this.isInView(at)) continue
      const row = this.make(at, id)
      this.rows.set(at, row)
      if (isDown) this.fadeIn(row, at)
    }
  }

  private make(at: number, id: number): Row {
    const row = this.spare.pop() ?? new ArmBookGuideItem()
    const anchor = { anchorOffsetX: size.width / 2, anchorOffsetY: size.height / 2 }
    // A reused row may come from a shrink or a half-done fade, so scale, alpha and place are all
    // set again.
    Object.assign(row, anchor, scaled(1), { x: centre, y: placeOf(at), alpha: 1 })
    row.show(id)
    return this.group.addChild(row)
  }

  private fadeIn(row: Row, at: number): Tween | undefined {
    const now = serverNow(false)
    if (!this.firstAdded && at === 0) this.firstAdded = now
    const spent = now - (this.firstAdded + fade.pace * at)
    // Row 3 is due 360 ms after the first. Made at 400 ms it starts at alpha 40/150 and has 110 ms
    // left; made at 300 ms it waits 60. Made after 510 ms it shows at once.
    if (spent >= fade.ms) return undefined
    row.alpha = Math.max(0, spent / fade.ms)
    return tween(row)
      .wait(Math.max(0, -spent))
      .to({ alpha: 1 }, fade.ms - Math.max(0, spent))
  }

  private release(row: Row): void {
    // A fade still running would otherwise go on changing the row after it is reused.
    removeTweens(row)
    row.parent?.removeChild(row)
    this.spare.push(row)
  }
}
