/*
 * Draws the two houses of the garden from back to front, with x as the middle and foot as the
 * ground line. Walls come before the lit rooms and what stands in them, then posts, and the roof
 * late, so that it hides the upper edges of what it rests on. Both houses work in fixed measures
 * and take no scale; straw gives the kitchen its thatch.
 */
import { EVEN, INK, ink, patch, polygon, ramp, soft } from '../brush/ink'
import type { Point } from '../brush/points'
import type { Pen } from '../canvas'
import { lantern } from '../land/lantern'
import { roof } from '../land/palace'
import { tree } from '../land/trees'
import { random } from '../random'
import { paintThing } from '../things/paint'

export function straw(pen: Pen, x: number, y: number, half: number, rise: number, seed: number) {
  const chance = random(seed)
  const edge = `${x - half * 0.5} ${y - rise}, ${x} ${y - rise * 1.06}, ${x + half * 0.5} ${y - rise}, ${x + half * 0.8} ${y - rise * 0.45}, ${x + half} ${y + 2}, ${x} ${y + 9}, ${x - half} ${y + 2}, ${x - half * 0.8} ${y - rise * 0.45}`
  patch(pen, edge, ramp(pen, x + half * 0.5, y - rise, x - half * 0.5, y, '#f0d392', '#c2935a', '#6f4a2c'), 3)
  // The number of straws follows the width: a half of 112, as the kitchen passes, gives 202.
  for (let i = 0; i < half * 1.8; i++) {
    const t = chance() * 2 - 1
    const from = chance() * 0.75
    // Maps v down the slope, 0 at the ridge and 1 at the eaves, and t across it. The width opens
    // from half to full on the way, so straws fan out; the squared term bends them down by 5 at
    // the eaves.
    const at = (v: number): Point => [x + half * t * (0.5 + v * 0.5), y - rise * (1 - v) + v * v * 5]
    ink(
      pen,
      [at(from), at(from + 0.12), at(Math.min(1.05, from + 0.28))],
      2.2,
      chance() < 0.5 ? 'rgba(74,42,18,.5)' : 'rgba(255,236,178,.55)',
    )
  }
  // The ridge goes on after the straws and hides the ends that begin at the top.
  ink(
    pen,
    [x - half * 0.54, y - rise * 0.98, x, y - rise * 1.08, x + half * 0.54, y - rise * 0.98],
    rise * 0.15,
    '#7d5a34',
    { from: 0.8, to: 0.8 },
  )
  for (let i = -4; i <= 4; i++)
    ink(
      pen,
      [x + i * half * 0.12 - 5, y - rise * 1.1, x + i * half * 0.12 + 5, y - rise * 0.94],
      2.4,
      '#3f2a18',
      EVEN,
    )
}

