export declare abstract class Filter {
  private readonly brand: 'filter'
}

/** Twenty numbers, four rows (red, green, blue, alpha) of five; the fifth is an offset of 0 to 1. */
export declare class ColorMatrixFilter extends Filter {
  matrix: number[]
  constructor(matrix: number[])
}

export declare class BlurFilter extends Filter {
  constructor(x: number, y: number)
}
