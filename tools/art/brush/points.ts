import type { Pen } from '../canvas'

export type Point = [x: number, y: number]

/** Places one after the other: "x y, x y" as they are written down, or x, y, x, y … as they are worked out. */
export type Points = string | number[] | Point[]

export function points(places: Points): Point[] {
  if (typeof places !== 'string') {
    if (typeof places[0] !== 'number') return places as Point[]
    const numbers = places as number[]
    return Array.from({ length: numbers.length / 2 }, (_, i) => [numbers[i * 2], numbers[i * 2 + 1]])
  }
  const known = read.get(places)
  if (known) return known
  const made = points(
    places
      .trim()
      .split(/[\s,]+/)
      .map(Number),
  )
  read.set(places, made)
  return made
}
const read = new Map<string, Point[]>()

/** A smooth curve through points, a point every `step` pixels or so. */
export function through(places: Points, closed = false, step = 6): Point[] {
  const given = points(places)
  const last = given.length - 1
  const at = (i: number) =>
    closed ? given[(i + given.length) % given.length] : given[Math.max(0, Math.min(last, i))]
  const curve: Point[] = []
  for (let i = 0; i < (closed ? given.length : last); i++) {
    const [a, b, c, d] = [at(i - 1), at(i), at(i + 1), at(i + 2)]
    const parts = Math.max(3, Math.ceil(Math.hypot(c[0] - b[0], c[1] - b[1]) / step))
    for (let part = 0; part < parts; part++) {
      const t = part / parts
      curve.push([bend(a[0], b[0], c[0], d[0], t), bend(a[1], b[1], c[1], d[1], t)])
    }
  }
  if (!closed) curve.push(given[last])
  return curve
}

/** Between `b` and `c`, on its way from `a` towards `d`. */
const bend = (a: number, b: number, c: number, d: number, t: number) =>
  b + 0.5 * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * b - a - 3 * c + d)))

/** Lays the pen's path along points; `fill`, `stroke` or `clip` follow. */
export function trace(pen: Pen, places: Points, closed = true): void {
  pen.beginPath()
  for (const [x, y] of points(places)) pen.lineTo(x, y)
  if (closed) pen.closePath()
}

/** The path of a closed soft shape through points. */
export const shape = (pen: Pen, places: Points): void => trace(pen, through(places, true))

/** The same curve, moved. */
export const shifted = (places: Points, dx: number, dy: number): Point[] =>
  through(places).map(([x, y]) => [x + dx, y + dy])
