/*
 * Paints the table, a pair of thrown dice, a toothed wheel and the windowed chest straight onto
 * the pen it is given. The table and the chest are built as stacks of shapes, each smaller one
 * laid over the last so that only a border of the lower one shows; the order of the calls is
 * therefore part of the design. The wheel is drawn around 0, 0, so its caller has to place the
 * origin first, while the chest starts from its top left corner.
 */
import { dot, INK, polygon, ramp, soft } from '../brush/ink'
import type { Pen } from '../canvas'
import { faint } from '../palette'
import type { PictureRecipe } from '../recipes'
import { paintThing } from '../things/paint'
import { die } from './pips'

/** Around the middle of the screen: where prizes lie, and how large they look from the player's side. */
const sockets: [x: number, y: number, scale: number][] = [
  [-250, 195.5, 1],
  [2, 194.5, 1],
  [250, 194.5, 1],
  [-226, 37.5, 0.8],
  [224, 34.5, 0.8],
  [-205, -82.5, 0.75],
  [199, -81.5, 0.75],
  [-179, -185.5, 0.7],
  [1, -187.5, 0.7],
  [178, -187.5, 0.7],
]
const CENTRE = { x: 0, y: -45 }
const GOLD = ['#f7dfa0', '#c9953e', '#7a5220'] as const

/** A table of red lacquer, narrower at its far end, with ten places around the sign of heaven and earth. */
export function board(pen: Pen, width: number, height: number): void {
  pen.translate(width / 2, height / 2)
  // Moves all four corners outwards by so much, and a negative number moves them in: 8 puts the
  // top left corner at -256 -262, -12 puts it at -236 -242.
  const edge = (out: number) =>
    `${-248 - out} ${-254 - out}, ${248 + out} ${-254 - out}, ${344 + out} ${266 + out}, ${-344 - out} ${266 + out}`
  soft(pen, 0, 40, 380, '#120806', 0.8, 1, 0.85)
  polygon(
    pen,
    '-352 268, 352 268, 336 306, -336 306',
    ramp(pen, 0, 268, 0, 306, '#5a1c12', '#2a0c08'),
    4,
    INK,
  )
  polygon(pen, edge(8), ramp(pen, 0, -260, 0, 270, ...GOLD), 4, INK)
  polygon(pen, edge(0), ramp(pen, 0, -260, 0, 270, '#6a1f14', '#9a3220', '#7a2416'), 3, INK)
  polygon(pen, edge(-12), faint('#000000', 0), 2.5, '#d9a94e')
  soft(pen, CENTRE.x, CENTRE.y, 230, '#ffb45a', 0.5, 1, 0.75)

  pen.save()
  pen.translate(CENTRE.x, CENTRE.y)
  // Flattens the circles to suit the slanted table: the outer one of radius 132 ends up about 103
  // high above and below its middle.
  pen.scale(1, 0.78)
  dot(pen, 0, 0, 132, ramp(pen, 0, -130, 0, 130, ...GOLD), 4)
  dot(pen, 0, 0, 124, ramp(pen, 0, -124, 0, 124, '#2f1a14', '#4a2a1c'), 2)
  trigrams(pen, 106)
  dot(pen, 0, 0, 86, ramp(pen, 0, -86, 0, 86, '#1d1512', '#38221a'), 3, '#d9a94e')
  // Without this the sockets below would be squashed and shifted along with the sign.
  pen.restore()

  for (const [x, y, scale] of sockets) {
    pen.save()
    pen.translate(x, y)
    pen.scale(scale, scale)
    soft(pen, 0, 8, 84, '#1a0806', 0.75)
    // The gold square has to come first: the dark one covers all but 6 units of it on each side,
    // which is the rim.
    for (const [half, fill] of [
      [64, ramp(pen, 0, -64, 0, 64, ...GOLD)],
      [58, ramp(pen, 0, -58, 0, 58, '#24120e', '#4a2018')],
    ] as const) {
      pen.beginPath()
      pen.roundRect(-half, -half, half * 2, half * 2, 14)
      pen.fillStyle = fill
      pen.fill()
    }
    pen.restore()
  }
}

