import { clearInterval, setInterval } from '../../engine/time/timers'

const pace = 100

/** Lets the items of a list appear one after the other. */
export class AppearGate {
  onceAppear = true
  itemAppearFunction: ((index: number, item: any) => boolean) | null = null
  /** How many items have appeared, in order; -1 before anybody asked. */
  private count = -1
  private total = 0
  private timer = 0

  constructor(private readonly appeared: () => void) {}

  getAppear(index: number, item: unknown, total: number): boolean {
    if (this.onceAppear || index === 0) return true
    if (this.itemAppearFunction) return this.itemAppearFunction(index, item)
    if (this.count < 0) this.start(total)
    // Items that came later appear with the last one.
    return Math.min(index, this.total - 1) <= this.count
  }

  restart(): void {
    clearInterval(this.timer)
    this.count = -1
  }

  private start(total: number): void {
    this.count = 0
    this.total = total
    this.timer = setInterval(
      () => {
        if (++this.count >= total) clearInterval(this.timer)
        this.appeared()
      },
      this,
      pace,
    )
  }
}
