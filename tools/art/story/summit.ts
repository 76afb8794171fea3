/*
 * Paints one clifftop at dusk twice, during the fight and after it. Both pictures ask `vista` for
 * the same hour, horizon, ground and seed, so at equal size the land behind agrees. From there on,
 * the order of the calls is the depth: distant rock and mist, then people from the back forwards,
 * then what lies over them. The masters are matched to their places by their index in the shared
 * list, so that list and the tables here must change together.
 */
import { polygon, ramp, soft } from '../brush/ink'
import { mist } from '../brush/mist'
import type { Pen } from '../canvas'
import { HOURS } from '../land/hours'
import { fold } from '../land/mountains'
import { bough } from '../land/trees'
import { companion, masters, tyrant } from './people'
import { air, cliff, fallenOne, figure, grove, leaves, vista } from './vista'

/** Blades that stand in the ground where their masters have lost them. */
function blades(pen: Pen, places: [x: number, y: number, turn: number][]): void {
  // The foot of the blade is the origin and the hilt reaches up to -140. The shadow is laid before
  // the turn, so it stays flat while the sword leans; a turn of 0.2 carries the hilt about 28 to
  // the right.
  for (const [x, y, turn] of places) {
    pen.save()
    pen.translate(x, y)
    soft(pen, 0, 0, 1, '#140c08', 0.6, 26, 6)
    pen.rotate(turn)
    polygon(pen, '-5 0, -5 -96, 5 -96, 5 0', ramp(pen, 5, 0, -5, 0, '#f3f6f2', '#a9b7ba', '#56666e'), 2)
    polygon(pen, '-18 -96, 18 -96, 14 -104, -14 -104', '#dca945', 2)
    polygon(pen, '-4 -104, 4 -104, 4 -140, -4 -140', '#8a2c1c', 2)
    pen.restore()
  }
}

/** Six masters round one man, and at the end of the cliff the rock behind which two others watch. */
export function summit(pen: Pen, width: number, height: number): void {
  const horizon = 700
  vista(pen, width, height, { hour: 'dusk', horizon, sun: [840, 500, 190], ground: 'rock', seed: 8 })
  cliff(pen, 40, 790, 520, 560, 'dusk', 3)
  cliff(pen, 1560, 770, 620, 430, 'dusk', 6)
  cliff(pen, 2240, 800, 560, 620, 'dusk', 11)
  // Hides the feet of the three cliffs, which stand between 770 and 800.
  mist(pen, -80, 690, width + 160, 150, 1, 6, air('dusk'))
  grove(
    pen,
    [
      [130, 930, 4.6],
      [330, 850, 3],
      [1330, 860, 3.2],
      [2180, 960, 5],
    ],
    'pine',
    2,
  )
  grove(
    pen,
    [
      [560, 820, 2],
      [1480, 900, 3.6],
    ],
    'maple',
    5,
  )
  blades(pen, [
    [300, 1080, 0.2],
    [470, 990, -0.16],
    [1290, 1060, 0.24],
    [1420, 1180, -0.3],
  ])
  // The three at the back, smaller and painted before the tyrant, so that he covers them where
  // they meet; the other three follow him and stand in front.
  for (const [i, look] of masters.slice(0, 3).entries())
    figure(pen, look, [640, 940, 1060][i]!, 860 - (i % 2) * 14, 230, { seed: i + 3, flip: i < 1 ? -1 : 1 })
  figure(pen, tyrant, 835, 1010, 330, { seed: 2 })
  for (const [i, [x, y, high]] of [
    [560, 1060, 300],
    [1120, 1050, 300],
    [1000, 1190, 340],
  ].entries())
    figure(pen, masters[i + 3]!, x!, y!, high!, { seed: i + 8, flip: i ? 1 : -1 })
  figure(pen, companion, 1770, 1120, 330, { seed: 255 })
  // These rocks come after the companion, so that they cover her from below, and the next mist
  // softens their own feet.
  for (const [x, wide, high, seed] of [
    [1730, 360, 230, 4],
    [1900, 330, 150, 9],
    [1580, 240, 110, 12],
  ] as const)
    fold(pen, x, 1250, wide, high, HOURS.dusk!.mountains[0]!, seed)
  mist(pen, 1380, 1190, 760, 90, 0.8, 4, '#6f7f7a')
  leaves(pen, width, 240, 1600, 240, 7)
  bough(pen, -30, 1500, 2.4, 12)
}

/** The same place when all is over. */
export function fallen(pen: Pen, width: number, height: number): void {
  vista(pen, width, height, {
    hour: 'dusk',
    horizon: 700,
    sun: [width / 2, 560, 230],
    ground: 'rock',
    seed: 8,
  })
  mist(pen, -80, 610, width + 160, 170, 1, 6, air('dusk'))
  figure(pen, tyrant, width / 2 + 10, 850, 330, { seed: 2 })
  // One row for each master, in the order of the list and from back to front; a master without a
  // row would make the unpacking below throw.
  const places = [
    [300, 900, 1, 0.3],
    [700, 905, -1, 0.24],
    [266, 1030, -1, 0.16],
    [716, 1030, 1, -0.2],
    [326, 1142, 1, -0.26],
    [700, 1186, -1, 0.12],
  ] as const
  masters.forEach((look, i) => {
    const [x, y, flip, turn] = places[i]!
    // Nearer ones are longer, from 256 to 336. The seed also settles the pose: odd ones lie prone,
    // so the poses alternate.
    fallenOne(pen, x, y, 256 + i * 16, { look, seed: i + 3, flip, turn })
  })
  blades(pen, [
    [505, 1000, 0.12],
    [846, 862, 0.22],
    [176, 846, -0.12],
  ])
  // A red veil over everything, bodies and swords included, thinnest in the middle colour.
  pen.fillStyle = ramp(pen, 0, 0, 0, height, 'rgba(120,16,10,.34)', 'rgba(120,16,10,.1)', 'rgba(30,6,8,.55)')
  pen.fillRect(0, 0, width, height)
}