/** The main house: white walls, dark timber, its middle open to the garden. */
export function homestead(pen: Pen, x: number, foot: number) {
  const [half, high] = [176, 112]
  const top = foot - high
  soft(pen, x, foot + 26, 1, '#2f3a2a', 0.5, half * 1.4, 22)
  pen.fillStyle = ramp(pen, 0, top, 0, foot, '#b9a888', [0.25, '#f3e8cd'], '#fdf6e4')
  pen.fillRect(x - half, top, half * 2, high)
  // the open room: tea, a hanging scroll, a lamp
  pen.fillStyle = ramp(pen, 0, top, 0, foot, '#6a3a20', '#e0a35a', '#ffe0a0')
  // The room ends 62 from the middle; the posts at 64, each 6 to a side, cover that seam later.
  pen.fillRect(x - 62, top, 124, high)
  soft(pen, x, top + 54, 70, '#ffe6a8', 0.8)
  paintThing(pen, 'hanging', x, top + 46, 62)
  polygon(pen, [x - 34, foot - 22, x + 34, foot - 22, x + 38, foot - 15, x - 38, foot - 15], '#8a4a2c', 1.8)
  paintThing(pen, 'teapot', x + 3, foot - 32, 28)
  for (const side of [-1, 1]) {
    polygon(
      pen,
      [
        x + side * 62,
        top,
        x + side * 40,
        top,
        x + side * 50,
        top + 46,
        x + side * 56,
        foot,
        x + side * 62,
        foot,
      ],
      ramp(pen, 0, top, 0, foot, '#cfe0dc', '#7fa9aa'),
      1.6,
    )
  }
  // a lattice to the left, a moon window to the right
  const [lx, rx, mid] = [x - 119, x + 119, top + 60]
  polygon(
    pen,
    [lx - 36, mid - 28, lx + 36, mid - 28, lx + 36, mid + 26, lx - 36, mid + 26],
    ramp(pen, 0, mid - 28, 0, mid + 26, '#f5cf8a', '#e8b062'),
    3,
    '#5f3622',
  )
  for (let i = -3; i <= 3; i++) ink(pen, [lx + i * 10, mid - 28, lx + i * 10, mid + 26], 2, '#6a3f28', EVEN)
  for (let i = -2; i <= 2; i++) ink(pen, [lx - 36, mid + i * 11, lx + 36, mid + i * 11], 2, '#6a3f28', EVEN)
  pen.save()
  pen.beginPath()
  // The clip keeps bamboo and sky within the round window; 7 radians is more than a full turn and
  // closes the circle.
  pen.arc(rx, mid, 34, 0, 7)
  pen.clip()
  pen.fillStyle = ramp(pen, 0, mid - 34, 0, mid + 34, '#d9e6d2', '#f3ecd0')
  pen.fillRect(rx - 36, mid - 36, 72, 72)
  tree(pen, rx - 6, mid + 40, 1.1, 'bamboo', 4)
  pen.restore()
  // Restoring lifts the clip, so the rim can show its full width, but brings back no path: the
  // circle has to be traced again. Brown 4 wide over ink 7 wide leaves a dark line of 1.5 on both
  // sides.
  pen.beginPath()
  pen.arc(rx, mid, 34, 0, 7)
  pen.strokeStyle = INK
  pen.lineWidth = 7
  pen.stroke()
  pen.strokeStyle = '#8a5638'
  pen.lineWidth = 4
  pen.stroke()
  // Shade under the eaves, gone 34 below the wall's top. The posts come after it and stay bright.
  pen.fillStyle = ramp(pen, 0, top, 0, top + 34, 'rgba(40,24,14,.62)', 'rgba(40,24,14,0)')
  pen.fillRect(x - half, top, half * 2, 34)
  for (const at of [-half, -64, 64, half])
    polygon(
      pen,
      [x + at - 6, top, x + at + 6, top, x + at + 6, foot, x + at - 6, foot],
      ramp(pen, x + at - 6, 0, x + at + 6, 0, '#4a2a1a', '#a86a44', '#6a3a24'),
      1.6,
    )
  // boards to sit on, steps into the garden
  polygon(
    pen,
    [x - half - 14, foot, x + half + 14, foot, x + half + 24, foot + 16, x - half - 24, foot + 16],
    ramp(pen, 0, foot, 0, foot + 16, '#e0b078', '#a8703f'),
    2,
  )
  polygon(
    pen,
    [x - half - 24, foot + 16, x + half + 24, foot + 16, x + half + 22, foot + 27, x - half - 22, foot + 27],
    '#5f3a24',
    2,
  )
  // The second step starts 11 lower and is 8 wider to each side; as the first is 12 deep, they
  // overlap by 1 and no gap shows.
  for (let i = 0; i < 2; i++)
    polygon(
      pen,
      [
        x - 48 - i * 8,
        foot + 20 + i * 11,
        x + 48 + i * 8,
        foot + 20 + i * 11,
        x + 54 + i * 8,
        foot + 32 + i * 11,
        x - 54 - i * 8,
        foot + 32 + i * 11,
      ],
      ramp(pen, 0, foot + 20, 0, foot + 44, '#e9e2cc', '#a8a18a'),
      1.8,
    )
  roof(pen, x, top + 6, half + 46, 122, { tile: '#536f78', ridge: 0.6, lift: 24, plain: true })
  for (const side of [-1, 1]) lantern(pen, x + side * 76, top + 34, 12, true)
}

/** The kitchen: a hearth under straw, steam over its baskets. */
export function kitchen(pen: Pen, x: number, foot: number) {
  const [half, top] = [84, foot - 80]
  soft(pen, x, foot + 6, 1, '#2f3a2a', 0.5, half * 1.5, 14)
  // Steam comes before the chimney, whose top at foot - 156 covers the stroke's start at foot -
  // 150.
  ink(
    pen,
    [x + 40, foot - 150, x + 46, foot - 188, x + 22, foot - 226, x + 50, foot - 262, x + 30, foot - 306],
    20,
    'rgba(255,250,238,.62)',
    { from: 0.2, to: 0.1, belly: 0.6 },
  )
  // Its lower end vanishes under the straw, which is laid last.
  polygon(
    pen,
    [x + 30, foot - 112, x + 52, foot - 112, x + 50, foot - 156, x + 32, foot - 156],
    ramp(pen, x + 30, 0, x + 52, 0, '#8a7a68', '#d9c9a8'),
    2,
  )
  pen.fillStyle = ramp(pen, 0, top, 0, foot, '#8f6a48', '#e2c290')
  pen.fillRect(x - half, top, half * 2, 80)
  pen.fillStyle = ramp(pen, 0, top, 0, foot, '#3f2014', '#8a4a28')
  pen.fillRect(x - 56, top, 112, 80)
  soft(pen, x - 8, foot - 18, 58, '#ffa84a', 0.95)
  polygon(
    pen,
    [x - 50, foot - 34, x + 34, foot - 34, x + 34, foot, x - 50, foot],
    ramp(pen, 0, foot - 34, 0, foot, '#d9c2a0', '#8a6a50'),
    2.2,
  )
  // The mouth must be dark before the flame goes in.
  patch(
    pen,
    [x - 22, foot, x - 20, foot - 18, x - 8, foot - 24, x + 4, foot - 18, x + 6, foot],
    '#2a120a',
    1.8,
  )
  ink(pen, [x - 12, foot, x - 4, foot - 10, x - 8, foot - 20], 10, '#ff9a3c', { from: 0.7 })
  paintThing(pen, 'buns', x - 8, foot - 52, 56)
  for (const at of [-half, -56, 56, half])
    polygon(pen, [x + at - 4, top, x + at + 4, top, x + at + 4, foot, x + at - 4, foot], '#7a4c30', 1.6)
  paintThing(pen, 'jar', x + 72, foot - 8, 42, { words: '酒' })
  straw(pen, x, top + 8, half + 28, 66, 5)
}
