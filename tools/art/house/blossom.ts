/*
 * Paints the garden's plants out of many small ellipses and brush strokes. A peach tree grows its
 * limbs by recursion, gathers their ends and then has a cloud of blossom laid at each; a hedge
 * lays the same clouds in leaf colours and strews flowers over some of them. Scatter comes from a
 * generator seeded per call, so the order of the draws is part of the picture.
 */
import { dot, ink, local, patch, ramp, soft } from '../brush/ink'
import type { Point } from '../brush/points'
import type { Pen } from '../canvas'
import { blend } from '../palette'
import { random } from '../random'

/**
 * Order matters: blossom picks an index by brightness, so a palette runs from dark to light, and
 * its first colour also tints the soft patch under the cloud.
 */
export const PETALS = ['#b8496a', '#d96a84', '#f0a0ac', '#f9cdcb', '#fff0ea']

/** A cloud of blossom or leaves, lit from the upper right; the nearest flowers show their five petals. */
export function blossom(
  pen: Pen,
  x: number,
  y: number,
  wide: number,
  high: number,
  size: number,
  seed: number,
  colours = PETALS,
) {
  const chance = random(seed)
  soft(pen, x, y, 1, colours[0]!, 0.7, wide * 1.1, high * 1.15)
  // The number of flecks grows with the area and shrinks with the square of their size: 21 by 12
  // at size 4.2 gives 63.
  const count = Math.round(((wide * high) / size / size) * 4.4)
  for (let i = 0; i < count; i++) {
    // The square root spreads the flecks evenly over the disc; without it they would crowd at the
    // middle.
    const [angle, far] = [chance() * 6.3, Math.sqrt(chance())]
    const [dx, dy] = [Math.cos(angle) * far, Math.sin(angle) * far]
    // Right, up and later all mean lighter. With dx 0.5, dy -0.5, half the flecks laid and a
    // middling draw it is 0.82, the last of five colours. The cap of 0.999 keeps the index inside
    // the palette.
    const lit = Math.max(
      0,
      Math.min(0.999, 0.36 + dx * 0.2 - dy * 0.42 + (i / count) * 0.3 + (chance() - 0.5) * 0.5),
    )
    pen.beginPath()
    pen.ellipse(
      x + dx * wide,
      y + dy * high,
      size * (0.45 + chance() * 0.45),
      size * (0.35 + chance() * 0.3),
      chance() * 3,
      0,
      7,
    )
    pen.fillStyle = colours[Math.floor(lit * colours.length)]!
    pen.fill()
    // The test is for the very array PETALS, so an equal copy would get no flowers.
    if (colours === PETALS && i > count * 0.55 && chance() < 0.1)
      flower(pen, x + dx * wide, y + dy * high, size * (0.9 + chance() * 0.5), chance() * 6)
  }
}

const LEAVES = ['#24503c', '#3a7050', '#5f9a62', '#93bd74', '#cfdc98']

/** A row of shrubs, some in flower: it parts the garden into near and far. */
export function hedge(pen: Pen, from: number, to: number, y: number, size: number, seed: number) {
  const chance = random(seed)
  soft(pen, (from + to) / 2, y + size * 0.5, 1, '#24382c', 0.5, (to - from) * 0.62, size * 0.5)
  // Shrubs reach 0.86 of size to either side but stand 1.15 apart, so neighbours overlap.
  for (let x = from; x < to; x += size * 1.15) {
    const high = size * (0.66 + chance() * 0.4)
    blossom(pen, x, y - high * 0.3, size * 0.86, high * 0.72, size * 0.17, seed + x, LEAVES)
    if (chance() < 0.7)
      for (let i = 0; i < 5; i++)
        flower(pen, x + (chance() - 0.5) * size * 1.3, y - high * (0.1 + chance() * 0.8), size * 0.15, i)
  }
}

function flower(pen: Pen, x: number, y: number, size: number, turn: number) {
  for (let i = 0; i < 5; i++) {
    // 1.2566 is a fifth of a full turn.
    const angle = turn + i * 1.2566
    const [px, py] = [x + Math.cos(angle) * size * 0.62, y + Math.sin(angle) * size * 0.56]
    pen.beginPath()
    pen.ellipse(px, py, size * 0.56, size * 0.42, angle, 0, 7)
    pen.fillStyle = ramp(
      pen,
      x,
      y,
      px + Math.cos(angle) * size * 0.4,
      py + Math.sin(angle) * size * 0.4,
      '#e77f93',
      '#fbd3d2',
      '#fff6f0',
    )
    pen.fill()
    pen.strokeStyle = 'rgba(122,34,62,.5)'
    pen.lineWidth = Math.max(0.6, size * 0.06)
    pen.stroke()
  }
  dot(pen, x, y, size * 0.2, '#f3c04e')
  dot(pen, x, y, size * 0.09, '#a8321f')
}

/** A peach tree: a crooked dark trunk, blossom at the ends of its limbs. */
export function peach(pen: Pen, x: number, y: number, scale: number, seed: number, flip = 1) {
  const chance = random(seed)
  const tips: Point[] = []
  const limb = (fx: number, fy: number, angle: number, long: number, thick: number, forks: number) => {
    const [tx, ty] = [fx + Math.cos(angle) * long, fy + Math.sin(angle) * long]
    ink(
      pen,
      [fx, fy, fx + Math.cos(angle - 0.35) * long * 0.5, fy + Math.sin(angle - 0.35) * long * 0.5, tx, ty],
      thick + 2,
      '#1f1618',
      { from: 1, to: 0.65, belly: 0.1 },
    )
    ink(
      pen,
      [
        fx,
        fy,
        fx + Math.cos(angle - 0.35) * long * 0.5 + thick * 0.2,
        fy + Math.sin(angle - 0.35) * long * 0.5,
        tx,
        ty,
      ],
      thick * 0.4,
      '#7a5a52',
      { from: 0.6, to: 0.4 },
    )
    // Started with 4 forks, this gathers the last three generations of limbs, 4, 8 and 16, so 28
    // tips.
    if (forks < 3) tips.push([tx, ty])
    if (!forks) return
    limb(tx, ty, angle + 0.2 + chance() * 0.3, long * 0.76, thick * 0.66, forks - 1)
    limb(tx, ty, angle - 0.5 - chance() * 0.4, long * 0.7, thick * 0.56, forks - 1)
  }
  local(
    pen,
    x,
    y,
    scale,
    () => {
      limb(0, 0, -1.35, 58, 15, 4)
      // Blossom waits until all limbs are drawn, so no wood crosses over it.
      for (const [i, [tx, ty]] of tips.entries())
        blossom(pen, tx, ty, 21 + chance() * 11, 12 + chance() * 6, 4.2, seed + i)
    },
    flip,
  )
}
/** Something light that the wind has: a drop with a lit side. */
export function petal(pen: Pen, x: number, y: number, size: number, turn: number, colour: string) {
  pen.save()
  pen.translate(x, y)
  pen.rotate(turn)
  patch(
    pen,
    [
      -size,
      0,
      -size * 0.3,
      -size * 0.52,
      size * 0.8,
      -size * 0.34,
      size,
      0,
      size * 0.7,
      size * 0.3,
      -size * 0.3,
      size * 0.4,
    ],
    ramp(
      pen,
      size,
      -size * 0.5,
      -size,
      size * 0.4,
      blend(colour, '#ffffff', 0.4),
      colour,
      blend(colour, '#3a0f14', 0.25),
    ),
  )
  pen.restore()
}
