/*
 * Paints backdrops of wild country and a cave, each a place that takes a canvas and lays the far
 * parts down before the near ones. The pen takes ranges, mist and mountains, while most of what
 * stands in front goes through the things callback and its layer. Places made with open only
 * supply what is put on their ground, and the cave paints everything straight onto the pen.
 * Scatter comes from random(seed) in the order of the calls, so adding, dropping or moving one
 * chance() changes what is drawn after it.
 */
import { EVEN, ink, polygon, ramp, soft } from '../brush/ink'
import { mist } from '../brush/mist'
import type { Pen } from '../canvas'
import { random } from '../random'
import { stalk } from './bamboo'
import { HEIGHT, reeds, soil, stone, WIDTH, water } from './ground'
import { pagoda } from './houses'
import { boat, crane, fire, stele, tent, waterfall } from './marks'
import { behind, fold, mountain, type Tint } from './mountains'
import { bough, tree } from './trees'
import { type Canvas, cloudsOf, HORIZON, open, type Place, ranges, sides } from './view'
/** Places that nobody built. */
export const wild: Record<string, Place> = {
  lake(canvas) {
    const { pen, hour, seed, things } = canvas
    ranges(canvas)
    water(pen, hour, HORIZON - 4, seed)
    sides(canvas, 690, 180)
    things((layer) => {
      // Only odd seeds get a boat, and the seed also shifts it: 9 leaves 2 when divided by 7, so x
      // is 330.
      if (seed % 2) boat(layer, 250 + (seed % 7) * 40, 700, 1.1)
      reeds(layer, 1460, -1, seed)
      reeds(layer, 1460, 1, seed + 2)
    })
  },
  /**
   * Mountains behind mountains down to the viewer's feet: no place to fight, but the world before its gate. Nothing stands
   * on them, since people and lists do.
   */
  peaks(canvas) {
    const { pen, hour, seed, things } = canvas
    const { mountains, air } = hour
    const chance = random(seed)
    ranges(canvas, 1.2, false)
    for (const [foot, height, air1] of [
      [800, 330, 0.2],
      [990, 380, 0.06],
      [1200, 360, 0],
      [1430, 330, 0],
    ]) {
      // The share of air falls from 0.2 in the farthest row to 0 in the two nearest, and the tints
      // are worked out once for each row.
      const tints = mountains.map((tint) => behind(tint, air, air1))
      // The third place is drawn by chance when the list is built, before the first mountain of
      // the row. It falls between 100 and 600 and so gets the low factor: a height of 330 becomes
      // 181.5 in the middle, but 297 to 396 at the sides. The low case skips a chance() call, so a
      // row uses twelve.
      for (const x of [40, 700, 330 + chance() * 120])
        mountain(
          pen,
          x + (chance() - 0.5) * 70,
          foot + chance() * 30,
          330 + chance() * 120,
          height * (x > 100 && x < 600 ? 0.55 : 0.9 + chance() * 0.3),
          tints,
          seed + foot + Math.round(x),
          7,
        )
      // Each row is followed by its own mist, so the next row is painted over that mist and not
      // under it.
      mist(pen, -60, foot - 70, 870, 200, 1, seed + foot, air)
    }
    things((layer) => {
      soil(layer, hour, 1480, seed, 'grass')
      mist(layer, -60, 1446, 870, 96, 1, seed, air)
      for (let i = 0; i < 16; i++)
        tree(layer, chance() * WIDTH, 1560 + chance() * 70, 1.6, hour.trees[i % 3], seed + i)
      bough(layer, -24, 1440, 1.6, 12)
    })
    // Between titles and what closes a window, and above the game's name, on high screens as well.
    crane(pen, 545, 234, 0.6)
    crane(pen, 488, 212, 0.4)
  },
  /** A terrace high above the clouds. */
  mountains(canvas) {
    const { pen, hour, seed, things } = canvas
    ranges(canvas, 1.25, false)
    // Beside the middle, where bosses have their names.
    things((layer) => pagoda(layer, seed % 2 ? 620 : 146, HORIZON - 30, 1.1, 6, hour.lit))
    // Clouds and mist have to come after the pagoda and before the terrace, or they would lie
    // behind the one or on top of the other.
    cloudsOf(canvas, HORIZON + 46)
    mist(pen, 0, HORIZON, 750, 90, 1, seed, hour.air)
    things((layer) => {
      soil(layer, hour, HORIZON + 40, seed, 'rock')
      bough(layer, -24, 1150, 1.35, 12)
      for (const [x, y, size] of [
        [700, 860, 34],
        [640, 900, 18],
        [40, 1330, 46],
        [720, 1300, 60],
      ])
        stone(layer, x, y, size, '#8f9a8a', '#26322f')
    })
    crane(pen, 150, 330, 0.7)
    crane(pen, 222, 366, 0.45)
  },
  grove(canvas) {
    const { pen, hour, seed, things } = canvas
    const chance = random(seed)
    ranges(canvas, 0.8)
    things((layer) => {
      for (const [count, near] of [
        [17, 0.1],
        [12, 0.42],
      ]) {
        // The count in the seed keeps the two rows apart: the first adds 17, 20 and so on to 65,
        // the second 12, 15 and so on to 45, and no number is in both.
        for (let i = 0; i < count; i++)
          stalk(layer, chance() * 750, HORIZON + 20 + near * 90, 1000, near, hour.air, seed + i * 3 + count)
      }
    })
    mist(pen, -60, HORIZON - 190, 870, 300, 1, seed, hour.air)
    things((layer) => {
      soil(layer, hour, HORIZON + 10, seed, 'leaves')
      // Near stalks keep to the sides, up to x 90 and from 678 on, which leaves the middle open.
      for (const x of [14, 74, 678, 738])
        stalk(layer, x + chance() * 16, 900 + chance() * 90, 1100, 0.95, hour.air, seed + x)
    })
  },
  field: open('grass', ({ hour, things, seed }, chance) =>
    things((layer) => {
      // Trees alternate between left and right and grow lower and larger with i, from y 640 and
      // size 1.1 to y 775 and size 2, so nearer ones cover farther ones. Shifting i by two bits
      // gives four trees in a row the same kind.
      for (let i = 0; i < 16; i++) {
        const left = i % 2 === 0
        const y = 640 + i * 9
        const x = left ? chance() * 230 : WIDTH - chance() * 230
        tree(layer, x, y, 1.1 + i * 0.06, hour.trees[(seed + (i >> 2)) % hour.trees.length], seed + i)
      }
      bough(layer, -30, 1250, 1.3, seed + 3)
    }),
  ),
  /** Posts of all heights, to walk on. */
  poles: open('earth', ({ hour, things, seed }, chance) =>
    things((layer) => {
      for (const x of [30, 120, 640, 724]) tree(layer, x, 690 + chance() * 30, 2.4, hour.trees[1], seed + x)
      // Rows run from far to near so that a nearer post covers those behind it.
      for (let row = 0; row < 6; row++)
        for (let i = 0; i < 5; i++) {
          const near = 1 + row * 0.24
          // Spacing widens with nearness, and odd rows move by half a space to stand in the gaps.
          // In row 1 near is 1.24, so the middle post is at 375 + 0.5 * 92 * 1.24, about 432,
          // before chance adds up to 20.
          const x = 375 + (i - 2 + (row % 2 ? 0.5 : 0)) * 92 * near + chance() * 20
          post(layer, x, 800 + row * 74 + chance() * 16, 13 * near, (34 + chance() * 60) * near)
        }
    }),
  ),
  desert: open('sand', ({ hour, things, seed }, chance) =>
    things((layer) => {
      for (const [x, height] of [
        [90, 90],
        [140, 130],
        [590, 120],
        [650, 80],
        [700, 150],
      ]) {
        const foot = 690 + chance() * 14
        polygon(
          layer,
          [x - 14, foot, x + 14, foot, x + 12, foot - height, x - 12, foot - height],
          ramp(layer, x - 14, 0, x + 14, 0, '#f2dfae', '#a98a5e'),
          2,
        )
      }
      for (let i = 0; i < 5; i++) {
        const y = 760 + i * 120
        ink(
          layer,
          [-40, y + 40, 200 + i * 60, y, 480, y + 36, 800, y - 10],
          7 + i * 4,
          'rgba(255,240,200,.3)',
          { from: 0.4 },
        )
      }
      if (seed % 2) tent(layer, 210, 700, 1.5)
      tree(layer, 520, 700, 1.3, 'bare', seed)
      if (hour.lit) soft(layer, 210, 690, 60, '#ffb45a', 0.6)
    }),
  ),
  graves: open('leaves', ({ hour, things, seed }, chance) =>
    things((layer) => {
      for (let i = 0; i < 12; i++)
        stele(layer, 30 + i * 62 + chance() * 20, 650 + (i % 3) * 20, 1.1 + (i % 3) * 0.3)
      stele(layer, 80, 830, 3)
      stele(layer, 680, 800, 2.6)
      for (const x of [20, 730]) tree(layer, x, 760, 3, 'bare', seed + x)
      if (hour.lit) soft(layer, 375, 690, 160, '#9fd0ff', 0.4)
    }),
  ),
  sea(canvas) {
    const { pen, hour, seed, things } = canvas
    ranges(canvas, 0.45)
    water(pen, hour, HORIZON - 4, seed)
    things((layer) => {
      const chance = random(seed)
      for (let i = 0; i < 80; i++) {
        // The power pulls values towards 0, which crowds the waves near the horizon: 0.5 becomes
        // about 0.41, so the wave lies some 227 below the first ones and is about 67 wide.
        const near = chance() ** 1.3
        const y = HORIZON + 20 + near * 560
        const x = chance() * 800 - 50
        const w = 30 + near * 90
        ink(
          layer,
          [x, y, x + w * 0.3, y - 3 - near * 5, x + w * 0.7, y - 2 - near * 4, x + w, y + 2],
          2 + near * 7,
          'rgba(246,248,240,.42)',
        )
      }
      soil(layer, hour, 1190, seed, 'sand')
      for (const [x, y, size] of [
        [30, 1230, 70],
        [120, 1270, 34],
        [710, 1220, 88],
      ])
        stone(layer, x, y, size, '#8a8676', '#2c2c2a')
    })
    crane(pen, 160, 380, 0.6)
  },
  ravine(canvas) {
    const { pen, hour, seed, things } = canvas
    ranges(canvas, 1, false)
    mountain(pen, 60, 760, 420, 460, hour.mountains, seed + 2, 8)
    mountain(pen, 700, 760, 420, 430, hour.mountains, seed + 4, 8)
    mountain(pen, 375, 700, 340, 420, hour.mountains, seed + 6, 5)
    // It shares x 375 with the middle mountain and must follow it, or the rock would cover the
    // water.
    waterfall(pen, 375, 330, 46, 330, seed)
    things((layer) => {
      soil(layer, hour, HORIZON + 40, seed, 'rock')
      for (const [x, y, size] of [
        [90, 740, 40],
        [660, 730, 50],
        [20, 900, 66],
        [735, 930, 74],
      ])
        stone(layer, x, y, size, '#8f9a8a', '#26322f')
    })
    mist(pen, 100, HORIZON - 10, 550, 110, 1, seed, hour.air)
  },
  cave,
}

