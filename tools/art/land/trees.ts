/*
 * Paints whole trees and one large overhanging branch. `tree` looks up a painter by kind and runs
 * it through `local`, so painters draw around a foot at 0, 0, with everything above ground at
 * negative y. Wood comes first and foliage over it. `bough` grows by recursion instead, remembers
 * where its twigs end and sets needles there afterwards.
 */
import { ink, local, soft } from '../brush/ink'
import type { Points } from '../brush/points'
import type { Pen } from '../canvas'
import { blend, faint } from '../palette'
import { random } from '../random'

const BARK = '#3a2c22'

export type Tree = 'pine' | 'willow' | 'bamboo' | 'bare' | 'round' | 'maple' | 'plum' | 'gold'

/** Its roots spread over the ground at 0, 0. */
function trunk(pen: Pen, places: Points, width: number): void {
  soft(pen, 2, 1.4, 1, '#1a2420', 0.3, width * 2.6, width * 0.5)
  ink(pen, places, width, BARK, { from: 1, to: 0.3, belly: 0.1 })
  // Three roots, left, right and a short one to the front, all measured in trunk widths: at a
  // width of 6 the right one ends at 7.8, 1.44.
  for (const [side, reach] of [
    [-1, 1.15],
    [1, 1.3],
    [0.2, 0.8],
  ] as const)
    ink(
      pen,
      [
        side * width * 0.1,
        -width * 1.5,
        side * width * 0.36,
        -width * 0.4,
        side * width * reach,
        width * 0.24,
      ],
      width * 0.7,
      BARK,
      { from: 0.3, to: 0.1, belly: 0.5 },
    )
}

/**
 * Keyed by `Tree`, so a new kind does not compile until it has a painter.
 */
const TREES: Record<Tree, (pen: Pen, chance: () => number) => void> = {
  pine(pen, chance) {
    const lean = (chance() - 0.5) * 20
    trunk(pen, [0, 0, lean * 0.3, -26, lean, -52], 6)
    // Lowest cushion first, so that higher ones lie over it. The last sits above the trunk's tip
    // and follows its `lean`; the others keep their places.
    for (const [x, y, width] of [
      [-17, -26, 17],
      [16, -34, 18],
      [-10, -46, 19],
      [lean, -58, 16],
    ]) {
      ink(pen, [lean * 0.5, y + 8, x, y + 2], 2.4, BARK)
      cushion(pen, x, y, width, 6.5, 15, chance)
    }
  },
  willow(pen, chance) {
    trunk(pen, '0 0, 3 -22, -2 -44', 6)
    for (let i = 0; i < 26; i++) {
      // From -1 for the leftmost twig to 1 for the rightmost. Outer twigs start further out and
      // bend lower before they hang.
      const side = (i / 25 - 0.5) * 2
      ink(
        pen,
        [
          side * 10,
          -46 - chance() * 8,
          side * 26,
          -48 + Math.abs(side) * 8,
          side * 32 + (chance() - 0.5) * 4,
          -16 + chance() * 14,
        ],
        1.9,
        faint(blend('#6f9a5e', '#dfe0a0', chance() * 0.5), 0.85),
        { from: 0.6 },
      )
    }
  },
  bamboo(pen, chance) {
    for (let i = 0; i < 7; i++) {
      const foot = (i - 3) * 6 + chance() * 3
      const height = 46 + chance() * 26
      const lean = (chance() - 0.5) * 14
      ink(pen, [foot, 0, foot + lean * 0.4, -height * 0.5, foot + lean, -height], 2.4, '#4d7a58', { from: 1 })
      for (let k = 0; k < 9; k++) {
        // Leaves keep to the upper part of the cane: on one 60 high they start between 21 and 60
        // above the ground.
        const t = 0.35 + chance() * 0.65
        const x = foot + lean * t
        const y = -height * t
        const side = chance() < 0.5 ? -1 : 1
        ink(
          pen,
          [x, y, x + side * 6, y + 1, x + side * (10 + chance() * 5), y + 6 + chance() * 3],
          2.6,
          faint(blend('#2f5f48', '#8fb27a', chance() * 0.7), 0.9),
        )
      }
    }
  },
  bare(pen) {
    trunk(pen, '0 0, 2 -20, -4 -40', 5)
    for (const branch of [
      '0 -18, 12 -30, 22 -34',
      '0 -24, -12 -34, -22 -34',
      '-3 -34, 4 -48, 14 -54',
      '-4 -38, -12 -50, -12 -60',
    ])
      ink(pen, branch, 2.4, BARK, { from: 1 })
  },
  round: (pen, chance) => crown(pen, chance, 90, '#3f6f58', '#7ea276'),
  maple: (pen, chance) => crown(pen, chance, 90, '#a83a22', '#e08a4a'),
  gold: (pen, chance) => crown(pen, chance, 90, '#b98a2e', '#ecd07a'),
  plum: (pen, chance) => crown(pen, chance, 64, '#c4574a', '#f2b9a8'),
}

