/*
 * Paints written and printed things round an origin of their own, in a small space where x and y
 * run to about 60 either way. An entry names two materials under `of`, and its `paint` takes the
 * pen with the colours and words it needs. Shapes go down from back to front, so a later call
 * covers an earlier one and the order of lines is the depth of the picture. Words reach the pen
 * through `sign`, either straight or by way of `column`, which works out size and place first.
 */
import { EVEN, INK, ink, local, patch, pulls, ramp } from '../brush/ink'
import { write } from '../brush/letters'
import type { Pen } from '../canvas'
import { bead, board, gleam, MATERIALS, part, type Thing, turned } from './materials'

const { paper, red, gold, azure, jade } = MATERIALS

/**
 * Callers give the middle of the place a sign is meant for, such as a cell in `column` or the bead
 * on the letter. The size is taken as it comes, so fitting is the caller's work.
 */
export const sign = (pen: Pen, words: string, x: number, y: number, size: number, colour = INK) =>
  write(pen, words, x, y, size, colour, { font: 'Brush' })

/** Signs one under the other, as large as fits. */
function column(
  pen: Pen,
  words: string,
  x: number,
  top: number,
  height: number,
  widest: number,
  colour = INK,
) {
  // Spreading splits by code point, so a rare sign that takes two UTF-16 units stays whole. With
  // no words the pitch becomes Infinity, the size falls back to `widest`, and the loop draws
  // nothing.
  const signs = [...words]
  const pitch = height / signs.length
  // Two limits hold the size: the width given, and the pitch less 2 percent so that neighbours
  // keep apart. In the manual, two signs in 52 get a pitch of 26 and stay at 22, while four get 13
  // and shrink to 12.74.
  const size = Math.min(widest, pitch * 0.98)
  signs.forEach((each, i) => {
    sign(pen, each, x, top + pitch * (i + 0.5), size, colour)
  })
}