/** Rock all round, light from the back, crystals or torches on the walls. */
function post(pen: Pen, x: number, y: number, radius: number, high: number): void {
  soft(pen, x - radius, y + 2, 1, '#2a2018', 0.5, radius * 2.2, radius * 0.7)
  const sides = [
    x - radius,
    y - high,
    x + radius,
    y - high,
    x + radius * 1.1,
    y,
    x,
    y + radius * 0.4,
    x - radius * 1.1,
    y,
  ]
  polygon(
    pen,
    sides,
    ramp(pen, x + radius, 0, x - radius, 0, '#b98a58', '#8a5f3a', '#4a3020'),
    1.8,
    '#2a1a10',
  )
  // The grain starts 8 below the top and ends 6 above the foot, so a post must be higher than 14.
  // The lowest that poles asks for is 34.
  for (const at of [-0.4, 0.2])
    ink(pen, [x + at * radius, y - high + 8, x + at * radius, y - 6], 1.4, '#4a3020', EVEN)
  // The cut face comes last to hide the straight upper edge of the body. An end angle of 7 is more
  // than a full turn, which canvas draws as one whole ellipse.
  pen.beginPath()
  pen.ellipse(x, y - high, radius, radius * 0.42, 0, 0, 7)
  pen.fillStyle = '#dcb27c'
  pen.fill()
  pen.strokeStyle = '#2a1a10'
  pen.lineWidth = 1.8
  pen.stroke()
}

