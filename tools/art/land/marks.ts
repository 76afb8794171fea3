/*
 * Paints single landmarks, figures and fires. Nearly all of them draw in small units of their own
 * around 0, 0, and `local` brings these to `x`, `y` and `scale`; the waterfall alone works in the
 * caller's units and starts from its top. Within a mark, order is depth: what is painted later
 * covers the feet and joints of what came before. The crane keeps its limbs as separate functions,
 * which `crane` runs through in turn.
 */
import { dot, EVEN, INK, ink, local, patch, polygon, ramp, soft } from '../brush/ink'
import { write } from '../brush/letters'
import { type Point, points, through } from '../brush/points'
import type { Pen } from '../canvas'
import { random } from '../random'
import { house, shadow } from './houses'

/** What stands in a landscape besides houses and trees, each about as large as a house, its foot at `x`, `y`. */

export function bridge(pen: Pen, x: number, y: number, scale: number): void {
  local(pen, x, y, scale, () => {
    // The outline goes left to right over the deck and comes back right to left under the arch.
    // Were both runs in the same direction, it would cross itself.
    polygon(
      pen,
      [
        ...through('-60 4, -30 -14, 0 -21, 30 -14, 60 4'),
        ...through('60 12, 34 2, 14 6, 0 -8, -14 6, -34 2, -60 12'),
      ],
      ramp(pen, 0, -20, 0, 12, '#e9dfc6', '#9b907c'),
      1.4,
    )
    // The rail follows the deck 8 units higher: -14 becomes -22, -21 becomes -29.
    ink(pen, '-60 -4, -30 -22, 0 -29, 30 -22, 60 -4', 2, INK, EVEN)
    pen.fillStyle = INK
    // The square bends the row of posts along the rail: in the middle they start at -29, at both
    // ends at -29 + 25 = -4, just where the rail ends. Another curve for the rail needs other
    // numbers here.
    for (let side = -1; side <= 1; side += 0.2) pen.fillRect(side * 58, -29 + side * side * 25, 1.6, 9)
  })
}

export function boat(pen: Pen, x: number, y: number, scale: number): void {
  // The hull comes before the boatman, who stands against it, and his pole comes last, reaching
  // down to 14, below the keel at 9.
  local(pen, x, y, scale, () => {
    soft(pen, 0, 8, 1, '#20383a', 0.35, 40, 6)
    patch(pen, '-36 -4, -20 2, 14 3, 38 -8, 28 8, -22 9', ramp(pen, 0, -6, 0, 9, '#8a6242', '#4a2f20'), 1.4)
    polygon(pen, through('-16 0, -8 -14, 8 -14, 16 0'), '#c9a264', 1.2)
    patch(pen, '20 -4, 21 -18, 26 -21, 30 -17, 31 -5', '#4b6a78')
    dot(pen, 26, -24, 3.4, '#e5c39a')
    patch(pen, '16 -24, 26 -32, 36 -24, 26 -25', '#c99b52', 1)
    ink(pen, '34 -26, 42 -4, 48 14', 1.8, INK, EVEN)
  })
}

/** The treasure ship: three ribbed sails, a painted hull, gold that glints. */
export function ship(pen: Pen, x: number, y: number, scale: number): void {
  // Sails come before the hull because their masts run down to between 0 and 4, where the painted
  // side hides the feet. The largest sail is the last of the three and overlaps its neighbours.
  local(pen, x, y, scale, () => {
    soft(pen, 0, 26, 1, '#1c3436', 0.5, 120, 15)
    sail(pen, 56, -14, 50, 66, 4)
    sail(pen, -62, -10, 44, 56, -5)
    sail(pen, -4, -12, 74, 98, 0)
    // These are the mastheads that `sail` arrives at, so a sail that moves must take its pennant
    // along. For the middle one: x -4 + 0, y -12 - 98 - 12 = -122.
    for (const [px, py] of points('-4 -122, 60 -94, -67 -78'))
      ink(pen, [px, py, px + 14, py - 5, px + 30, py + 3], 8, '#a8321f', { from: 0.8 })
    polygon(
      pen,
      [
        ...through('-112 -30, -96 -12, -40 -6, 40 -8, 92 -24, 118 -46'),
        ...through('112 -14, 92 16, 60 26, -60 26, -94 14, -110 -10'),
      ],
      ramp(pen, 0, -30, 0, 26, '#b5482e', '#7a2a1a', '#3c1810'),
      2,
    )
    ink(pen, '-108 -14, -60 2, 40 2, 112 -24', 4.6, '#ecc873', { from: 0.8, to: 0.8 })
    ink(pen, '-102 4, -50 14, 46 14, 100 0', 2, 'rgba(236,200,115,.7)', { from: 0.8, to: 0.8 })
    // The half wave lets the row sag with the hull: y is 9 at the ends and about 11 in the middle.
    for (let i = 0; i < 8; i++) dot(pen, -70 + i * 20, 9 + Math.sin((i / 7) * 3.1) * 2, 3, '#f3d78c')
    house(pen, 72, -26, 0.52, { width: 56, lit: true, tile: '#8a3a26' })
    patch(pen, '-112 -30, -122 -44, -112 -52, -100 -40', '#e0b050', 1.6)
    patch(pen, '-54 -12, -46 -18, -34 -20, -22 -18, -14 -12, -34 -10', '#f5cf6a')
    for (const [gx, gy] of points('-40 -17, -30 -19, -24 -15, -46 -13'))
      dot(pen, gx, gy, 3, '#fff0b8', 0.9, '#a8741f')
  })
}

