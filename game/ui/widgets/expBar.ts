import { removeTweens, tween } from '../../../engine/time/tween'
import type { ProgressBar } from '../../../engine/ui/controls'
import type { UIElement } from '../../../engine/ui/uiElement'
import type { Disposable } from '../../../framework/runtime/disposable'
import { setTimeout } from '../../../framework/runtime/timers'

interface Experience {
  lv: number
  exp: number
  /** What the level takes. */
  needed: number
}

export interface ExpBarParts {
  progress: ProgressBar & { img_bg: UIElement; img_light: UIElement }
  read(): Experience
}

const longestRun = 500
/** A shorter run would only flicker. */
const shortestRun = 80

/** Runs to every new value; a new level first fills the old one. */
export class ExpBar {
  /** What the bar shows while it runs. */
  value = 0
  private allowed = true
  private level: number | null = null
  private running = false
  private pending: Disposable | null = null

  constructor(private readonly parts: ExpBarParts) {}

  /** Several changes at once are one. */
  update(): void {
    this.pending ??= setTimeout(this.check, this, 20)
  }

  /** Rewards that fly into the bar change it only when they arrive. */
  hold(held: boolean): void {
    this.allowed = !held
    if (!held) this.update()
  }

  dispose(): void {
    this.pending?.dispose()
    removeTweens(this)
  }

  private check(): void {
    this.pending = null
    if (this.allowed && !this.running) this.follow()
  }

  private follow(): void {
    const { progress, read } = this.parts
    const { lv, exp, needed } = read()
    const before = this.level
    this.level = lv
    if (before !== null && lv > before) {
      this.run(progress.maximum, true)
      return
    }
    progress.maximum = needed
    if (before === null) {
      this.value = exp
      this.draw()
    } else if (exp !== this.value) this.run(exp)
  }

  private run(target: number, isFull = false): void {
    const share = (target - this.value) / this.parts.progress.maximum
    const ms = Math.floor((1 - (1 - share) ** 30) * longestRun)
    const end = () => {
      this.running = false
      this.value = isFull ? 0 : target
      this.draw()
      this.follow()
    }
    // Experience that went down is shown at once, too.
    this.running = ms > shortestRun
    if (this.running) tween(this, { onChange: this.draw, ctx: this }).to({ value: target }, ms).call(end)
    else end()
  }

  private draw(): void {
    const { progress } = this.parts
    progress.value = this.value
    progress.img_light.x = Math.floor((this.value / progress.maximum) * progress.img_bg.width)
    progress.img_light.visible = this.value > 0
  }
}
