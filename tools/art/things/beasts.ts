/*
 * Paints living creatures, a tree, a lattice window and a seated figure, as entries that pair two
 * material names with a paint routine. A routine receives a pen and the made materials, whose
 * three tones run from light to dark, and draws around the origin with y growing downward. Shapes
 * are laid from back to front, so a later one hides the inner ends of those before it, and
 * reordering calls changes what lies on top. The snake and the serpent share one routine and
 * differ by a flag.
 */
import { dot, EVEN, INK, ink, patch, polygon, ramp, soft } from '../brush/ink'
import type { Pen } from '../canvas'
import { faint } from '../palette'
import { gleam, type Made, type Material, part, type Thing } from './materials'

/** A thick body along a line: ink, skin, a lit back, scales. */
function coil(pen: Pen, line: string, width: number, [light, colour, dark]: Material): void {
  // Five units wider than the skin painted next, so a dark rim stays visible: width 17 gives 22
  // units of ink.
  ink(pen, line, width + 5, INK, EVEN)
  ink(pen, line, width, colour, EVEN)
  ink(pen, line, width * 0.36, faint(light, 0.8), { from: 0.4, to: 0.4 })
  pen.save()
  // The dash pattern would stick to the pen and break up later strokes; the save and restore
  // around it confine it to the scales.
  pen.setLineDash([2.4, 6])
  ink(pen, line, width * 0.2, faint(dark, 0.7), EVEN)
  pen.restore()
}

/**
 * Stacks three coils from the ground up, narrowing from 17 to 15 to 14. The ink rim of a higher
 * coil falls across the lower one and separates them. The head comes after the coils and covers
 * the end of the neck.
 */
function serpent(pen: Pen, { main, trim }: Made, crowned: boolean): void {
  coil(pen, '-34 34, 4 44, 42 32, 36 12, 0 10, -32 18', 17, main)
  coil(pen, '-30 16, -4 26, 28 14, 24 -6, -2 -8', 15, main)
  coil(pen, '8 6, 20 -12, 10 -30, -8 -34', 14, main)
  part(pen, '6 -46, -10 -50, -28 -42, -42 -28, -38 -20, -20 -20, -2 -22, 10 -32', main, 3)
  ink(pen, '-40 -24, -24 -26, -8 -28', 2, INK)
  ink(pen, '-41 -23, -50 -18, -56 -22', 2.2, '#c2351f', EVEN)
  // Starts at -50 -18, the bend of the stroke above, so the two together make a forked tongue.
  ink(pen, '-50 -18, -55 -13', 1.8, '#c2351f', EVEN)
  dot(pen, -18, -38, 4, trim[1], 1.6)
  dot(pen, -19, -38, 1.6, INK)
  gleam(pen, '-4 -46, -16 -46, -28 -38', 2.4)
  // Horns take the second trim tone, the same as the eye, and are painted last, over the finished
  // head.
  if (crowned)
    for (const horn of ['0 -46, 10 -54, 12 -66', '8 -42, 20 -48, 26 -58'])
      ink(pen, horn, 6, trim[1], { from: 0.9 })
}

