import { type NodeFilter, newBlurFilter, newColourFilter, setColourMatrix } from '../render/effects'

export abstract class Filter {
  constructor(
    /** The renderer's counterpart; one filter may serve many objects. */
    readonly effect: NodeFilter,
  ) {}

  /** Too dear to be worked out for every frame: the object is kept as one picture until something inside changes. */
  get costly(): boolean {
    return false
  }
}

/** Twenty numbers, four rows (red, green, blue, alpha) of five; the fifth is an offset of 0 to 1. */
export class ColorMatrixFilter extends Filter {
  private values: number[]

  constructor(matrix: number[]) {
    super(newColourFilter(matrix))
    this.values = matrix
  }

  get matrix(): number[] {
    return this.values
  }

  set matrix(matrix: number[]) {
    this.values = matrix
    setColourMatrix(this.effect, matrix)
  }
}

export class BlurFilter extends Filter {
  constructor(x: number, y: number) {
    super(newBlurFilter(x, y))
  }

  override get costly(): boolean {
    return true
  }
}
