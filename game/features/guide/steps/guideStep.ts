import { type Disposable, dispose } from '../../../../framework/runtime/disposable'
import { on } from '../../../../framework/runtime/events'
import { isInSession } from '../../../core/session/onSessionEnd'
import { GuideRun } from './guideRun'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    /** The player, or what he has done by himself, skips what the guide shows now. */
    guide_skip_fight: true
  }
}

/**
 * One thing that a guide shows or waits for. Its end starts the next one. What a step holds is let go of however it ends,
 * so that nothing of it comes late.
 */
export abstract class GuideStep {
  next?: GuideStep
  /** Follows in place of all others when this step is skipped. */
  skipTo?: GuideStep
  run = new GuideRun()
  private isOver = false
  private held: Disposable[] = []
  private done: (() => void) | null = null

  execute(): void {
    if (this.isOver || !isInSession()) return
    this.run.running.add(this)
    this.onExecute()
    if (this.isOver) return
    this.hold(on('dispose_game', () => this.run.end()))
    this.hold(on('guide_skip_fight', this.skipToStep, this))
  }

  protected onExecute(): void {}

  setCallback(done: () => void, context?: unknown): this {
    this.done = () => done.call(context)
    return this
  }

  /** Ends the step. */
  dispose(): void {
    if (this.isOver) return
    const { next, done } = this
    this.stop()
    // Within the one call: nobody may touch anything between two steps.
    if (next) next.execute()
    else if (!this.run.running.size) this.run.end()
    done?.()
  }

  /** Lets go of everything, and nothing follows. */
  stop(): void {
    this.isOver = true
    this.run.running.delete(this)
    this.held = dispose(this.held)
    this.next = this.skipTo = undefined
    this.done = null
  }

  skipToStep(): void {
    const { skipTo, done } = this
    if (!skipTo) return
    // A list within this step ends with it.
    this.run.stopSteps()
    skipTo.execute()
    done?.()
  }

  protected hold(handle: Disposable): void {
    if (this.isOver) handle.dispose()
    else this.held.push(handle)
  }
}