/** What lives, and what was made to look as if it did. */
export const beasts: Record<string, Thing> = {
  snake: { of: ['leaf', 'amber'], paint: (pen, made) => serpent(pen, made, false) },
  serpent: { of: ['white', 'gold'], paint: (pen, made) => serpent(pen, made, true) },
  turtle: {
    of: ['jade', 'bronze'],
    // Legs and head go down before the shell, which hides where they join: the head reaches right
    // to x -24, ten units inside the shell's left edge at -34.
    paint(pen, { main, trim }) {
      soft(pen, 0, 34, 1, '#120c08', 0.6, 46, 8)
      for (const leg of ['-30 14, -42 26, -38 36, -22 32', '26 14, 44 24, 42 36, 24 32'])
        part(pen, leg, main, 2.6)
      part(pen, '-24 6, -40 -2, -54 -6, -58 4, -50 12, -34 18', main, 2.8)
      dot(pen, -49, 0, 2.2, INK)
      ink(pen, '-57 6, -48 8', 1.8, INK)
      part(pen, '-34 22, -34 -6, -14 -28, 10 -32, 34 -16, 42 10, 38 26, 0 32', trim, 3.2)
      // The plates have a faint fill, so the shading of the shell below still shows through them.
      for (const plate of [
        '-12 -12, 4 -18, 18 -10, 16 6, 0 12, -12 4',
        '-30 2, -14 6, -10 20, -28 20',
        '20 8, 36 8, 36 22, 18 22',
        '22 -12, 34 -4, 38 4, 22 2',
        '-26 -6, -14 -18, -14 0, -28 0',
      ])
        polygon(pen, plate, faint(trim[0], 0.28), 2, faint(trim[2], 0.9))
      gleam(pen, '-16 -22, 4 -27, 22 -20')
    },
  },
  tree: {
    of: ['leaf', 'red'],
    // Trunk and branch keep a fixed brown whatever the materials; main colours the crowns and trim
    // the dots. The crowns cover the top of the trunk.
    paint(pen, { main, trim }) {
      ink(pen, '0 46, -4 22, 4 2, 0 -14', 13, '#4a3020', { from: 1, to: 0.5 })
      ink(pen, '0 8, 18 -8, 26 -22', 7, '#4a3020', { from: 0.9 })
      for (const crown of [
        '-44 -2, -40 -26, -20 -34, -2 -24, -4 -4, -24 8',
        '-14 -22, -10 -46, 14 -50, 30 -36, 22 -16, 0 -14',
        '8 -4, 14 -24, 38 -28, 48 -8, 36 10, 16 8',
      ])
        part(pen, crown, main, 2.8)
      // These spots are placed by hand on the three crowns and must move along if a crown changes.
      for (const [x, y] of [
        [-30, -14],
        [-14, -20],
        [4, -36],
        [16, -26],
        [28, -8],
        [38, -16],
        [-22, 0],
      ])
        dot(pen, x, y, 4, trim[1], 1.4)
    },
  },
  window: {
    of: ['timber', 'paper'],
    paint(pen, { main, trim }) {
      polygon(pen, '-42 -42, 42 -42, 42 42, -42 42', ramp(pen, 42, -42, -42, 42, ...main), 3.4)
      // Panes 31 wide start at -34 and 3, so they end at -3 and 34. That leaves a post of 6
      // between them and a frame of 8 outside.
      for (const left of [-34, 3]) {
        polygon(
          pen,
          [left, -34, left + 31, -34, left + 31, 34, left, 34],
          ramp(pen, 30, -34, -30, 34, trim[0], trim[1]),
          2.4,
        )
        for (const step of [8, 16, 24]) ink(pen, [left + step, -34, left + step, 34], 2.6, main[2], EVEN)
        for (const y of [-20, 0, 20]) ink(pen, [left, y, left + 31, y], 2.6, main[2], EVEN)
      }
    },
  },
  lohan: {
    of: ['stone', 'gold'],
    paint(pen, { main }) {
      // One ramp serves shoulders, ears and head. It is fixed to the figure, not to a single
      // patch, so the light runs across them as over one block.
      const skin = ramp(pen, 30, -50, -30, 40, main[0], main[1], main[2])
      patch(pen, '-44 46, -40 16, -22 6, 0 4, 22 6, 40 16, 44 46', skin, 3)
      patch(pen, '-28 -14, -34 -18, -36 -4, -30 4', skin, 2.4)
      patch(pen, '28 -14, 34 -18, 36 -4, 30 4', skin, 2.4)
      patch(pen, '-28 -16, -24 -42, 0 -52, 24 -42, 28 -16, 22 8, 0 18, -22 8', skin, 3)
      // Both brows run from the outer end inward, as do the eyes below, so the taper comes out
      // mirrored.
      for (const line of ['-22 -18, -14 -24, -4 -19', '22 -18, 14 -24, 4 -19'])
        ink(pen, line, 5, main[2], { from: 0.6 })
      for (const eye of ['-19 -10, -12 -13, -5 -9', '19 -10, 12 -13, 5 -9'])
        ink(pen, eye, 3, INK, { from: 0.5 })
      ink(pen, '-1 -12, -4 -2, 3 -1', 2.2, main[2])
      ink(pen, '-9 7, 0 9, 9 6', 2.8, main[2])
      dot(pen, 0, -31, 2.6, main[2])
      for (const fold of ['-26 14, -6 28, 14 46', '-40 26, -20 34, -8 46', '30 14, 22 30, 26 46'])
        ink(pen, fold, 3, faint(main[2], 0.8))
      gleam(pen, '6 -46, 17 -39, 21 -28')
    },
  },
}
