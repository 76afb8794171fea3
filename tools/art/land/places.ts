import { EVEN, ink, local, polygon, ramp, soft } from '../brush/ink'
import { mist } from '../brush/mist'
import type { Pen } from '../canvas'
import { blend } from '../palette'
import { random } from '../random'
import { stalk } from './bamboo'
import { cloud } from './clouds'
import { HEIGHT, paving, reeds, type Soil, soil, stone, WIDTH, water } from './ground'
import type { Hour } from './hours'
import { archway, gate, hall, house, pagoda, town } from './houses'
import { lantern } from './lantern'
import { boat, bridge, crane, stele, tent, waterfall } from './marks'
import { behind, fold, mountain, type Tint } from './mountains'
import { room } from './room'
import { bough, tree } from './trees'

export interface Canvas {
  pen: Pen
  hour: Hour
  seed: number
  words: string
  /** Paints what takes the colour of the hour's light. */
  things(paint: (pen: Pen) => void): void
}

/** Fighters stand from here down. */
const HORIZON = 620

/** Far ranges on both sides; the middle stays open for sun, boss and what stands there. */
function ranges({ pen, hour, seed }: Canvas, height = 1, open = true): void {
  const { mountains, air } = hour
  const tint = (i: number) => mountains[(i + seed) % mountains.length]
  const chance = random(seed)
  const spots = open
    ? [
        [70, 300, 230],
        [690, 330, 270],
        [205, 260, 120],
        [575, 260, 140],
      ]
    : [
        [60, 320, 300],
        [380, 360, 330],
        [700, 330, 310],
        [215, 280, 220],
        [560, 290, 230],
      ]
  spots.forEach(([x, width, rise], i) => {
    fold(
      pen,
      x + (chance() - 0.5) * 50,
      HORIZON + 4 + i * 4,
      width * (0.9 + chance() * 0.3),
      rise * height * (0.85 + chance() * 0.3),
      behind(tint(i), air, 0.42 - i * 0.05),
      seed * 5 + i,
      { moss: 0.3 },
    )
  })
  mist(pen, -60, HORIZON - 130, 870, 170, 1, seed + 3, air)
}

const sides = ({ pen, hour, seed }: Canvas, y: number, height: number) => {
  const { mountains } = hour
  mountain(pen, -14, y, 260, height, mountains, seed + 5, 5)
  mountain(pen, 772, y + 4, 260, height * 1.1, mountains, seed + 11, 5)
  mist(pen, -80, y - 90, 300, 130, 1, seed + 6, hour.air)
  mist(pen, 540, y - 90, 300, 130, 1, seed + 9, hour.air)
}

const cloudsOf = ({ pen, hour, seed }: Canvas, y: number) => {
  const look = {
    fill: blend(hour.clouds[1], hour.air, 0.2),
    shade: blend(hour.air, hour.clouds[0], 0.4),
    line: blend(hour.clouds[0], hour.air, 0.3),
    count: 6,
    heads: 1.5,
  }
  cloud(pen, 180, y, 300, 64, seed + 3, look)
  cloud(pen, 580, y + 2, 310, 60, seed + 7, look)
  cloud(pen, 380, y + 12, 330, 54, seed + 5, look)
}

type Place = (canvas: Canvas) => void

const open =
  (kind: Soil, more: (canvas: Canvas, chance: () => number) => void): Place =>
  (canvas) => {
    ranges(canvas)
    canvas.things((pen) => soil(pen, canvas.hour, HORIZON - 10, canvas.seed, kind))
    more(canvas, random(canvas.seed + 1))
  }

