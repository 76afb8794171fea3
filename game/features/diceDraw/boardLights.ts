import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { numbers } from '../../../framework/runtime/numbers'
import { setInterval } from '../../../framework/runtime/timers'
import type { DiceDrawItem } from './diceDrawItem'

/** Once around the board, from its lower left corner. */
const ring = [2, 3, 4, 6, 8, 11, 10, 9, 7, 5]
const [FIRST, LAST] = [2, 12]
/** Milliseconds from one light to the next while nobody throws, and under a throw. */
const [slow, quick] = [800, 250]
/** So many of the slow ones pass after a throw before the lights run again. */
const REST = 10

/** The lights of the board: they run around it, jump while the dice are shaken, and end where these stop. */
export class BoardLights implements Disposable {
  private timers: Disposable[] = []
  private place = 0

  constructor(private readonly cellOf: (id: number) => DiceDrawItem) {}

  rest(pause = REST): void {
    this.dispose()
    let left = pause
    const chase = () => {
      if (--left > 0) return
      this.only(ring[this.place++ % ring.length]!)
    }
    setInterval(chase, null, slow, this.timers)
  }

  jump(): void {
    this.dispose()
    const any = () => this.only(numbers.getRandomInt(FIRST, LAST))
    any()
    setInterval(any, null, quick, this.timers)
  }

  stopAt(id: number): void {
    this.dispose()
    this.cellOf(id).bilingbiling()
  }

  dispose(): void {
    this.timers = dispose(this.timers)
    this.hide(true)
  }

  private only(id: number): void {
    this.hide(false)
    this.cellOf(id).lightAnim()
  }

  private hide(isForced: boolean): void {
    for (let id = FIRST; id <= LAST; id++) this.cellOf(id).hideMv(isForced)
  }
}