function cave({ pen, hour, seed }: Canvas): void {
  const chance = random(seed)
  // One flag picks both the colour of the light and what gives it, crystals or fires, so the two
  // agree.
  const cold = !hour.lit
  const rock: Tint = { top: '#2c3436', mid: '#46504e', foot: '#5a625a', line: '#0e1212' }
  const light = cold ? '#9fd6e6' : '#ffb060'
  pen.fillStyle = ramp(
    pen,
    0,
    0,
    0,
    HEIGHT,
    '#14181a',
    [0.3, '#333c3c'],
    [0.4, '#4a544f'],
    [0.6, '#3a423f'],
    '#161a1a',
  )
  pen.fillRect(0, 0, WIDTH, HEIGHT)
  soft(pen, 375, 500, 420, light, 0.75, 1, 0.8)
  pen.fillStyle = ramp(pen, 0, 0, 0, 190, '#101415', '#22292a')
  pen.fillRect(0, 0, WIDTH, 190)
  for (let i = 0; i < 22; i++) {
    const x = i * 36 - 10
    // The middle of 0 to 21 is 10.5, so the rocks hang longest at the sides and leave an opening:
    // 393 or more at i 0, but 133 to 253 at i 10.
    const long = 120 + Math.abs(i - 10.5) * 26 + chance() * 120
    // Flipping y around 150 makes a fold that rises from its foot hang from the ceiling. The
    // stroke after restore is in plain coordinates again, so there it adds long to go down.
    pen.save()
    pen.translate(x, 150)
    pen.scale(1, -1)
    fold(pen, 0, 0, 70 + chance() * 60, long, rock, seed + i, { moss: 0, gold: false })
    pen.restore()
    ink(pen, [x - 30, 130, x + 4, 150 + long * 0.5, x, 150 + long], 50, '#22292a', { from: 1 })
  }
  mountain(pen, 20, 800, 380, 420, [rock], seed, 7, { moss: 0.4, gold: false })
  mountain(pen, 740, 800, 380, 440, [rock], seed + 1, 7, { moss: 0.4, gold: false })
  // The copy changes the air for this floor only and leaves the hour itself as it was.
  soil(pen, { ...hour, air: '#5a625a' }, HORIZON + 30, seed, 'rock')
  pen.fillStyle = ramp(pen, 0, HORIZON, 0, HEIGHT, 'rgba(10,16,20,0)', 'rgba(8,12,16,.8)')
  pen.fillRect(0, HORIZON, WIDTH, HEIGHT)
  soft(pen, 375, 700, 1, light, 0.5, 360, 90)
  for (const [x, y] of [
    [70, 640],
    [150, 700],
    [600, 690],
    [690, 630],
    [30, 860],
    [730, 880],
  ]) {
    soft(pen, x, y - 20, 70, light, 0.7)
    // Five crystals lean outwards and get shorter from the middle: at k 2 the foot runs from x +
    // 12 to x + 24 and the tip is at x + 30, 26 high instead of 46.
    if (cold)
      for (let k = -2; k <= 2; k++)
        polygon(
          pen,
          [x + k * 9 - 6, y, x + k * 9 + 6, y, x + k * 15, y - 46 + Math.abs(k) * 10],
          ramp(pen, x, y - 46, x, y, '#ffffff', '#7fbcd6'),
          1.4,
        )
    else fire(pen, x, y + 30, 1)
  }
}
