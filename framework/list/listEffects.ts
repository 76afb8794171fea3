/*
 * Plays removals, insertions and moves of items as motions over the list's renderers and the
 * layout's position records. An effect starts with `begin`, hands `run` a closure that brings
 * collection, selection and renderers to their final state, and then starts tweens. `end` stops
 * those tweens, calls the closure and goes on to what waits. The closure must therefore work at
 * any moment of the motion, not just after its last step.
 */
import { callLater } from '../../engine/time/frame'
import { type Tween, type TweenOptions, tween } from '../../engine/time/tween'
import type { FastItem } from './fastItem'
import { FastLayoutType, type ItemPosition } from './fastLayout'
import type { FastList } from './fastList'

/** Replaces the motion of an item that goes; `done` closes its gap and has to be called once. */
export type RemoveItemEffect = (renderer: FastItem, done: () => void) => void

/** Replaces the motion of items that come. Their room opens as the placeholders grow; call `relayout` while they do. */
export type AddItemsEffect = (
  renderers: FastItem[],
  placeholders: ItemPosition[],
  relayout: () => void,
  done: () => void,
) => void

/**
 * Both are indices before the move; `to` is where the item is to be found afterwards. `duration`
 * is in milliseconds.
 */
interface Move {
  from: number
  to: number
  duration: number
}

/**
 * Changes of single items as motion, one after the other. They edit the collection without a word from it. Whatever else
 * changes the items meanwhile ends the running effect at once and forgets those that wait.
 */
export class ListEffects {
  removeItemEffect: RemoveItemEffect | null = null
  addItemsEffect: AddItemsEffect | null = null
  playing = false
  /**
   * Waiting indices are not adjusted by the effects that run before them: they count in the list
   * as it is when their turn comes.
   */
  private removals: number[] = []
  private moves: Move[] = []
  private additions: { index: number; items: unknown[] }[] = []
  /** Brings the running effect's items to where they belong in the end. */
  private settle: (() => void) | null = null
  private tweens: Tween[] = []

  constructor(private readonly list: FastList) {}

  private get source(): unknown[] {
    return this.list.dataProvider?.source ?? []
  }

  /** The room that an effect opens or closes has another size now. */
  private readonly relayout = (): void => {
    // An arrow function kept in a field, so that it can be handed to tweens and to custom effects
    // without losing `this`.
    this.list.fastLayout?.recordsChanged()
    this.list.invalidateDisplayList()
  }

  // One at a time

  private begin(): void {
    this.playing = true
    const { list } = this
    const scroller = list.parent as { stopAnimation?: () => void } | null
    if (list.scrollEnabled) scroller?.stopAnimation?.()
  }

  /** Keeps the effect's end, which comes once: when its motion is over, or before. */
  private run(settle: () => void): () => void {
    this.settle = settle
    return () => {
      // Each effect has its own closure, which serves as its token: a `done` called twice, or
      // after another effect has begun, does nothing.
      if (this.settle === settle) this.end()
    }
  }

  private end(): void {
    const { settle, tweens } = this
    // Both fields are emptied before anything is called, so that a `done` arriving meanwhile finds
    // no effect to end. `playNext` comes last because it may fill them again.
    this.settle = null
    this.tweens = []
    for (const each of tweens) each.stop()
    settle?.()
    this.relayout()
    this.playNext()
  }

  private playNext(): void {
    // Must be false before the calls below, which would otherwise put their request back into the
    // queue. Removals go first, then moves, then additions, whatever order they were asked for in.
    this.playing = false
    const [index] = this.removals.splice(0, 1)
    // Compared with undefined because 0 is a valid index.
    if (index !== undefined) return void this.playRemoveItem(index)
    const move = this.moves.shift()
    if (move) return void this.playMoveItem(move.from, move.to, move.duration)
    const addition = this.additions.shift()
    if (addition) this.playAddItem(addition.index, addition.items)
  }

  /** Ends the running effect now and forgets the others. */
  finish(): void {
    // The queues are emptied first, since `end` would start the next effect from them.
    this.removals = []
    this.moves = []
    this.additions = []
    if (this.settle) this.end()
  }

