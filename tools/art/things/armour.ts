/*
 * Draws the icons of worn things, each by a `paint` that lays shapes around the origin, within
 * about sixty units of it. `of` names two materials and `paint` receives two, `main` for the body
 * and `trim` for the fittings, each a list of tones picked by index. Later shapes cover earlier
 * ones, so the order in a `paint` is the layering: body, fittings, stones, and usually a gleam at
 * the end. Outlines are pairs of x and y, written as text or as flat lists where they are
 * computed.
 */
import { dot, INK, ink, local, pulls, ramp, soft } from '../brush/ink'
import type { Pen } from '../canvas'
import { faint } from '../palette'
import { bead, board, gleam, MATERIALS, type Material, part, shade, type Thing, turned } from './materials'

/**
 * Fixed accents: these keep their colour whatever materials an icon is painted in.
 */
const { red, jade, gold, steel } = MATERIALS
const EDGE = '#d9b35e'

/** What is worn. */
export const armour: Record<string, Thing> = {
  helmet: {
    of: ['steel', 'gold'],
    paint(pen, { main, trim }) {
      part(pen, '-30 14, -31 -8, -20 -28, 0 -36, 20 -28, 31 -8, 30 14, 18 18, 0 12, -18 18', main)
      // Covers the lower edge of the bowl, so it has to follow it.
      part(pen, '-36 10, -20 14, 0 9, 20 14, 36 10, 34 20, 18 24, 0 18, -18 24, -34 20', trim, 2.2)
      part(pen, '-30 20, -18 24, -16 40, -28 44, -35 34', red, 2.2)
      part(pen, '30 20, 18 24, 16 40, 28 44, 35 34', red, 2.2)
      ink(pen, '0 -36, 0 8', 6, trim[1], { from: 0.9, to: 0.7 })
      pulls(pen, '2: -17 -28, -22 0, -20 12\n2: 17 -28, 22 0, 20 12', faint(INK, 0.5))
      bead(pen, 0, 4, 6.5, red)
      // Both strokes of the plume start at the tip of the bowl, where the ridge starts too; if the
      // outline's top point moves, all of them must.
      ink(pen, '0 -36, 4 -48, 18 -50, 26 -40', 9, '#b23a24', { from: 0.6 })
      ink(pen, '0 -36, -2 -50, 10 -58', 6, '#d9553a', { from: 0.6 })
      gleam(pen, '10 -29, 20 -18, 23 -4')
    },
  },
  cuirass: {
    of: ['steel', 'gold'],
    paint(pen, { main, trim }) {
      part(
        pen,
        '-14 -38, -34 -34, -46 -14, -34 -4, -28 -8, -27 36, 0 43, 27 36, 28 -8, 34 -4, 46 -14, 34 -34, 14 -38, 0 -28',
        main,
      )
      // Three rows of five plates. A plate ends 8 below its `y` and the next row begins 6 below
      // it, so each lower row covers the tips of the one above by 2.
      for (const y of [2, 14, 26])
        for (let x = -20; x <= 20; x += 10)
          part(pen, [x - 5, y - 6, x + 5, y - 6, x + 5, y + 3, x, y + 8, x - 5, y + 3], main, 1.4)
      // Even places in the list are x and odd ones y; only x takes the sign, which mirrors the
      // shoulder piece without turning it over.
      for (const side of [-1, 1])
        part(
          pen,
          [14, -38, 36, -34, 48, -14, 34, -8, 26, -20].map((at, i) => (i % 2 ? at : at * side)),
          trim,
          2.2,
        )
      part(pen, '-13 -24, 0 -28, 13 -24, 12 -8, 0 -2, -12 -8', trim, 2)
      bead(pen, 0, -15, 5, red)
      gleam(pen, '30 -30, 40 -20, 42 -13', 2.2)
    },
  },
  robe: {
    of: ['azure', 'red'],
    paint(pen, { main, trim }) {
      part(
        pen,
        '-14 -38, -30 -32, -46 -8, -38 6, -28 -2, -26 38, 0 42, 26 38, 28 -2, 38 6, 46 -8, 30 -32, 14 -38, 0 -30',
        main,
      )
      // The second lapel crosses over the first, and the sash comes after both to cover the place
      // where they end.
      ink(pen, '-13 -38, -6 -14, 12 10', 7, '#efe3c8', { from: 1, to: 0.8 })
      ink(pen, '13 -38, 6 -16, -14 10', 7, '#f8efda', { from: 1, to: 0.8 })
      part(pen, '-27 8, 0 12, 27 8, 27 18, 0 22, -27 18', trim, 2)
      bead(pen, 0, 15, 5, jade)
      shade(pen, '-14 22, -17 36')
      shade(pen, '12 22, 16 37')
      shade(pen, '4 24, 5 38', 2.4)
      gleam(pen, '24 -28, 36 -16, 40 -6')
    },
  },
  dress: {
    of: ['rose', 'jade'],
    paint(pen, { main, trim }) {
      part(
        pen,
        '-10 -40, -24 -34, -44 6, -36 16, -18 -8, -20 4, -36 40, 0 46, 36 40, 20 4, 18 -8, 36 16, 44 6, 24 -34, 10 -40, 0 -32',
        main,
      )
      ink(pen, '-10 -40, -4 -22, 8 -4', 6, '#f8efda', { from: 1, to: 0.8 })
      ink(pen, '10 -40, 4 -22, -8 -4', 6, '#efe3c8', { from: 1, to: 0.8 })
      part(pen, '-19 -4, 0 0, 19 -4, 20 6, 0 10, -20 6', trim, 2)
      // The loose ends begin at 8, inside the sash, and are drawn after it so that they seem to
      // hang from its front.
      ink(pen, '-4 8, -12 24, -6 40', 6, trim[1], { from: 0.9 })
      ink(pen, '4 8, 8 22, 3 36', 6, trim[1], { from: 0.9 })
      shade(pen, '-14 14, -24 38')
      shade(pen, '14 14, 22 38')
      gleam(pen, '20 -28, 32 -8, 36 4')
    },
  },
  trousers: {
    of: ['indigo', 'gold'],
    paint(pen, { main, trim }) {
      // Both legs are one outline: the points at 2 and -2 form the narrow slit between them, which
      // opens to 14 at the ankles.
      part(pen, '-24 -36, 0 -33, 24 -36, 28 0, 27 40, 7 42, 2 0, -2 0, -7 42, -27 40, -28 0', main)
      part(pen, '-25 -38, 0 -34, 25 -38, 26 -27, 0 -23, -26 -27', trim, 2)
      ink(pen, '-27 30, -17 33, -7 31', 6, trim[1], { from: 1, to: 1 })
      ink(pen, '7 31, 17 33, 27 30', 6, trim[1], { from: 1, to: 1 })
      shade(pen, '-14 -20, -18 4, -18 28')
      shade(pen, '12 -20, 13 4, 14 28')
      gleam(pen, '21 -22, 24 0, 23 20', 2.4, 0.5)
    },
  },
  /** A skirt of plates, as fighters wear it over trousers. */
  tassets: {
    of: ['steel', 'gold'],
    paint(pen, { main, trim }) {
      // Rows go from the lowest up, so that each plate lies over the one below. They are 15 apart
      // but up to 23 high.
      for (const side of [-1, 1])
        for (let row = 3; row >= 0; row--) {
          const y = -18 + row * 15
          // Mirrors the plate and moves it outwards by 2 a row, so the skirt flares: the outer
          // corner is at 32 in the top row and at 38 in the lowest.
          const x = (at: number) => side * (at + row * 2)
          part(pen, [x(2), y - 6, x(27), y - 8, x(32), y + 10, x(16), y + 15, x(2), y + 12], main, 2.2)
          ink(pen, [x(3), y + 10, x(16), y + 12, x(30), y + 7], 2.4, trim[1], { from: 0.8, to: 0.8 })
        }
      // The belt and the red panel come last and hide the upper and inner edges of the plates.
      part(pen, '-30 -36, 0 -31, 30 -36, 31 -22, 0 -16, -31 -22', trim, 2.2)
      part(pen, '-9 -24, 9 -24, 10 30, 0 40, -10 30', red, 2)
      bead(pen, 0, -25, 6, jade)
      gleam(pen, '24 -10, 29 6')
    },
  },
  bracer: {
    of: ['leather', 'steel'],
    paint: (pen, { main, trim }) =>
      turned(pen, 0.42, () => {
        part(pen, '-20 -36, 0 -40, 20 -36, 17 0, 13 36, 0 39, -13 36, -17 0', main)
        for (const y of [-28, -6, 16]) {
          // The bands narrow with the forearm, half widths 21, 19 and 17, and stand out by roughly
          // 2 on either side.
          const half = 21 - (y + 28) * 0.09
          part(
            pen,
            [-half, y - 5, 0, y - 1, half, y - 5, half - 1, y + 5, 0, y + 9, 1 - half, y + 5],
            trim,
            2,
          )
          bead(pen, 0, y + 4, 3.6, gold)
        }
        gleam(pen, '15 -34, 13 0, 10 32', 2.4, 0.5)
      }),
  },
  belt: {
    of: ['leather', 'gold'],
    paint(pen, { main, trim }) {
      part(pen, '-46 -6, -20 6, 20 6, 46 -6, 46 10, 20 22, -20 22, -46 10', main)
      // The two seams follow the strap's edges, 4 inside the upper and 3 inside the lower; the
      // buckle then covers their middle.
      ink(pen, '-45 -2, -20 10, 20 10, 45 -2', 2.4, EDGE, { from: 1, to: 1 })
      ink(pen, '-45 7, -20 19, 20 19, 45 7', 2.4, EDGE, { from: 1, to: 1 })
      part(pen, '-16 -8, 0 -13, 16 -8, 20 13, 14 32, 0 36, -14 32, -20 13', trim)
      part(pen, '-9 2, 0 -2, 9 2, 11 13, 8 23, 0 26, -8 23, -11 13', jade, 2)
      for (const x of [-36, 36]) bead(pen, x, 5, 5, red)
      gleam(pen, '2 3, 7 8, 7 16', 2.4)
    },
  },
  boots: {
    of: ['black', 'gold'],
    paint(pen, { main, trim }) {
      for (const [x, y] of [
        [-12, -5],
        [13, 5],
      ]) {
        // Each boot is placed from the origin. Without the restore the second shift would add to
        // the first and end at 1, 0 instead of 13, 5.
        pen.save()
        pen.translate(x, y)
        part(pen, '-9 -34, 10 -34, 11 0, 12 22, 2 30, -18 31, -27 26, -24 18, -10 12, -9 -6', main)
        board(pen, '-11 -37, 12 -37, 12 -27, -11 -27', trim, 2)
        ink(pen, '-27 29, -8 34, 12 27', 5, '#efe3c8', { from: 0.9, to: 0.9 })
        ink(pen, '-14 16, -4 14, 4 18', 3, '#b23a24', { from: 0.8, to: 0.8 })
        gleam(pen, '8 -22, 8 0, 8 14', 2.2, 0.4)
        pen.restore()
      }
    },
  },
  mask: {
    of: ['red', 'gold'],
    paint(pen, { main, trim }) {
      part(pen, '-28 -34, 0 -40, 28 -34, 32 -6, 22 28, 0 42, -22 28, -32 -6', main)
      part(pen, '-30 -30, -38 -48, -18 -38', trim, 2.2)
      part(pen, '30 -30, 38 -48, 18 -38', trim, 2.2)
      // The factor goes on x alone, so both eyes and brows sit at the same height.
      for (const side of [-1, 1]) {
        part(pen, [side * 6, -6, side * 16, -15, side * 25, -8, side * 15, -1], MATERIALS.white, 2)
        // A bead wants a material of three tones; the same ink three times makes the pupil dark.
        bead(pen, side * 15, -8, 3.4, [INK, INK, INK])
        ink(pen, [side * 4, -14, side * 16, -24, side * 29, -16], 5, trim[0], { from: 0.6 })
      }
      part(pen, '0 -8, 7 8, 0 13, -7 8', trim, 2)
      part(pen, '-16 19, 0 17, 16 19, 9 29, 0 31, -9 29', MATERIALS.white, 2)
      ink(pen, '-14 24, 0 24, 14 24', 1.6, INK, { from: 1, to: 1 })
      gleam(pen, '18 -30, 27 -18', 3)
    },
  },
  /** Petals beside a closed eye, as the mirror shows them. */
  makeup: {
    of: ['rose', 'gold'],
    paint(pen, { main, trim }) {
      // The trim disc has a radius of 44 and the skin disc 37, which leaves a rim of 7 for the
      // mirror.
      dot(pen, 0, 0, 44, ramp(pen, 24, -34, -24, 36, ...trim), 3)
      dot(pen, 0, 0, 37, ramp(pen, 24, -30, -20, 34, '#fff1de', '#fbdcc2', '#e6b094'), 2.4)
      soft(pen, 4, 14, 22, '#e8604e', 0.42)
      ink(pen, '-31 -14, -17 -23, 0 -19', 4.2, INK, { from: 0.4, to: 0.2 })
      ink(pen, '-31 1, -18 7, -4 4, 6 -4', 4.4, INK, { from: 0.3, to: 0.3 })
      // Three lashes in one text: a line for each stroke, led by a number of its own and a colon.
      pulls(pen, '2.2: -24 5, -27 11\n2.2: -15 7, -16 14\n2.2: -5 5, -2 12', INK)
      for (const [x, y, size] of [
        [17, 5, 0.92],
        [2, 24, 0.5],
      ] as const)
        local(pen, x, y, size, () => {
          // The step is a fifth of a full turn, so five petals close the circle; the bead
          // afterwards covers the point where they meet.
          for (let petal = 0; petal < 5; petal++)
            turned(pen, petal * 1.2566, () =>
              part(pen, '0 -1, -8 -10, -6 -19, 0 -16, 6 -19, 8 -10', main, 1.8),
            )
          bead(pen, 0, 0, 3.6, trim)
        })
    },
  },
  veil: {
    of: ['black', 'red'],
    paint(pen, { main }) {
      part(pen, '-34 -18, 0 -26, 34 -18, 28 10, 12 34, 0 40, -12 34, -28 10', main)
      // The loose end starts inside the corner of the cloth, so that no gap shows between them.
      ink(pen, '30 -16, 44 -6, 38 14, 46 30', 9, main[1], { from: 0.9 })
      shade(pen, '-24 -4, 0 6, 24 -4')
      shade(pen, '-16 14, 0 22, 16 14')
      gleam(pen, '20 -14, 26 -6')
    },
  },
  crown: {
    of: ['gold', 'red'],
    paint(pen, { main, trim }) {
      part(pen, '-34 18, -40 -12, -22 0, -12 -34, 0 -40, 12 -34, 22 0, 40 -12, 34 18, 0 26', main)
      // The band repeats the main material over the foot of the points, and the stones at 22 sit
      // on it.
      part(pen, '-35 14, 0 21, 35 14, 34 26, 0 34, -34 26', main, 2.2)
      bead(pen, 0, -12, 8, trim)
      for (const x of [-22, 22]) bead(pen, x, 22, 4, jade)
      gleam(pen, '10 -28, 18 -2', 3)
    },
  },
  hairpin: {
    of: ['jade', 'gold'],
    paint: (pen, { main, trim }) =>
      turned(pen, 0.7, () => {
        board(pen, '-3 -18, 3 -18, 1.5 46, -1.5 46', trim, 2)
        // Petal angles count from the pen as it stood before the loop, so `turned` has to put the
        // pen back after each one. The shift to -26 makes the flower's middle the point they turn
        // about.
        for (let i = 0; i < 5; i++)
          turned(pen, 0, () => {
            pen.translate(0, -26)
            pen.rotate(i * 1.257)
            part(pen, '0 2, -8 -8, 0 -20, 8 -8', main, 2)
          })
        bead(pen, 0, -26, 5, trim)
        for (const x of [-9, 9]) {
          ink(pen, [x, -12, x * 1.2, 4, x, 16], 2, trim[1], { from: 1, to: 1 })
          bead(pen, x, 19, 4, red)
        }
      }),
  },
  necklace: {
    of: ['jade', 'gold'],
    paint(pen, { main, trim }) {
      for (let i = 0; i < 17; i++) {
        // Runs from -1 to 1 along the string, and the square makes it sag: the ends hang at -30,
        // the middle at 18, and a `t` of 0.5 gives 17, 6. Each fourth bead is red and larger,
        // which puts one at both ends and one in the middle.
        const t = (i / 16) * 2 - 1
        bead(pen, t * 34, 18 - t * t * 48, i % 4 === 0 ? 5.4 : 4, i % 4 === 0 ? red : main)
      }
      part(pen, '-10 20, 10 20, 14 32, 0 44, -14 32', trim, 2.4)
      bead(pen, 0, 30, 5.4, red)
    },
  },
  fur: {
    of: ['white', 'leather'],
    paint(pen, { main }) {
      part(
        pen,
        '-12 -36, -34 -30, -44 4, -30 10, -28 36, 0 42, 28 36, 30 10, 44 4, 34 -30, 12 -36, 0 -26',
        main,
      )
      // Tufts on a plain grid without chance: nine to a row, 8.5 apart, with eight in the third
      // row.
      for (let i = 0; i < 26; i++) {
        const x = -34 + (i % 9) * 8.5
        const y = -20 + Math.floor(i / 9) * 20
        ink(pen, [x, y, x + 2, y + 6, x - 1, y + 11], 2.4, faint(main[2], 0.6), { from: 0.7 })
      }
      gleam(pen, '26 -26, 36 -8')
    },
  },
  frame: {
    of: ['gold', 'red'],
    paint(pen, { main, trim }) {
      // One circle stroked four times, ever narrower, so that a rim of each colour stays visible:
      // the ink shows 2.5 on either side. The ring reaches from 23 to 41, and its middle is left
      // empty.
      for (const [colour, width] of [
        [INK, 18],
        [main[2], 13],
        [main[1], 9],
        [main[0], 3],
      ] as const) {
        pen.beginPath()
        pen.arc(0, 0, 32, 0, 7)
        pen.strokeStyle = colour
        pen.lineWidth = width
        pen.stroke()
      }
      // Eight stones, 45 degrees apart: large trim ones at the top, bottom and sides, small steel
      // ones between them.
      for (let i = 0; i < 8; i++) {
        const angle = (i / 8) * Math.PI * 2
        bead(pen, Math.cos(angle) * 32, Math.sin(angle) * 32, i % 2 ? 4 : 6.5, i % 2 ? steel : trim)
      }
      ornament(pen, trim)
    },
  },
}

/** Wings of cloud at a frame's foot. */
function ornament(pen: Pen, trim: Material): void {
  // Both wings start at 0, 34 and meet there, over the lowest stone, which is why they are drawn
  // after the ring of stones.
  for (const side of [-1, 1])
    part(pen, [0, 34, side * 14, 28, side * 32, 34, side * 22, 42, side * 8, 44], trim, 2)
}
