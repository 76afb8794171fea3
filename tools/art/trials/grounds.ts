/*
 * Paints the grounds on which trials take place: sky, far mountains, then one peak after another
 * with bridges between them, and clouds along the lower edge. The shape of the recipe picks a list
 * of stands, and the second word of its scene picks the hour, whose colours run through all the
 * painters. Stands are worked through from far to near, so the order of the list decides both what
 * covers what and which neighbours a bridge can join. Random details come from the seed plus an
 * offset for each place.
 */
import { contour, ink, ramp, soft } from '../brush/ink'
import { mist } from '../brush/mist'
import type { Point } from '../brush/points'
import type { Pen } from '../canvas'
import { cloud } from '../land/clouds'
import { HOURS, type Hour } from '../land/hours'
import { fold, type Tint } from '../land/mountains'
import { tree } from '../land/trees'
import { blend, faint } from '../palette'
import { random } from '../random'
import type { PictureRecipe } from '../recipes'
import { pavilion, stage } from './stage'

/**
 * The middle of the trodden ground, not the foot of the rock. The scale multiplies the peak's
 * measures: 0.82 makes half its width 123 instead of 150.
 */
type Stand = [x: number, y: number, scale: number]

/** Where masters stand, from the farthest to the nearest, and how large they look there: skins of maps have the same places. */
const STANDS: Record<string, Stand[]> = {
  chapter: [
    [675, 544, 0.82],
    [310, 709, 0.86],
    [685, 894, 0.9],
    [300, 1059, 0.93],
    [685, 1244, 0.97],
    [305, 1409, 1],
  ],
  practice: [
    [189, 600, 0.82],
    [519, 580, 0.82],
    [849, 600, 0.82],
    [1179, 580, 0.82],
    [1509, 600, 0.82],
    [520, 890, 0.95],
    [1140, 890, 0.95],
    [1610, 910, 0.95],
    [220, 1160, 1],
    [830, 1180, 1],
    [1440, 1190, 1],
  ],
  guild: [
    [1290, 640, 0.9],
    [300, 720, 0.9],
    [1560, 860, 1],
    [560, 900, 1],
    [1080, 900, 1],
    [410, 1150, 1],
    [1350, 1150, 1],
    [830, 1180, 1],
  ],
  battle: [
    [500, 524, 0.96],
    [290, 700, 0.86],
    [710, 700, 0.86],
    [290, 910, 0.92],
    [710, 910, 0.92],
    [500, 1046, 0.84],
  ],
}

/** Where guilds fight each other stages stand, each in its own colour, and before them a house for all. */
const FLAGS = ['#c8932e', '#b0341f', '#2f3238', '#2f7f78', '#d9d2c0']

const GRASS = '#5f7d4a'

/** Peaks of stone that rise out of clouds, each just wide enough for one who waits there. */
export function trialGround(
  pen: Pen,
  width: number,
  height: number,
  recipe: PictureRecipe,
  seed: number,
): void {
  // A scene of one word falls back to day. Both scene and shape have to be given, and the shape
  // must be a key of STANDS, since the loop below runs over its list.
  const hour = HOURS[recipe.scene!.split(' ')[1] ?? 'day']
  const stands = STANDS[recipe.shape!]
  const chance = random(seed)
  sky(pen, width, height, hour, seed)
  for (let row = 0; row < 3; row++)
    for (let x = -60 + row * 70; x < width + 120; x += 190 + chance() * 120) {
      // Rows further down are nearer: their feet lie at 0.3, 0.35 and 0.4 of the height, and the
      // share of air in their colours falls from 0.5 to 0.34 and 0.18.
      const tint = hour.mountains[row % hour.mountains.length]
      const foot = height * (0.3 + row * 0.05)
      fold(
        pen,
        x,
        foot,
        240 + chance() * 160,
        190 + chance() * 190,
        distant(tint, hour, 0.5 - row * 0.16),
        seed + x,
      )
    }
  stands.forEach(([x, y, scale], at) => {
    // Before the first stand and after the last there is no neighbour, and endsOf answers null for
    // those.
    const onwards = endsOf(stands[at], stands[at + 1])
    const back = endsOf(stands[at - 1], stands[at])
    // Mist covers the peaks painted so far, and the bridge goes before both peaks it joins, so
    // their rock hides its ends. Posts stand on the ground and therefore follow the peak; the far
    // post waits for the next round, when its own peak is there.
    veil(pen, width, y, hour, seed + at)
    if (onwards) bridge(pen, onwards, hour)
    peak(pen, x, y, scale, hour, seed + at * 7)
    if (onwards) post(pen, onwards[0], hour)
    if (back) post(pen, back[1], hour)
    if (recipe.shape !== 'battle') return
    // There are five colours for six stands, so the last and nearest one gets the pavilion.
    const colour = FLAGS[at]
    if (colour) stage(pen, x, y + 4, 1.2 * scale, colour)
    else pavilion(pen, x, y, scale)
  })
  for (let x = 0; x < width; x += 260)
    cloud(pen, x + chance() * 120, height + 70, 320, 130, seed + x, { fill: blend(hour.air, '#fffaf0', 0.4) })
}