export const PLACES: Record<string, Place> = {
  lake(canvas) {
    const { pen, hour, seed, things } = canvas
    ranges(canvas)
    water(pen, hour, HORIZON - 4, seed)
    sides(canvas, 690, 180)
    things((layer) => {
      if (seed % 2) boat(layer, 250 + (seed % 7) * 40, 700, 1.1)
      reeds(layer, 1460, -1, seed)
      reeds(layer, 1460, 1, seed + 2)
    })
  },
  /** Mountains behind mountains down to the viewer's feet: no place to fight, but the world before its gate. */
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
      const tints = mountains.map((tint) => behind(tint, air, air1))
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
      if (foot === 990)
        things((layer) => {
          pagoda(layer, 196, foot - 46, 1.2, 6, hour.lit)
          fold(layer, 196, foot + 30, 260, 90, mountains[0], seed)
        })
      mist(pen, -60, foot - 70, 870, 200, 1, seed + foot, air)
    }
    things((layer) => {
      soil(layer, hour, 1480, seed, 'grass')
      mist(layer, -60, 1446, 870, 96, 1, seed, air)
      for (let i = 0; i < 16; i++)
        tree(layer, chance() * WIDTH, 1560 + chance() * 70, 1.6, hour.trees[i % 3], seed + i)
      bough(layer, -24, 1440, 1.6, 12)
    })
    crane(pen, 190, 276, 0.6)
    crane(pen, 260, 306, 0.4)
  },
  /** A terrace high above the clouds. */
  mountains(canvas) {
    const { pen, hour, seed, things } = canvas
    ranges(canvas, 1.25, false)
    things((layer) => pagoda(layer, 590 - (seed % 5) * 90, HORIZON - 30, 1.1, 6, hour.lit))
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
        for (let i = 0; i < count; i++)
          stalk(layer, chance() * 750, HORIZON + 20 + near * 90, 1000, near, hour.air, seed + i * 3 + count)
      }
    })
    mist(pen, -60, HORIZON - 190, 870, 300, 1, seed, hour.air)
    things((layer) => {
      soil(layer, hour, HORIZON + 10, seed, 'leaves')
      for (const x of [14, 74, 678, 738])
        stalk(layer, x + chance() * 16, 900 + chance() * 90, 1100, 0.95, hour.air, seed + x)
    })
  },
  field: open('grass', ({ hour, things, seed }, chance) =>
    things((layer) => {
      for (let i = 0; i < 16; i++) {
        const left = i % 2 === 0
        const y = 640 + i * 9
        const x = left ? chance() * 230 : WIDTH - chance() * 230
        tree(layer, x, y, 1.1 + i * 0.06, hour.trees[(seed + (i >> 2)) % hour.trees.length], seed + i)
      }
      bough(layer, -30, 1250, 1.3, seed + 3)
    }),
  ),
  village: open('earth', ({ hour, things, seed }, chance) =>
    things((layer) => {
      for (let i = 0; i < 7; i++)
        house(layer, 40 + i * 108 + chance() * 30, 640 + (i % 2) * 18, 1.15, {
          lit: hour.lit,
          tile: i % 3 ? undefined : '#b08a52',
        })
      for (const x of [30, 160, 600, 730]) tree(layer, x, 690, 1.6, hour.trees[seed % 3], seed + x)
      house(layer, 60, 790, 2.1, { lit: hour.lit, tile: '#b08a52' })
      house(layer, 660, 780, 2.1, { lit: hour.lit })
      tree(layer, 726, 850, 2.6, hour.trees[0], seed)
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
  camp: open('earth', ({ things, seed }, chance) =>
    things((layer) => {
      for (let i = 0; i < 8; i++)
        tent(layer, 40 + i * 96 + chance() * 20, 650 + (i % 3) * 12, 1.1 + (i % 3) * 0.16)
      tent(layer, 70, 800, 2.6)
      tent(layer, 690, 790, 2.6)
      flag(layer, 160, 820, 230, '#a8321f')
      flag(layer, 600, 812, 230, '#a8321f', -1)
      fire(layer, 375, 712, 1.6)
      tree(layer, 720, 900, 1.8, 'bare', seed)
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
  city(canvas) {
    const { hour, seed, things } = canvas
    const chance = random(seed)
    ranges(canvas, 0.9)
    things((layer) => {
      for (let i = 0; i < 9; i++)
        hall(layer, 10 + i * 92 + chance() * 20, HORIZON + (i % 2) * 10, 0.86, {
          half: 52,
          floors: 1 + (i % 2),
          lit: hour.lit,
        })
      pagoda(layer, 600, HORIZON + 10, 1.4, 7, hour.lit)
      hall(layer, 375, HORIZON + 30, 2, { half: 62, lit: hour.lit })
      paving(layer, hour, HORIZON + 38, seed)
      for (const [x, y, size] of [
        [62, 760, 1.9],
        [690, 750, 1.9],
        [10, 930, 2.8],
        [742, 930, 2.8],
      ])
        hall(layer, x, y, size, { half: 58, lit: hour.lit })
      for (const [x, y, size] of [
        [176, 700, 13],
        [576, 690, 13],
        [170, 860, 18],
        [582, 860, 18],
      ])
        lantern(layer, x, y, size, hour.lit)
    })
  },
  pass(canvas) {
    const { hour, seed, things } = canvas
    ranges(canvas, 1.1)
    sides(canvas, 680, 330)
    things((layer) => {
      wall(layer, HORIZON - 40, 130)
      archway(layer, 375, HORIZON + 90, 46)
      hall(layer, 375, HORIZON - 44, 1.7, { half: 64, lit: hour.lit })
      flag(layer, 150, HORIZON - 40, 130, '#a8321f')
      flag(layer, 600, HORIZON - 40, 130, '#a8321f', -1)
      soil(layer, hour, HORIZON + 76, seed, 'earth')
    })
  },
  /** Before a temple or a sect's hall: steps, drums and flags. */
  arena(canvas) {
    const { hour, seed, words, things } = canvas
    ranges(canvas, 1.1, false)
    things((layer) => {
      for (const x of [92, 658]) hall(layer, x, HORIZON + 6, 1.3, { half: 62, lit: hour.lit })
      hall(layer, 375, HORIZON + 26, 2.5, { half: 66, lit: hour.lit })
      for (const x of [16, 734]) tree(layer, x, HORIZON + 40, 2.4, 'pine', seed + x)
      paving(layer, hour, HORIZON + 40, seed, '#bcb196')
      if (words) gate(layer, 375, HORIZON + 110, 2.1, words)
      flag(layer, 58, 960, 330, '#a8321f')
      flag(layer, 692, 960, 330, '#a8321f', -1)
      lantern(layer, 214, HORIZON - 14, 12, hour.lit)
      lantern(layer, 536, HORIZON - 14, 12, hour.lit)
    })
  },
  garden(canvas) {
    const { pen, hour, seed, things } = canvas
    ranges(canvas, 0.9)
    things((layer) => {
      for (let i = 0; i < 10; i++) tree(layer, i * 84, HORIZON + 12, 1.4, hour.trees[i % 2], seed + i)
      hall(layer, 190, HORIZON + 22, 1.3, { half: 48, floors: 1, lit: hour.lit })
    })
    water(pen, hour, HORIZON + 20, seed)
    things((layer) => {
      bridge(layer, 500, HORIZON + 74, 2)
      for (const [x, y, size] of [
        [40, 800, 3],
        [720, 820, 3.2],
      ])
        tree(layer, x, y, size, hour.trees[2], seed + x)
      for (let i = 0; i < 46; i++) lotus(layer, i, seed)
    })
  },
  sea(canvas) {
    const { pen, hour, seed, things } = canvas
    ranges(canvas, 0.45)
    water(pen, hour, HORIZON - 4, seed)
    things((layer) => {
      const chance = random(seed)
      for (let i = 0; i < 80; i++) {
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
  walls(canvas) {
    const { hour, seed, things } = canvas
    ranges(canvas)
    things((layer) => {
      town(layer, 375, HORIZON + 50, 3.1, undefined, hour.lit)
      soil(layer, hour, HORIZON + 46, seed, 'earth')
      for (const x of [20, 90, 668, 736]) tree(layer, x, 760, 2, hour.trees[1], seed + x)
    })
  },
  room: ({ pen, hour, seed, words }) => room(pen, hour, seed, words || '武道'),
}

/** Rock all round, light from the back, crystals or torches on the walls. */
function cave({ pen, hour, seed }: Canvas): void {
  const chance = random(seed)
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
    const long = 120 + Math.abs(i - 10.5) * 26 + chance() * 120
    pen.save()
    pen.translate(x, 150)
    pen.scale(1, -1)
    fold(pen, 0, 0, 70 + chance() * 60, long, rock, seed + i, { moss: 0, gold: false })
    pen.restore()
    ink(pen, [x - 30, 130, x + 4, 150 + long * 0.5, x, 150 + long], 50, '#22292a', { from: 1 })
  }
  mountain(pen, 20, 800, 380, 420, [rock], seed, 7, { moss: 0.4, gold: false })
  mountain(pen, 740, 800, 380, 440, [rock], seed + 1, 7, { moss: 0.4, gold: false })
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

/** A torch, or a fire where it is larger. */
function fire(pen: Pen, x: number, y: number, scale: number): void {
  local(pen, x, y, scale, () => {
    soft(pen, 0, -44, 90, '#ff9a4a', 0.6)
    ink(pen, '-8 0, 4 -30', 7, '#4a2f20', EVEN)
    ink(pen, '8 0, -4 -30', 7, '#4a2f20', EVEN)
    ink(pen, '-4 -24, 9 -46, -2 -74', 26, '#ff9a3c', { from: 0.7 })
    ink(pen, '0 -26, 4 -40, 0 -56', 12, '#fff0b0', { from: 0.7 })
  })
}

function wall(pen: Pen, y: number, height: number): void {
  const colour = '#a89c86'
  pen.fillStyle = ramp(pen, 0, y, 0, y + height, colour, blend(colour, '#4a4038', 0.4))
  pen.fillRect(0, y, WIDTH, height)
  pen.strokeStyle = 'rgba(34,26,22,.24)'
  pen.lineWidth = 1.2
  for (let row = 0; row * 17 < height; row++)
    for (let x = (row % 2) * -22; x < WIDTH; x += 44) pen.strokeRect(x, y + row * 17, 44, 17)
  pen.strokeStyle = '#221a16'
  pen.lineWidth = 2
  pen.fillStyle = colour
  for (let x = -8; x < WIDTH; x += 34) {
    pen.fillRect(x, y - 15, 21, 16)
    pen.strokeRect(x, y - 15, 21, 16)
  }
}

function flag(pen: Pen, x: number, y: number, height: number, colour: string, side = 1): void {
  ink(pen, [x, y, x, y - height], Math.max(3, height / 44), '#2a201a', EVEN)
  const width = side * height * 0.2
  const top = y - height * 0.94
  ink(
    pen,
    [x + width * 0.5, top, x + width * 0.7, top + height * 0.3, x + width * 0.45, top + height * 0.6],
    Math.abs(width),
    colour,
    { from: 0.95, to: 0.75 },
  )
  ink(
    pen,
    [x + width * 0.8, top + 6, x + width, top + height * 0.3, x + width * 0.7, top + height * 0.54],
    height / 40,
    'rgba(255,220,180,.3)',
  )
}

/** A leaf on the water, some with a flower. */
function lotus(pen: Pen, i: number, seed: number): void {
  const chance = random(seed + i * 7)
  const near = chance()
  const y = 760 + near * 620
  const x = chance() < 0.5 ? chance() * 190 : WIDTH - chance() * 190
  const size = 12 + near * 34
  pen.beginPath()
  pen.ellipse(x, y, size, size * 0.34, 0, 0.2, 6.1)
  pen.lineTo(x, y)
  pen.closePath()
  pen.fillStyle = ramp(pen, x - size, 0, x + size, 0, '#3f6f58', '#8fb27a')
  pen.fill()
  pen.strokeStyle = 'rgba(24,44,36,.8)'
  pen.lineWidth = 1.4
  pen.stroke()
  if (chance() < 0.3)
    for (let k = -2; k <= 2; k++)
      ink(
        pen,
        [x, y, x + k * size * 0.16, y - size * 0.4, x + k * size * 0.2, y - size * 0.72],
        size * 0.3,
        k % 2 ? '#f6c8bc' : '#e58a8a',
        { from: 0.4 },
      )
}
