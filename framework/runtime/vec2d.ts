/*
 * Does 2D vector arithmetic on a mutable x and y. Methods that yield a vector write it through
 * init into their out argument, a new vector unless the caller passes one to reuse; create and
 * release go through the pool, so a vector must not be used after its release.
 */
import { pool } from './pool'

export class Vec2d {
  constructor(
    public x = 0,
    public y = 0,
  ) {}

  static create(x = 0, y = 0): Vec2d {
    return pool(Vec2d).get(x, y)
  }

  static release(v: Vec2d): void {
    pool(Vec2d).recycle(v)
  }

  init(x = 0, y = 0): void {
    this.x = x
    this.y = y
  }

  distanceX(v: Vec2d): number {
    return this.x - v.x
  }

  distanceY(v: Vec2d): number {
    return this.y - v.y
  }

  absDistanceX(v: Vec2d): number {
    return Math.abs(this.distanceX(v))
  }

  absDistanceY(v: Vec2d): number {
    return Math.abs(this.distanceY(v))
  }

  distanceSq(v: Vec2d): number {
    return this.distanceX(v) ** 2 + this.distanceY(v) ** 2
  }

  distance(v: Vec2d): number {
    return Math.sqrt(this.distanceSq(v))
  }

  dot(v: Vec2d): number {
    return this.x * v.x + this.y * v.y
  }

  mag(): number {
    return Math.sqrt(this.magSqr())
  }

  magSqr(): number {
    return this.dot(this)
  }

  normalizeSelf(): this {
    const length = this.mag()
    // A zero vector stays as it is, since 0 / 0 would give NaN; (3, 4) has length 5 and becomes
    // (0.6, 0.8).
    if (length && length !== 1) this.init(this.x / length, this.y / length)
    return this
  }

  normalize(out = new Vec2d()): Vec2d {
    out.init(this.x, this.y)
    return out.normalizeSelf()
  }

  /**
   * The out vector may be this or v, because both sums are computed before init writes.
   */
  add(v: Vec2d, out = new Vec2d()): Vec2d {
    out.init(this.x + v.x, this.y + v.y)
    return out
  }

  sub(v: Vec2d, out = new Vec2d()): Vec2d {
    out.init(this.x - v.x, this.y - v.y)
    return out
  }

  mul(k: number, out = new Vec2d()): Vec2d {
    out.init(this.x * k, this.y * k)
    return out
  }

  clone(): Vec2d {
    return new Vec2d(this.x, this.y)
  }
}
