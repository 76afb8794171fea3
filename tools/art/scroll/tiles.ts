/*
 * Paints a wide landscape in separate pieces that have to meet without seams, and the ranges and
 * sky behind it. `land` moves the pen so that scroll coordinates hold in every piece, then lays
 * down ground, river and road before the things that stand on them. The random loops run through
 * the same sequence whatever the piece and skip only after taking their numbers; a test moved
 * ahead of a `chance()` call would make neighbours disagree. `range` keeps to the same rule, while
 * `air` has no parts.
 */
import { SCROLL } from '../../../game/shared/world/scroll'
import { contour, dot, INK, ink, ramp, soft } from '../brush/ink'
import { blotches, mist } from '../brush/mist'
import { type Point, trace } from '../brush/points'
import { type Pen, sheet } from '../canvas'
import { behind, fold } from '../land/mountains'
import { blend, faint } from '../palette'
import { random } from '../random'
import type { PictureRecipe } from '../recipes'
import { countryAt, isDry, shore, stream } from './country'
import { road, standings } from './layout'

/** Above this the land is clear: ranges farther away move behind it. */
const HORIZON = 500
const { width: WIDTH, height: HEIGHT } = SCROLL

/** One piece of the land, `part` counted from 1; all pieces are as wide as the picture. */
export function land(pen: Pen, width: number, _height: number, { part = 1 }: PictureRecipe): void {
  const left = (part - 1) * width
  // True if the span from x - reach to x + reach touches this piece. With pieces 1000 wide,
  // something at 950 with reach 60 is drawn in both part 1 and part 2.
  const near = (x: number, reach: number) => x + reach > left && x - reach < left + width
  pen.save()
  pen.translate(-left, 0)
  plain(pen, left, width)
  river(pen, left, width)
  swells(pen, near)
  way(pen, left, width)
  // The first row of ground mist. `next` only grows, so the standing things must come in order of
  // y for mist to fall between those behind and those in front.
  let next = 587
  const chance = random(19)
  for (const { x, y, reach, paint } of standings()) {
    // Before something at y = 800 the rows 587 and 717 are laid, and `next` waits at 847. No row
    // follows the last standing thing.
    for (; y > next; next += 130)
      for (let from = -200; from < WIDTH; from += 800) {
        const at = from + chance() * 400
        const long = 560 + chance() * 300
        const strength = 0.34 + chance() * 0.3
        if (near(at + long / 2, long / 2)) mist(pen, at, next - 50, long, 84, strength, next + from)
      }
    if (near(x, reach)) paint(pen)
  }
  pen.restore()
}

/** Countries pass into each other. */
function meadowAt(x: number): string {
  // Nine samples 55 apart reach 220 to either side, so a border between countries turns into a
  // gradual change.
  const around = Array.from({ length: 9 }, (_, i) => countryAt(x + (i - 4) * 55).meadow)
  // A running mean: the second sample is mixed in by 1/2, the third by 1/3, the ninth by 1/9,
  // which gives all nine the same weight.
  return blend(
    around.reduce((a, b, i) => blend(a, b, 1 / (i + 1))),
    '#dccb9c',
    0.36,
  )
}

/** Meadows in the colours of their country, from the horizon's haze down. */
function plain(pen: Pen, left: number, width: number): void {
  // Needs a sheet of its own, because the fade below erases pixels and would also cut into
  // whatever the shared pen already holds.
  const ground = sheet(width, HEIGHT)
  ground.pen.translate(-left, 0)
  // The 29 stops include both edges, so the last colour of one piece is computed for the same x as
  // the first colour of the next.
  const steps = Array.from({ length: 29 }, (_, i): [number, string] => [
    i / 28,
    meadowAt(left + (width * i) / 28),
  ])
  ground.pen.fillStyle = ramp(ground.pen, left, 0, left + width, 0, ...steps)
  ground.pen.fillRect(left, 0, width, HEIGHT)
  const wide = { seed: 3, wide: 1.4, high: 0.6 }
  blotches(ground.pen, 0, HORIZON - 60, WIDTH, HEIGHT, '#6f8f60', { ...wide, opacity: 0.4, cover: 0.08 })
  blotches(ground.pen, 0, HORIZON - 60, WIDTH, HEIGHT, '#b98a4c', {
    ...wide,
    seed: 9,
    wide: 2,
    opacity: 0.24,
    cover: 0.1,
  })
  // Keeps the ground only as far as the ramp is opaque: nothing above y = 430, all of it below
  // 550. The ranges can show through the gap.
  ground.pen.globalCompositeOperation = 'destination-in'
  ground.pen.fillStyle = ramp(ground.pen, 0, HORIZON - 70, 0, HORIZON + 50, 'rgba(0,0,0,0)', '#000000')
  ground.pen.fillRect(left, 0, width, HEIGHT)
  pen.drawImage(ground.canvas, left, 0)
}

