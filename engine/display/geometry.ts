/**
 * Plain mutable values for points, upright rectangles and affine transforms; `setTo` overwrites
 * every field and returns the same object, so a caller can pass one in to be filled and reused.
 */
export class Point {
  constructor(
    public x = 0,
    public y = 0,
  ) {}

  setTo(x: number, y: number): this {
    this.x = x
    this.y = y
    return this
  }
}

export class Rect {
  constructor(
    public x = 0,
    public y = 0,
    public width = 0,
    public height = 0,
  ) {}

  get right(): number {
    return this.x + this.width
  }

  get bottom(): number {
    return this.y + this.height
  }

  setTo(x: number, y: number, width: number, height: number): this {
    this.x = x
    this.y = y
    this.width = width
    this.height = height
    return this
  }

  /**
   * Right and bottom edges are outside: x 10 with width 5 takes 10 up to just under 15. A zero or
   * negative size contains nothing.
   */
  contains(x: number, y: number): boolean {
    return x >= this.x && y >= this.y && x < this.x + this.width && y < this.y + this.height
  }
}

/** x' = a x + c y + tx, y' = b x + d y + ty */
export class Matrix {
  /**
   * The defaults map each point to itself.
   */
  constructor(
    public a = 1,
    public b = 0,
    public c = 0,
    public d = 1,
    public tx = 0,
    public ty = 0,
  ) {}

  setTo(a: number, b: number, c: number, d: number, tx: number, ty: number): this {
    this.a = a
    this.b = b
    this.c = c
    this.d = d
    this.tx = tx
    this.ty = ty
    return this
  }
}
