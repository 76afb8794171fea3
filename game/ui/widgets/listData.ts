import { ArrayCollection } from '../../../engine/data/arrayCollection'
import type { DisplayObject } from '../../../engine/display/displayObject'
import { callLater } from '../../../engine/time/frame'
import { removeTweens, tween } from '../../../engine/time/tween'
import { Group } from '../../../engine/ui/group'
import { DataGroup } from '../../../engine/ui/lists'
import { Scroller } from '../../../engine/ui/scroller'
import { FastRows } from '../../../framework/list/fastRows'
import { display } from '../../../framework/runtime/display'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { callLaterTwice } from '../../core/view/delays'
import { initScrollListVisible, refreshCulling } from './scrollCulling'

/** Of those that say where the list is to stand, the first one that is set counts. */
interface ListDataOptions {
  /** A list that stands at its end stays there. */
  smart?: boolean
  /** With `smart`: go to the end in any case. */
  toBottom?: boolean
  /** Go back to the beginning, or to `offset`. */
  resetScrollerHV?: boolean
  offset?: { x?: number; y?: number }
  /** Leave rows undrawn while they are scrolled out of view. */
  smartScrollVisible?: boolean
  /** Take hidden children off the display. */
  removeHide?: boolean
  /** Leave the scroll position alone. */
  donotReset?: boolean
  /** Rows slide in from the left. */
  effect?: boolean
  /** Rows fade in one after another. */
  bagItemEffect?: 1
  /** Only these fade in, in the order of the indices; -1 for none. */
  bagItemEffect2?: { getEffectIndex(item: any): number }
  /** At most so many columns. */
  maxNum?: number
}

/** Replaces the items of a list by copies of the given ones, and leaves it at a place that makes sense. */
export function setListData(
  list: Group,
  data: readonly unknown[] | ArrayCollection | null | undefined,
  options: ListDataOptions = {},
): void {
  const items = data instanceof ArrayCollection ? data.source : data
  if (list instanceof DataGroup || list instanceof FastRows) {
    list.dataProvider ??= new ArrayCollection()
    if (Array.isArray(items)) list.dataProvider.replaceAll(items)
  }
  const scroller = list.parent instanceof Scroller ? list.parent : null
  if (options.smart) {
    if (scroller) stayAtBottom(scroller, list, !!options.toBottom)
  } else if (options.resetScrollerHV) {
    if (scroller) scrollTo(scroller, list, options.offset)
  } else if (options.smartScrollVisible && list instanceof DataGroup) cullRows(list)
  else if (options.removeHide) {
    for (const child of [...list.children]) if (!child.visible) list.removeChild(child)
  } else if (!options.donotReset && scroller) stayInside(scroller, list, options)

  const { maxNum } = options
  if (maxNum !== undefined && list.layout)
    Object.assign(list.layout, { requestedColumnCount: Math.min(maxNum, items?.length ?? list.numElements) })
  refreshCulling(list)
}

const shown = new WeakMap<Group, string>()

/** For lists that are told the same with every blow: rows are made anew only when they say something else. */
export function renewRows(list: Group, rows: readonly object[]): void {
  const words = JSON.stringify(rows)
  if (shown.get(list) === words) return
  shown.set(list, words)
  setListData(list, rows)
}

function stayAtBottom(scroller: Scroller, list: Group, always: boolean): void {
  scroller.stopAnimation()
  if (!always && list.scrollV < list.contentHeight - scroller.height) return
  callLaterTwice(() => {
    list.scrollV = furthest(scroller, list)
  })
}

function scrollTo(scroller: Scroller, list: Group, { x = 0, y = 0 }: { x?: number; y?: number } = {}): void {
  callLater(() => {
    scroller.stopAnimation()
    callLater(() => {
      list.scrollH = x
      list.scrollV = Math.min(furthest(scroller, list), y)
    })
  })
}

/** A list that got shorter must not show what lies behind its end. */
function stayInside(scroller: Scroller, list: Group, options: ListDataOptions): void {
  scroller.stopAnimation()
  if (options.effect) list.alpha = 0
  callLater(() => {
    callLater(() => {
      list.scrollV = Math.min(list.scrollV, furthest(scroller, list))
      if (options.effect) slideIn(list)
      if (options.bagItemEffect === 1) fadeIn(list, (_, i) => i)
    })
    const order = options.bagItemEffect2
    if (order) fadeIn(list, ({ data }) => order.getEffectIndex(data))
  })
}

function furthest(scroller: Scroller, list: Group): number {
  return Math.max(0, list.contentHeight - scroller.height)
}

function cullRows(list: DataGroup): void {
  let scroller = list.parent
  while (scroller && !(scroller instanceof Scroller)) scroller = scroller.parent
  const view = display.getComponentParent(list)
  if (scroller instanceof Scroller && view) initScrollListVisible(scroller, list, view.disposeArr)
}

// Effects

/** What ends the effects that a list's rows still play. */
const running = new WeakMap<Group, Disposable[]>()

interface Row extends DisplayObject {
  data: any
  contentNode?: DisplayObject
}

function slideIn(list: Group): void {
  const stops = startEffects(list)
  stops.push({
    dispose() {
      list.alpha = 1
    },
  })
  const rows = rowsWithContent(list)
  // Only a row's motion shows the list again.
  if (!rows.length) list.alpha = 1
  rows.forEach(({ content, index }) => {
    content.x = -750
    removeTweens(content)
    stops.push(endOf(content, { x: 0 }))
    tween(content)
      .wait(100 * index)
      .call(() => {
        list.alpha = 1
      })
      .to({ x: 0 }, 150)
  })
}

function fadeIn(list: Group, orderOf: (row: Row, index: number) => number): void {
  const stops = startEffects(list)
  for (const { row, content, index } of rowsWithContent(list)) {
    const order = orderOf(row, index)
    if (order === -1) continue
    content.alpha = 0
    removeTweens(content)
    stops.push(endOf(content, { alpha: 1 }))
    tween(content)
      .wait(20 * order)
      .to({ alpha: 1 }, 200)
  }
}

/** Ends those of an earlier call, and sees to it that the new ones end with their view. */
function startEffects(list: Group): Disposable[] {
  const known = running.get(list)
  dispose(known)
  const stops: Disposable[] = []
  running.set(list, stops)
  if (!known)
    display.getComponentParent(list)?.disposeArr.push({
      dispose() {
        dispose(running.get(list))
        running.delete(list)
      },
    })
  return stops
}

function endOf(content: DisplayObject, end: Partial<DisplayObject>): Disposable {
  return {
    dispose() {
      removeTweens(content)
      Object.assign(content, end)
    },
  }
}

/** The group that holds all that a row shows: layouts move the row itself. */
function rowsWithContent(list: Group): { row: Row; content: DisplayObject; index: number }[] {
  return (list.children as readonly Row[]).flatMap((row, index) => {
    const only = row instanceof Group && row.numChildren === 1 ? row.getChildAt(0) : null
    const content = row.contentNode ?? (only instanceof Group ? only : null)
    return row.visible && content ? [{ row, content, index }] : []
  })
}