/** The plain is never empty: low swells of ground. */
function swells(pen: Pen, near: (x: number, reach: number) => boolean): void {
  const chance = random(23)
  for (let i = 0; i < 1000; i++) {
    const x = chance() * WIDTH
    const y = 527 + chance() * 1140
    const width = 90 + chance() * 170
    const height = 12 + chance() * 18
    if (!near(x, width) || !isDry(x, y, 26)) continue
    const { meadow } = countryAt(x)
    // Between 3000 and 4800 the swells take on hardly any green.
    const green = x < 3000 || x > 4800 ? 0.35 : 0.08
    const tint = { top: blend(meadow, '#7d8f5e', green), mid: meadow, foot: meadow, line: '#6a6a48' }
    fold(pen, x, y, width, height, tint, i, { lines: 0.16, moss: 0.3, opacity: 0.62, sunny: false })
  }
}

function river(pen: Pen, left: number, width: number): void {
  // Points run from 32 before the piece to at least 32 past it, so the ends of the broad strokes
  // stay out of sight. A width of 800 gives 55 points.
  const banks = (side: number) =>
    Array.from({ length: Math.ceil(width / 16) + 5 }, (_, i): Point => {
      const x = left - 32 + i * 16
      return [x, stream(x) + side * shore(x)]
    })
  const [upper, lower] = [banks(-1), banks(1)]
  pen.save()
  // Down one bank and back along the other makes a closed shape. The copy matters, since `reverse`
  // works in place and `lower` is still stroked from left to right afterwards.
  trace(pen, [...upper, ...[...lower].reverse()])
  pen.fillStyle = ramp(pen, 0, 727, 0, HEIGHT, '#bccfc2', '#9dbcb6', '#7c9fa2')
  pen.fill()
  // From here to the restore, paint stays on the water.
  pen.clip()
  blotches(pen, 0, 667, WIDTH, HEIGHT - 667, '#416f7c', {
    opacity: 0.5,
    seed: 21,
    wide: 2.4,
    high: 0.3,
    cover: 0.08,
  })
  // Light gathers at the banks: strokes get narrower and stronger, and the clip leaves only their
  // inner half, 22, 12 and 5 wide.
  for (const [line, strength] of [
    [44, 0.16],
    [24, 0.2],
    [10, 0.34],
  ])
    for (const bank of [upper, lower]) {
      pen.strokeStyle = faint('#f1ead0', strength)
      pen.lineWidth = line
      trace(pen, bank, false)
      pen.stroke()
    }
  ripples(pen, left, width)
  pen.restore()
  // Drawn after the restore, as the clip would cut off the outer half of the line.
  contour(pen, upper, 2.8, 'rgba(74,74,56,.75)', false, 3)
  contour(pen, lower, 2.8, 'rgba(74,74,56,.75)', false, 9)
  reeds(pen, left, width)
}

function ripples(pen: Pen, left: number, width: number): void {
  const chance = random(5)
  for (let i = 0; i < 5400; i++) {
    const x = chance() * WIDTH
    const y = 767 + chance() * 900
    // Ripples grow toward the viewer: the factor is about 0.97 at y = 767 and 1.65 at 1667.
    const long = (10 + chance() * 30) * (0.4 + y / 1334)
    const colour = faint(chance() < 0.5 ? '#f7f3e0' : '#35606a', 0.45)
    if (x < left - 60 || x > left + width || isDry(x, y, -8)) continue
    ink(
      pen,
      [x, y, x + long * 0.25, y - 2.6, x + long * 0.5, y, x + long * 0.75, y - 2.6, x + long, y],
      1.4,
      colour,
    )
  }
}

