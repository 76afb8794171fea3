import { ArrayCollection } from '../../../engine/data/arrayCollection'
import { DisplayContainer } from '../../../engine/display/displayContainer'
import type { DisplayObject } from '../../../engine/display/displayObject'
import { Event } from '../../../engine/events/event'
import { beforeDraw } from '../../../engine/time/frame'
import { DataGroup } from '../../../engine/ui/lists'
import type { Scroller } from '../../../engine/ui/scroller'
import type { Disposable } from '../../../framework/runtime/disposable'
import { on, put } from '../../../framework/runtime/events'
import { throttle } from '../../../framework/runtime/functions'
import { getTypeId } from '../../../framework/runtime/typeId'
import { callLaterTwice } from '../../core/view/delays'
import { memberOf } from '../layers/interception'

/** A row whose owner and whose place in the scroller both have a say in whether it is drawn. */
class CulledRow {
  private wanted: boolean
  private inView = true
  private readonly apply: (visible: boolean) => void

  constructor(row: DisplayObject) {
    this.wanted = row.visible
    const set = (visible: boolean) => {
      this.wanted = !!visible
      this.apply(this.wanted && this.inView)
    }
    const { moveItem } = row as { moveItem?: Mover }
    if (moveItem?._superSetVisible) {
      const { _superSetVisible } = moveItem
      this.apply = (visible) => _superSetVisible.call(moveItem, visible)
      moveItem._superSetVisible = set
    } else {
      const visible = memberOf(row, 'visible')
      this.apply = (value) => visible.set!.call(row, value)
      Object.defineProperty(row, 'visible', { ...visible, set, configurable: true })
    }
  }

  show(inView: boolean): void {
    if (inView === this.inView) return
    this.inView = inView
    this.apply(this.wanted && inView)
  }
}

/** Draws an object in another layer than its parent's, and has taken over its visibility. */
interface Mover {
  _superSetVisible?(visible: boolean): void
}

const rows = new WeakMap<DisplayObject, CulledRow>()
const culledScrollers = new WeakSet<Scroller>()
const culledLists = new WeakSet<object>()

const refreshEvent = (list: object) => `refreshList_${getTypeId(list)}`

/** The list has other items: what is out of view has to be found anew, if anybody hides it. */
export function refreshCulling(list: object): void {
  if (culledLists.has(list)) put(refreshEvent(list))
}

/**
 * Leaves the rows of long lists undrawn while they are scrolled out of view, and those of lists inside them. It ends with
 * the disposables, which are those of the view.
 */
export function initScrollListVisible(
  scroller: Scroller,
  lists: DataGroup | DataGroup[],
  disposables: Disposable[],
  done?: () => unknown,
): void {
  if (culledScrollers.has(scroller)) return
  culledScrollers.add(scroller)
  const all = Array.isArray(lists) ? lists : [lists]
  const seen = new Set<CulledRow>()
  let ended = false
  const pass = () => {
    if (ended) return
    const top = scroller.toGlobal(0, 0).y
    const bottom = scroller.toGlobal(0, scroller.height).y
    for (const list of all) cull(list, top, bottom, seen)
    done?.()
  }
  const passLater = () => void callLaterTwice(pass)
  // The last position counts: nothing else would show the rows that are in view there. The layout has yet to bring them.
  const scrolled = throttle(() => beforeDraw(pass), 1000 / 30, { immediate: true })
  const refresh = throttle(passLater, 1000 / 30, { immediate: true })
  scroller.addEventListener(Event.CHANGE, scrolled)
  scroller.addEventListener(Event.RESIZE, passLater)
  for (const list of all) {
    culledLists.add(list)
    list.dataProvider ??= new ArrayCollection()
    on(refreshEvent(list), () => refresh(), null, disposables)
  }
  disposables.push({
    dispose() {
      ended = true
      scroller.removeEventListener(Event.CHANGE, scrolled)
      scroller.removeEventListener(Event.RESIZE, passLater)
      for (const list of all) culledLists.delete(list)
      culledScrollers.delete(scroller)
      for (const row of seen) row.show(true)
    },
  })
}

/** `top` and `bottom` on the stage. */
function cull(node: DisplayObject, top: number, bottom: number, seen: Set<CulledRow>): void {
  if (!node.visible || !(node instanceof DisplayContainer)) return
  if (!(node instanceof DataGroup)) {
    for (const child of node.children) cull(child, top, bottom, seen)
    return
  }
  const start = node.toLocal(0, top).y
  const end = node.toLocal(0, bottom).y
  for (const child of node.children) {
    let row = rows.get(child)
    if (!row) rows.set(child, (row = new CulledRow(child)))
    seen.add(row)
    row.show(child.y + child.height > start && child.y < end)
    cull(child, top, bottom, seen)
  }
}
