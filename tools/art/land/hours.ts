/*
 * Holds the colours and light settings for six times and seasons as plain data, looked up by name.
 * Nothing is painted here; the only work done is tinting a few mountain palettes with behind,
 * once, while the module loads. The palettes GREEN, BLUE, OCHRE and SNOW are shared objects that
 * several entries point to, so changing one in place would change every entry that uses it.
 */
import type { Soil } from './ground'
import { BLUE, behind, GREEN, OCHRE, SNOW, type Tint } from './mountains'
import type { Tree } from './trees'

/** The light that a place is painted in. Scenes are 750 × 1668, their horizon lies at 620. */
export interface Hour {
  /**
   * Colours run in the order listed. A pair pins its colour to a fraction of the way, from 0 to 1,
   * while a bare string names no position.
   */
  sky: (string | [at: number, colour: string])[]
  clouds: [dark: string, light: string]
  /** Sun or moon. */
  disc: { x: number; y: number; radius: number; colours: string[]; glow: string; reach: number }
  /**
   * The number of tints differs: day, snow and autumn have three, dawn, dusk and night two. Code
   * that picks one must go by the length of the list.
   */
  mountains: Tint[]
  /** What far things fade into. */
  air: string
  water: (string | [at: number, colour: string])[]
  /** Lies over houses, trees and grounds like a thin wash. */
  wash: string
  /** Lanterns and windows burn. */
  lit: boolean
  /**
   * Repeats are allowed: snow lists 'bare' twice and autumn 'maple' twice.
   */
  trees: Tree[]
  /** What lies over every soil. */
  cover?: Soil
}

/**
 * The key type accepts any string, so a misspelt name passes as an Hour and gives undefined at run
 * time. In every entry the disc stays above the horizon at 620; the largest, at dusk, ends at 435
 * + 176 = 611. Its reach is larger than its radius throughout, so the glow extends beyond the
 * disc.
 */
export const HOURS: Record<string, Hour> = {
  day: {
    sky: ['#a9bfc0', '#d3d9c6', '#efe4c6'],
    clouds: ['#8fa8ac', '#fffaf0'],
    disc: {
      x: 540,
      y: 386,
      radius: 62,
      colours: ['#e2603c', '#cf4426'],
      glow: '#e88a5a',
      reach: 230,
    },
    mountains: [GREEN, BLUE, GREEN],
    air: '#e6dfc4',
    water: ['#d6dcc6', [0.07, '#aecac0'], [0.25, '#7fa9aa'], [0.6, '#4b7883'], '#2c525f'],
    wash: '#fffaf0',
    lit: false,
    trees: ['round', 'willow', 'plum', 'pine'],
  },
  dawn: {
    sky: ['#8ea6b4', [0.22, '#c9c6c0'], [0.34, '#f2d2b0'], [0.4, '#f8e3c0']],
    clouds: ['#8a94a6', '#fff1dc'],
    disc: {
      x: 250,
      y: 500,
      radius: 92,
      colours: ['#f6b27a', '#e8784c'],
      glow: '#ffb27a',
      reach: 320,
    },
    mountains: [behind(GREEN, '#e9cdb0', 0.18), behind(BLUE, '#e9cdb0', 0.18)],
    air: '#f1dcc0',
    water: ['#f2d9b8', [0.07, '#d3cdb8'], [0.25, '#93b0b0'], [0.6, '#54808c'], '#2d5260'],
    wash: '#ffe9d2',
    lit: false,
    trees: ['willow', 'plum', 'round', 'pine'],
  },
  dusk: {
    sky: ['#4a3f4a', [0.1, '#8f6260'], [0.26, '#e0a077'], [0.4, '#f0cfa0']],
    clouds: ['#33283a', '#ffe6ba'],
    disc: {
      x: 384,
      y: 435,
      radius: 176,
      colours: ['#ec6234', '#c8361d', '#b02c18'],
      glow: '#ff7038',
      reach: 390,
    },
    mountains: [
      { top: '#5a3d38', mid: '#a8705a', foot: '#dca77a', line: '#2c1a16' },
      { top: '#4a3a44', mid: '#93695f', foot: '#d9a67c', line: '#261a1e' },
    ],
    air: '#f0cfa0',
    water: ['#edc99a', [0.06, '#cfae92'], [0.2, '#8fa3a2'], [0.48, '#527682'], [0.8, '#284656'], '#132531'],
    wash: '#f2b48c',
    lit: true,
    trees: ['maple', 'pine', 'round', 'gold'],
  },
  night: {
    sky: ['#0d1428', [0.2, '#1e2e52'], [0.4, '#4a638f']],
    clouds: ['#0a1020', '#7f97bd'],
    disc: {
      x: 500,
      y: 400,
      radius: 96,
      colours: ['#fffbe8', '#efe3c0'],
      glow: '#cfdcf2',
      reach: 330,
    },
    mountains: [
      { top: '#24365a', mid: '#46608c', foot: '#6a83aa', line: '#0b1224' },
      { top: '#2c3a50', mid: '#4f6786', foot: '#6a83aa', line: '#0c1320' },
    ],
    air: '#6a83aa',
    water: ['#7f97b8', [0.07, '#56709a'], [0.25, '#334d78'], [0.6, '#1b2f52'], '#0c172c'],
    wash: '#7d90c4',
    lit: true,
    trees: ['pine', 'willow', 'round', 'bare'],
  },
  snow: {
    sky: ['#8fa3b2', [0.2, '#c6d0d4'], [0.4, '#eceae0']],
    clouds: ['#7f929f', '#ffffff'],
    disc: { x: 230, y: 400, radius: 58, colours: ['#fff8e6', '#f6dcb4'], glow: '#fff1d6', reach: 240 },
    mountains: [SNOW, SNOW, behind(BLUE, '#dfe4e2', 0.2)],
    air: '#e6e8e2',
    water: ['#e9ece6', [0.07, '#c9dadd'], [0.25, '#9dbac4'], [0.6, '#648a9a'], '#3a6072'],
    wash: '#e6eef6',
    lit: false,
    trees: ['bare', 'pine', 'bare', 'plum'],
    cover: 'snow',
  },
  autumn: {
    sky: ['#a8b4ac', [0.2, '#ddd2b4'], [0.4, '#f4dfb2']],
    clouds: ['#9aa39a', '#fff6de'],
    disc: { x: 520, y: 410, radius: 74, colours: ['#ee7a42', '#d04a26'], glow: '#f0a05a', reach: 260 },
    mountains: [OCHRE, GREEN, OCHRE],
    air: '#f0dcae',
    water: ['#ecdcb4', [0.07, '#c6c8a8'], [0.25, '#8fa79a'], [0.6, '#587a7a'], '#2f5052'],
    wash: '#ffecc8',
    lit: false,
    trees: ['maple', 'gold', 'maple', 'pine'],
  },
}