/** Foliage in dabs of the brush, lit from the upper right. */
function crown(pen: Pen, chance: () => number, dabs: number, dark: string, light: string): void {
  trunk(pen, '0 0, 2 -14, -1 -34', 5)
  ink(pen, '0 -12, 9 -26, 15 -32', 2.6, BARK, { from: 0.4 })
  ink(pen, '1 -16, -9 -28, -15 -34', 2.6, BARK, { from: 0.4 })
  for (let i = 0; i < dabs; i++) {
    const angle = chance() * 6.3
    // The root spreads dabs evenly over the oval. Plain chance would crowd them in the middle: a
    // draw of 0.25 lands halfway out, not a quarter.
    const far = Math.sqrt(chance())
    const x = Math.cos(angle) * 24 * far
    const y = -40 + Math.sin(angle) * 17 * far
    // Grows to the right and upwards. At the middle, 0, -40, it is 0.09 before chance adds up to
    // 0.5; at 17, -52 it is already 0.5. The clamp keeps the blend between its two colours.
    const lit = Math.max(0, Math.min(1, (x - y - 34) / 70 + chance() * 0.5))
    pen.beginPath()
    // An end angle of 7 is more than a full turn, so the oval closes.
    pen.ellipse(x, y, 2.2 + chance() * 2.4, 1.6 + chance() * 1.4, chance() * 3, 0, 7)
    pen.fillStyle = faint(blend(dark, light, lit), 0.85)
    pen.fill()
  }
}

/** Needles spread like an opened fan. */
function cushion(
  pen: Pen,
  x: number,
  y: number,
  width: number,
  height: number,
  needles: number,
  chance: () => number,
): void {
  pen.beginPath()
  pen.ellipse(x, y, width, height, 0, 0, 7)
  pen.fillStyle = '#2f5a4a'
  pen.fill()
  pen.lineWidth = 1.1
  for (let i = 0; i < needles; i++) {
    // Between half a turn and a full one the sine is not positive, so needles point up or
    // sideways, never down.
    const angle = Math.PI + chance() * Math.PI
    pen.strokeStyle = faint(chance() < 0.4 ? '#6b9a7c' : '#1c3a30', 0.8)
    pen.beginPath()
    pen.moveTo(x + (chance() - 0.5) * width * 1.5, y + 2)
    pen.lineTo(x + Math.cos(angle) * width, y + Math.sin(angle) * height * 1.25)
    pen.stroke()
  }
}

/** A tree about 60 high, its foot at `x`, `y`. */
export const tree = (pen: Pen, x: number, y: number, scale: number, kind: Tree, seed = 1): void =>
  local(pen, x, y, scale, () => TREES[kind](pen, random(seed * 31 + 7)))

/** An old pine that leans in from the edge: it stands before every landscape. `flip` -1 grows to the left. */
export function bough(pen: Pen, x: number, y: number, scale: number, seed: number, flip = 1): void {
  const chance = random(seed)
  const tips: [x: number, y: number][] = []
  // Draws one limb and then its children, until `forks` reaches 0 and the end is noted as a tip.
  // The first child always grows and the other two by chance, so four forks give at least one tip
  // and at most 81. Lengths and widths shrink at each fork.
  const limb = (
    fromX: number,
    fromY: number,
    angle: number,
    length: number,
    width: number,
    forks: number,
  ) => {
    const toX = fromX + Math.cos(angle) * length
    const toY = fromY + Math.sin(angle) * length
    // The middle point is turned by 0.3 from the straight line, which gives the limb its arch.
    const bendX = fromX + Math.cos(angle - 0.3) * length * 0.5
    const bendY = fromY + Math.sin(angle - 0.3) * length * 0.5
    ink(pen, [fromX, fromY, bendX, bendY, toX, toY], width, '#2b2420', { from: 1, to: 0.7, belly: 0.1 })
    if (!forks) {
      tips.push([toX, toY])
      return
    }
    limb(toX, toY, angle + 0.25 - chance() * 0.5, length * 0.8, width * 0.7, forks - 1)
    // This side branch turns upwards by 0.6 to 0.9 while the bough heads right; the next one turns
    // down by 0.8.
    if (chance() < 0.9) limb(toX, toY, angle - 0.9 + chance() * 0.3, length * 0.62, width * 0.5, forks - 1)
    if (chance() < 0.6) limb(toX, toY, angle + 0.8, length * 0.5, width * 0.45, forks - 1)
  }
  local(
    pen,
    x,
    y,
    scale,
    () => {
      // Has to finish first: it fills `tips`, and needles painted earlier would end up under later
      // limbs.
      limb(0, 0, -0.55, 70, 15, 4)
      for (const [tipX, tipY] of tips)
        for (let i = 0; i < 3; i++) fan(pen, tipX + (chance() - 0.5) * 30, tipY - chance() * 9, chance)
    },
    flip,
  )
}

function fan(pen: Pen, x: number, y: number, chance: () => number): void {
  pen.beginPath()
  pen.ellipse(x, y - 3, 17, 7, 0, 0, 7)
  pen.fillStyle = 'rgba(38,78,62,.6)'
  pen.fill()
  pen.lineWidth = 1
  for (let i = 0; i < 34; i++) {
    // Steps of 1/33 for 34 needles, so both ends of the half circle get one.
    const angle = Math.PI + (i / 33) * Math.PI
    pen.strokeStyle = faint(chance() < 0.25 ? '#7fa88a' : '#17332a', 0.55 + chance() * 0.4)
    pen.beginPath()
    pen.moveTo(x, y)
    pen.lineTo(x + Math.cos(angle) * (15 + chance() * 7), y + Math.sin(angle) * (9 + chance() * 5))
    pen.stroke()
  }
}
