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

  static distance(a: Point, b: Point): number {
    return Math.hypot(a.x - b.x, a.y - b.y)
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

  contains(x: number, y: number): boolean {
    return x >= this.x && y >= this.y && x < this.x + this.width && y < this.y + this.height
  }

  intersects(other: Rect): boolean {
    return this.x < other.right && other.x < this.right && this.y < other.bottom && other.y < this.bottom
  }
}

/** x' = a x + c y + tx, y' = b x + d y + ty */
export class Matrix {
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

  copyFrom(other: Matrix): this {
    return this.setTo(other.a, other.b, other.c, other.d, other.tx, other.ty)
  }

  identity(): this {
    return this.setTo(1, 0, 0, 1, 0, 0)
  }

  /** this = this × other, as placing this inside other. */
  append(other: Matrix): this {
    const { a, b, c, d, tx, ty } = this
    return this.setTo(
      a * other.a + b * other.c,
      a * other.b + b * other.d,
      c * other.a + d * other.c,
      c * other.b + d * other.d,
      tx * other.a + ty * other.c + other.tx,
      tx * other.b + ty * other.d + other.ty,
    )
  }

  /** this = other × this: what was placed in this is now placed in other first. */
  prepend(other: Matrix): this {
    const { a, b, c, d, tx, ty } = this
    return this.setTo(
      other.a * a + other.b * c,
      other.a * b + other.b * d,
      other.c * a + other.d * c,
      other.c * b + other.d * d,
      other.tx * a + other.ty * c + tx,
      other.tx * b + other.ty * d + ty,
    )
  }

  /** A flattened matrix (scale 0) has no inverse; it then maps everything to 0,0. */
  invert(): this {
    const { a, b, c, d, tx, ty } = this
    const determinant = a * d - b * c
    if (!determinant) return this.setTo(0, 0, 0, 0, 0, 0)
    return this.setTo(
      d / determinant,
      -b / determinant,
      -c / determinant,
      a / determinant,
      (c * ty - d * tx) / determinant,
      (b * tx - a * ty) / determinant,
    )
  }

  transformPoint(x: number, y: number, out = new Point()): Point {
    return out.setTo(this.a * x + this.c * y + this.tx, this.b * x + this.d * y + this.ty)
  }
}