/**
 * `x`, `y` is the point on the mast level with the sail's lower edge; `lean` shifts the top
 * sideways.
 */
function sail(pen: Pen, x: number, y: number, width: number, height: number, lean: number): void {
  ink(pen, [x, y + 14, x + lean, y - height - 12], 4.6, '#4a3020', { from: 1, to: 0.6 })
  // `u` runs across the sail, `v` from its lower edge up. About a third of the width lies left of
  // the mast. The sine swells the sail by up to 9, most at the outer edge and not at all where `u`
  // is 0. The middle sail's lower left corner is -4 - 0.34 * 74, about -29, at y -12.
  const at = (u: number, v: number): Point => [
    x + lean * v + (u - 0.34) * width + Math.sin(v * 3.1) * 9 * u,
    y - height * v - u * 9,
  ]
  polygon(
    pen,
    [
      ...through([at(0, 0), at(0, 0.5), at(0, 1)]),
      ...through([at(0.5, 1.04), at(1, 1)]),
      ...through([at(1, 0.5), at(1, 0), at(0.5, -0.02)]),
    ],
    ramp(pen, x - width * 0.3, 0, x + width * 0.7, 0, '#f3dcae', '#e2a562', '#b0542f'),
    1.8,
  )
  // Six ribs at sevenths of the height, none on the upper or lower edge; they stick out by 0.03 of
  // the width on both sides.
  for (let rib = 1; rib < 7; rib++)
    ink(pen, [at(-0.03, rib / 7), at(0.5, rib / 7 + 0.01), at(1.03, rib / 7)], 2, '#6a3a22', EVEN)
}

/** Somebody on the road. */
export function wanderer(pen: Pen, x: number, y: number, scale: number, flip = 1): void {
  local(
    pen,
    x,
    y,
    scale,
    () => {
      // Legs start at -10, above the hem, so the robe painted after them hides their upper ends;
      // the hat likewise covers the top of the head.
      shadow(pen, 0, 1, 12, 0.4)
      ink(pen, '-3 -10, -6 -3, -8 0', 4, INK, { from: 1, to: 0.8 })
      ink(pen, '2 -10, 4 -4, 7 0', 4, INK, { from: 1, to: 0.8 })
      patch(pen, '-6 -9, -7 -20, -3 -28, 4 -28, 7 -20, 8 -8', '#5a6f86', 1.3)
      ink(pen, '-6 -17, 1 -15, 7 -17', 2.4, '#a8321f', EVEN)
      dot(pen, 1, -31, 4, '#e9c49c')
      patch(pen, '-11 -31, 1 -41, 13 -31, 1 -33', '#d0a257', 1.3)
      ink(pen, '10 -30, 11 -12, 12 1', 1.8, '#6a4630', EVEN)
    },
    flip,
  )
}

export function tent(pen: Pen, x: number, y: number, scale: number): void {
  local(pen, x, y, scale, () => {
    shadow(pen, 0, 2, 34, 0.35)
    polygon(
      pen,
      through('-28 0, -28 -14, -16 -26, 0 -34, 16 -26, 28 -14, 28 0'),
      ramp(pen, -28, 0, 28, 0, '#fbf3de', '#c9b48c'),
      1.6,
    )
    ink(pen, '-28 -14, 0 -9, 28 -14', 3.4, '#a8321f', { from: 0.9, to: 0.9 })
    polygon(pen, '-5 0, -5 -13, 5 -13, 5 0', '#5a2c1e', 1)
    // The pole starts at the tip of the roof, -34, and the pennant at the pole's end, -46; the
    // three move together.
    ink(pen, '0 -34, 0 -46', 2, INK, { from: 1 })
    ink(pen, '0 -46, 10 -48, 18 -43', 5, '#a8321f', { from: 0.9 })
  })
}

