/*
 * Draws the pavilion and the gate, each with x as its middle and foot as its ground line, from the
 * far parts to the near ones. Both set red columns, cover the upper ends with a painted beam, lay
 * the roof over that and hang two lanterns last. The gate also has a wall to each side and a view
 * through its opening.
 */
import { EVEN, ink, polygon, ramp, soft } from '../brush/ink'
import type { Pen } from '../canvas'
import { lantern } from '../land/lantern'
import { BLUE, behind, fold } from '../land/mountains'
import { roof } from '../land/palace'
import { paintThing } from '../things/paint'

const column = (pen: Pen, x: number, top: number, foot: number, half = 7) =>
  polygon(
    pen,
    [x - half, top, x + half, top, x + half, foot, x - half, foot],
    ramp(pen, x - half, 0, x + half, 0, '#5f1c10', '#b8432a', '#e2724a', '#8a2c1a'),
    1.8,
  )

/** Where friends sit over a game: a roof on four columns, open to all sides. */
export function pavilion(pen: Pen, x: number, foot: number): void {
  const [half, high] = [104, 150]
  const top = foot - high
  soft(pen, x, foot + 14, 1, '#2f3a2a', 0.5, half * 1.5, 20)
  polygon(
    pen,
    [x - half - 22, foot - 4, x + half + 22, foot - 4, x + half + 34, foot + 18, x - half - 34, foot + 18],
    ramp(pen, 0, foot - 4, 0, foot + 18, '#efe6cd', '#a59d86'),
    2,
  )
  // The rear pair: closer together, slimmer and ending 8 higher than the front pair, which comes
  // after the furniture and so stands before it.
  for (const at of [-half * 0.62, half * 0.62]) column(pen, x + at, top, foot - 8, 5)
  // A rail to lean on, low enough to look over.
  for (const side of [-1, 1]) {
    // Each rail runs from the front column inwards to 0.34 of half, which leaves about 71 open in
    // the middle. The sign of to - from changes with the side, so one loop serves both.
    const [from, to] = [x + side * half, x + side * half * 0.34]
    ink(pen, [from, foot - 44, to, foot - 44], 7, '#6a2c1a', EVEN)
    for (let i = 0; i <= 5; i++) {
      const at = from + ((to - from) * i) / 5
      ink(pen, [at, foot - 44, at + side * 4, foot - 6], 3, '#a8452c', EVEN)
    }
  }
  polygon(
    pen,
    [x - 34, foot - 36, x + 34, foot - 36, x + 40, foot - 28, x - 40, foot - 28],
    ramp(pen, 0, foot - 36, 0, foot - 28, '#f3ead2', '#b9ae92'),
    2,
  )
  polygon(pen, [x - 9, foot - 28, x + 9, foot - 28, x + 13, foot - 2, x - 13, foot - 2], '#a59d86', 1.8)
  paintThing(pen, 'teapot', x + 14, foot - 50, 28)
  paintThing(pen, 'cup', x - 16, foot - 42, 16)
  for (const at of [-half, half]) column(pen, x + at, top, foot, 7)
  polygon(
    pen,
    [x - half - 8, top - 4, x + half + 8, top - 4, x + half + 8, top + 16, x - half - 8, top + 16],
    ramp(pen, 0, top - 4, 0, top + 16, '#3f7f74', '#2c4f74'),
    2,
  )
  roof(pen, x, top + 4, half + 46, 96, { tile: '#5f7a62', ridge: 0.22, lift: 34, plain: true })
  for (const side of [-1, 1]) lantern(pen, x + side * (half - 26), top + 42, 11, true)
}

/** The way out into the world: a roofed gate in a white wall, its doors open on far hills. */
export function gateway(pen: Pen, x: number, foot: number, reach = 230): void {
  const [half, high] = [76, 146]
  const top = foot - high
  soft(pen, x, foot + 8, 1, '#2f3a2a', 0.5, 250, 18)
  // With x 1050 and the default reach the walls span 820 to 974 and 1126 to 1280.
  for (const side of [-1, 1]) wall(pen, x + side * half, x + side * reach, foot)
  pen.save()
  pen.beginPath()
  pen.rect(x - half, top, half * 2, high)
  // Keeps the hills and the way inside the opening. It must be lifted before the doors, whose free
  // edges reach 12 below foot.
  pen.clip()
  pen.fillStyle = ramp(pen, 0, top, 0, foot, '#bcd8d6', '#fbe6c8', '#f0dcae')
  pen.fillRect(x - half, top, half * 2, high)
  fold(pen, x - 22, foot - 34, 110, 84, behind(BLUE, '#f8e6cc', 0.2), 4, { moss: 0.5 })
  fold(pen, x + 42, foot - 34, 90, 58, behind(BLUE, '#f8e6cc', 0.4), 6, { moss: 0.5 })
  polygon(pen, [x - 8, foot - 40, x + 4, foot - 40, x + 44, foot, x - 40, foot], '#f6e6be')
  pen.restore()
  for (const side of [-1, 1]) {
    // The free edge sits 12 lower than the hinge at top and bottom, which makes the leaf look
    // swung towards the viewer.
    const [hinge, edge] = [x + side * half, x + side * (half - 30)]
    polygon(
      pen,
      [hinge, top + 18, edge, top + 30, edge, foot + 12, hinge, foot],
      ramp(pen, hinge, 0, edge, 0, '#6a2014', '#a83c24'),
      2.4,
    )
    for (let row = 0; row < 4; row++) paintThing(pen, 'ring', (hinge + edge) / 2, top + 52 + row * 24, 9)
    column(pen, hinge, top - 6, foot + 2, 9)
  }
  polygon(
    pen,
    [x - half - 16, top - 8, x + half + 16, top - 8, x + half + 16, top + 18, x - half - 16, top + 18],
    ramp(pen, 0, top - 8, 0, top + 18, '#3f7f74', '#2c4f74'),
    2,
  )
  roof(pen, x, top, half + 58, 82, { tile: '#536f78', ridge: 0.56, lift: 26, plain: true })
  for (const side of [-1, 1]) lantern(pen, x + side * (half + 4), top + 46, 13, true)
}

function wall(pen: Pen, from: number, to: number, foot: number): void {
  const top = foot - 92
  // The gate counts outwards from its middle, so on its left side from is the larger number. The
  // loop over the tiles needs left below right, or it would draw none.
  const [left, right] = [Math.min(from, to), Math.max(from, to)]
  polygon(
    pen,
    [left, top, right, top, right, foot, left, foot],
    ramp(pen, 0, top, 0, foot, '#d9cdb2', [0.3, '#fbf4e2'], '#e6dcc2'),
    2,
  )
  polygon(pen, [left, foot - 12, right, foot - 12, right, foot, left, foot], '#8f8f80', 1.6)
  polygon(pen, [left - 4, top - 14, right + 4, top - 14, right + 8, top + 4, left - 8, top + 4], '#4a626a', 2)
  // A wall 154 long gets 18 of these lines.
  for (let at = left; at < right; at += 9) ink(pen, [at, top - 13, at - 1, top + 3], 2, '#28383e', EVEN)
}
