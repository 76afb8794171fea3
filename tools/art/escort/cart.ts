/*
 * Paints a cart with one of four loads, in units of its own where heights above the ground are
 * negative. One function fits the cart into a picture of any size, the other paints it at the
 * origin and is also used by the departing movie, which brings its own placement. Painting goes
 * from back to front: shadow, flag, load, bed and wheels, so each step hides the lower edges of
 * the one before.
 */
import { dot, EVEN, INK, ink, local, patch, polygon, ramp, soft } from '../brush/ink'
import { write } from '../brush/letters'
import type { Pen } from '../canvas'
import type { PictureRecipe } from '../recipes'

/** Its measures: the ground lies at 0, the load reaches up to -150. */
const [WIDE, HIGH] = [250, 210]

/**
 * The order is fixed by the recipes: a load is chosen by number from 1, so 3 means the arms.
 * Moving an entry changes what existing recipes show.
 */
const loads: ((pen: Pen) => void)[] = [
  // Herbs in sacks
  (pen) => {
    // The two lower sacks come first, so that the third lies on top of them.
    for (const [x, y, size] of [
      [-46, -88, 1],
      [34, -86, 1.06],
      [-6, -118, 0.94],
    ] as const)
      local(pen, x, y, size, () => {
        patch(
          pen,
          '-34 22, -38 -6, -16 -26, 16 -26, 38 -6, 34 22',
          ramp(pen, 0, -26, 0, 22, '#d8b67a', '#9a7440'),
          4,
        )
        ink(pen, '-14 -24, 0 -18, 14 -24', 5, '#6f4a24', EVEN)
        for (const [leaf, lean] of [
          [-10, -8],
          [0, 0],
          [10, 9],
        ] as const)
          ink(pen, [leaf, -24, leaf + lean, -46], 9, '#4f8a52')
      })
  },
  // Silk in bales
  (pen) => {
    for (const [x, y, light, dark] of [
      [-44, -84, '#d8604a', '#8f2a1a'],
      [36, -84, '#6f9fc4', '#2f5878'],
      [-4, -116, '#e6bb5c', '#a3702a'],
    ] as const) {
      polygon(
        pen,
        [x - 40, y - 18, x + 40, y - 18, x + 40, y + 18, x - 40, y + 18],
        ramp(pen, 0, y - 18, 0, y + 18, light, dark),
        4,
      )
      // A radius of 18 is half the height of the bale, so the disc rounds off its right end like a
      // roll.
      dot(pen, x + 40, y, 18, light, 4)
      dot(pen, x + 40, y, 8, dark)
      ink(pen, [x - 18, y - 17, x - 18, y + 17], 5, '#fff0c4', EVEN)
    }
  },
  // Arms in a rack
  (pen) => {
    for (const [x, lean] of [
      [-58, -16],
      [-24, -6],
      [10, 6],
      [44, 16],
    ] as const) {
      ink(pen, [x, -66, x + lean, -142], 8, '#6f4a24', EVEN)
      // The same lean moves shaft and blade, so they stay joined: the first shaft stands at -58
      // and ends at -74.
      const tip = x + lean
      patch(pen, [tip - 8, -140, tip, -172, tip + 8, -140], '#e3e6ea', 3)
      ink(pen, [tip - 7, -138, tip + 7, -138], 6, '#b3341f', EVEN)
    }
    // Painted after the shafts, so that the rack hides their feet.
    polygon(pen, '-84 -104, 76 -104, 76 -66, -84 -66', ramp(pen, 0, -104, 0, -66, '#9a6a38', '#5c3a1c'), 4)
    ink(pen, '-82 -86, 74 -86', 4, '#3a2412', EVEN)
  },
  // Jewels in a chest
  (pen) => {
    soft(pen, 0, -112, 80, '#ffe59a', 0.7)
    for (const [x, colour] of [
      [-36, '#e8564a'],
      [-12, '#fff3d8'],
      [14, '#5fb09a'],
      [38, '#f0c65a'],
    ] as const)
      dot(pen, x, -112, 14, colour, 3)
    // The chest comes after the jewels and covers them from -110 down; only their tops, up to
    // -126, look out.
    polygon(pen, '-66 -110, 66 -110, 60 -64, -60 -64', ramp(pen, 0, -110, 0, -64, '#b3532f', '#6b2412'), 4)
    ink(pen, '-64 -92, 64 -92', 8, '#ecc873', EVEN)
    dot(pen, 0, -90, 11, '#f7dfa0', 3)
  },
]

function wheel(pen: Pen, x: number): void {
  dot(pen, x, -32, 32, '#8a5a30', 5)
  dot(pen, x, -32, 23, '#d9c09a', 3)
  for (let spoke = 0; spoke < 4; spoke++) {
    // Each line runs through the hub from rim to rim, so four of them look like eight spokes. The
    // extra 0.2 keeps them from standing exactly upright or level.
    const turn = (spoke * Math.PI) / 4 + 0.2
    const [dx, dy] = [Math.cos(turn) * 23, Math.sin(turn) * 23]
    ink(pen, [x - dx, -32 - dy, x + dx, -32 + dy], 5, '#6b4222', EVEN)
  }
  dot(pen, x, -32, 7, '#ecc873', 3)
}

/** Loaded, with the house's flag on it. */
export function loaded(pen: Pen, load: number): void {
  soft(pen, 0, 0, 110, '#120806', 0.5, 1, 0.12)
  ink(pen, '84 -66, 84 -196', 7, '#5c3a1c', EVEN)
  patch(
    pen,
    '84 -194, 120 -188, 132 -172, 122 -150, 84 -146',
    ramp(pen, 84, 0, 132, 0, '#c8432a', '#8a2414'),
    4,
  )
  write(pen, '镖', 104, -170, 30, '#fff0c4', { font: 'Title' })
  // Loads run from 1 to 4; another number finds no painter and throws. The bed is painted next and
  // covers the bottom of the load.
  loads[load - 1]!(pen)
  polygon(pen, '-96 -66, 96 -66, 88 -42, -88 -42', ramp(pen, 0, -66, 0, -42, '#a9743a', '#6b4222'), 5)
  ink(pen, '-92 -54, -128 -38', 9, '#6b4222', EVEN)
  for (const x of [-50, 50]) wheel(pen, x)
}

/** As large as the picture allows; "head" leaves room for the ring around fighters. */
export function cart(
  pen: Pen,
  width: number,
  height: number,
  { part = 1, shape, state }: PictureRecipe,
): void {
  const room = shape === 'head' ? 0.72 : 0.98
  // The tighter side decides: a picture of 540 by 210 allows 2 in width but 1 in height, so the
  // scale is 0.98, or 0.72 for a head.
  const scale = room * Math.min(width / (WIDE + 20), height / HIGH)
  if (shape === 'head')
    dot(pen, width / 2, height / 2, width * 0.47, ramp(pen, 0, 0, 0, height, '#f2e6c8', '#b99a63'))
  // Set after the disc is painted, so the cart grows pale but the disc behind it does not.
  if (state === 'off') pen.globalAlpha = 0.62
  // The cart is drawn upwards from its ground, so the origin goes below the middle: with a height
  // of 210 and a scale of 0.98 the ground lies at about 204.
  local(pen, width / 2, height / 2 + (HIGH / 2 - 4) * scale, scale, () => loaded(pen, part))
  if (shape !== 'head') return
  pen.strokeStyle = INK
}