export function stele(pen: Pen, x: number, y: number, scale: number): void {
  local(pen, x, y, scale, () => {
    shadow(pen, 0, 2, 20, 0.35)
    polygon(
      pen,
      '-14 0, -12 -6, -9 -6, -9 -38, 0 -44, 9 -38, 9 -6, 12 -6, 14 0',
      ramp(pen, -12, 0, 12, 0, '#d5cdb9', '#8d8676'),
      1.5,
    )
    // Spreading the string gives one sign per entry. They stand below each other at -32, -24.8,
    // -17.6 and -10.4, which fills the slab between its shoulders at -38 and its foot at -6.
    for (const [i, sign] of [...'天下武林'].entries())
      write(pen, sign, 0, -32 + i * 7.2, 7.4, 'rgba(106,36,24,.85)', { font: 'Brush' })
  })
}

export function cave(pen: Pen, x: number, y: number, scale: number): void {
  local(pen, x, y, scale, () => {
    patch(
      pen,
      '-30 0, -34 -22, -18 -44, 6 -48, 28 -32, 32 0',
      ramp(pen, -30, -40, 30, 0, '#8f9a8a', '#4a524c'),
      2,
    )
    patch(pen, '-15 1, -16 -16, -2 -28, 14 -18, 16 1', '#17120f', 1.2)
    // The glow has to follow the dark mouth, or the mouth would cover it.
    soft(pen, 0, -8, 16, '#f2a24a', 0.55)
    ink(pen, '-26 -24, -18 -36, -4 -42', 2, 'rgba(244,239,216,.5)')
  })
}

export function waterfall(
  pen: Pen,
  x: number,
  top: number,
  width: number,
  height: number,
  seed: number,
): void {
  const chance = random(seed)
  // The number of strokes grows with the width: 64 for a width of 40. Each starts somewhere in the
  // upper third, so the top looks torn, and may drift outwards by a quarter of the width by its
  // end.
  for (let i = 0; i < width * 1.6; i++) {
    const from = x + (chance() - 0.5) * width
    ink(
      pen,
      [
        from,
        top + chance() * height * 0.3,
        from + (chance() - 0.5) * 3,
        top + height * 0.6,
        from + (chance() - 0.5) * width * 0.5,
        top + height * (0.8 + chance() * 0.2),
      ],
      1 + chance() * 2.4,
      chance() < 0.75 ? 'rgba(253,251,240,.55)' : 'rgba(143,176,180,.55)',
      { from: 0.8 },
    )
  }
  // Strokes stop between 0.8 and 1 of the height; the spray, painted last, veils these uneven
  // ends.
  soft(pen, x, top + height, 1, '#fdfbf0', 0.95, width * 1.8, height * 0.14)
}

/** A crane in flight is a body and two wings, which beat around its shoulders at 0, 0. */
export const CRANE = {
  far(pen: Pen): void {
    ink(pen, '4 2, -4 -18, -26 -34, -44 -38', 11, '#fdfaf0', { from: 0.9 })
    ink(pen, '-26 -33, -40 -38, -52 -36', 6, '#2a2422')
  },
  body(pen: Pen): void {
    ink(pen, '-34 10, -12 4, 10 2, 34 -8, 46 -10', 5, '#fdfaf0', { from: 0.3, to: 0.4 })
    ink(pen, '-30 9, -46 12, -58 16', 2.4, '#2a2422')
    dot(pen, 46, -11, 2.6, '#c2351f')
    ink(pen, '47 -10, 54 -8, 58 -7', 2, '#2a2422', { from: 1 })
  },
  near(pen: Pen): void {
    ink(pen, '8 2, 18 -16, 34 -30, 40 -44', 9, '#f1ecdc', { from: 0.9 })
    ink(pen, '32 -28, 40 -42, 42 -54', 5, '#2a2422')
  },
}

export const crane = (pen: Pen, x: number, y: number, scale: number, flip = 1): void =>
  local(
    pen,
    x,
    y,
    scale,
    () => {
      // Limbs are painted in the order in which `CRANE` lists them: far wing, body, near wing.
      // Reordering the object would put the wings on the wrong sides of the body.
      for (const limb of Object.values(CRANE)) limb(pen)
    },
    flip,
  )

/** A torch, or a fire where it is larger. Its core stays yellow enough to burn at night: see `washed`. */
export function fire(pen: Pen, x: number, y: number, scale: number): void {
  local(pen, x, y, scale, () => {
    // From the outside in: glow, crossed logs, flame, core. The flame starts at -24, below the
    // upper ends of the logs at -30, so it seems to rise from between them.
    soft(pen, 0, -44, 90, '#ff9a4a', 0.6)
    ink(pen, '-8 0, 4 -30', 7, '#4a2f20', EVEN)
    ink(pen, '8 0, -4 -30', 7, '#4a2f20', EVEN)
    ink(pen, '-4 -24, 9 -46, -2 -74', 26, '#ff9a3c', { from: 0.7 })
    ink(pen, '0 -26, 4 -40, 0 -56', 12, '#ffec8e', { from: 0.7 })
  })
}
