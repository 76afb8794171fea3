/*
 * Paints food, drink and medicine by layering shapes from back to front: stems, handles, legs and
 * plates first, then bodies, then signs and gleams. The caller supplies materials, words and
 * quality. Most entries take their main colours from these and keep fixed colours for details such
 * as a red stopper or a pale plate. Where a vessel bears a sign, the given words replace a default
 * one. Tubular pieces are stroked twice, wide in ink and then narrower in colour, which leaves an
 * outline.
 */
import { EVEN, INK, ink, soft } from '../brush/ink'
import { points } from '../brush/points'
import { bead, board, gleam, MATERIALS, part, shade, type Thing, turned } from './materials'
import { sign } from './writing'

const { red, gold, timber, clay, leaf, white } = MATERIALS
/**
 * Light, colour and dark in the order bead expects, kept here because no entry in MATERIALS has
 * this mix.
 */
const BERRY = ['#ffd0b0', '#d9452c', '#6a1408'] as const

/** What is eaten, drunk, picked and brewed. */
export const remedies: Record<string, Thing> = {
  pills: {
    of: ['clay', 'amber'],
    paint(pen, { main, trim, words }) {
      part(pen, '-11 -22, 11 -22, 12 -10, 25 4, 24 32, 0 42, -24 32, -25 4, -12 -10', main)
      part(pen, '-13 -34, 0 -38, 13 -34, 13 -20, 0 -17, -13 -20', red, 2)
      ink(pen, '-24 6, 0 12, 24 6', 3, '#47739c', { from: 0.9, to: 0.9 })
      ink(pen, '-22 28, 0 35, 22 28', 3, '#47739c', { from: 0.9, to: 0.9 })
      // Empty words fall back to the default sign, so the vessel is not left blank.
      sign(pen, words || '丹', 0, 21, 20, '#2f527a')
      bead(pen, 29, 34, 8, trim)
      bead(pen, 17, 41, 6.5, trim)
      gleam(pen, '15 0, 19 10', 3)
    },
  },
  /** A single pill on its leaf; better ones shine. */
  pill: {
    of: ['amber', 'leaf'],
    paint(pen, { main, quality }) {
      // Quality shows in two steps: above 3 the pill gains a second streak, above 5 a halo too.
      // The default of 4 gives the streak without the halo. The halo must come first, or it would
      // veil the leaf and pill.
      if (quality > 5) soft(pen, 0, -4, 48, main[0], 0.9)
      part(pen, '-44 16, -20 30, 0 34, 22 30, 44 14, 26 40, 0 46, -26 40', leaf, 2.2)
      bead(pen, 0, 0, 27, main)
      ink(pen, '-16 -6, 0 4, 18 -4', 3, 'rgba(255,244,214,.4)')
      if (quality > 3) ink(pen, '-14 8, 0 16, 15 8', 2.6, 'rgba(255,244,214,.4)')
      soft(pen, 10, -12, 9, '#ffffff', 0.9)
    },
  },
  gourd: {
    of: ['amber', 'red'],
    paint(pen, { main, words }) {
      part(pen, '0 -20, 12 -14, 13 -4, 9 4, 24 16, 24 34, 0 44, -24 34, -24 16, -9 4, -13 -4, -12 -14', main)
      board(pen, '-5 -34, 5 -34, 4 -19, -4 -19', timber, 2)
      ink(pen, '-12 3, 0 8, 12 3', 6, '#b23a24', { from: 0.9, to: 0.9 })
      ink(pen, '10 5, 26 0, 32 16', 4, '#b23a24', { from: 0.8 })
      sign(pen, words || '酒', -2, 26, 22, '#4a1f10')
      gleam(pen, '8 -12, 9 -4', 3)
      gleam(pen, '16 16, 19 26', 3.6)
    },
  },
  jar: {
    of: ['leather', 'red'],
    paint(pen, { main, trim, words }) {
      part(pen, '-16 -18, 16 -18, 32 2, 30 30, 0 42, -30 30, -32 2', main)
      part(pen, '-22 -30, 0 -40, 22 -30, 20 -12, 0 -7, -20 -12', trim, 2.4)
      ink(pen, '-18 -15, 0 -10, 18 -15', 3, '#e9cf8a', EVEN)
      turned(pen, 0, () => {
        // The plaque is centred on 0, 2, the same point as the sign, so moving one means moving
        // the other.
        board(pen, '-13 2, 0 -11, 13 2, 0 15', ['#e0563a', '#b02a16', '#7a1a0c'], 1.8)
        sign(pen, words || '酒', 0, 2, 15, '#ffe6a8')
      })
      gleam(pen, '22 -2, 24 16', 3, 0.5)
    },
  },
  teapot: {
    of: ['clay', 'azure'],
    paint(pen, { main, trim }) {
      // The same path is stroked at 11 in ink and then at 6 in colour, which leaves about 2.5 of
      // ink on either side. The handle comes before the body so that the body hides where it
      // joins.
      for (const [colour, width] of [
        [INK, 11],
        [main[1], 6],
      ] as const)
        ink(pen, '-24 -6, -44 -10, -42 14, -24 18', width, colour, EVEN)
      part(pen, '24 0, 34 -4, 44 -22, 50 -20, 44 6, 28 18', main, 2.4)
      part(pen, '-22 -10, 0 -16, 22 -10, 30 10, 20 30, 0 34, -20 30, -30 10', main)
      part(pen, '-16 -14, 0 -24, 16 -14, 0 -9', main, 2.2)
      bead(pen, 0, -26, 5, trim)
      ink(pen, '-18 12, -6 4, 8 14, 20 6', 3, trim[1])
      gleam(pen, '14 -4, 20 6', 3)
    },
  },
  cup: {
    of: ['bronze', 'gold'],
    paint(pen, { main, trim }) {
      // The legs splay outwards, from x 14 at the top to 19.6 at the foot. The coloured stroke
      // below stops at 40 while the ink runs to 42, so the foot keeps a dark end.
      for (const x of [-14, 14]) ink(pen, [x, 14, x * 1.4, 42], 8, INK, EVEN)
      for (const x of [-14, 14]) ink(pen, [x, 14, x * 1.4, 40], 4.4, main[1], EVEN)
      // Painted after the legs so that the bowl covers their upper ends.
      part(pen, '-44 -26, -20 -20, 20 -20, 40 -34, 32 -4, 18 18, 0 22, -18 18, -30 -4', main)
      for (const x of [-8, 10]) ink(pen, [x, -20, x, -34], 5, trim[1], EVEN)
      ink(pen, '-24 0, 0 6, 24 -2', 3, trim[1], EVEN)
      gleam(pen, '22 -20, 24 -6', 3)
    },
  },
  herb: {
    of: ['leaf', 'red'],
    paint(pen, { main }) {
      for (const stem of ['0 40, -4 10, -26 -8', '0 40, 0 4, 2 -30', '0 40, 6 10, 28 -4'])
        ink(pen, stem, 5, '#4d7a4a', { from: 1 })
      // Each row holds a leaf's place and its turn in radians. The first three sit near the tips
      // of the stems, the last two lower down beside them.
      for (const [x, y, turn] of [
        [-26, -10, 0.5],
        [28, -6, -0.5],
        [2, -32, 0],
        [-14, 8, 0.9],
        [16, 10, -0.9],
      ]) {
        pen.save()
        // Moving before rotating makes the leaf turn about its own place. The other way round, it
        // would swing about the middle of the picture.
        pen.translate(x, y)
        pen.rotate(turn)
        part(pen, '0 12, -10 2, 0 -16, 10 2', main, 2)
        ink(pen, '0 10, 0 -12', 1.4, main[2], { from: 1 })
        pen.restore()
      }
      for (const [x, y] of points('-6 -20, 12 -22, 4 -10')) bead(pen, x, y, 5, BERRY)
    },
  },
  ginseng: {
    of: ['amber', 'leaf'],
    paint(pen, { main }) {
      for (const root of [
        '-6 14, -18 28, -30 46',
        '6 14, 16 30, 26 46',
        '-2 18, -4 34, 2 50',
        '-14 -4, -30 2, -42 -4',
        '14 -6, 30 0, 42 -8',
      ]) {
        // Ink and colour are laid root by root, so where two roots cross, the later one's outline
        // stays visible over the earlier one.
        ink(pen, root, 10, INK, { from: 1 })
        ink(pen, root, 6, main[1], { from: 1 })
      }
      // The body goes over the inner ends of the roots and hides their joins.
      part(pen, '-10 -22, 10 -22, 17 -4, 12 18, 0 24, -12 18, -17 -4', main)
      ink(pen, '-10 -6, 0 -3, 10 -6', 2, 'rgba(90,44,14,.6)')
      ink(pen, '-9 6, 0 9, 9 6', 2, 'rgba(90,44,14,.6)')
      // The leaves turn about 0, 0, inside the body, not about their own base. The base at 0, -22
      // therefore moves to about 14, -17 for a turn of 0.7, which spreads the leaves over the
      // shoulders of the root.
      for (const angle of [-0.7, 0, 0.7])
        turned(pen, angle, () => part(pen, '0 -22, -8 -34, 0 -50, 8 -34', leaf, 2))
    },
  },
  mushroom: {
    of: ['red', 'gold'],
    paint(pen, { main, trim }) {
      part(pen, '-8 4, 8 2, 14 30, 6 44, -8 42, -6 24', timber)
      part(pen, '-44 4, -36 -18, -8 -32, 24 -28, 44 -8, 40 8, 12 10, -20 14', main)
      ink(pen, '-30 -4, -4 -16, 28 -10', 4, trim[1])
      ink(pen, '-18 4, 2 -4, 24 0', 3, trim[1])
      gleam(pen, '16 -24, 32 -12', 3)
    },
  },
  lotus: {
    of: ['white', 'jade'],
    paint(pen, { main, trim }) {
      part(pen, '-44 18, -16 26, 0 30, 18 26, 44 16, 24 40, 0 44, -24 40', trim, 2.2)
      pen.save()
      // Petals pivot at the foot of the flower, so the origin moves there first. The restore after
      // the loop puts the bead back in the picture's own coordinates.
      pen.translate(0, 26)
      // Petals go from the outermost inwards, left and right by turns, so that the upright one at
      // 0 ends up in front. Sorting the angles would make one side overlap the other.
      for (const angle of [-1.2, 1.2, -0.75, 0.75, -0.36, 0.36, 0])
        turned(pen, angle, () => part(pen, '0 2, -13 -24, 0 -58, 13 -24', main, 2.2))
      pen.restore()
      bead(pen, 0, 14, 6, gold)
    },
  },
  powder: {
    of: ['white', 'red'],
    paint(pen, { main, trim, words }) {
      part(pen, '-12 -16, -32 2, -34 26, 0 40, 34 26, 32 2, 12 -16', main)
      part(pen, '-12 -16, -22 -36, 0 -30, 22 -36, 12 -16', main, 2.2)
      // The tie is drawn over the seam where the two halves of the bag meet at y -16, so it has to
      // follow both.
      ink(pen, '-14 -15, 0 -11, 14 -15', 6, trim[1], { from: 0.9, to: 0.9 })
      sign(pen, words || '药', 0, 14, 26, '#5a2c1e')
      shade(pen, '-8 -8, -20 8, -22 22')
    },
  },
  bowl: {
    of: ['azure', 'white'],
    paint(pen, { main, trim, words }) {
      for (const x of [-14, 2, 16]) ink(pen, [x, -26, x + 6, -36, x - 2, -46], 4, 'rgba(255,250,236,.75)')
      pen.beginPath()
      // An end angle of 7 is more than a full turn of about 6.28, and the canvas then draws the
      // complete ellipse without a gap.
      pen.ellipse(0, -6, 40, 13, 0, 0, 7)
      pen.fillStyle = trim[1]
      pen.fill()
      pen.strokeStyle = INK
      pen.lineWidth = 2.4
      pen.stroke()
      // Here the words are not written on the bowl but choose its filling. This one value draws
      // eleven strands, starting from x -30 to 30; other words, or none, give four beads in the
      // trim material.
      if (words === '面')
        for (let i = -5; i <= 5; i++)
          ink(pen, [i * 6, -2, i * 5 + 6, -14, i * 6 + 9, -5], 3.4, '#fff0c4', EVEN)
      else for (const [x, y] of points('-18 -8, 2 -13, 20 -7, -2 -4')) bead(pen, x, y, 9, trim)
      // The front wall comes last, to hide the lower part of the filling. Its top edge dips to y
      // 7, exactly the lowest point of the opening (-6 + 13), so the two must be changed together.
      part(pen, '-41 -6, -20 4, 0 7, 20 4, 41 -6, 28 28, 14 36, -14 36, -28 28', main)
      ink(pen, '-32 10, 0 18, 32 10', 3, '#fff7e2', { from: 0.8, to: 0.8 })
      gleam(pen, '28 6, 22 22', 3, 0.5)
    },
  },
  fish: {
    of: ['red', 'gold'],
    paint(pen, { main, trim }) {
      pen.beginPath()
      pen.ellipse(0, 18, 48, 18, 0, 0, 7)
      // The plate has a fixed colour, so changing the dish's materials leaves it alone.
      pen.fillStyle = clay[0]
      pen.fill()
      pen.strokeStyle = INK
      pen.lineWidth = 2.6
      pen.stroke()
      part(pen, '-34 8, -10 -12, 16 -8, 30 4, 46 -12, 42 10, 48 24, 30 14, 12 24, -12 24', main)
      // The stripes bend by 6 at the middle, which lets flat strokes suggest a rounded flank.
      for (const x of [-8, 2, 12]) ink(pen, [x, -6, x + 6, 6, x, 18], 2.4, trim[0])
      bead(pen, -22, 6, 3.4, white)
    },
  },
  cake: {
    of: ['amber', 'white'],
    paint(pen, { main }) {
      pen.beginPath()
      pen.ellipse(0, 26, 46, 15, 0, 0, 7)
      pen.fillStyle = clay[0]
      pen.fill()
      pen.strokeStyle = INK
      pen.lineWidth = 2.6
      pen.stroke()
      // The upper cake is last in the list so that it rests on the two below. They are 36 apart
      // and 38 wide, so they overlap a little as well.
      for (const [x, y] of [
        [-18, 12],
        [18, 12],
        [0, -8],
      ]) {
        part(
          pen,
          [x - 19, y - 8, x, y - 14, x + 19, y - 8, x + 18, y + 8, x, y + 14, x - 18, y + 8],
          main,
          2.4,
        )
        // 1.257 is about a fifth of a full turn, so the five beads spread evenly. The ring is 5
        // wide but only 3 high, to lie flat on the cake's top; bead 0 lands at x + 5, y - 4.
        for (let i = 0; i < 5; i++)
          bead(pen, x + Math.cos(i * 1.257) * 5, y - 4 + Math.sin(i * 1.257) * 3, 2.6, MATERIALS.white)
      }
    },
  },
  buns: {
    of: ['white', 'timber'],
    paint(pen, { main, trim }) {
      for (const x of [-12, 10]) ink(pen, [x, -30, x + 6, -40, x - 2, -50], 4, 'rgba(255,250,236,.7)')
      // The bun at the back sits highest but is painted last, so it overlaps the two in front of
      // it in the list.
      for (const [x, y] of [
        [-17, -4],
        [17, -4],
        [0, -16],
      ]) {
        part(pen, [x - 18, y + 8, x - 12, y - 10, x, y - 16, x + 12, y - 10, x + 18, y + 8], main, 2.4)
        ink(pen, [x - 6, y - 8, x, y - 13, x + 6, y - 8], 2, 'rgba(120,90,50,.7)')
      }
      // The lower buns end at y 4 (-4 + 8), which is the steamer's top edge. Painting the steamer
      // afterwards gives that edge a clean line.
      board(pen, '-42 4, 42 4, 38 34, -38 34', trim, 2.6)
      // Slats lean in by the factor 0.94 to follow the tapering sides: one that starts at x 24
      // ends at 22.56.
      for (const x of [-24, -8, 8, 24]) ink(pen, [x, 6, x * 0.94, 33], 2, 'rgba(40,18,6,.6)', EVEN)
    },
  },
}
