import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Label } from '../../../engine/text/label'
import { tooltipTR } from '../../../framework/ui/tooltip'
import type { Button } from '../../../framework/ui/widgets/button'

/** A view with the parts of the row, which the player chooses a number with. */
interface CountView {
  btn_reduce: Button
  btn_min: Button
  btn_add: Button
  btn_max: Button
  lbl_num: Label
  tap(part: DisplayObject, fn: () => unknown, receiver?: unknown): unknown
}

/** Where it may not be so many, the player is told why. */
export function mayChoose(count: number, most: number): boolean {
  if (count < 1) tooltipTR('main@minNumTip')
  else if (count > most) tooltipTR('main@maxNumTip')
  else return true
  return false
}

/** One more, one less, a good piece less, or as many as there may be. */
export class CountChooser {
  private chosen = 1

  constructor(
    private readonly view: CountView,
    /** It may change while the player chooses. */
    private readonly max: () => number,
    private readonly changed: (count: number) => void = () => {},
  ) {
    view.tap(view.btn_reduce, () => this.add(-1))
    view.tap(view.btn_add, () => this.add(1))
    view.tap(view.btn_min, () => (this.chosen <= 1 ? this.add(-1) : this.set(this.chosen - this.step)))
    view.tap(view.btn_max, () => (this.chosen >= max() ? this.add(1) : this.set(max())))
    this.refresh()
  }

  /** None where not even one is possible. */
  get count(): number {
    return this.chosen
  }

  /** The maximum may be another one now. */
  refresh(): void {
    this.set(this.chosen)
  }

  /** Back to one, for another thing. */
  reset(): void {
    this.set(1)
  }

  private add(more: number): void {
    const count = this.chosen + more
    if (mayChoose(count, this.max())) this.set(count)
  }

  private set(count: number): void {
    this.chosen = Math.min(Math.max(1, count), this.max())
    this.view.lbl_num.text = String(this.chosen)
    this.view.btn_min.label = `-${this.step}`
    this.changed(this.chosen)
  }

  /** A tenth, in round numbers: 10 for 11 to 100. */
  private get step(): number {
    let step = 1
    while (this.chosen / step > 10) step *= 10
    return step
  }
}
