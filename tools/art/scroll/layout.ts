/*
 * Decides what stands where on the scroll's land. The fixed places become spots that keep room
 * around them; standings then scatters mountains, groves, fields, hamlets, boats and wanderers by
 * seeded chance, adds the sights and sorts the lot by y. Nothing is painted here at once: each
 * Standing carries a paint function for later. All scattering draws from one chance in a fixed
 * order, so one draw more or less changes everything after it.
 */
import {
  HARBOUR_PLACE,
  HOME_PLACE,
  OTHER_PLACES,
  REGION_PLACES,
  SCROLL,
} from '../../../game/shared/world/scroll'
import { EVEN, ink, polygon } from '../brush/ink'
import { type Point, through } from '../brush/points'
import type { Pen } from '../canvas'
import { house, THATCH } from '../land/houses'
import { boat, wanderer } from '../land/marks'
import { mountain } from '../land/mountains'
import { tree } from '../land/trees'
import { blend } from '../palette'
import { random } from '../random'
import { countryAt, isDry, shore, stream } from './country'
import { SIGHTS } from './sights'

/** Something on the scroll: what stands lower lies before what stands higher. */
export interface Standing {
  x: number
  y: number
  /** How far it reaches to both sides. */
  reach: number
  paint(pen: Pen): void
}

interface Spot {
  id: number
  x: number
  y: number
  sight: string
  /** How much room it needs to either side. */
  room: number
}

/**
 * Sights without an entry get a room of 92, and standings paints them 1.22 times as large.
 */
const ROOM: Record<string, number> = { city: 165, sect: 130, home: 125, guild: 130, harbour: 165 }

const spots: Spot[] = [
  ...REGION_PLACES,
  ...OTHER_PLACES,
  { id: 1, sight: 'home', ...HOME_PLACE },
  { id: 3, sight: 'harbour', ...HARBOUR_PLACE },
].map((place) => ({ ...place, room: ROOM[place.sight] ?? 92 }))

export const road: Point[] = through(
  REGION_PLACES.map(({ x, y }): Point => [x, y + 8]),
  false,
  8,
)

/** Whoever walks there would stand before a place, or look out from under its label. */
const isLabelled = (x: number, y: number) =>
  spots.some((spot) => Math.abs(spot.x - x) < 95 && y > spot.y - 70 && y < spot.y + 100)

/** Everything that stands on the land, the same for every piece of the scroll. */
export function standings(): Standing[] {
  const chance = random(11)
  const all: Standing[] = []
  // Dry ground outside the box of each spot, which reaches from 80 above it to 66 below.
  const free = (x: number, y: number) =>
    isDry(x, y) &&
    !spots.some((spot) => Math.abs(x - spot.x) < spot.room && y > spot.y - 80 && y < spot.y + 66)
  mountains(all, chance)
  groves(all, chance, free)
  fields(all, chance, free)
  hamlets(all, chance, free)
  for (let i = 0; i < 16; i++) {
    const x = 120 + i * 330 + chance() * 120
    const y = stream(x) + (chance() - 0.5) * shore(x)
    // Keeps boats out of the stretch around 925, where shore widens for the harbour. Both draws
    // are already made, so a boat left out shifts nothing.
    if (Math.abs(x - 925) > 230) all.push({ x, y, reach: 60, paint: (pen) => boat(pen, x, y, 0.8) })
  }
  for (let i = 13; i + 2 < road.length; i += 33) {
    const flip = chance() < 0.5 ? 1 : -1
    // Takes the first point without a label among 24 of the road; if there is none, this wanderer
    // is dropped.
    const open = road.slice(i, i + 24).find(([x, y]) => !isLabelled(x, y))
    if (!open) continue
    const [x, y] = open
    // Sorted by y + 24 but painted at y + 2, so the wanderer also comes before things that stand
    // slightly lower.
    all.push({ x, y: y + 24, reach: 30, paint: (pen) => wanderer(pen, x, y + 2, 0.85, flip) })
  }
  for (const { id, x, y, sight } of spots) {
    // A sight without a painter is left out, yet its spot still keeps its room free.
    if (!SIGHTS[sight]) continue
    const scale = ROOM[sight] ? 1 : 1.22
    all.push({
      x,
      y,
      reach: 320,
      paint(pen) {
        pen.save()
        pen.translate(x, y)
        pen.scale(scale, scale)
        SIGHTS[sight]({ pen, id, at: x })
        pen.restore()
      },
    })
  }
  // Painting in this order lets what stands lower cover what stands higher.
  return all.sort((a, b) => a.y - b.y)
}

