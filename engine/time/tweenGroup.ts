import { type EaseFunction, type Tween, tween } from './tween'

export type TweenStep =
  | { to: Record<string, number>; ms: number; ease?: EaseFunction }
  | { wait: number }
  | { set: Record<string, unknown> }

/** One object's way through its steps, kept as data and played as often as wanted, from the values it then has. */
export class TweenItem {
  private running: Tween | null = null

  constructor(
    readonly target: object,
    readonly path: readonly TweenStep[],
  ) {}

  play(): void {
    this.stop()
    const chain = tween(this.target)
    for (const step of this.path) {
      if ('to' in step) chain.to(step.to, step.ms, step.ease)
      else if ('wait' in step) chain.wait(step.wait)
      else chain.set(step.set)
    }
    this.running = chain
  }

  /** Leaves the values where they are, and other tweens of the object alone. */
  stop(): void {
    this.running?.stop()
    this.running = null
  }
}

/** Items that begin together. */
export class TweenGroup {
  constructor(readonly items: TweenItem[] = []) {}

  play(): void {
    for (const item of this.items) item.play()
  }

  stop(): void {
    for (const item of this.items) item.stop()
  }
}