/** Reeds and stones along both banks. */
function reeds(pen: Pen, left: number, width: number): void {
  const chance = random(6)
  // The step is random too, so each piece has to walk from the start of the scroll to find the
  // same places.
  for (let x = 10; x < WIDTH; x += 18 + chance() * 60)
    for (const side of [-1, 1]) {
      const y = stream(x) + side * shore(x)
      const reed = chance() < 0.5
      const size = chance()
      if (x < left - 40 || x > left + width + 40) continue
      if (!reed) dot(pen, x, y, 4 + size * 4, '#a79f88', 1.1, faint(INK, 0.7))
      else
        for (let i = 0; i < 6; i++) {
          // Six blades 3 apart fan out, leaning from -3 to 2; the tip moves 2.4 times the lean, so
          // the first ends 7.2 left of its root.
          const root = x + i * 3
          const lean = i - 3
          ink(
            pen,
            [root, y + 2, root + lean, y - 8, root + lean * 2.4, y - 13 - size * 6],
            1.8,
            'rgba(95,122,74,.8)',
            { from: 0.9 },
          )
        }
    }
}

function way(pen: Pen, left: number, width: number): void {
  // The kept points are joined into one line, so the road has to cross a piece in a single run.
  // The 60 on each side hides the round ends.
  const seen = road.filter(([x]) => x > left - 60 && x < left + width + 60)
  if (seen.length < 3) return
  pen.lineCap = 'round'
  pen.lineJoin = 'round'
  for (const [colour, line] of [
    ['rgba(110,80,44,.5)', 17],
    ['#f0e0b4', 13],
  ] as const) {
    pen.strokeStyle = colour
    pen.lineWidth = line
    trace(pen, seen, false)
    pen.stroke()
  }
  road.forEach((place, i) => {
    // Dashes cover points 0 to 2, 3 to 5 and so on, with a gap between. `i` counts along the whole
    // road, not along `seen`, which keeps the dashes in step from piece to piece.
    if (i % 3 || i + 2 >= road.length || place[0] < left - 40 || place[0] > left + width + 40) return
    ink(pen, [place, road[i + 1], road[i + 2]], 5, '#943a24', { from: 0.8, to: 0.5 })
  })
}

/** How far the two far ranges reach, and how much of the air they have taken on. */
const RANGES = [
  { top: 300, foot: 500, air: 0.62, pitch: 92, rise: 150 },
  { top: 360, foot: 560, air: 0.36, pitch: 150, rise: 110 },
]

/** A piece of a range behind the land; `shape` "near" is the nearer of two. */
export function range(pen: Pen, width: number, height: number, { part = 1, shape }: PictureRecipe): void {
  const { foot, air, pitch, rise } = RANGES[shape === 'near' ? 1 : 0]
  const left = (part - 1) * width
  const chance = random(shape === 'near' ? 31 : 13)
  pen.save()
  // Puts `foot` 20 above the lower edge, whatever the height of the picture.
  pen.translate(-left, height - foot - 20)
  // Runs over five widths for whichever part is asked, so parts 1 to 5 share one sequence.
  for (let x = -60; x < width * 5; x += pitch) {
    const at = x + chance() * 40
    const wide = 240 + chance() * 190
    const high = rise * 0.55 + chance() * rise
    // The tint is looked up farther along the scroll than the mountain is drawn: x = 1000 takes
    // the country at 1300.
    const { mountains } = countryAt(x * 1.3)
    const tint = mountains[Math.floor(chance() * mountains.length)]
    if (at + wide < left || at - wide > left + width) continue
    fold(pen, at, foot + 10, wide, high, behind(tint, '#dcd9c2', air), 900 + x, { lines: 0.5, moss: 0.15 })
  }
  pen.restore()
}

/** The air above it all, which stands still: a red sun rises behind the ranges wherever one looks. */
export function air(pen: Pen, width: number, height: number): void {
  pen.fillStyle = ramp(
    pen,
    0,
    0,
    0,
    height,
    '#b4c6c4',
    [0.16, '#cdd6c6'],
    [0.27, '#e8dfc4'],
    [0.4, '#ecdfba'],
    [1, '#d6c594'],
  )
  pen.fillRect(0, 0, width, height)
  mist(pen, -100, 40, width + 200, 260, 0.5, 4, '#fffaf0')
  // Only the sun's x follows the size of the picture. Its height of 330 is fixed, while the
  // gradient stretches.
  soft(pen, width * 0.46, 330, 220, '#d8693f', 0.5)
  dot(pen, width * 0.46, 330, 46, 'rgba(200,74,42,.85)')
}
