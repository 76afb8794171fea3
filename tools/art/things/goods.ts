/*
 * Paints household and treasure pieces, from chests and cloth to lamps and spirits, as entries
 * that pair two material names with a paint routine. Routines work around the origin within
 * roughly 50 units and build a piece from shaded parts, boards, beads and ink lines, laid from
 * back to front. Points are given as text or as flat lists of x and y. Some pieces also carry
 * words, and some use fixed materials for details that should not change with the chosen ones.
 */
import { dot, EVEN, INK, ink, soft } from '../brush/ink'
import { points } from '../brush/points'
import { faint } from '../palette'
import { bead, board, gleam, MATERIALS, part, shade, type Thing, turned } from './materials'
import { sign } from './writing'

/**
 * These keep their colours whatever materials a piece is made in, such as the timber of the chests
 * or the hilt in the soul.
 */
const { gold, red, jade, timber, azure } = MATERIALS

/** What things are kept in, what hangs and shines in houses, and what only masters see. */
export const goods: Record<string, Thing> = {
  chest: {
    of: ['red', 'gold'],
    paint(pen, { main, trim }) {
      board(pen, '-36 -4, 36 -4, 34 32, -34 32', timber)
      part(pen, '-38 -4, -34 -24, -16 -32, 16 -32, 34 -24, 38 -4', main)
      // Straps 8 wide, painted after both lid and boards so that they run over the two in one
      // piece.
      for (const x of [-24, 24]) board(pen, [x - 4, -30, x + 4, -30, x + 4, 32, x - 4, 32], trim, 1.6)
      ink(pen, '-38 -4, 0 -2, 38 -4', 6, trim[1], EVEN)
      bead(pen, 0, 2, 9, trim)
      ink(pen, '0 0, 0 6', 3.2, INK, EVEN)
    },
  },
  'open chest': {
    of: ['red', 'gold'],
    paint(pen, { main, trim }) {
      // The lid is seen from within, so it gets the middle and dark tones in place of the full
      // range.
      part(pen, '-38 -12, -36 -44, -18 -54, 18 -54, 36 -44, 38 -12', [main[1], main[2], main[2]])
      for (const x of [-24, 24]) board(pen, [x - 4, -50, x + 4, -50, x + 4, -12, x - 4, -12], trim, 1.6)
      soft(pen, 0, -12, 1, '#fff0b0', 1, 44, 22)
      // The boards must come after these beads. The one at y -7 has radius 9 and would reach down
      // to 2, but the front starts at -4 and hides the rest, so the chest looks filled.
      for (const [x, y] of points('-24 -10, -8 -14, 10 -13, 24 -9, 0 -7')) bead(pen, x, y, 9, gold)
      board(pen, '-36 -4, 36 -4, 34 32, -34 32', timber)
      for (const x of [-24, 24]) board(pen, [x - 4, -4, x + 4, -4, x + 4, 32, x - 4, 32], trim, 1.6)
      ink(pen, '-38 -4, 0 -2, 38 -4', 6, trim[1], EVEN)
      bead(pen, 0, 8, 8, trim)
    },
  },
  box: {
    of: ['timber', 'gold'],
    paint(pen, { main, trim, words }) {
      // One six-sided outline serves for the whole box; the lines that follow meet at 0 2 and
      // divide it into a top and two sides.
      board(pen, '-38 -10, 0 -24, 38 -10, 38 24, 0 38, -38 24', main)
      ink(pen, '-38 -10, 0 2, 38 -10', 2.6, trim[1], EVEN)
      ink(pen, '0 2, 0 38', 2.6, trim[1], EVEN)
      // The two ribbons cross at 0 -10, halfway along both, and the bow's loops start from that
      // point.
      ink(pen, '-19 -16, 19 -4', 7, '#b23a24', EVEN)
      ink(pen, '19 -16, -19 -4', 7, '#b23a24', EVEN)
      part(pen, '0 -10, -14 -24, -24 -16, -12 -8', red, 2)
      part(pen, '0 -10, 14 -24, 24 -16, 12 -8', red, 2)
      // Lettering is set to the right of the middle edge, on one side of the box.
      if (words) sign(pen, words, 18, 14, 20, trim[0])
    },
  },
  pouch: {
    of: ['red', 'gold'],
    paint(pen, { main, trim, words }) {
      part(pen, '-12 -14, -32 4, -32 28, 0 40, 32 28, 32 4, 12 -14', main)
      // The gathered top shares the points at -12 -14 and 12 -14 with the body; the cord painted
      // next covers that joint.
      part(pen, '-12 -14, -22 -34, -8 -30, 0 -36, 8 -30, 22 -34, 12 -14', main, 2.2)
      ink(pen, '-14 -13, 0 -9, 14 -13', 6, trim[1], { from: 0.9, to: 0.9 })
      ink(pen, '10 -12, 26 -6, 24 10', 3.4, trim[1], { from: 0.9 })
      if (words) sign(pen, words, 0, 14, 28, trim[0])
      gleam(pen, '24 6, 26 20')
    },
  },
  bundle: {
    of: ['azure', 'white'],
    paint(pen, { main, trim }) {
      part(pen, '-10 -14, -34 0, -38 22, -20 38, 20 38, 38 22, 34 0, 10 -14, 0 -10', main)
      part(pen, '0 -12, -16 -22, -34 -30, -26 -14, -12 -6', main, 2.2)
      part(pen, '0 -12, 16 -24, 32 -34, 28 -16, 12 -6', main, 2.2)
      // The knot lies over the roots of both ears and repeats the light tone, so it stands out
      // from the cloth behind.
      part(pen, '-11 -16, 0 -20, 11 -16, 11 -4, 0 0, -11 -4', [main[0], main[0], main[1]], 2)
      for (const [x, y] of points('-20 12, 4 20, 22 8, -4 4, -12 28, 18 28')) dot(pen, x, y, 2.6, trim[0])
      shade(pen, '-6 0, -18 14, -20 30')
      shade(pen, '6 0, 16 14, 18 30')
    },
  },
  cloth: {
    of: ['red', 'gold'],
    paint(pen, { main, trim }) {
      board(pen, '-40 -8, 40 -8, 40 26, -40 26', main)
      part(pen, '-40 -8, -34 -22, 34 -22, 40 -8', main, 2.4)
      // The rolled end comes after front and top, because it has to cover the left ends of both.
      part(pen, '-46 -16, -34 -22, -32 0, -34 26, -46 28, -50 4', [main[0], main[1], main[1]], 2.4)
      // The pattern repeats at steps of 20. From the first x it reaches left to -24, clear of the
      // roll, and from the last right to 38, inside the edge at 40.
      for (const x of [-16, 4, 24]) {
        ink(pen, [x - 8, 12, x - 2, 2, x + 6, 6, x + 2, 12], 3, trim[1], { from: 0.6, to: 0.4 })
        ink(pen, [x, 16, x + 8, 20, x + 14, 14], 2.6, trim[1])
      }
      ink(pen, '-34 -14, 36 -14', 2, 'rgba(255,255,255,.4)', EVEN)
    },
  },
  spool: {
    of: ['red', 'timber'],
    paint: (pen, { main, trim }) =>
      turned(pen, 0.3, () => {
        part(pen, '-20 -20, 20 -20, 24 0, 20 20, -20 20, -24 0', main)
        // Six rows, lowered by 4 in the middle so the thread seems to wrap around a round body.
        // The end boards come later and lie over the edges.
        for (let y = -15; y <= 16; y += 6) ink(pen, [-22, y, 0, y + 4, 22, y], 1.8, main[2], EVEN)
        for (const y of [-26, 26]) board(pen, [-24, y - 5, 24, y - 5, 24, y + 5, -24, y + 5], trim, 2.4)
        ink(pen, '22 10, 42 16, 34 34, 48 44', 3, main[1], { from: 0.9 })
      }),
  },
  knot: {
    of: ['red', 'gold'],
    paint(pen, { main, trim }) {
      // Width and colour form the outer loop on purpose: the whole cord is laid in ink, then in
      // colour, then with a thin light. Finishing one loop at a time would let the ink of the next
      // cut across it.
      for (const [colour, width] of [
        [INK, 9],
        [main[1], 5.4],
        [main[0], 1.4],
      ] as const) {
        // One loop drawn upward is repeated at quarter turns, which makes four alike.
        for (const angle of [0, Math.PI / 2, Math.PI, -Math.PI / 2])
          turned(pen, angle, () => ink(pen, '-9 -9, -18 -30, 0 -38, 18 -30, 9 -9', width, colour, EVEN))
        for (const at of [-9, 0, 9]) {
          ink(pen, [at - 9, at + 9 - 18, at + 9, at + 9], width, colour, EVEN)
        }
      }
      turned(pen, Math.PI / 4, () => board(pen, '-10 -10, 10 -10, 10 10, -10 10', main, 2))
      bead(pen, 0, 0, 5, trim)
      for (const x of [-5, 5]) ink(pen, [x, 36, x * 1.4, 46, x * 0.8, 56], 5, main[1], { from: 0.9 })
    },
  },
  /** Of a machine, for what can be set. */
  cogwheel: {
    of: ['gold', 'red'],
    paint(pen, { main }) {
      const rim = Array.from({ length: 32 }, (_, at) => {
        // Places come in fours, two at radius 40 and two at 29, so 32 points give eight teeth. The
        // angle grows by a sixteenth of a half turn, 11.25 degrees.
        const [radius, angle] = [at % 4 < 2 ? 40 : 29, ((at + 0.5) * Math.PI) / 16]
        return [radius * Math.cos(angle), radius * Math.sin(angle)]
      })
      board(pen, rim.flat(), main)
      dot(pen, 0, 0, 14, INK)
      gleam(pen, '10 -20, 18 -12, 21 -2', 3.4)
    },
  },
  skull: {
    of: ['white', 'red'],
    paint(pen, { main, trim }) {
      part(pen, '0 -42, 25 -36, 38 -14, 32 8, 19 16, 17 36, -17 36, -19 16, -32 8, -38 -14, -25 -36', main)
      for (const x of [-15, 15]) {
        dot(pen, x, -6, 10.5, INK)
        // The bead is smaller than the dark socket, radius 4.5 against 10.5, so it glows from
        // inside it.
        bead(pen, x, -5, 4.5, trim)
      }
      // Three equal tones leave no shading, which makes this a flat dark hole.
      board(pen, '0 6, 5 16, -5 16', [INK, INK, INK], 1)
      for (const x of [-9, 0, 9]) ink(pen, [x, 23, x, 35], 2.6, INK, EVEN)
    },
  },
  bell: {
    of: ['gold', 'red'],
    paint(pen, { main }) {
      part(pen, '0 -36, 18 -28, 24 -4, 27 18, 36 30, 0 36, -36 30, -27 18, -24 -4, -18 -28', main)
      ink(pen, '-27 17, 0 23, 27 17', 3, faint(main[2], 0.7), EVEN)
      ink(pen, '-22 -10, 0 -5, 22 -10', 3, faint(main[2], 0.7), EVEN)
      for (const x of [-12, 0, 12]) bead(pen, x, 6, 3.6, main)
      // The ring is stroked twice, 6 wide in ink and 3 wide in metal, so 1.5 units of ink remain
      // on either side.
      for (const [colour, width] of [
        [INK, 6],
        [main[1], 3],
      ] as const) {
        pen.beginPath()
        // An end angle of 7 is more than a full turn, and the canvas then draws the complete
        // circle.
        pen.arc(0, -40, 7, 0, 7)
        pen.strokeStyle = colour
        pen.lineWidth = width
        pen.stroke()
      }
      gleam(pen, '14 -24, 18 -4, 21 14', 3.4)
    },
  },
  lamp: {
    of: ['bronze', 'gold'],
    paint(pen, { main }) {
      // Glow and flame are painted before the bowl, so what spills below its edge at y -10 is
      // covered. Their colours are fixed; main colours the metal alone.
      soft(pen, 0, -26, 40, '#ffb45a', 0.9)
      ink(pen, '-2 -12, 9 -28, 0 -46', 17, '#ff9a3c', { from: 0.7 })
      ink(pen, '0 -13, 4 -22, 0 -34', 8, '#fff0b0', { from: 0.7 })
      part(pen, '-26 -10, 26 -10, 16 6, -16 6', main, 2.4)
      board(pen, '-5 6, 5 6, 6 30, -6 30', main, 2.2)
      part(pen, '-24 42, -16 30, 16 30, 24 42', main, 2.4)
    },
  },
  stone: {
    of: ['stone', 'red'],
    paint(pen, { main, words }) {
      part(pen, '-22 -34, 0 -44, 22 -34, 24 30, -24 30', main)
      board(pen, '-34 30, 34 30, 38 42, -38 42', main, 2.4)
      // Without words the stone shows this character instead of staying blank, unlike the box and
      // the pouch, which skip their lettering.
      sign(pen, words || '碑', 0, -4, 36, '#6a2418')
    },
  },
  soul: {
    of: ['ice', 'gold'],
    paint(pen, { main }) {
      soft(pen, 0, 0, 50, main[1], 0.9)
      // The outer wisps are partly see-through and the middle one is solid, so the small sword on
      // top has a calm ground.
      ink(pen, '-18 40, -36 8, -18 -14, -26 -40', 18, faint(main[1], 0.8), { from: 0.2 })
      ink(pen, '14 40, 34 14, 18 -12, 30 -34', 16, faint(main[1], 0.8), { from: 0.2 })
      ink(pen, '0 44, -10 10, 12 -10, 0 -48', 24, main[0], { from: 0.3 })
      board(pen, '-5 -32, 0 -42, 5 -32, 6 16, -6 16', main, 2)
      board(pen, '-15 14, 15 14, 13 21, -13 21', gold, 1.8)
      board(pen, '-3.6 21, 3.6 21, 3.6 36, -3.6 36', azure, 1.8)
    },
  },
  qi: {
    of: ['ice', 'white'],
    paint(pen, { main, trim }) {
      soft(pen, 0, 0, 50, main[0], 0.9)
      for (let i = 0; i < 3; i++)
        turned(pen, i * 2.094, () => {
          ink(pen, '4 -6, 26 -20, 34 6, 14 30', 15, main[1], { from: 0.1 })
          ink(pen, '6 -8, 24 -16, 28 4, 16 20', 5, main[0], { from: 0.1 })
        })
      bead(pen, 0, 0, 9, trim)
    },
  },
  heart: {
    of: ['rose', 'gold'],
    paint(pen, { main, trim }) {
      part(pen, '0 36, -34 4, -32 -22, -14 -30, 0 -14, 14 -30, 32 -22, 34 4', main)
      // Runs from -38 to 38, a little beyond the heart's sides at 34, so it looks tied around it.
      // It passes through 0 4, where the bead sits.
      ink(pen, '-38 14, 0 4, 38 -12', 4, trim[1], { from: 0.8, to: 0.8 })
      bead(pen, 0, 4, 6, jade)
      gleam(pen, '16 -22, 25 -12', 4)
    },
  },
  shard: {
    of: ['steel', 'gold'],
    paint(pen, { main, trim }) {
      board(pen, '-10 -44, 8 -40, 14 -10, -4 -2, -14 -14', main)
      board(pen, '-18 4, -2 8, 6 30, -10 40, -24 26', main)
      // The third piece is made of trim, not main, so the second material shows as well.
      board(pen, '14 6, 30 0, 34 22, 18 28', trim)
      gleam(pen, '4 -34, 8 -14')
    },
  },
}