  /** The collection is being changed: it must not be touched before that is over. */
  finishLater(): void {
    const { settle } = this
    if (!settle) return
    callLater(() => {
      // By then the effect may have ended by itself and another may be running, which is left
      // alone.
      if (this.settle !== settle) return
      this.finish()
      this.list.clearItemPos()
    })
  }

  private move(target: object, options?: TweenOptions): Tween {
    // Every tween of an effect has to be made here: `end` stops only those it finds in this list.
    const made = tween(target, options)
    this.tweens.push(made)
    return made
  }

  // Remove

  playRemoveItem(index: number): boolean {
    // False means that the request waits; true that it was started, carried out at once or had
    // nothing to do.
    if (this.playing) {
      this.removals.push(index)
      return false
    }
    const { list, source } = this
    // Written as a negation so that NaN is turned away as well.
    if (!(index >= 0 && index < source.length)) return true
    this.begin()
    const item = source[index]
    const renderer = list._indexToRenderer.get(index)
    const done = this.run(() => {
      const { source } = this
      // The collection may have changed during the motion. The old index is tried first because
      // equal items may occur twice; `indexOf` alone would take out the first of them. If the item
      // is gone, nothing is removed.
      const at = source[index] === item ? index : source.indexOf(item)
      if (at < 0) return
      list.fastLayout.removeItemPos(at)
      this.deleteItem(at)
    })
    if (!renderer) {
      done()
      return true
    }
    // The second half of a removal: the hidden row's record shrinks to nothing, and each step lays
    // the list out again so that the rows behind it move up.
    const collapse = () => {
      renderer.visible = false
      const room = list.fastLayout.getItemPos(index)
      if (!room) return done()
      list.fastLayout.setItemPos(index, Object.assign(room, { isVirtual: true }))
      this.move(room, { onChange: this.relayout }).to({ width: 0, height: 0 }, 1000).call(done)
    }
    // A custom effect may call back after this removal was ended early; the row must not be hidden
    // then, as it may already show another item.
    const { settle } = this
    const gone = () => {
      if (this.settle === settle) collapse()
    }
    if (this.removeItemEffect) this.removeItemEffect(renderer, gone)
    else this.move(renderer).to(this.wayOut(renderer), 300).call(gone)
    return true
  }

  private wayOut(renderer: FastItem): Record<string, number> {
    const { layoutType } = this.list.fastLayout
    // Out to the left in a column, downwards in a row of items; in other layouts the item shrinks
    // where it is.
    if (layoutType === FastLayoutType.vertical) return { x: -this.list.width }
    if (layoutType === FastLayoutType.horizontal) return { y: renderer.height }
    return { scaleX: 0, scaleY: 0 }
  }

  private deleteItem(index: number): void {
    const { list, source } = this
    source.splice(index, 1)
    list.recycleItemRenderer(index)
    list.shiftRenderers(index + 1, -1)
    // The removed index becomes -1 and those behind it move up: with 3 removed, 7 becomes 6.
    list._selection.follow((each) => (each === index ? -1 : each > index ? each - 1 : each))
    if (list.requireSelection && source.length && !list._selection.indices.length) list.itemSelected(0, true)
  }

  // Add

  playAddItem(index: number, added: unknown): boolean {
    // An array stands for several items, so an item that is itself an array has to be wrapped in
    // another one.
    const items = Array.isArray(added) ? added : [added]
    if (!items.length) return true
    if (this.playing) {
      this.additions.push({ index, items })
      return false
    }
    const { list, source } = this
    index = Math.max(0, Math.min(index, source.length))
    const layout = list.fastLayout
    // Read before `insertItems` shifts the renderers: these are the places and rows that the new
    // items will push away. Where none of them is in view, or a place is not known, the items go
    // in without motion.
    const places = items.map((_, i) => layout.getItemPos(index + i))
    const seen = items.some((_, i) => list._indexToRenderer.has(index + i))
    this.begin()
    this.insertItems(index, items)
    if (!seen || !places.every(Boolean)) {
      layout.clearItemPos()
      this.end()
      return true
    }
    const placeholders = places.map((place) => newPlaceholder(place!))
    layout.insertItemPos(index, placeholders)
    const renderers = items.map((item, i) => {
      const renderer = list.getItemRenderer(item, false)
      list.bindRenderer(renderer, index + i, item)
      // Waits just outside the view's top left corner; `slideIn` then corrects one of the two
      // coordinates to that of its place.
      renderer.setLayoutBoundsPosition(list.scrollH - renderer.width, list.scrollV - renderer.height)
      return renderer
    })
    // Giving the placeholders their full size here makes the result right even when the effect
    // ends before they have grown.
    const done = this.run(() => {
      renderers.forEach((renderer, i) => {
        list.useRenderer(index + i, renderer)
        takeSize(placeholders[i], renderer)
      })
    })
    if (this.addItemsEffect) this.addItemsEffect(renderers, placeholders, this.relayout, done)
    else this.slideIn(renderers, placeholders, done)
    return true
  }

