/*
 * Paints flat-topped rocks in a sea, working from the far distance to the near so that later paint
 * covers earlier. The whole picture begins with sky, mountains and water, lays mist over the
 * horizon, then sets in the ships and the rocks, each rock followed at once by what stands on it.
 * A single rock alone goes through the same helper. That helper hands the outline of the foot on
 * to the foam and ends with the grassy top. Helpers that need chance start their own sequence from
 * the seed or a number close to it.
 */
import { contour, ink, ramp, soft } from '../brush/ink'
import { mist } from '../brush/mist'
import type { Point } from '../brush/points'
import type { Pen } from '../canvas'
import { HOURS, type Hour } from '../land/hours'
import { gate, hall, pagoda } from '../land/houses'
import { crane, ship, stele } from '../land/marks'
import { behind, fold } from '../land/mountains'
import { tree } from '../land/trees'
import { blend, faint } from '../palette'
import { random } from '../random'
import type { PictureRecipe } from '../recipes'

/**
 * `x` and `y` are the middle of the rock's top. `half` comes in as 165 times the scale, a little
 * less than the 178 the rock itself uses, so a sideways offset below one `half` stays within the
 * top.
 */
type Decor = (pen: Pen, x: number, y: number, half: number) => void

/**
 * `side` is -1 for the left end of the rock and 1 for the right. On the rock at 840 with scale
 * 0.9, `half` is 148.5, so a pine at the left stands at 840 - 127.7, about 712.
 */
const pine =
  (side: number): Decor =>
  (pen, x, y, half) =>
    tree(pen, x + side * half * 0.86, y - 8, 1.7, 'pine', x)

/** Where masters stand, from the farthest to the nearest, how large they look there, and what else is on their rock. */
const ROCKS: [x: number, y: number, scale: number, decor: Decor[]][] = [
  [1330, 640, 0.86, [(pen, x, y, half) => pagoda(pen, x + half * 0.72, y - 6, 1.15, 5), pine(-1)]],
  [300, 690, 0.88, [(pen, x, y, half) => hall(pen, x - half * 0.7, y - 12, 0.9), pine(1)]],
  [840, 730, 0.9, [(pen, x, y, half) => stele(pen, x + half * 0.8, y - 4, 1.7), pine(-1)]],
  [1170, 950, 0.95, [(pen, x, y, half) => stele(pen, x - half * 0.84, y, 1.5), pine(1)]],
  [560, 960, 0.95, [pine(-1)]],
  [1440, 1210, 1, [pine(1)]],
  [330, 1220, 1, [(pen, x, y) => gate(pen, x, y - 26, 1.5)]],
  [880, 1240, 1, [pine(-1)]],
]

/**
 * A share of the height, while the rocks and ships have fixed places across the sheet: another
 * value here moves sky, mountains and water but leaves the rocks where they are.
 */
const HORIZON = 0.25

/** Rocks in the sea, each just wide enough for one who waits there for his guests. */
export function islands(pen: Pen, width: number, height: number, recipe: PictureRecipe, seed: number): void {
  // The second word of the scene names the hour, and a scene of one word falls back to 'day'.
  // `islet` has no such fallback, so its scene must carry both words.
  const hour = HOURS[recipe.scene!.split(' ')[1] ?? 'day']
  const horizon = height * HORIZON
  const chance = random(seed)
  sky(pen, width, horizon, hour, seed)
  // Steps of 230 to 490 against widths of 200 to 420 let some mountains overlap and others stand
  // apart. Their feet lie 6 below the horizon, where the water goes over them afterwards.
  for (let x = 40; x < width; x += 230 + chance() * 260) {
    const tint = behind(hour.mountains[0]!, hour.air, 0.45)
    fold(pen, x, horizon + 6, 200 + chance() * 220, 60 + chance() * 110, tint, seed + x)
  }
  sea(pen, width, height, horizon, hour, seed)
  // Nobody sees where the mountains rise from the water.
  mist(pen, -100, horizon - 46, width + 200, 96, 0.95, seed + 3, hour.clouds[1])
  ship(pen, 500, horizon + 90, 0.8)
  ship(pen, 1590, 930, 1.25)
  // The table must stay sorted from far to near, since a later rock covers an earlier one. One
  // rock uses its seed and the next two numbers, so steps of 7 keep neighbours from sharing a
  // sequence.
  for (const [at, [x, y, scale, decor]] of ROCKS.entries()) {
    rock(pen, x, y, scale, hour, seed + at * 7)
    for (const draw of decor) draw(pen, x, y, 165 * scale)
  }
  crane(pen, 1060, 250, 0.8)
  crane(pen, 1140, 214, 0.6)
}

