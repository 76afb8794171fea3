import type { UIComponent } from './uiComponent'

/** A skin's name, a view or a view's class. */
export type ToOpen = string | UIComponent | (new () => UIComponent)

export interface QueuedBox {
  what: ToOpen
  args: unknown[]
  priority: number
  /** Open; the box's class failed when it could not be made. */
  opened(box: UIComponent): void
  failed(error: unknown): void
}

/** Boxes of one group that wait for their turn: lower priority first, then as they came. */
export class BoxQueue {
  readonly boxes: QueuedBox[] = []
  /** Ends the promise of whoever asked for the whole group. */
  private finished: (() => void) | null = null

  add(box: QueuedBox): void {
    const after = this.boxes.findIndex((each) => each.priority > box.priority)
    this.boxes.splice(after < 0 ? this.boxes.length : after, 0, box)
  }

  whenDone(finished: () => void): void {
    this.finished = finished
  }

  done(): void {
    const { finished } = this
    this.finished = null
    finished?.()
  }
}
