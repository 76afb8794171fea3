/*
 * Paints money, jewels and marks of rank from the shared brushes, with a few shapes drawn directly
 * where those do not suffice. Coins share one helper, and gems take their outline from a table
 * indexed by quality. Glows go behind a thing and highlights over it, so their place in the order
 * decides which they are. Words are optional: some entries fall back to a sign or a pattern,
 * others stay blank.
 */
import { dot, EVEN, INK, ink, polygon, soft } from '../brush/ink'
import { type Points, points } from '../brush/points'
import type { Pen } from '../canvas'
import { faint } from '../palette'
import { bead, board, gleam, MATERIALS, type Made, part, type Thing } from './materials'
import { sign } from './writing'

/**
 * Proportions follow the radius so that one routine serves both sizes. At 25 the inner ring lies
 * at 19 and the square hole is 13 across; at 36 they are about 27.4 and 18.7.
 */
function coin(pen: Pen, x: number, y: number, radius: number, { main }: Pick<Made, 'main'>): void {
  bead(pen, x, y, radius, main)
  pen.beginPath()
  pen.arc(x, y, radius * 0.76, 0, 7)
  pen.strokeStyle = faint(main[2], 0.8)
  pen.lineWidth = 2
  pen.stroke()
  const half = radius * 0.26
  polygon(
    pen,
    [x - half, y - half, x + half, y - half, x + half, y + half, x - half, y + half],
    '#3a2212',
    1.6,
    main[0],
  )
}

/** A cut stone: the more valuable, the more faces. */
const CUTS: Points[] = [
  '-16 -10, 6 -22, 24 -6, 18 18, -8 24, -24 8',
  '0 -32, 22 0, 0 32, -22 0',
  '-18 -26, 18 -26, 32 -6, 0 36, -32 -6',
  '0 -34, 28 -16, 28 16, 0 34, -28 16, -28 -16',
  '-14 -34, 14 -34, 34 -14, 34 14, 14 34, -14 34, -34 14, -34 -14',
]

