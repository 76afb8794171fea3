import { EVEN, ink, patch, polygon, ramp, soft } from '../brush/ink'
import type { Pen } from '../canvas'
import { random } from '../random'

/** Goods under a striped cloth. */
export function stall(pen: Pen, x: number, y: number, colour: string, seed: number): void {
  soft(pen, x, y, 1, '#140c08', 0.5, 190, 24)
  for (const side of [-140, 140]) ink(pen, [x + side, y, x + side, y - 300], 11, '#5a3a22', EVEN)
  polygon(
    pen,
    [x - 160, y - 120, x + 160, y - 120, x + 146, y - 12, x - 146, y - 12],
    ramp(pen, 0, y - 120, 0, y, '#b98a58', '#6a4224'),
    4,
  )
  const chance = random(seed + 2)
  for (let i = 0; i < 20; i++) {
    pen.beginPath()
    pen.ellipse(x - 138 + (i % 10) * 30, y - 126 - Math.floor(i / 10) * 16 + chance() * 5, 16, 14, 0, 0, 7)
    pen.fillStyle = ['#d8732c', '#c8432f', '#d9b04a', '#7ea276'][(i + seed) % 4]!
    pen.fill()
    pen.lineWidth = 2
    pen.strokeStyle = '#3a2418'
    pen.stroke()
  }
  for (let i = 0; i < 8; i++)
    patch(
      pen,
      [
        x - 184 + i * 46,
        y - 250,
        x - 168 + i * 42,
        y - 330,
        x - 126 + i * 42,
        y - 330,
        x - 138 + i * 46,
        y - 250,
        x - 161 + i * 46,
        y - 228,
      ],
      i % 2 ? '#f1e3c6' : colour,
      3,
    )
}
