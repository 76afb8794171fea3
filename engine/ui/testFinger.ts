/*
 * Turns calls in stage coordinates into pointer events on the stage's canvas, and puts its own
 * time in place of the shared clock. That time moves only in `frames`, so events sent without it
 * between them happen at the same instant. `dispose` has to be called at the end, or the clock
 * stays replaced.
 */
import type { Stage } from '../display/stage'
import { setClock } from '../time/clock'
import { runFrame } from '../time/frame'

/** A finger on a test stage of one pixel each, with time that passes only here. */
export class TestFinger {
  private time = 10_000

  constructor(private readonly stage: Stage) {
    setClock(() => this.time)
  }

  /** Gives the clock back. */
  dispose(): void {
    setClock(null)
  }

  down(x: number, y: number): this {
    return this.send('pointerdown', x, y)
  }
  move(x: number, y: number): this {
    return this.send('pointermove', x, y)
  }
  up(x: number, y: number): this {
    return this.send('pointerup', x, y)
  }

  tap(x: number, y: number): this {
    return this.down(x, y).frames(1).up(x, y)
  }

  /** In ten steps, a frame each. */
  drag(fromX: number, fromY: number, toX: number, toY: number): this {
    this.down(fromX, fromY)
    for (let i = 1; i <= 10; i++) {
      this.frames(1)
      // From 0 to 50 each move covers 5. The finger stays down afterwards, so the caller ends the
      // drag with `up`.
      this.move(fromX + ((toX - fromX) * i) / 10, fromY + ((toY - fromY) * i) / 10)
    }
    return this
  }

  frames(count: number): this {
    for (let i = 0; i < count; i++) {
      this.time += 1000 / 60
      runFrame(false)
    }
    return this
  }

  private send(type: string, x: number, y: number): this {
    const { left, top } = this.stage.canvas.getBoundingClientRect()
    const event = new PointerEvent(type, { clientX: left + x, clientY: top + y, pointerId: 1, bubbles: true })
    this.stage.canvas.dispatchEvent(event)
    return this
  }
}
