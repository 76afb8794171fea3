/**
 * Where everything lies on the painted scroll of the world, from its upper left corner. Screens show its middle: 1334
 * high is usual, the highest stage shows all.
 */
export const SCROLL = { width: 5455, height: 1668 }

export interface MapPlace {
  /** The map's point: a region, sect, guild hall or the city. */
  id: number
  x: number
  y: number
  /** What is painted there. */
  sight: string
}

/** Regions along the road, which swings up and down the scroll. */
const REGIONS =
  'ferry slope fort pass ice garden inn temple falls hall palace peak forge pagoda village pine forest cave town peak fort bamboo isle temple sea pool village peak town cave temple ice pass ice pagoda forest pool hall bamboo camp lake peak'.split(
    ' ',
  )
const ROAD = [860, 745, 600, 450, 375, 490, 640, 770]

/** On the first screen buttons lie along the right edge: these keep away from there, the last ones from the scroll's end. */
const ASIDE: Record<number, number> = { 5: 90, 6: 80, 42: 20, 43: 30 }

export const REGION_PLACES: readonly MapPlace[] = REGIONS.map((sight, i) => ({
  id: i + 2,
  x: 170 + i * 127 + ((i * 53) % 30) - 15 - (ASIDE[i + 2] ?? 0),
  y: 167 + ROAD[i % ROAD.length] + ((i * 37) % 40) - 20,
  sight,
}))

/**
 * In the road's upper bows lie sects, in its lower ones what belongs to everybody: so near that whoever may go there
 * has a map that reaches as far.
 */
export const OTHER_PLACES: readonly MapPlace[] = [
  { id: 1001, x: 3205, y: 737, sight: 'sect' },
  { id: 1002, x: 1130, y: 727, sight: 'sect' },
  { id: 1003, x: 2190, y: 737, sight: 'sect' },
  { id: 1004, x: 3725, y: 1027, sight: 'sect' },
  { id: 1005, x: 4225, y: 737, sight: 'sect' },
  { id: 1006, x: 2555, y: 1017, sight: 'sect' },
  { id: 2001, x: 1550, y: 1057, sight: 'guild' },
  { id: 2003, x: 1800, y: 1057, sight: 'city' },
]

/** The player's own house, and the harbour where treasure hunts begin: no rows, but points all the same. */
export const HOME_PLACE = { x: 662, y: 1047 }
export const HARBOUR_PLACE = { x: 888, y: 1072 }

/** The map of the sects is a sheet of its own, as high as the highest stage: where their gates stand, by sect. */
export const SECT_SHEET = { width: 750, height: 1668 }
export const SECT_PLACES: readonly { id: number; x: number; y: number }[] = [
  { id: 5, x: 205, y: 540 },
  { id: 3, x: 535, y: 580 },
  { id: 1, x: 195, y: 800 },
  { id: 2, x: 545, y: 840 },
  { id: 6, x: 215, y: 1000 },
  { id: 4, x: 530, y: 1100 },
]