/** The eight signs of broken and whole lines. */
function trigrams(pen: Pen, radius: number): void {
  for (let sign = 0; sign < 8; sign++) {
    pen.save()
    pen.rotate((sign * Math.PI) / 4)
    pen.translate(0, -radius)
    pen.fillStyle = '#e6bf6a'
    for (let line = 0; line < 3; line++) {
      const y = (line - 1) * 8 - 2
      // Each bit of the number decides one line: sign 5 is 101 in binary, so whole, broken, whole.
      // A broken line spans the same 34 units, with a gap of 8.
      if ((sign >> line) & 1) pen.fillRect(-17, y, 34, 4.4)
      else for (const x of [-17, 4]) pen.fillRect(x, y, 13, 4.4)
    }
    pen.restore()
  }
}

/** Two dice that show so many together. */
export function thrown(pen: Pen, width: number, height: number, { part = 2 }: PictureRecipe): void {
  // The first die takes as much as it can and leaves at least 1: 9 becomes 6 and 3, 4 becomes 3
  // and 1. The sum must lie between 2 and 12, as 13 would leave 7 for a die that has no such face.
  const more = Math.min(6, part - 1)
  soft(pen, width / 2, height / 2, width * 0.7, '#ffe2a0', 0.9, 1, height / width)
  for (const [x, y, turn, shows] of [
    [width * 0.4, height * 0.3, -0.2, more],
    [width * 0.6, height * 0.7, 0.16, part - more],
  ] as const) {
    pen.save()
    pen.translate(x, y)
    pen.rotate(turn)
    die(pen, width * 0.54, shows)
    pen.restore()
  }
}

/** A wheel of bronze, as machines have. */
export function wheel(pen: Pen, size: number): void {
  const metal = ramp(pen, 0, -size / 2, 0, size / 2, '#e6c27a', '#a9743a', '#5a361c')
  const teeth = 12
  const rim: number[] = []
  for (let i = 0; i < teeth * 4; i++) {
    const angle = (i / (teeth * 4)) * Math.PI * 2
    // Two points far out, then two further in, make one tooth: at size 100 they lie at 48 and 40.
    const reach = (size / 2) * (i % 4 < 2 ? 0.96 : 0.8)
    rim.push(Math.cos(angle) * reach, Math.sin(angle) * reach)
  }
  polygon(pen, rim, metal, size * 0.018)
  dot(pen, 0, 0, size * 0.3, '#2a1810', size * 0.014)
  dot(pen, 0, 0, size * 0.26, metal)
  for (let i = 0; i < 4; i++) {
    pen.save()
    pen.rotate((i * Math.PI) / 2)
    pen.fillStyle = metal
    pen.fillRect(-size * 0.035, -size * 0.36, size * 0.07, size * 0.72)
    pen.restore()
  }
  dot(pen, 0, 0, size * 0.09, '#5a361c', size * 0.014)
}

/** What the reel spins in: a chest of dark wood with a window. */
export function reelBox(pen: Pen, width: number, height: number): void {
  const frame = (inset: number, radius: number) => {
    pen.beginPath()
    pen.roundRect(inset, inset, width - inset * 2, height - inset * 2, radius)
  }
  // From the outside in: the growing insets leave bands of 4, 10, 26 and 6 around the window.
  for (const [inset, radius, fill] of [
    [0, 34, '#1a0f0a'],
    [4, 32, ramp(pen, 0, 0, 0, height, ...GOLD)],
    [14, 26, ramp(pen, 0, 0, 0, height, '#7a2a1a', '#4a160e')],
    [40, 18, ramp(pen, 0, 0, 0, height, ...GOLD)],
    [46, 14, ramp(pen, 0, 0, 0, height, '#1d1310', '#3a241a', '#1d1310')],
  ] as const) {
    frame(inset, radius)
    pen.fillStyle = fill
    pen.fill()
  }
  for (const x of [0.12, 0.88]) paintThing(pen, 'dice', width * x, 26, 40)
}