  private insertItems(index: number, items: unknown[]): void {
    const { list } = this
    list.shiftRenderers(index, items.length)
    // Whatever stands at the index or behind it moves on: with two items put in at 1, a selected 2
    // becomes 4.
    list._selection.follow((each) => (each >= index ? each + items.length : each))
    this.source.splice(index, 0, ...items)
  }

  /** First their room opens, then they come in from the side. */
  private slideIn(renderers: FastItem[], placeholders: ItemPosition[], done: () => void): void {
    const down = this.list.fastLayout.layoutType === FastLayoutType.horizontal
    const last = renderers.length - 1
    renderers.forEach((renderer, i) => {
      const place = placeholders[i]
      // All items move for the same time, so the last one alone asks for layout, once per step
      // instead of once per item.
      const onChange = i === last ? this.relayout : undefined
      if (down) renderer.x = place.x
      else renderer.y = place.y
      const { width, height } = renderer
      this.move(place, { onChange }).to({ width, height }, 300)
    })
    const comeIn = () => {
      // Lays out with the room fully open, so that the placeholders' places can be read as the
      // ends of the flights.
      this.list.validateNow()
      renderers.forEach((renderer, i) => {
        const { x, y } = placeholders[i]
        const flight = this.move(renderer, { onChange: i === last ? this.relayout : undefined })
        flight.to({ x, y }, 300)
        if (i === last) flight.call(done)
      })
    }
    // A tween used as a timer, made through `move` so that it stops with the effect.
    this.move(this).wait(300).call(comeIn)
  }

  // Move

  playMoveItem(from: number, to: number, duration = 1000): boolean {
    const { list, source } = this
    // In an empty list both become 0, and the next check returns.
    from = Math.max(0, Math.min(from, source.length - 1))
    to = Math.max(0, Math.min(to, source.length - 1))
    if (from === to) return true
    if (this.playing) {
      this.moves.push({ from, to, duration })
      return false
    }
    this.begin()
    const layout = list.fastLayout
    const start = layout.getItemPos(from)
    const end = layout.getItemPos(to)
    const flying = list._indexToRenderer.get(from)
    // Motion needs both places and a row in view at one end at least; otherwise the item changes
    // its index at once.
    if (!start || !end || !(flying || list._indexToRenderer.has(to))) {
      this.moveItem(from, to)
      this.end()
      return true
    }
    const renderer = flying ?? list.getItemRenderer(source[from], false)
    const target = this.landing(list._indexToRenderer.get(to) ?? end, renderer, from < to, !!flying)
    // From here on index `from` stands for the closing room, and the row flies without an index
    // until `useRenderer` gives it its new one.
    if (flying) list._indexToRenderer.delete(from)
    else {
      list.bindRenderer(renderer, to, source[from])
      renderer.selected = list._selection.has(from)
      const { x, y } = this.takeOff(start, from < to)
      renderer.setLayoutBoundsPosition(x, y)
    }
    list.raiseRenderer(renderer)
    // Takes the row's place in the layout and closes while the placeholder at the other end opens,
    // so the rows between them slide over.
    const room = { ...start, width: renderer.width, height: renderer.height, isVirtual: true }
    layout.setItemPos(from, room)
    this.fly(renderer, room, newPlaceholder(end), target, { from, to, duration })
    return true
  }

