/*
 * Paints a ledge of rock high above the clouds, from the sky forwards: mist, moon, hills, cloud
 * banks, rock and pine. Day and night share every shape and differ in the colours and the shade
 * taken from `hours`. All places are measured in a frame of 750 × 1334 that sits at the bottom of
 * the sheet, centred; a larger sheet gains sky above and room at the sides.
 */
import { contour, dot, INK, ink, ramp, soft } from '../brush/ink'
import { mist } from '../brush/mist'
import { type Points, through, trace } from '../brush/points'
import type { Pen } from '../canvas'
import { blend, faint } from '../palette'
import { random } from '../random'
import type { PictureRecipe } from '../recipes'
import { cloud } from './clouds'
import { BLUE, behind, fold, GREEN } from './mountains'
import { tree } from './trees'

/** Most screens show its middle and lowest part; all below is measured there. */
const SCREEN = { width: 750, height: 1334 }

/** By the hour: air from the top down, haze on the hills, and clouds. */
const hours = {
  day: {
    air: ['#a9bbb8', '#b9c6bf', '#e9dfc6', '#efe4ca'],
    haze: '#e6e0cc',
    high: '#ffffff',
    low: '#f6eed8',
    shadow: 0,
    cloud: { fill: '#fffaf0', shade: '#d3d9cf', line: '#a3b0aa' },
  },
  night: {
    air: ['#14243f', '#223c5c', '#4f7288', '#7d98a0'],
    haze: '#5f7f92',
    high: '#4a6a8c',
    low: '#8fa9b4',
    shadow: 0.55,
    cloud: { fill: '#a9bfc8', shade: '#7d98a8', line: '#56728a' },
  },
}

/**
 * The rock's upper edge, left to right. It shapes the fill, is inked as the outline and gives the
 * moss its places, so a change here moves all three together.
 */
const CREST = '128 812, 178 776, 236 764, 300 750, 380 746, 452 750, 520 758, 588 782, 634 816'

/** A rock above the clouds, a full moon behind whoever stands on it. `colour` "night" darkens all but the moon. */
export function terrace(pen: Pen, width: number, height: number, recipe: PictureRecipe, seed: number): void {
  const {
    air: sky,
    haze,
    high,
    low,
    shadow,
    cloud: clouds,
  } = hours[recipe.colour === 'night' ? 'night' : 'day']
  const [top, upper, lower, foot] = sky as [string, string, string, string]
  // What the sheet has beyond the frame. At 750 × 1668 `above` is 334 and `side` 0, so after the
  // move the sheet's top lies at -334, and fills that must cover everything start at `-side`,
  // `-above`.
  const above = height - SCREEN.height
  const side = (width - SCREEN.width) / 2
  pen.translate(side, above)
  pen.fillStyle = ramp(pen, 0, -above, 0, 940, top, [0.3, upper], [0.75, lower], [1, foot])
  pen.fillRect(-side, -above, width, height)
  mist(pen, -side - 100, -above, width + 200, 700 + above, 0.4, seed, high)
  moonlight(pen)
  // `peak` gives each hill its shape and its colour as well: odd is blue, even is green.
  for (const [x, base, wide, tall, peak, air] of [
    [60, 640, 300, 330, 3, 0.5],
    [690, 650, 330, 380, 8, 0.5],
    [230, 690, 260, 170, 14, 0.4],
    [540, 700, 280, 190, 5, 0.4],
    [-90, 700, 240, 210, 7, 0.4],
    [850, 700, 250, 230, 12, 0.4],
  ] as const)
    fold(pen, x, base, wide, tall, behind(peak % 2 ? BLUE : GREEN, haze, air), peak, { lines: 0.7 })
  mist(pen, -side - 60, 560, width + 120, 200, 1, seed + 4, low)
  const look = { ...clouds, count: 6, heads: 1.4 }
  cloud(pen, 110, 736, 330, 60, seed + 3, look)
  cloud(pen, 640, 742, 330, 56, seed + 8, look)
  rock(pen, random(seed + 6))
  tree(pen, 600, 800, 1.5, 'pine', seed + 3)
  // Shade comes after rock and pine so that it falls on both. It starts at 700, well below the
  // moon's lower edge at 542, and with a `shadow` of 0 it leaves the day as it was.
  pen.fillStyle = ramp(pen, 0, 700, 0, 820, faint('#14243f', 0), faint('#14243f', shadow))
  pen.fillRect(-side, 700, width, height)
  soft(pen, 376, 772, 1, '#1a1a16', 0.65, 130, 18)
}

function moonlight(pen: Pen): void {
  soft(pen, 372, 330, 330, '#fff6d8', 0.95)
  dot(pen, 372, 330, 212, ramp(pen, 0, 118, 0, 542, '#fffaf0', '#f3e2b8'), 2, faint('#c9a55a', 0.5))
}

function rock(pen: Pen, chance: () => number): void {
  const edge = through(CREST)
  // Runs from -1 at x 120 through 0 at 380 to 1 at 640. Its square lowers strokes towards the
  // sides, its sign turns them outwards.
  const bend = (x: number) => (x - 380) / 260
  const line = (places: Points, width: number, colour: string) => contour(pen, places, width, colour)
  trace(pen, [...edge, [690, 930], [70, 930]])
  pen.fillStyle = ramp(pen, 0, 744, 0, 900, '#8fa58a', '#7d8f7e', '#5a6a66', '#46545a')
  pen.fill()
  // The clip takes the path just filled and keeps the strokes on the rock. It is lifted before the
  // crest is inked, or half of that line would be lost.
  pen.save()
  pen.clip()
  soft(pen, 250, 770, 1, '#e9e2c0', 0.7, 260, 40)
  for (let i = 0; i < 90; i++) {
    const x = 100 + chance() * 570
    const u = bend(x)
    const y = 770 + u * u * 44 + chance() * 30
    const long = 34 + chance() * 80
    const colour = faint(chance() < 0.25 ? '#f1ead0' : '#1f2a2a', 0.2 + chance() * 0.3)
    const places = [x, y, x + u * long * 0.3, y + long * 0.5, x + u * long * 0.7, y + long]
    ink(pen, places, 1.4 + chance() * 3.4, colour, { from: 0.7, to: 0.1 })
  }
  for (let i = 0; i < 7; i++) {
    const x = 130 + i * 80 + chance() * 30
    const u = bend(x)
    const low = u * u * 40
    line([x, 778 + low, x + 26, 800 + low, x + 20 + u * 20, 850, x + 44 + u * 30, 920], 3, faint(INK, 0.55))
  }
  pen.restore()
  line(CREST, 4, INK)
  for (let i = 0; i < 60; i++) {
    const [x, y] = edge[Math.floor(chance() * edge.length)]!
    dot(pen, x, y + chance() * 12, 1.6 + chance() * 2, faint('#24463a', 0.8))
  }
  const grass = blend('#3f5f46', '#1f2a2a', 0.1)
  for (const x of [176, 214, 552])
    for (let i = 0; i < 7; i++) {
      // Blades root 4 apart and lean from -3 to 3, so the tips of a tuft spread up to 15 to either
      // side.
      const [root, lean] = [x + i * 4, i - 3]
      ink(pen, [root, 780, root + lean * 2, 762, root + lean * 5, 750], 2.6, grass, { from: 0.9 })
    }
}
