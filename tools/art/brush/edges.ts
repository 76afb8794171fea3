import type { Pen } from '../canvas'
import { noise } from '../random'
import { trace } from './points'

/** The outline of a torn sheet or a worn seal. Call `fill`, `stroke` or `clip` after it. */
export function worn(
  pen: Pen,
  x: number,
  y: number,
  width: number,
  height: number,
  seed: number,
  wear = 2,
): void {
  const coarse = noise(seed)
  const edge: number[] = []
  const point = (px: number, py: number, inX: number, inY: number) => {
    const depth = coarse(px / 43, py / 43) * wear + coarse(px / 9 + 50, py / 9) * wear * 0.55 + wear * 0.4
    edge.push(px + inX * depth, py + inY * depth)
  }
  const corner = Math.min(7, width / 6, height / 6)
  for (let d = corner; d <= width - corner; d += 4) point(x + d, y, 0, 1)
  for (let d = corner; d <= height - corner; d += 4) point(x + width, y + d, -1, 0)
  for (let d = width - corner; d >= corner; d -= 4) point(x + d, y + height, 0, -1)
  for (let d = height - corner; d >= corner; d -= 4) point(x, y + d, 1, 0)
  trace(pen, edge)
}

/** A rectangle with corners cut in by a quarter circle, as old tablets have them. */
export function notched(pen: Pen, x: number, y: number, width: number, height: number, notch: number): void {
  pen.beginPath()
  pen.moveTo(x + notch, y)
  pen.lineTo(x + width - notch, y)
  pen.arc(x + width, y, notch, Math.PI, Math.PI / 2, true)
  pen.lineTo(x + width, y + height - notch)
  pen.arc(x + width, y + height, notch, -Math.PI / 2, Math.PI, true)
  pen.lineTo(x + notch, y + height)
  pen.arc(x, y + height, notch, 0, -Math.PI / 2, true)
  pen.lineTo(x, y + notch)
  pen.arc(x, y, notch, Math.PI / 2, 0, true)
  pen.closePath()
}