/** One rock alone, for what should not lie in the water. */
export function islet(pen: Pen, width: number, height: number, { scene }: PictureRecipe, seed: number): void {
  // At 480 wide the scale is 1 and the top measures 356 across, so the rock takes about three
  // quarters of the width at whatever size the picture has.
  rock(pen, width / 2, height * 0.26, width / 480, HOURS[scene!.split(' ')[1]!]!, seed)
}

function sky(pen: Pen, width: number, horizon: number, { sky, disc, air, clouds }: Hour, seed: number): void {
  // A stop is either a bare colour or a pair with the colour second. Only the colours go on, and
  // `air` is added as the last, so that the sky ends in it at the horizon.
  const colours = sky.map((stop): string => (typeof stop === 'string' ? stop : stop[1]))
  pen.fillStyle = ramp(pen, 0, 0, 0, horizon, ...colours, air)
  // The 8 extra units end up under the water, which starts exactly at the horizon, so no gap can
  // open between the two.
  pen.fillRect(0, 0, width, horizon + 8)
  const [x, y] = [width * 0.42, horizon * 0.62]
  soft(pen, x, y, disc.reach, disc.glow, 0.7)
  pen.beginPath()
  // An end angle of 7 is more than a full turn of about 6.28, so the circle closes without a seam.
  pen.arc(x, y, disc.radius * 1.2, 0, 7)
  pen.fillStyle = ramp(pen, 0, y - disc.radius, 0, y + disc.radius, ...disc.colours)
  pen.fill()
  mist(pen, -100, horizon * 0.5, width + 200, horizon * 0.5, 0.5, seed, clouds[1])
}

function sea(pen: Pen, width: number, height: number, top: number, hour: Hour, seed: number): void {
  const chance = random(seed)
  pen.fillStyle = ramp(pen, 0, top, 0, height, ...hour.water)
  pen.fillRect(0, top, width, height - top)
  for (let i = 0; i < 900; i++) {
    // 0 is the horizon and 1 the lower edge. The power of 0.8 pushes values up, 0.5 becoming about
    // 0.57, so more waves lie near the viewer, where they are also longer, higher and thicker.
    const near = chance() ** 0.8
    const y = top + 10 + near * (height - top)
    const x = chance() * (width + 160) - 100
    const long = 20 + near * 120 * (0.4 + chance())
    const high = 2 + near * 9
    const colour = chance() < 0.45 ? '#16303c' : '#f4f2e4'
    const crest = [x, y, x + long * 0.3, y - high, x + long * 0.62, y - high * 0.7, x + long, y + high * 0.2]
    ink(pen, crest, 1 + near * 4 * chance(), faint(colour, 0.14 + chance() * 0.24))
  }
}

