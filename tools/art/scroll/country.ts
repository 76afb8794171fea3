import { SCROLL } from '../../../game/shared/world/scroll'
import { BLUE, GREEN, OCHRE, SNOW, type Tint } from '../land/mountains'
import type { Tree } from '../land/trees'

/** Seasons change along the scroll: spring, lakes, autumn, desert, snow, the sea. */
interface Country {
  until: number
  mountains: Tint[]
  meadow: string
  trees: Tree[]
}

const COUNTRIES: Country[] = [
  {
    until: 1000,
    mountains: [GREEN, GREEN, BLUE],
    meadow: '#b7c08c',
    trees: ['round', 'willow', 'plum', 'pine', 'round'],
  },
  { until: 1750, mountains: [BLUE, GREEN], meadow: '#b7c08c', trees: ['willow', 'round', 'pine', 'bamboo'] },
  {
    until: 2350,
    mountains: [GREEN, BLUE, GREEN, OCHRE],
    meadow: '#c3bd86',
    trees: ['round', 'gold', 'pine'],
  },
  {
    until: 3050,
    mountains: [OCHRE, GREEN, OCHRE],
    meadow: '#d3a868',
    trees: ['maple', 'gold', 'pine', 'maple'],
  },
  { until: 3900, mountains: [OCHRE], meadow: '#e2c282', trees: ['bare', 'gold', 'bare'] },
  { until: 4800, mountains: [SNOW, SNOW, BLUE], meadow: '#e6e9e4', trees: ['pine', 'bare'] },
  { until: SCROLL.width * 2, mountains: [BLUE, GREEN], meadow: '#b4c6a4', trees: ['pine', 'round', 'plum'] },
]

export const countryAt = (x: number): Country => COUNTRIES.find(({ until }) => x < until)!

/** How far the river has opened into the sea, which fills the scroll's south-east. */
const sea = (x: number): number =>
  x > 4800 ? Math.max(0, ((x - 4800) / 650) ** 0.62 * 460 + 26 * Math.sin(x / 41) + 18 * Math.sin(x / 17)) : 0

/** The river's middle, and how far its banks lie from it. */
export const stream = (x: number): number =>
  1177 + 42 * Math.sin(x / 300 + 1.2) + 18 * Math.sin(x / 97 + 1) + sea(x) * 0.88

export function shore(x: number): number {
  const harbour = 95 * Math.exp(-(((x - 925) / 190) ** 2))
  const desert = x > 3150 && x < 3950 ? -18 : 0
  return 40 + harbour + 14 * Math.sin(x / 140) + desert + sea(x)
}

export const isDry = (x: number, y: number, margin = 14): boolean =>
  Math.abs(y - stream(x)) > shore(x) + margin