/** What is written, printed or sealed. */
export const writing: Record<string, Thing> = {
  manual: {
    of: ['azure', 'paper'],
    paint: (pen, { main, words }) =>
      turned(pen, -0.12, () => {
        board(pen, '-28 -38, 30 -38, 30 40, -28 40', ['#f4ead2', '#d9c7a0', '#8a744c'], 2.2)
        // The cover lies up and to the left of the leaves drawn before it, so they show as a rim 6
        // wide on the right and 3 deep below.
        board(pen, '-32 -41, 24 -41, 24 37, -32 37', main, 2.4)
        for (let i = 0; i < 5; i++) ink(pen, [-32, -32 + i * 16, -24, -32 + i * 16], 2.2, '#f4ead2', EVEN)
        ink(pen, '-24 -41, -24 37', 1.8, '#f4ead2', EVEN)
        board(pen, '-18 -34, 6 -34, 6 20, -18 20', ['#fbf4e2', '#f6edd8', '#e0d2ae'], 1.4)
        // An empty string counts as no words here, because `||` takes the default signs for it
        // too. The middle, -6, is that of the label from -18 to 6.
        column(pen, words || '剑诀', -6, -33, 52, 22)
        gleam(pen, '18 -34, 19 0', 2.2, 0.4)
      }),
  },
  scroll: {
    of: ['paper', 'red'],
    paint: (pen, { main, trim }) =>
      turned(pen, -0.5, () => {
        board(pen, '-38 -12, 38 -12, 38 12, -38 12', main, 2.4)
        // Each roller spans 12 about x and overlaps the sheet's end by 3, so it must come after
        // the sheet to hide that edge.
        for (const x of [-41, 41]) board(pen, [x - 6, -16, x + 6, -16, x + 6, 16, x - 6, 16], trim, 2.2)
        board(pen, '-7 -14, 7 -14, 7 14, -7 14', azure, 2)
        ink(pen, '7 0, 20 18, 12 34', 4, '#47739c', { from: 0.9 })
        gleam(pen, '12 -8, 32 -8')
      }),
  },
  /** An open scroll with a sign, a map or a face on it. */
  hanging: {
    of: ['paper', 'red'],
    paint(pen, { main, trim, words }) {
      board(pen, '-28 -34, 28 -34, 28 36, -28 36', main, 2.4)
      for (const y of [-38, 38]) {
        board(pen, [-34, y - 5, 34, y - 5, 34, y + 5, -34, y + 5], trim, 2.2)
      }
      // This has no default sign: without words the sheet gets a landscape. A single sign gets a
      // pitch of 66, so the width of 46 decides its size.
      if (words) column(pen, words, 0, -32, 66, 46, '#3a1c12')
      else {
        ink(pen, '-20 22, -10 -6, 0 20', 5, 'rgba(55,106,98,.8)')
        ink(pen, '-4 24, 8 -16, 22 24', 6, 'rgba(56,89,122,.8)')
        ink(pen, '-22 28, 0 24, 22 29', 2.4, 'rgba(60,44,30,.7)')
        bead(pen, 14, -20, 5, red)
      }
    },
  },
  map: {
    of: ['paper', 'red'],
    paint: (pen, { main }) =>
      turned(pen, 0.1, () => {
        part(pen, '-38 -30, -20 -34, 4 -28, 36 -34, 40 -4, 36 32, 8 28, -16 36, -38 30, -34 0', main)
        ink(pen, '-26 18, -14 4, 0 10, 10 -6, 22 -12', 3, '#a8321f', { from: 0.9, to: 0.9 })
        for (const [x, y] of [
          [-26, -12],
          [-12, -18],
          [10, 16],
        ])
          ink(pen, [x - 8, y + 8, x, y - 6, x + 8, y + 8], 3.4, '#5a4632', { from: 0.6, to: 0.6 })
        ink(pen, '18 -18, 28 -6', 4.4, '#a8321f', EVEN)
        ink(pen, '28 -18, 18 -6', 4.4, '#a8321f', EVEN)
      }),
  },
  letter: {
    of: ['paper', 'red'],
    paint: (pen, { main, trim, words }) =>
      turned(pen, -0.1, () => {
        board(pen, '-36 -24, 36 -24, 36 28, -36 28', main, 2.6)
        ink(pen, '-36 -24, 0 8, 36 -24', 3, 'rgba(90,58,30,.8)', EVEN)
        ink(pen, '-36 28, -10 2', 2, 'rgba(90,58,30,.5)', EVEN)
        ink(pen, '36 28, 10 2', 2, 'rgba(90,58,30,.5)', EVEN)
        // The bead sits over the point of the flap at 0, 8 and hides where the folds meet, so it
        // follows them. The sign shares its middle and is given size 17 however long the words
        // are.
        bead(pen, 0, 7, 13, trim)
        sign(pen, words || '信', 0, 7, 17, '#ffe9c2')
      }),
  },
  card: {
    of: ['red', 'gold'],
    paint: (pen, { main, trim, words }) =>
      turned(pen, 0.12, () => {
        board(pen, '-25 -38, 25 -38, 25 38, -25 38', main, 2.6)
        pen.strokeStyle = trim[1]
        pen.lineWidth = 2
        pen.strokeRect(-20, -33, 40, 66)
        column(pen, words || '请', 0, -30, 60, 36, '#ffe6a8')
        gleam(pen, '21 -32, 21 0', 2, 0.4)
      }),
  },
  talisman: {
    of: ['amber', 'red'],
    paint: (pen, { words }) =>
      turned(pen, -0.1, () => {
        board(pen, '-19 -44, 19 -44, 19 44, -19 44', ['#ffe9a0', '#efc766', '#b98a34'], 2.4)
        ink(pen, '-14 -34, 0 -38, 14 -34', 4, '#b02a16', { from: 0.6, to: 0.6 })
        column(pen, words || '敕', 0, -30, 36, 30, '#b02a16')
        ink(pen, '-10 12, 8 10, -8 20, 10 20, -6 30, 8 34', 3.4, '#b02a16', { from: 0.8, to: 0.5 })
      }),
  },
  lots: {
    of: ['bamboo', 'red'],
    paint(pen, { main, words }) {
      for (const [x, lean, top] of [
        [-12, -7, -46],
        [-4, -2, -50],
        [5, 3, -47],
        [13, 8, -42],
      ]) {
        // A stick's foot stands at x and its head is shifted by `lean`: the last one spans 9 to 17
        // at the foot and 17 to 25 at the head, 48 higher.
        board(pen, [x - 4, 6, x + 4, 6, x + lean + 4, top, x + lean - 4, top], paper, 1.8)
        ink(pen, [x + lean - 3, top + 6, x + lean + 3, top + 6], 4, '#b02a16', EVEN)
      }
      // The cup comes after the sticks and covers them from its rim at -10 down to their feet at
      // 6, so they seem to stand in it.
      board(pen, '-23 -10, 23 -10, 20 42, -20 42', main, 2.6)
      for (const y of [-4, 34]) ink(pen, [-22, y, 22, y], 3.4, '#b23a24', EVEN)
      sign(pen, words || '签', 0, 16, 26, '#2a4a26')
    },
  },
  pages: {
    of: ['paper', 'azure'],
    paint(pen, { main, words }) {
      turned(pen, 0.16, () => board(pen, '-24 -34, 28 -34, 28 36, -24 36', main, 2.2))
      turned(pen, -0.08, () => {
        part(pen, '-27 -38, 0 -36, 24 -38, 23 0, 26 34, 8 30, -8 36, -27 32, -25 0', main)
        column(pen, words || '残', 0, -32, 62, 42, '#3a2a1e')
      })
    },
  },
  notebook: {
    of: ['jade', 'gold'],
    paint: (pen, { main, trim }) =>
      turned(pen, 0.14, () => {
        board(pen, '-26 -34, 30 -34, 30 38, -26 38', paper, 2.2)
        board(pen, '-30 -38, 25 -38, 25 34, -30 34', main, 2.4)
        part(pen, '-3 -22, 8 -12, 8 4, -3 14, -14 4, -14 -12', trim, 2)
        bead(pen, -3, -4, 5, jade)
        ink(pen, '-3 34, 2 44, -4 52', 4, '#b23a24', { from: 0.9 })
        gleam(pen, '20 -32, 20 4', 2.2, 0.4)
      }),
  },
  brush: {
    of: ['bamboo', 'gold'],
    paint: (pen, { main, trim }) =>
      turned(pen, 0.72, () => {
        board(pen, '-5 -50, 5 -50, 5 20, -5 20', main, 2.4)
        board(pen, '-7 18, 7 18, 7 26, -7 26', trim, 2)
        part(pen, '-7 26, 7 26, 8 38, 0 58, -8 38', ['#7d747a', '#2a2220', '#0c0808'], 2.2)
        ink(pen, '0 -50, 10 -58, 16 -46', 3, '#b23a24', { from: 0.9 })
      }),
  },
  inkstone: {
    of: ['black', 'gold'],
    paint: (pen, { main, trim }) =>
      turned(pen, -0.22, () => {
        part(pen, '-42 -26, 0 -30, 42 -26, 46 12, 42 34, 0 38, -42 34, -46 12', main)
        patch(pen, '-35 -20, 0 -24, 35 -20, 38 8, 30 17, 0 20, -30 17, -38 8', '#0e0a0c')
        // Water stands in its deep end, ground ink beside it.
        patch(
          pen,
          '-35 -19, -6 -23, 4 -12, -4 2, 6 18, -29 16, -37 8',
          ramp(pen, -36, -20, 0, 18, '#cfeaf0', '#5f9fb8', '#2c5c7a'),
          1.6,
        )
        ink(pen, '-29 -10, -20 -13, -11 -10', 2.4, '#ffffff', { from: 0.5 })
        // one wave along the rim
        ink(pen, '-34 28, -16 31, 2 29, 16 22, 27 22, 30 28, 24 30', 3.2, trim[1], { from: 0.3, to: 0.7 })
        gleam(pen, '30 -25, 38 -23', 2.6)
      }),
  },
  inkstick: {
    of: ['black', 'gold'],
    paint: (pen, { main, trim, words }) =>
      turned(pen, 0.5, () => {
        board(pen, '-13 -44, 13 -44, 13 44, -13 44', main, 2.6)
        pen.strokeStyle = trim[1]
        pen.lineWidth = 1.6
        pen.strokeRect(-9, -39, 18, 78)
        column(pen, words || '藏锋', 0, -34, 68, 17, trim[0])
      }),
  },
  /** A lion guards it; what it prints stands on its front. */
  seal: {
    of: ['jade', 'red'],
    paint: (pen, { main, trim, words }) =>
      local(pen, 0, 5, 0.9, () => {
        const [, colour, dark] = main
        board(pen, '-36 30, 24 30, 40 18, 40 28, 25 42, -36 42', trim, 2.4)
        board(pen, '24 -2, 40 -13, 40 19, 24 32', [colour, dark, dark], 2.4)
        // The top goes back by 16 to the right and 11 up from the front's upper edge. The front is
        // painted last of the block so that its outline covers the joints.
        board(pen, '-36 -2, -20 -13, 40 -13, 24 -2', [main[0], main[0], colour], 2.4)
        board(pen, '-36 -2, 24 -2, 24 32, -36 32', main, 2.6)
        pen.strokeStyle = dark
        pen.lineWidth = 1.6
        pen.strokeRect(-31, 3, 50, 24)
        // Here the height decides: one sign gets a pitch of 22 and a size of 21.56, below the 23
        // allowed, and stands at -6, 15, the middle of the frame.
        column(pen, words || '印', -6, 4, 22, 23, dark)
        // the tail, the back, the paws
        for (const [wide, ground] of [
          [9, INK],
          [4.6, colour],
        ] as const)
          ink(pen, '24 -14, 35 -20, 36 -33, 27 -36, 27 -28', wide, ground, { from: 1, to: 0.7 })
        part(pen, '-12 -7, -10 -26, 6 -32, 22 -27, 30 -15, 28 -7, 8 -5', main)
        ink(pen, '11 -7, 10 -16, 20 -20', 2.4, dark, { from: 0.7 })
        part(pen, '-26 -5, -27 -11, -16 -14, -6 -11, -5 -5', main, 2.2)
        // curls round a face with a broad nose
        for (const [x, y, wide] of [
          [4, -24, 6],
          [-2, -16, 6],
          [5, -34, 6.4],
          [0, -42, 6.4],
          [-9, -46, 6],
        ] as const) {
          bead(pen, x, y, wide, [colour, colour, dark])
          ink(pen, [x - 2, y + 2, x - 2, y - 2, x + 2, y - 2, x + 2, y + 1], 1.6, main[0], EVEN)
        }
        part(
          pen,
          '-18 -45, -8 -42, -3 -32, -6 -20, -16 -14, -27 -16, -32 -22, -33 -31, -27 -35, -25 -42',
          main,
          2.2,
        )
        ink(pen, '-27 -37, -20 -40, -13 -36', 4, dark, { from: 0.6, to: 0.4 })
        bead(pen, -18, -33, 2.6, MATERIALS.black)
        bead(pen, -31, -29, 3.4, [colour, dark, dark])
        ink(pen, '-30 -21, -22 -23, -14 -20, -11 -25', 2.2, dark, EVEN)
        gleam(pen, '-31 36, 4 36', 2, 0.35)
        gleam(pen, '34 -6, 34 10', 2.2, 0.5)
      }),
  },
  board: {
    of: ['timber', 'gold'],
    paint(pen, { main, trim, words }) {
      board(pen, '-46 -22, 46 -22, 46 22, -46 22', main, 2.8)
      pen.strokeStyle = trim[1]
      pen.lineWidth = 3
      pen.strokeRect(-41, -17, 82, 34)
      // Without words it is one that notices hang on.
      if (!words) {
        for (const [x, turn] of [
          [-21, -0.06],
          [19, 0.08],
        ] as const)
          local(pen, x, 1, 1, () =>
            turned(pen, turn, () => {
              board(pen, '-15 -14, 15 -14, 15 14, -15 14', paper, 1.6)
              pulls(pen, '2.2: -9 -6, 9 -6\n2.2: -9 0, 9 0\n2.2: -9 6, 3 6', INK, EVEN)
              bead(pen, 0, -13, 2.6, red)
            }),
          )
      }
      // The notices don't end the painting: an empty string simply gives no signs to loop over.
      // `words` has to be a string, since undefined can't be spread.
      const signs = [...words]
      // Past two signs the size is 74 shared out: three get 24.67 each. With the gaps a row of any
      // length stays under 78.5, inside the frame of 82.
      const size = Math.min(30, 74 / signs.length)
      signs.forEach((each, i) => {
        sign(pen, each, (i - (signs.length - 1) / 2) * size * 1.06, 0, size, trim[0])
      })
      for (const x of [-34, 34]) ink(pen, [x, -22, x * 0.5, -40, 0, -44], 2.6, '#b23a24', EVEN)
      bead(pen, 0, -43, 4, gold)
    },
  },
  chess: {
    of: ['timber', 'white'],
    paint(pen, { main }) {
      board(pen, '-44 -12, 0 -36, 44 -12, 44 -4, 0 20, -44 -4', main)
      for (let i = 1; i < 5; i++) {
        ink(pen, [-40 + i * 8, -14 - i * 4, i * 8, 12 - i * 4.6], 1.2, 'rgba(30,14,6,.7)', EVEN)
        // The mirror image of the line before, with both x values negated; together they make the
        // grid.
        ink(pen, [40 - i * 8, -14 - i * 4, -i * 8, 12 - i * 4.6], 1.2, 'rgba(30,14,6,.7)', EVEN)
      }
      for (const [x, y, dark] of [
        [-8, -12, 1],
        [6, -16, 0],
        [0, -4, 1],
        [16, -10, 0],
        [-18, -10, 0],
      ])
        bead(pen, x, y, 4.4, dark ? ['#7d747a', '#2a2220', '#0c0808'] : ['#ffffff', '#ffffff', '#c9c2b0'])
      bead(pen, 22, 26, 13, MATERIALS.clay)
      bead(pen, -24, 26, 13, MATERIALS.black)
    },
  },
}
