/*
 * Paints arms and a few carried objects, mostly described upright or level and then turned as a
 * whole, which keeps their coordinates simple. Anything drawn inside the turn follows it; anything
 * outside stays in the picture's own directions. Shafts, cords and links are built from stacked
 * strokes, ink first and lighter, narrower tones after. Tassels and grips often have fixed
 * colours, so a change of material affects mainly blades, bodies and fittings.
 */
import { INK, ink, soft } from '../brush/ink'
import { bead, board, gleam, MATERIALS, part, type Thing, turned } from './materials'
import { sign } from './writing'

const { red, timber, jade, paper } = MATERIALS
const EVEN = { from: 1, to: 1 }

/** What is fought with. */
export const weapons: Record<string, Thing> = {
  sword: {
    of: ['steel', 'gold'],
    paint(pen, { main, trim }) {
      // The sword is laid out with its point at 0, -70. A turn of 0.78, about 45 degrees, carries
      // the point to roughly 49, -50 in the upper right.
      turned(pen, 0.78, () => {
        board(pen, '-5.6 -62, 0 -70, 5.6 -62, 6.6 16, -6.6 16', main, 2.2)
        ink(pen, '0 -62, 0 14', 2, '#75868e', EVEN)
        part(pen, '-20 13, -10 18, 0 15, 10 18, 20 13, 15 26, 0 24, -15 26', trim, 2.2)
        board(pen, '-4.6 24, 4.6 24, 4.2 50, -4.2 50', red, 2)
        for (const y of [30, 37, 44]) ink(pen, [-4, y, 4, y + 3], 2, '#e9cf8a', EVEN)
        bead(pen, 0, 54, 6, trim)
        ink(pen, '0 58, 10 62, 12 74', 4, '#b23a24', { from: 0.8 })
      })
      // This glow lies outside the turn, so its place is given in picture coordinates. It falls on
      // the blade about 50 from the middle.
      soft(pen, 34, -36, 16, main[0], 0.9)
    },
  },
  saber: {
    of: ['steel', 'gold'],
    paint: (pen, { main, trim }) =>
      turned(pen, 0.7, () => {
        part(pen, '-5 16, -8 -20, -2 -56, 14 -70, 13 -40, 8 0, 7 16', main, 2.2)
        board(pen, '-14 14, 14 14, 12 23, -12 23', trim, 2)
        board(pen, '-4 23, 5 23, 6 50, -3 52', timber, 2)
        bead(pen, 2, 55, 6, trim)
        ink(pen, '4 56, -8 66, -4 78', 6, '#b23a24', { from: 0.9 })
        gleam(pen, '-3 6, -4 -22, 3 -50', 2.2)
      }),
  },
  swords: {
    of: ['steel', 'gold'],
    paint(pen, made) {
      pen.save()
      // The negative x scale mirrors the sword so that the two cross. Saving and restoring around
      // each call keeps the second from being mirrored too. Any change to the single sword shows
      // here as well.
      pen.scale(-0.9, 0.9)
      weapons.sword.paint(pen, made)
      pen.restore()
      pen.save()
      pen.scale(0.9, 0.9)
      weapons.sword.paint(pen, made)
      pen.restore()
    },
  },
  fan: {
    of: ['paper', 'azure'],
    paint(pen, { main, trim }) {
      pen.save()
      // The origin moves to the pivot, so the arc and ribs can be measured from 0, 0.
      pen.translate(0, 26)
      pen.beginPath()
      pen.moveTo(0, 0)
      // Angles grow clockwise on a canvas, so this runs over the top from left to right and leaves
      // 0.12 of a half turn free at either side.
      pen.arc(0, 0, 60, -Math.PI * 0.88, -Math.PI * 0.12)
      pen.closePath()
      pen.fillStyle = main[0]
      pen.fill()
      pen.strokeStyle = INK
      pen.lineWidth = 2.4
      pen.stroke()
      for (let i = 0; i <= 9; i++) {
        // Ten ribs share out the arc evenly: i 0 gives -0.88 and i 9 gives -0.12 of a half turn,
        // the two edges of the paper. These numbers must match the arc above.
        const angle = -Math.PI * (0.88 - (i / 9) * 0.76)
        const rib = [0, 0, Math.cos(angle) * 60, Math.sin(angle) * 60]
        // The remainder is 0 only for the first and last rib, which become the thick outer guards.
        ink(pen, rib, i % 9 ? 1.5 : 5, i % 9 ? 'rgba(90,58,34,.7)' : '#6a3a22', EVEN)
      }
      ink(pen, '-34 -34, -8 -42, 20 -36, 36 -26', 4, trim[1])
      ink(pen, '-26 -28, 0 -32, 24 -28', 3, 'rgba(77,138,106,.7)')
      bead(pen, 0, 0, 5, jade)
      ink(pen, '0 4, 4 16, 0 24', 4, '#b23a24', { from: 0.9 })
      pen.restore()
    },
  },
  flute: {
    of: ['bamboo', 'red'],
    paint: (pen, { main, trim }) =>
      turned(pen, -0.72, () => {
        board(pen, '-52 -6, 52 -6, 52 6, -52 6', main, 2.4)
        // Three equal tones make the bead flat and dark, so it reads as a hole, not a ball.
        for (const x of [-30, -12, 4, 18, 30]) bead(pen, x, -1, 2.4, [INK, INK, INK])
        for (const x of [-42, 42]) board(pen, [x - 3, -6, x + 3, -6, x + 3, 6, x - 3, 6], trim, 1.6)
        ink(pen, '46 6, 50 22, 42 36', 4, '#b23a24', { from: 0.9 })
      }),
  },
  zither: {
    of: ['timber', 'gold'],
    paint: (pen, { main, trim }) =>
      turned(pen, -0.5, () => {
        part(pen, '-50 -11, -30 -14, 10 -12, 46 -15, 50 0, 46 15, 10 12, -30 14, -50 11', main)
        // Five strings, from -8 to 8 in steps of 4. The two trim boards come later and cross over
        // them.
        for (let y = -8; y <= 8; y += 4) ink(pen, [-44, y, 44, y], 1.2, '#f6ecd0', EVEN)
        for (let x = -26; x <= 30; x += 9) bead(pen, x, -11, 1.6, paper)
        board(pen, '34 -13, 38 -13, 38 13, 34 13', trim, 1.6)
        board(pen, '-42 -11, -39 -11, -39 11, -42 11', trim, 1.6)
        ink(pen, '-48 8, -52 24, -42 34', 4, '#b23a24', { from: 0.9 })
      }),
  },
  whip: {
    of: ['leather', 'gold'],
    paint(pen, { main, trim }) {
      // One path is stroked three times, ever narrower: outline, body, then a thin light line
      // along the middle. Changing the path in this single place keeps the three aligned.
      for (const [colour, width] of [
        [INK, 12],
        [main[1], 7],
        [main[0], 2],
      ] as const)
        ink(
          pen,
          '-34 36, -20 14, 10 18, 30 2, 18 -22, -10 -20, -18 -4, 2 4, 22 -10, 34 -34, 44 -42',
          width,
          colour,
          {
            from: 1,
            to: 0.1,
            belly: 0.1,
          },
        )
      // The grip is drawn last, over the thick end of the lash.
      turned(pen, 0.6, () => board(pen, '-5 34, 5 34, 5 52, -5 52', trim, 2.2))
    },
  },
  drum: {
    of: ['red', 'gold'],
    paint(pen, { main, trim }) {
      part(pen, '-34 -18, -40 8, -34 32, 0 40, 34 32, 40 8, 34 -18', main)
      // Studs rise towards the sides to follow the curve of the body: the middle one lies at y 28,
      // the outermost at 23.8.
      for (let i = -3; i <= 3; i++) bead(pen, i * 11, 28 - Math.abs(i) * 1.4, 2.8, trim)
      pen.beginPath()
      pen.ellipse(0, -18, 35, 14, 0, 0, 7)
      pen.fillStyle = '#f4e6c4'
      pen.fill()
      pen.strokeStyle = INK
      pen.lineWidth = 3
      pen.stroke()
      // This row follows the front edge of the drumhead, so it must come after the ellipse is
      // filled. It runs from y -5 in the middle to -11.6 at the ends.
      for (let i = -3; i <= 3; i++) bead(pen, i * 11, -5 - Math.abs(i) * 2.2, 2.4, trim)
      // The side factor mirrors one stick to make the other; both heads rest on the skin.
      for (const side of [-1, 1]) {
        ink(pen, [side * 8, -18, side * 36, -46], 6, INK, EVEN)
        ink(pen, [side * 8, -18, side * 36, -46], 3.4, '#c98f5a', EVEN)
        bead(pen, side * 8, -18, 5, red)
      }
    },
  },
  flag: {
    of: ['red', 'gold'],
    paint(pen, { main, trim, words }) {
      // The pole comes before the cloth, whose edge at x -24 then overlaps it. The coloured stroke
      // below ends 2 higher, leaving an ink foot.
      ink(pen, '-26 -42, -26 48', 6, INK, EVEN)
      ink(pen, '-26 -42, -26 46', 3, '#c98f5a', EVEN)
      part(pen, '-24 -40, 0 -44, 22 -36, 42 -40, 34 -14, 42 12, 20 8, 0 14, -24 8', main)
      ink(pen, '-20 3, 0 8, 20 3, 36 7', 3, trim[1], EVEN)
      sign(pen, words || '令', 8, -16, 30, '#ffe6a8')
      bead(pen, -26, -44, 5, trim)
    },
  },
  claw: {
    of: ['black', 'gold'],
    paint(pen, { main, trim }) {
      part(pen, '-12 -20, 12 -20, 16 4, 10 26, 0 46, -10 26, -16 4', main)
      board(pen, '-15 -34, 15 -34, 14 -16, -14 -16', trim, 2.2)
      ink(pen, '-3 -10, -4 10, 0 36', 3, 'rgba(255,255,255,.4)')
      ink(pen, '0 -36, 12 -46, 2 -52, -10 -44, 0 -36', 3, '#b23a24', EVEN)
    },
  },
  chain: {
    of: ['iron', 'steel'],
    paint(pen, { main }) {
      // Seven links climb from -36, 30 to 36, -30. Going 12 across and 10 up makes an angle of
      // about 0.7, the same as the tilt of the ellipses.
      for (let i = 0; i < 7; i++) {
        const x = -36 + i * 12
        const y = 30 - i * 10
        for (const [colour, width] of [
          [INK, 8],
          [i % 2 ? main[0] : main[1], 4],
        ] as const) {
          pen.beginPath()
          // Odd links are long, narrow and light, even ones rounder and darker, like links seen
          // from the edge and the face by turns. They are stroked, not filled, so they stay open.
          pen.ellipse(x, y, i % 2 ? 12 : 9, i % 2 ? 5 : 8, -0.7, 0, 7)
          pen.strokeStyle = colour
          pen.lineWidth = width
          pen.stroke()
        }
      }
    },
  },
  key: {
    of: ['gold', 'red'],
    paint: (pen, { main, trim }) =>
      turned(pen, 0.7, () => {
        // The ring of the key is stroked at 15, 10 and 3 on a radius of 13, so a hole of radius
        // 5.5 remains.
        for (const [colour, width] of [
          [INK, 15],
          [main[1], 10],
          [main[0], 3],
        ] as const) {
          pen.beginPath()
          pen.arc(0, -28, 13, 0, 7)
          pen.strokeStyle = colour
          pen.lineWidth = width
          pen.stroke()
        }
        board(pen, '-5 -14, 5 -14, 5 44, -5 44', main, 2.4)
        // Both teeth start at x 5, the right edge of the shaft, and join it without a gap.
        board(pen, '5 24, 18 24, 18 31, 5 31', main, 2.2)
        board(pen, '5 36, 14 36, 14 43, 5 43', main, 2.2)
        ink(pen, '0 -44, 14 -52, 24 -40', 4, trim[1], { from: 0.9 })
      }),
  },
  umbrella: {
    of: ['rose', 'timber'],
    paint(pen, { main }) {
      ink(pen, '0 -36, 0 40', 5, INK, EVEN)
      ink(pen, '0 -34, 0 39', 2.6, '#c98f5a', EVEN)
      // The canopy covers the upper part of the pole, which is why the pole is drawn first.
      part(pen, '-46 2, -32 -22, 0 -38, 32 -22, 46 2, 24 -4, 0 4, -24 -4', main)
      // Ribs spread from near the tip to the lower edge. The middle point, at 0.8 of the full
      // reach but only part of the way down, makes them arch with the cloth.
      for (const x of [-24, -10, 10, 24])
        ink(pen, [0, -37, x * 0.8, -22, x, -1], 1.8, 'rgba(60,20,20,.5)', EVEN)
      ink(pen, '0 40, 8 46, 12 38', 4, INK, EVEN)
      // These spots replace the material's middle tone with a near-white one, so they show up
      // against a canopy of the same material.
      for (const [x, y] of [
        [-26, -14],
        [16, -18],
        [30, -8],
      ])
        bead(pen, x, y, 3, [main[0], '#fff3ea', main[1]])
      gleam(pen, '10 -32, 28 -18', 2.6)
    },
  },
}
