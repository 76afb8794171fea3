export declare class Point {
  x: number
  y: number
  constructor(x?: number, y?: number)
  setTo(x: number, y: number): this
  static distance(a: Point, b: Point): number
}

export declare class Rect {
  x: number
  y: number
  width: number
  height: number
  constructor(x?: number, y?: number, width?: number, height?: number)
  setTo(x: number, y: number, width: number, height: number): this
  contains(x: number, y: number): boolean
  intersects(other: Rect): boolean
  readonly right: number
  readonly bottom: number
}

export declare class Matrix {
  a: number
  b: number
  c: number
  d: number
  tx: number
  ty: number
  constructor(a?: number, b?: number, c?: number, d?: number, tx?: number, ty?: number)
  copyFrom(other: Matrix): this
  identity(): this
  /** this = this × other, as placing this inside other. */
  append(other: Matrix): this
  prepend(other: Matrix): this
  invert(): this
  transformPoint(x: number, y: number, out?: Point): Point
}