/** Money, stones, signs of rank. */
export const treasures: Record<string, Thing> = {
  coins: {
    of: ['gold', 'red'],
    paint(pen, made) {
      coin(pen, -10, 12, 25, made)
      coin(pen, 10, -4, 25, made)
    },
  },
  coin: {
    of: ['gold', 'red'],
    paint(pen, made) {
      coin(pen, 0, 0, 36, made)
      // Without words the coin keeps a plain face.
      if (!made.words) return
      // Spreading splits by code point, so a character stored as two units stays whole.
      const signs = [...made.words]
      // Signs are placed top, bottom, right, left. Two signs fill only top and bottom, and those
      // after the fourth are ignored. At 21 from the middle they fit between the hole and the
      // inner ring.
      for (const [i, [x, y]] of points('0 -21, 0 21, 21 0, -21 0').entries())
        if (signs[i]) sign(pen, signs[i], x, y, 15, made.main[2])
    },
  },
  ingot: {
    of: ['gold', 'red'],
    paint(pen, { main }) {
      part(pen, '-42 -12, -28 -20, -14 -8, 0 -22, 14 -8, 28 -20, 42 -12, 30 18, 0 26, -30 18', main)
      // The light tone is used twice and the dark one left out, so the raised top stays bright for
      // half its wash and stands out from the body.
      part(pen, '-24 -6, 0 -24, 24 -6, 0 2', [main[0], main[0], main[1]], 2)
      gleam(pen, '12 -14, 18 -8', 3)
      gleam(pen, '32 -8, 26 8', 3)
    },
  },
  gem: {
    of: ['red', 'gold'],
    paint(pen, { main, quality }) {
      // Steps of 2.2 spread the quality over five outlines: 4 gives index 1, 7 gives 3 and 10
      // gives 4. The upper limit keeps a value of 11 or more inside the table; a negative one
      // would fall outside it.
      const cut = CUTS[Math.min(4, Math.floor(quality / 2.2))]
      if (quality > 6) soft(pen, 0, 0, 50, main[0], 0.75)
      const rim = points(cut)
      // The heart is the rim drawn in to 0.52 of its distance from the middle. Since corners match
      // one to one, the facet lines below can run from each rim corner straight to its
      // counterpart.
      const heart = rim.flatMap(([x, y]) => [x * 0.52, y * 0.52])
      // Below 2 the stone is left uncut, with a soft contour and no facets. A quality of 2 has the
      // same outline but straight edges and facets.
      if (quality < 2) part(pen, cut, main)
      else {
        board(pen, cut, main)
        for (const [x, y] of rim) ink(pen, [x, y, x * 0.52, y * 0.52], 1.8, faint(main[0], 0.8), EVEN)
        polygon(pen, heart, faint(main[0], 0.45), 1.4, faint(main[0], 0.9))
      }
      soft(pen, 12, -15, 14, '#ffffff', 0.95)
      // Sparkles begin above 7, one step later than the glow above 6, so a quality of 7 glows
      // without sparkling.
      if (quality > 7)
        for (const [x, y] of points('-32 -30, 36 20')) {
          ink(pen, [x - 9, y, x + 9, y], 3, '#ffffff')
          ink(pen, [x, y - 9, x, y + 9], 3, '#ffffff')
        }
    },
  },
  crystal: {
    of: ['violet', 'ice'],
    paint(pen, { main }) {
      soft(pen, 0, 0, 46, main[0], 0.6)
      board(pen, '-34 34, -40 2, -28 -14, -16 4, -14 36', main, 2.2)
      board(pen, '16 36, 18 -2, 30 -16, 40 4, 34 34', main, 2.2)
      // The tall shard follows the two side ones and covers their inner edges.
      board(pen, '-17 40, -19 -18, 0 -46, 19 -18, 17 40', main)
      // The ridge starts and ends on the outline's own corners at -19, -18 and 19, -18, and must
      // move with them.
      ink(pen, '-19 -18, 0 -8, 19 -18', 2, faint(main[0], 0.9), EVEN)
      ink(pen, '0 -8, 0 38', 2, faint(main[0], 0.9), EVEN)
      gleam(pen, '9 -22, 10 20', 3)
    },
  },
  ore: {
    of: ['stone', 'gold'],
    paint(pen, { main, trim }) {
      part(pen, '-36 20, -34 -8, -14 -28, 12 -26, 34 -8, 36 18, 16 32, -18 32', main)
      ink(pen, '-34 -8, -8 -2, 12 -26', 2.4, 'rgba(30,24,20,.5)', EVEN)
      ink(pen, '-8 -2, 2 32', 2.4, 'rgba(30,24,20,.5)', EVEN)
      // Each fleck is a diamond 12 wide and 14 high around its point, laid over the cracks.
      for (const [x, y] of points('-18 8, 14 0, 22 16, -4 -14'))
        board(pen, [x, y - 7, x + 6, y, x, y + 7, x - 6, y], trim, 1.6)
      gleam(pen, '14 -20, 28 -6', 3)
    },
  },
  pearl: {
    of: ['pearl', 'azure'],
    paint(pen, { main, trim }) {
      soft(pen, 0, -8, 46, '#ffffff', 0.7)
      part(pen, '-46 6, -24 12, 0 14, 24 12, 46 6, 34 32, 0 44, -34 32', trim)
      // Grooves draw together towards the base by the factor 0.6, so the outer pair runs from 24
      // in to 14.4.
      for (const x of [-24, -8, 8, 24]) ink(pen, [x, 14, x * 0.6, 38], 2.2, 'rgba(20,30,50,.45)', EVEN)
      bead(pen, 0, -6, 24, main)
      soft(pen, 8, -15, 9, '#ffffff', 1)
    },
  },
  ring: {
    of: ['jade', 'red'],
    paint(pen, { main, trim }) {
      ink(pen, '0 -48, -6 -38, 0 -28', 4, trim[1], EVEN)
      // Four strokes on one circle, each narrower than the last, build a rounded band. The widest
      // covers radii 8.5 to 33.5. Nothing is filled, so the middle stays open to whatever lies
      // behind.
      for (const [colour, width] of [
        [INK, 25],
        [main[2], 19],
        [main[1], 14],
        [main[0], 4],
      ] as const) {
        pen.beginPath()
        pen.arc(0, -4, 21, 0, 7)
        pen.strokeStyle = colour
        pen.lineWidth = width
        pen.stroke()
      }
      // The middle thread has x 0, which counts as false and picks the lighter tone.
      for (const x of [-4, 0, 4])
        ink(pen, [x * 0.6, 28, x, 40, x * 1.6, 52], 4.4, x ? trim[1] : trim[0], { from: 0.9 })
    },
  },
  pendant: {
    of: ['jade', 'red'],
    paint(pen, { main, trim, words }) {
      ink(pen, '0 -50, -5 -42, 0 -34', 4, trim[1], EVEN)
      part(pen, '-26 -20, -14 -34, 0 -28, 14 -34, 26 -20, 22 10, 0 28, -22 10', main)
      // There is no default sign here: without words, a curling line fills the space.
      if (words) sign(pen, words, 0, -6, 28, main[2])
      else ink(pen, '-12 -10, 0 -18, 10 -8, 0 2, -8 -4', 4, faint(main[2], 0.8), { from: 0.5 })
      for (const x of [-4, 0, 4])
        ink(pen, [0, 28, x, 40, x * 1.8, 52], 4, x ? trim[1] : trim[0], { from: 0.9 })
      gleam(pen, '17 -24, 20 -6')
    },
  },
  throne: {
    of: ['gold', 'red'],
    paint(pen, { main, trim }) {
      part(pen, '-30 14, -32 -26, -22 -38, -10 -36, 0 -48, 10 -36, 22 -38, 32 -26, 30 14', main)
      board(pen, '-19 8, -19 -22, 0 -30, 19 -22, 19 8', trim, 2)
      bead(pen, 0, -36, 4.5, trim)
      // One description serves both arms and legs: multiplying x by -1 or 1 mirrors it. They come
      // before the seat, which covers where they meet it.
      for (const x of [-1, 1]) {
        board(pen, [x * 30, -10, x * 46, -4, x * 46, 14, x * 38, 14, x * 38, 2, x * 30, -2], main, 2)
        board(pen, [x * 42, 24, x * 44, 46, x * 32, 46, x * 28, 30, x * 26, 24], main)
      }
      board(pen, '-46 14, 46 14, 43 27, -43 27', main)
      // The cushion follows the seat board so that it lies on top of it.
      part(pen, '-30 6, 0 3, 30 6, 34 14, 0 17, -34 14', trim, 2)
      gleam(pen, '24 -32, 27 -22')
    },
  },
  token: {
    of: ['gold', 'red'],
    paint(pen, { main, trim, words }) {
      ink(pen, '0 -44, -6 -36, 0 -28', 4, '#b23a24', EVEN)
      part(pen, '-18 -28, 0 -34, 18 -28, 24 -12, 22 26, 0 34, -22 26, -24 -12', main)
      part(pen, '-13 -18, 0 -22, 13 -18, 16 -8, 15 18, 0 24, -15 18, -16 -8', trim, 2)
      sign(pen, words || '令', 0, 2, 27, '#ffe6a8')
      ink(pen, '-4 34, -8 46, -4 56', 4, '#b23a24', { from: 0.9 })
      ink(pen, '4 34, 6 46, 2 58', 4, '#d9553a', { from: 0.9 })
      gleam(pen, '14 -26, 20 -12')
    },
  },
  dice: {
    of: ['white', 'red'],
    paint(pen, { main, trim }) {
      // The second die is drawn over the first where the two overlap.
      for (const [x, y] of [
        [-17, 12],
        [20, -10],
      ] as const) {
        // The three faces share the corner x, y, and neighbouring faces repeat the same edge
        // points. Changing one number alone would open a gap between them.
        board(pen, `${x - 22} ${y - 12}, ${x} ${y - 24}, ${x + 22} ${y - 12}, ${x} ${y}`, main)
        board(pen, `${x - 22} ${y - 12}, ${x} ${y}, ${x} ${y + 26}, ${x - 22} ${y + 14}`, main)
        board(pen, `${x} ${y}, ${x + 22} ${y - 12}, ${x + 22} ${y + 14}, ${x} ${y + 26}`, main)
        bead(pen, x, y - 12, 5, trim)
        // The left face is centred on x - 11, y + 7, midway between its corners. Its pips run down
        // to the right, while the three on the other face climb to the right.
        for (const at of [-1, 1]) bead(pen, x - 11 + at * 5, y + 7 + at * 7, 2.8, MATERIALS.black)
        for (const at of [-1, 0, 1]) bead(pen, x + 11 + at * 5, y + 7 - at * 6, 2.6, MATERIALS.black)
      }
    },
  },
  taiji: {
    of: ['white', 'black'],
    paint(pen, { main, trim }) {
      soft(pen, 0, 0, 50, '#ffffff', 0.7)
      bead(pen, 0, 0, 34, main)
      pen.beginPath()
      // The path takes the right half of the disc, cuts a small half circle out of it below by
      // running anticlockwise, then adds one on the left above. It ends where it began, at 0, -32.
      // The directions matter: without the reversed arc, the lower bulge would not be cut out.
      pen.arc(0, 0, 32, -Math.PI / 2, Math.PI / 2)
      pen.arc(0, 16, 16, Math.PI / 2, -Math.PI / 2, true)
      pen.arc(0, -16, 16, Math.PI / 2, -Math.PI / 2)
      pen.fillStyle = trim[1]
      pen.fill()
      dot(pen, 0, -16, 5, trim[1])
      dot(pen, 0, 16, 5, main[0])
    },
  },
}
