import { icon } from '../brush/icons'
import { type Pen, sheet } from '../canvas'
import { blend } from '../palette'
import { random } from '../random'
import type { PictureRecipe } from '../recipes'
import { banner, boat, hall, hangLantern, pagoda, wall } from './buildings'
import { HOURS, type Hour } from './hours'
import { below, ground, HEIGHT, landscape, mist, range, ridgeOf, summit, WIDTH, water } from './land'
import { bamboo, birds, drift, pine, plum } from './plants'
import { room } from './room'

/**
 * Places are painted on a sheet of 750 × 1668, the tallest stage. Screens show its middle, 1000 high at least, so
 * nothing that matters lies outside 334 to 1334.
 */
type Place = (pen: Pen, hour: Hour, seed: number, words?: string) => void

const mountains: Place = (pen, hour, seed) => {
  range(pen, hour, { foot: 834, height: 360, seed, depth: 0.1 })
  mist(pen, hour, 690, 250, 0.8, seed)
  range(pen, hour, { foot: 968, height: 330, seed: seed + 12, depth: 0.36 })
  mist(pen, hour, 850, 260, 0.85, seed + 1)
  const hills = { foot: 1114, height: 290, seed: seed + 26, depth: 0.66 }
  range(pen, hour, hills)
  const { x, y } = summit(ridgeOf(hills), 110, 330, 24)
  pagoda(pen, hour, x, y + 3, 0.82, 6, 0.8)
  mist(pen, hour, 985, 240, 0.95, seed + 2)
  range(pen, hour, { foot: 1290, height: 210, seed: seed + 30, depth: 0.9 })
  mist(pen, hour, 1180, 300, 0.9, seed + 3)
  birds(pen, hour, 395, 640)
  pine(pen, hour, -20, 1454, 1.5, 12)
}

const lake: Place = (pen, hour, seed) => {
  range(pen, hour, { foot: 800, height: 300, seed, depth: 0.12 })
  mist(pen, hour, 690, 220, 0.8, seed)
  range(pen, hour, { foot: 890, height: 210, seed: seed + 5, depth: 0.45, pitch: 260 })
  water(pen, hour, 860, seed)
  mist(pen, hour, 810, 150, 0.8, seed + 1)
  boat(pen, hour, 300, 990, 0.78)
  birds(pen, hour, 400, 640)
  pine(pen, hour, 775, 1440, 1.35, 31, -1)
}

const grove: Place = (pen, hour, seed) => {
  const chance = random(seed)
  range(pen, hour, { foot: 900, height: 330, seed, depth: 0.08 })
  mist(pen, hour, 640, 420, 0.85, seed)
  for (const [count, depth, foot] of [
    [15, 0.12, 1010],
    [12, 0.45, 1090],
  ] as const) {
    for (let i = 0; i < count; i++)
      bamboo(pen, hour, chance() * 750, foot + chance() * 40, 1200, depth, seed + i * 3 + foot)
    mist(pen, hour, foot - 200, 330, 0.75, seed + foot)
  }
  ground(pen, hour, 1030, seed)
  for (const x of [24, 92, 668, 736]) bamboo(pen, hour, x + chance() * 16, HEIGHT + 30, HEIGHT, 1, seed + x)
}

const city: Place = (pen, hour, seed) => {
  const chance = random(seed)
  range(pen, hour, { foot: 760, height: 300, seed, depth: 0.1 })
  mist(pen, hour, 600, 240, 0.8, seed)
  for (let i = 0; i < 7; i++)
    hall(pen, hour, 40 + i * 112 + chance() * 30, 808 + chance() * 16, 56 + chance() * 20, 0.35)
  pagoda(pen, hour, 618, 834, 1.1, 7, 0.42)
  mist(pen, hour, 755, 150, 0.8, seed + 1)
  wall(pen, hour, 830, 150, 0.7, 375)
  hall(pen, hour, 375, 834, 178, 0.8, 2, 0.72)
  mist(pen, hour, 900, 180, 0.75, seed + 2)
  ground(pen, hour, 950, seed, true)
  for (const [x, y, half, depth] of [
    [70, 1085, 118, 0.85],
    [690, 1075, 124, 0.85],
    [18, 1260, 170, 1],
    [742, 1270, 176, 1],
  ] as const) {
    hall(pen, hour, x, y, half, depth, 2, 0.74)
    hangLantern(pen, hour, x, y, half, x < 375 ? 1 : -1, 13)
  }
}