function rock(pen: Pen, x: number, y: number, scale: number, hour: Hour, seed: number): void {
  const chance = random(seed)
  // Half the width of the top, half its height as a flattened ellipse, and how far below it the
  // foot lies: 160.2, 41.4 and 82.8 at scale 0.9.
  const [half, rim, depth] = [178 * scale, 46 * scale, 92 * scale]
  const colour = blend('#8a7560', hour.wash, 0.1)
  soft(pen, x, y + depth, 1, '#0e2430', 0.5, half * 1.35, 46 * scale)
  // Turns from 0 to half a circle run from the right end round the front to the left, as y grows
  // downwards. Each call draws from `chance`, so asking twice for the same turn gives two
  // different points.
  const foot = (turn: number): Point => {
    const rough = 1.06 + Math.sin(turn * 5 + seed) * 0.05 + (chance() - 0.5) * 0.05
    return [x + Math.cos(turn) * half * rough, y + depth + Math.sin(turn) * rim * 0.8 * rough]
  }
  // Worked out once and used for the body, its contour and the foam, which would otherwise not
  // meet. The order from right to left carries on from the corner at `x + half`; reversed, the
  // outline would cross itself.
  const below = Array.from({ length: 17 }, (_, i) => foot((i / 16) * Math.PI))
  pen.save()
  pen.beginPath()
  pen.moveTo(x - half, y)
  pen.lineTo(x + half, y)
  for (const [px, py] of below) pen.lineTo(px, py)
  pen.closePath()
  pen.fillStyle = ramp(
    pen,
    x - half,
    y,
    x + half,
    y + depth,
    blend(colour, '#2a2226', 0.5),
    colour,
    blend(colour, '#1c1a20', 0.62),
  )
  pen.fill()
  pen.clip()
  // Cracks can reach 1.6 times the depth below the top, past the foot, and the clip set above cuts
  // them off there.
  for (let i = 0; i < 46; i++) {
    const from = x + (chance() * 2 - 1) * half
    const top = y + chance() * depth * 0.5
    const long = depth * (0.3 + chance() * 0.8)
    const line = [
      from,
      top,
      from + (chance() - 0.5) * 14,
      top + long * 0.5,
      from + (chance() - 0.5) * 26,
      top + long,
    ]
    ink(pen, line, 1 + chance() * 3, faint(chance() < 0.75 ? '#1e1a1e' : '#e8d6b4', 0.2 + chance() * 0.3), {
      from: 0.7,
      belly: 0.2,
    })
  }
  // The clip has to end here, because contour and foam lie across the edge of the rock.
  pen.restore()
  contour(pen, [x + half, y, ...below.flat(), x - half, y], 2.6, 'rgba(26,22,24,.8)', false, seed)
  foam(pen, below, scale, seed)
  ground(pen, x, y, half, rim, hour, seed)
}

/** The sea breaks where the rock stands in it. */
function foam(pen: Pen, line: Point[], scale: number, seed: number): void {
  const chance = random(seed + 1)
  for (const [px, py] of line)
    for (let i = 0; i < 7; i++) {
      // Up and down the shift runs from -5.5 to 16.5 at scale 1, so most of the foam lies below
      // the line of the foot.
      const [x, y] = [px + (chance() - 0.5) * 50 * scale, py + (chance() - 0.25) * 22 * scale]
      const long = (16 + chance() * 34) * scale
      ink(
        pen,
        [x - long, y + 3, x, y - 4 * chance(), x + long, y + 3],
        2 + chance() * 5 * scale,
        'rgba(250,250,242,.62)',
      )
    }
}

/** Sand in the middle, where feet have trodden it, grass all round. */
function ground(pen: Pen, x: number, y: number, half: number, rim: number, hour: Hour, seed: number): void {
  const chance = random(seed + 2)
  const ring = (part: number): Point[] =>
    Array.from({ length: 22 }, (_, i): Point => {
      const turn = (i / 22) * Math.PI * 2
      // No chance enters here, so grass and sand get the same bumps and the green border keeps an
      // even breadth.
      const rough = part * (1 + Math.sin(i * 2.3 + seed) * 0.035)
      return [x + Math.cos(turn) * half * rough, y + Math.sin(turn) * rim * rough]
    })
  const fill = (points: Point[], colour: string) => {
    pen.beginPath()
    for (const [i, [px, py]] of points.entries()) i ? pen.lineTo(px, py) : pen.moveTo(px, py)
    pen.closePath()
    pen.fillStyle = colour
    pen.fill()
  }
  const edge = ring(1.03)
  fill(edge, blend('#7d9a5e', hour.wash, 0.12))
  contour(pen, edge.flat(), 2.4, 'rgba(34,40,28,.75)', true, seed)
  fill(ring(0.78), blend('#dcc794', hour.wash, 0.15))
  soft(pen, x, y + 2, 1, '#5a4426', 0.3, half * 0.46, rim * 0.46)
  for (let i = 0; i < 120; i++) {
    const turn = chance() * Math.PI * 2
    // From 0.8 to 1.04, which is the belt between the edge of the sand at 0.78 and that of the
    // grass at 1.03.
    const part = 0.8 + chance() * 0.24
    const [gx, gy] = [x + Math.cos(turn) * half * part, y + Math.sin(turn) * rim * part]
    const tone = blend(chance() < 0.5 ? '#4f6e42' : '#93ae6a', hour.wash, 0.1)
    ink(pen, [gx, gy, gx + (chance() - 0.5) * 7, gy - 5 - chance() * 9], 2.6, tone)
  }
}