const distant = (tint: Tint, { air }: Hour, part: number): Tint => ({
  top: blend(tint.top, air, part),
  mid: blend(tint.mid, air, part),
  foot: blend(tint.foot, air, part),
  line: blend(tint.line, air, part),
})

function sky(pen: Pen, width: number, height: number, { sky, disc, air, clouds }: Hour, seed: number): void {
  pen.fillStyle = air
  pen.fillRect(0, 0, width, height)
  // Stops can carry a place along with their colour, and here just the colour is kept. With air as
  // the last one, the ramp runs into the plain fill below without an edge.
  const colours = sky.map((stop): string => (typeof stop === 'string' ? stop : stop[1]))
  pen.fillStyle = ramp(pen, 0, 0, 0, height * 0.36, ...colours, air)
  pen.fillRect(0, 0, width, height * 0.36)
  const [x, y] = [width * 0.74, height * 0.15]
  soft(pen, x, y, disc.reach, disc.glow, 0.7)
  pen.beginPath()
  // An angle of 7 is more than a full turn of about 6.28, so the circle closes.
  pen.arc(x, y, disc.radius, 0, 7)
  pen.fillStyle = ramp(pen, 0, y - disc.radius, 0, y + disc.radius, ...disc.colours)
  pen.fill()
  mist(pen, -100, height * 0.1, width + 200, 300, 0.4, seed, clouds[1])
}

/** Clouds lie between one row of peaks and the next. */
function veil(pen: Pen, width: number, y: number, { air, clouds }: Hour, seed: number): void {
  mist(pen, -100, y + 20, width + 200, 230, 0.5, seed, blend(air, clouds[1], 0.5))
}

function peak(pen: Pen, x: number, y: number, scale: number, hour: Hour, seed: number): void {
  const chance = random(seed)
  const tint = hour.mountains[seed % hour.mountains.length]
  const half = 150 * scale
  const rim = 30 * scale
  const depth = 330 * scale
  // Fifteen points from the head down, for one side. Without the jut the width shrinks from half
  // to about 0.82 of it and stays near that. Both random and regular jut vanish at t = 0, so the
  // rock always meets the plateau at the same width.
  const side = (way: 1 | -1): Point[] =>
    Array.from({ length: 15 }, (_, i): Point => {
      const t = i / 14
      // It juts out under its head, and again further down.
      const jut = 0.12 * Math.sin(t * 9 + seed) + (chance() - 0.5) * 0.13 * Math.min(1, t * 8)
      return [
        x + way * half * (1 - 0.42 * Math.sqrt(t) + 0.24 * t + jut * t ** 0.4),
        y + rim * 0.2 + t * depth,
      ]
    })
  const [left, right] = [side(-1), side(1)]
  pen.save()
  pen.beginPath()
  // One outline: up the left side, then down the right. The left side is reversed as a copy,
  // because its points are needed from the top again for the contour.
  for (const [i, [px, py]] of [...left.toReversed(), ...right].entries())
    i ? pen.lineTo(px, py) : pen.moveTo(px, py)
  pen.closePath()
  pen.fillStyle = ramp(
    pen,
    0,
    y,
    0,
    y + depth,
    [0, tint.top],
    [0.3, blend(tint.top, tint.mid, 0.7)],
    [0.65, faint(blend(tint.mid, hour.air, 0.4), 0.9)],
    [1, faint(hour.air, 0)],
  )
  pen.fill()
  // Shading and cracks may reach beyond the rock and are cut off here. The clip has to be lifted
  // by restore before the plateau, which is wider than the rock.
  pen.clip()
  soft(pen, x - half * 0.7, y + depth * 0.3, 1, tint.line, 0.55, half * 0.8, depth * 0.4)
  soft(pen, x + half * 0.5, y + depth * 0.2, 1, '#fff3cf', 0.3, half * 0.5, depth * 0.3)
  for (let i = 0; i < 34; i++) {
    const from = x + (chance() * 2 - 1) * half
    const top = y + chance() * depth * 0.3
    const long = depth * (0.15 + chance() * 0.4)
    const line: Point[] = [
      [from, top],
      [from + (chance() - 0.5) * 14, top + long * 0.5],
      [from + (chance() - 0.5) * 22, top + long],
    ]
    ink(pen, line.flat(), 1 + chance() * 2.6, faint(tint.line, 0.2 + chance() * 0.35), {
      from: 0.7,
      belly: 0.2,
    })
  }
  pen.restore()
  for (const edge of [left, right])
    contour(pen, edge.slice(0, 10).flat(), 2.6, faint(tint.line, 0.8), false, seed)
  plateau(pen, x, y, half, rim, hour, tint, seed)
  // Lies at 0.86 of the depth and hides where the rock dissolves.
  cloud(pen, x + (chance() - 0.5) * half, y + depth * 0.86, half * 1.5, 54 * scale, seed, {
    fill: blend(hour.air, '#fffaf0', 0.5),
    line: blend(tint.line, hour.air, 0.55),
  })
}