/** A mountain may stand behind a place or the road, not before it. */
function mountains(all: Standing[], chance: () => number): void {
  const feet: { x: number; y: number; width: number }[] = []
  // Tells whether a point lies within a mountain's rough outline, which widens downwards. With
  // width and height 100 and the foot at 100, a point at 50 counts up to 45.9 from the middle, one
  // at 90 up to 62.
  const inSight = (x: number, foot: number, width: number, height: number, px: number, py: number) =>
    py > foot - height &&
    py < foot + height * 0.14 &&
    Math.abs(px - x) < width * 0.62 * Math.min(1, 0.24 + (py - foot + height) / height)
  // Tries 20 points around a spot, five across and four down. A mountain whose foot lies higher
  // than the spot stands behind it and may stay.
  const hidesPlace = (x: number, foot: number, width: number, height: number) =>
    spots.some(
      (spot) =>
        Math.abs(spot.x - x) < 500 &&
        foot >= spot.y - 1 &&
        [-0.8, -0.6, 0, 0.6, 0.8].some((side) =>
          [-80, -40, 20, 50].some((down) =>
            inSight(x, foot, width, height, spot.x + side * spot.room, spot.y + down),
          ),
        ),
    )
  const hidesRoad = (x: number, foot: number, width: number, height: number) =>
    road.some(
      ([px, py]) =>
        foot > py + 4 &&
        py > foot - height * 0.9 &&
        Math.abs(px - x) < width * 0.3 * Math.min(1, 0.3 + (py - foot + height) / height),
    )
  const put = (x: number, foot: number, width: number, height: number, folds: number) => {
    feet.push({ x, y: foot, width })
    const { mountains } = countryAt(x)
    const paint = (pen: Pen) => mountain(pen, x, foot, width, height, mountains, Math.floor(x + foot), folds)
    all.push({ x, y: foot, reach: width * 1.1, paint })
  }
  // These two skip the tests below. Being first, they make the scattered mountains keep their
  // distance.
  put(950, 575, 430, 262, 7)
  put(1620, 597, 380, 250, 7)
  // The first 760 tries are for big mountains, so that small ones only fill the gaps left over.
  for (let i = 0; i < 1800; i++) {
    const big = i < 760
    const x = chance() * (SCROLL.width + 200) - 100
    const foot = 567 + chance() * 1050
    // Grows from 0.1 at the highest foot to 1.15 at the lowest, so widths are multiplied by about
    // 0.85 to 1.32.
    const near = (foot - 467) / 1000
    const width = (big ? 290 + chance() * 210 : 150 + chance() * 120) * (0.8 + near * 0.45)
    const height = (big ? 170 + chance() * 170 : 60 + chance() * 90) * (0.8 + near * 0.4)
    const river = stream(x)
    const bank = shore(x)
    if (foot > river - bank - 10 && foot < river + bank + 60 + height * 0.2) continue
    // A mountain south of the river must not tower over it: with the river at 1177 and a bank of
    // 40, its top has to stay at 1193 or below.
    if (foot > river && foot - height < river + bank * 0.4) continue
    if ([-0.5, 0.5].some((side) => !isDry(x + side * width, foot - 10))) continue
    // Both distances must be small to count: two big ones, each 300 wide, clash when less than 192
    // apart sideways and less than 84 in height.
    const crowded = feet.some(
      (other) =>
        Math.abs(other.x - x) < (other.width + width) * (big ? 0.32 : 0.4) &&
        Math.abs(other.y - foot) < (big ? 84 : 70),
    )
    if (!crowded && !hidesPlace(x, foot, width, height) && !hidesRoad(x, foot, width, height))
      put(x, foot, width, height, big ? 6 + Math.floor(chance() * 4) : 3)
  }
}

type Free = (x: number, y: number) => boolean

function groves(all: Standing[], chance: () => number, free: Free): void {
  for (let i = 0; i < 400; i++) {
    const middle = chance() * SCROLL.width
    const foot = 557 + chance() * 1090
    const { trees } = countryAt(middle)
    const kind = trees[Math.floor(chance() * trees.length)]
    // Two to six trees of one kind. Their draws are made before the free test, so a rejected tree
    // doesn't disturb the next.
    for (let n = 2 + Math.floor(chance() * 5); n > 0; n--) {
      const x = middle + (chance() - 0.5) * 100
      const y = foot + (chance() - 0.5) * 30
      const scale = (0.46 + (y - 467) / 1500) * (0.85 + chance() * 0.3)
      if (free(x, y))
        all.push({ x, y, reach: 70, paint: (pen) => tree(pen, x, y, scale, kind, Math.floor(x)) })
    }
  }
}

function fields(all: Standing[], chance: () => number, free: Free): void {
  for (let i = 0; i < 70; i++) {
    const x = chance() * 3000
    const y = 587 + chance() * 1030
    const colour = ['#c9bf72', '#a9b870', '#d8c88a'][Math.floor(chance() * 3)]
    // The strips span from x - 40 to x + 74, so a second point is tested towards the right.
    if (free(x, y) && free(x + 50, y))
      all.push({ x, y, reach: 130, paint: (pen) => field(pen, x, y, colour) })
  }
}

function field(pen: Pen, x: number, y: number, colour: string): void {
  for (let strip = 0; strip < 3; strip++) {
    const left = x + strip * 34
    polygon(
      pen,
      [left - 40, y, left - 8, y, left + 6, y - 18, left - 24, y - 18],
      blend(colour, '#8f9c5a', strip * 0.25),
      1.2,
      'rgba(106,95,58,.7)',
    )
    // Five furrows divide the strip into six: its lower edge is 32 long and its upper edge 30,
    // hence steps of 5.3 and 5.
    for (let row = 1; row < 6; row++)
      ink(pen, [left - 40 + row * 5.3, y, left - 24 + row * 5, y - 18], 1, 'rgba(95,106,58,.6)', EVEN)
  }
}

function hamlets(all: Standing[], chance: () => number, free: Free): void {
  for (let i = 0; i < 40; i++) {
    const x = chance() * SCROLL.width
    const y = 587 + chance() * 1020
    if (!free(x - 30, y) || !free(x + 40, y)) continue
    all.push({
      x,
      y,
      reach: 110,
      // The second house stands 9 lower and is painted last, so it overlaps the first. Both grow
      // with y: at 680 the first has a scale of 0.65.
      paint(pen) {
        house(pen, x, y, 0.45 + y / 3400, { bays: 2, tile: x > 3100 && x < 3900 ? '#a98a5e' : undefined })
        house(pen, x + 38, y + 9, 0.37 + y / 3400, { bays: 2, tile: THATCH })
      },
    })
  }
}