  /** Where the flight ends: just outside the view when the item's new place lies far from it. */
  private landing(place: ItemPosition | FastItem, item: FastItem, down: boolean, seen: boolean): Point {
    const { scrollH, scrollV, width, height } = this.list
    const { x, y } = place
    // An item that flies into view lands exactly. One that leaves stops at the edge: in a view 500
    // high at scroll 0, a target at 800 becomes 500, which keeps the flight's speed reasonable.
    if (!seen) return { x, y }
    return down
      ? { x: Math.min(x, scrollH + width), y: Math.min(y, scrollV + height) }
      : { x: Math.max(x, scrollH - item.width), y: Math.max(y, scrollV - item.height) }
  }

  /** Where an item that was not in view begins to fly. */
  private takeOff({ x, y }: ItemPosition, down: boolean): Point {
    const { scrollH, scrollV, width, height } = this.list
    return down
      ? { x: Math.max(x, scrollH - width), y: Math.max(y, scrollV - height) }
      : { x: Math.min(x, scrollH + width), y: Math.min(y, scrollV + height) }
  }

  private fly(
    renderer: FastItem,
    room: ItemPosition,
    placeholder: ItemPosition,
    target: Point,
    { from, to, duration }: Move,
  ): void {
    const { list } = this
    const item = this.source[from]
    const down = from < to
    // During the flight the collection holds the item twice. Going from 1 to 8 the copy is put in
    // at 9 and the old entry stays at 1; from 8 to 1 the copy is at 1 and the old entry moves on
    // to 9. Taking out the old entry leaves the copy exactly at `to`.
    const copyAt = down ? to + 1 : to
    const old = down ? from : from + 1
    const { width, height } = renderer
    this.insertItems(copyAt, [item])
    list.fastLayout.insertItemPos(copyAt, placeholder)

    const done = this.run(() => {
      const { source } = this
      renderer.scaleX = renderer.scaleY = 1
      takeSize(placeholder, renderer)
      const at = source[old] === item ? old : down ? source.indexOf(item) : source.lastIndexOf(item)
      // Whoever gave the list other items meanwhile has left no second copy.
      if (source.indexOf(item) !== source.lastIndexOf(item)) {
        // Read before the selection follows. Until now it was on the old entry: for 1 to 8, index
        // 1 becomes 8 and 2 becomes 1.
        const wasSelected = list._selection.has(at)
        list.fastLayout.removeItemPos(at)
        list._selection.follow((each) => (each === at ? to : each > at ? each - 1 : each))
        source.splice(at, 1)
        list.recycleItemRenderer(at)
        list.shiftRenderers(at + 1, -1)
        renderer.selected = wasSelected
      }
      list.useRenderer(to, renderer)
      list.invalidateDisplayList()
      if (list.hasEntered) list.validateNow()
    })
    this.move(placeholder).to({ width, height }, duration)
    this.move(renderer)
      .to({ scaleX: 1.1, scaleY: 1.1 }, duration * 0.1)
      .wait(duration * 0.7)
      .to({ scaleX: 1, scaleY: 1 }, duration * 0.1)
    this.move(renderer, { onChange: this.relayout }).to({ ...target }, duration)
    // Runs 10 ms longer than the flight, so that the other tweens have arrived when `done` stops
    // them.
    this.move(room)
      .to({ width: 0, height: 0 }, duration + 10)
      .call(done)
  }

  private moveItem(from: number, to: number): void {
    const { list, source } = this
    const [item] = source.splice(from, 1)
    source.splice(to, 0, item)
    // Closes the gap at `from` first, then opens one at `to`: for 3 to 1, index 3 becomes 1, 1
    // becomes 2, 2 becomes 3, and 4 stays 4.
    list._selection.follow((each) => {
      if (each === from) return to
      const closed = each > from ? each - 1 : each
      return closed >= to ? closed + 1 : closed
    })
  }
}

interface Point {
  x: number
  y: number
}

function newPlaceholder({ x, y }: ItemPosition): ItemPosition {
  // Without a size at first, so that putting it in does not make the rows jump.
  return { x, y, width: 0, height: 0, isVirtual: true }
}

/** Room that an effect opened belongs to its item now. */
function takeSize(placeholder: ItemPosition, { width, height }: FastItem): void {
  placeholder.width = width
  placeholder.height = height
  placeholder.isVirtual = false
}