const pass: Place = (pen, hour, seed) => {
  range(pen, hour, { foot: 820, height: 330, seed, depth: 0.25, pitch: 480 })
  mist(pen, hour, 700, 220, 0.75, seed)
  range(pen, hour, { foot: 930, height: 240, seed: seed + 8, depth: 0.55, pitch: 400 })
  mist(pen, hour, 830, 150, 0.7, seed + 1)
  for (const [x, flip] of [
    [120, 1],
    [630, -1],
  ] as const)
    banner(pen, hour, x, 870, 190, '#8f2a18', flip)
  wall(pen, hour, 860, 170, 0.85, 375)
  hall(pen, hour, 375, 864, 150, 0.95, 2, 0.74)
  mist(pen, hour, 950, 160, 0.6, seed + 2)
  ground(pen, hour, 1000, seed)
}

const field: Place = (pen, hour, seed) => {
  range(pen, hour, { foot: 800, height: 350, seed, depth: 0.12 })
  mist(pen, hour, 660, 250, 0.8, seed)
  range(pen, hour, { foot: 900, height: 250, seed: seed + 14, depth: 0.5 })
  mist(pen, hour, 790, 230, 0.85, seed + 1)
  ground(pen, hour, 900, seed)
  pine(pen, hour, -30, 1010, 1.15, seed + 3)
  pine(pen, hour, 790, 1120, 1.3, seed + 7, -1)
}

/** Before a temple: steps, the great hall, drums and flags. */
const arena: Place = (pen, hour, seed) => {
  range(pen, hour, { foot: 760, height: 350, seed, depth: 0.12 })
  mist(pen, hour, 640, 240, 0.85, seed)
  hall(pen, hour, 110, 860, 110, 0.45)
  hall(pen, hour, 640, 860, 110, 0.45)
  hall(pen, hour, 375, 900, 240, 0.85, 2, 0.74)
  mist(pen, hour, 850, 110, 0.55, seed + 1)
  ground(pen, hour, 905, seed, true)
  for (let step = 0; step < 4; step++) {
    pen.fillStyle = blend(hour.mist, hour.near, 0.3 + step * 0.06)
    pen.fillRect(255 - step * 14, 900 + step * 11, 240 + step * 28, 9)
  }
  for (const [x, flip] of [
    [62, 1],
    [688, -1],
  ] as const) {
    banner(pen, hour, x, 1130, 400, '#932a18', flip)
    hangLantern(pen, hour, 375, 900, 240, -flip, 15)
  }
}

const PLACES: Record<string, Place> = { mountains, lake, grove, city, pass, field, arena, room }

export const placeNames = Object.keys(PLACES)
export const hourNames = Object.keys(HOURS)

/** `scene` names place and hour, as in "city night"; a third word lets snow, petals or leaves fall. */
export function scenery(pen: Pen, width: number, height: number, recipe: PictureRecipe, seed: number): void {
  const [place, time, falling] = recipe.scene!.split(' ')
  const hour = HOURS[time ?? 'day']!
  const whole = sheet(WIDTH, HEIGHT)
  landscape(whole.pen, hour, seed, (land) => PLACES[place!]!(land, hour, seed, recipe.words))
  if (falling === 'snowfall') drift(whole.pen, '#ffffff', 420, seed)
  if (falling === 'petals') {
    plum(whole.pen, hour, 770, 700, 1.5, seed, -1)
    drift(whole.pen, '#d4604a', 60, seed, 5)
  }
  const scale = Math.max(width / WIDTH, height / HEIGHT)
  pen.drawImage(
    whole.canvas,
    (width - WIDTH * scale) / 2,
    (height - HEIGHT * scale) / 2,
    WIDTH * scale,
    HEIGHT * scale,
  )
}

/** What stands before everything else: a rock and an old pine on clear ground. */
export function front(pen: Pen, _width: number, height: number, _recipe: PictureRecipe, seed: number): void {
  const hour = HOURS.day!
  pen.save()
  pen.translate(0, height - HEIGHT)
  const rocks = { foot: HEIGHT + 20, height: 170, seed, depth: 1, pitch: 420 }
  // The wash alone would let the picture behind shine through.
  below(pen, ridgeOf(rocks), HEIGHT)
  pen.fillStyle = blend(hour.mist, hour.far, 0.6)
  pen.fill()
  range(pen, hour, rocks)
  pine(pen, hour, -20, HEIGHT - 60, 1.3, 12)
  pen.restore()
}

/** A faint wash to read a text on: hills at the foot, a sign in the corner, all of it see-through. */
export function leaf(pen: Pen, width: number, height: number, recipe: PictureRecipe, seed: number): void {
  const hour = HOURS.day!
  pen.save()
  pen.globalAlpha = 0.34
  pen.translate(0, height - 900)
  range(pen, hour, { foot: 850, height: 150, seed, depth: 0.2, pitch: 240 })
  range(pen, hour, { foot: 905, height: 110, seed: seed + 6, depth: 0.5, pitch: 200 })
  pen.restore()
  if (recipe.icon) icon(pen, recipe.icon, width - 190, 24, 170, 'rgba(110,72,32,.13)')
}
