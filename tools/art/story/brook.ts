/*
 * Paints the scene from back to front, each layer covering the last: view, cliffs and mist, then
 * the brook with its glints and stones, then trees, fallen leaves, the figure and a near bough.
 * The order of calls therefore decides what hides what. Most positions are fixed numbers, so a
 * picture of another size would not simply scale.
 */
import { ink, patch, ramp } from '../brush/ink'
import { mist } from '../brush/mist'
import type { Pen } from '../canvas'
import { stone } from '../land/ground'
import { bough } from '../land/trees'
import { faint } from '../palette'
import { random } from '../random'
import { air, cliff, fallenOne, grove, leaves, vista } from './vista'

/** A brook under red maples. Somebody lies on its far bank, a bundle in his arms. */
export function brook(pen: Pen, width: number, height: number): void {
  const horizon = 760
  vista(pen, width, height, { hour: 'dusk', horizon, sun: [560, 430, 150], ground: 'leaves', seed: 5 })
  cliff(pen, 120, 830, 460, 470, 'dusk', 4)
  cliff(pen, 1380, 840, 560, 560, 'dusk', 9)
  mist(pen, -80, 730, width + 160, 160, 1, 6, air('dusk'))
  // This bank runs downstream and the right one back up, so that joined through the corner at -40
  // 1920 they go once round the water.
  const left = '752 806, 676 872, 604 950, 612 1040, 540 1180, 380 1340, 150 1560, -40 1740'
  const right = '470 1920, 552 1560, 640 1330, 716 1180, 742 1060, 728 960, 760 880, 800 812'
  const water = ramp(
    pen,
    0,
    800,
    0,
    1900,
    'rgba(243,211,164,0)',
    [0.08, '#ecd0a6'],
    [0.3, '#b3b8ac'],
    [0.6, '#6f949b'],
    [1, '#2f5664'],
  )
  // A wide faint stroke under a narrower, stronger one softens the banks. The water comes
  // afterwards and covers their inner side.
  for (const [wide, strength] of [
    [44, 0.3],
    [24, 0.5],
  ] as const) {
    ink(pen, left, wide, faint('#4a4630', strength), { to: 1, belly: 1 })
    ink(pen, right, wide, faint('#4a4630', strength), { from: 1, belly: 0 })
  }
  patch(pen, `${left}, -40 1920, ${right}`, water)
  const chance = random(3)
  for (let i = 0; i < 46; i++) {
    // The power crowds glints towards the far end: half of them get a `t` below about 0.38. At 0.5
    // a glint lies at y 1350, around x 463, and reaches 65 to each side.
    const t = chance() ** 1.4
    const y = 850 + t * 1000
    const middle = 705 - t * 470 + Math.sin(t * 7) * 20
    const wide = 10 + t * 110
    ink(
      pen,
      [middle - wide, y, middle, y + 5 + t * 8, middle + wide, y - 2],
      2 + t * 4,
      faint('#fff3dc', 0.55),
      { from: 0.1 },
    )
  }
  for (const [x, y, size] of [
    [616, 1010, 20],
    [752, 960, 16],
    [560, 1190, 34],
    [720, 1110, 26],
    [690, 1250, 40],
    [430, 1330, 50],
    [590, 1400, 56],
  ] as const)
    stone(pen, x, y, size, '#a39a84', '#3a3630')
  grove(
    pen,
    [
      [250, 1010, 4.4],
      [1010, 930, 3.6],
      [390, 900, 2.6],
      [1190, 1000, 5],
      [90, 1150, 6],
    ],
    'maple',
    2,
  )
  grove(
    pen,
    [
      [1130, 880, 2.4],
      [500, 850, 1.8],
    ],
    'gold',
    7,
  )
  leaves(pen, width, 860, 1800, 260, 4)
  fallenOne(pen, 926, 1120, 420)
  bough(pen, -30, 1560, 2.6, 12)
}