/** Trodden ground on which somebody can fight. */
function plateau(
  pen: Pen,
  x: number,
  y: number,
  half: number,
  rim: number,
  hour: Hour,
  tint: Tint,
  seed: number,
): void {
  // The outline swells and shrinks by up to 3.5 percent, and differently for each seed, so the
  // ellipse looks worn.
  const edge = Array.from({ length: 18 }, (_, i): Point => {
    const turn = (i / 18) * Math.PI * 2
    const rough = 1 + Math.sin(i * 2.4 + seed) * 0.035
    return [x + Math.cos(turn) * half * 1.04 * rough, y + Math.sin(turn) * rim * rough]
  })
  pen.beginPath()
  for (const [i, [px, py]] of edge.entries()) i ? pen.lineTo(px, py) : pen.moveTo(px, py)
  pen.closePath()
  const ground = blend('#c9b78a', hour.wash, 0.2)
  pen.fillStyle = ramp(
    pen,
    0,
    y - rim,
    0,
    y + rim,
    blend(ground, tint.mid, 0.35),
    ground,
    blend(ground, '#fff6da', 0.3),
  )
  pen.fill()
  contour(pen, edge.flat(), 2.4, faint(tint.line, 0.75), true, seed)
  soft(pen, x, y + 2, 1, '#3a2a18', 0.28, half * 0.5, rim * 0.5)
  // Grass hangs over the edge.
  const chance = random(seed)
  for (let i = 0; i < 90; i++) {
    const turn = (i / 90) * Math.PI * 2
    const [gx, gy] = [x + Math.cos(turn) * half * 1.02, y + Math.sin(turn) * rim * 0.96]
    const long = 5 + chance() * 9
    // A positive sine is the near side, since y grows downwards: blades hang down there and stand
    // up along the far side.
    ink(
      pen,
      [gx, gy, gx + (chance() - 0.5) * 8, gy + (Math.sin(turn) > 0 ? long : -long)],
      3,
      blend(GRASS, hour.wash, 0.12),
    )
  }
  // The seed picks the side for the pine, close to the rim, so the middle stays free.
  const way = Math.cos(seed * 2.3) > 0 ? 1 : -1
  tree(pen, x + way * half * 0.9, y - rim * 0.3, 1.5, 'pine', seed)
}

/** Where the bridge from one stand to the next meets their peaks, if it can reach so far. */
function endsOf(from?: Stand, to?: Stand): [Point, Point] | null {
  // Stands 620 or more apart get no bridge: in practice, 520 to 1140 is exactly 620 and stays
  // open, while 1140 to 1610 is joined. In chapter the first bridge runs from 565, 550 to 420,
  // 705, which is 110 inwards from each middle.
  if (!from || !to || Math.abs(to[0] - from[0]) >= 620) return null
  const way = to[0] > from[0] ? 1 : -1
  return [
    [from[0] + way * 110, from[1] + 6],
    [to[0] - way * 110, to[1] - 4],
  ]
}

/** How high the upper rope hangs above the planks. */
const HANDRAIL = 30

/** What holds the upper rope, on the ground of a peak. */
const post = (pen: Pen, [x, y]: Point, { wash }: Hour) =>
  ink(pen, [x, y + 4, x, y - HANDRAIL - 6], 8, blend('#6a4a2c', wash, 0.15), { from: 1, to: 1 })

/** Ropes and planks lead from one peak to the next. */
function bridge(pen: Pen, [[x0, y0], [x1, y1]]: [Point, Point], { wash }: Hour): void {
  const sag = 46
  // The sine is 0 at both ends and 1 halfway, so the bridge meets its peaks exactly and hangs 46
  // below the straight line in the middle. The lift raises the same curve for the ropes.
  const at = (t: number, lift = 0): Point => [
    x0 + (x1 - x0) * t,
    y0 + (y1 - y0) * t + Math.sin(t * Math.PI) * sag - lift,
  ]
  const wood = blend('#8a6a42', wash, 0.15)
  // Gives 22 planks, the last at 0.965.
  for (let t = 0.02; t < 1; t += 0.045) {
    const [x, y] = at(t)
    ink(pen, [x - 13, y + 3, x + 13, y - 3], 7, wood, { from: 1, to: 1 })
  }
  // The lower rope runs along the planks and the upper one at HANDRAIL, which post uses too and
  // rises 6 above, so rope and posts stay together when it changes.
  for (const lift of [4, HANDRAIL]) {
    const rope = Array.from({ length: 9 }, (_, i) => at(i / 8, lift)).flat()
    ink(pen, rope, 3, faint('#4a3422', 0.85), { from: 1, to: 1 })
  }
}
