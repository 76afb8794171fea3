/*
 * Gathers the painters of settled places in one table, keyed by the name of the place. Each
 * written out here works from back to front: distant ranges or open land, then buildings, then
 * ground, trees and flags nearest the viewer. Most hand a callback to `things` and draw on the
 * layer it receives, while the ferry paints directly on the pen. Seeds are often shifted by a
 * position or index so that neighbours differ. The small helpers at the end serve these scenes
 * alone.
 */
import { EVEN, ink, patch, ramp } from '../brush/ink'
import { mist } from '../brush/mist'
import type { Pen } from '../canvas'
import { blend } from '../palette'
import { random } from '../random'
import { courtyard } from './courtyard'
import { paving, reeds, soil, WIDTH, water } from './ground'
import { guildHall } from './guildHall'
import { archway, gate, hall, house, pagoda, town } from './houses'
import { lantern } from './lantern'
import { bridge, fire, tent } from './marks'
import { room } from './room'
import { tree } from './trees'
import { HORIZON, open, type Place, ranges, sides } from './view'
import { bank, jetty, matBoat, moonBridge } from './waterside'
/** Places where people live, guard and fight. */
export const built: Record<string, Place> = {
  /** A moon bridge before a town, and the jetty from which one looks at it. */
  ferry(canvas) {
    const { pen, hour, seed } = canvas
    const { air } = hour
    ranges(canvas)
    water(pen, hour, HORIZON - 4, seed)
    sides(canvas, 690, 180)
    for (const [x, y, scale, tile] of [
      [646, 883, 1.5, '#4a3a46'],
      [728, 889, 1.7, '#3e3240'],
      [584, 889, 1.1, '#55424a'],
    ] as const)
      house(pen, x, y, scale, { width: 56, lit: true, tile })
    // Inside this method the name hides the imported `bank` function. The text is an outline of x
    // and y pairs.
    const bank = '540 909, 600 885, 700 887, 790 879, 790 957, 700 949, 620 941, 556 935'
    patch(pen, bank, ramp(pen, 0, 879, 0, 957, blend('#6b4a4c', air, 0.4), '#6b4a4c', '#2e2a36'), 2.4)
    // Laid over the far bank but under the bridge, which therefore stands clear in front.
    mist(pen, 420, 839, 420, 80, 0.7, 4, air)
    moonBridge(pen, 250, 931, 1, air)
    // Its end lies in the earth.
    const landing = '546 940, 566 925, 592 917, 640 917, 700 926, 790 938, 790 957, 700 949, 620 941'
    // The lower edge repeats the bank's points from 790 957 to 620 941, so the two patches meet
    // without a step. It must follow the bridge to cover its end.
    patch(pen, landing, ramp(pen, 0, 917, 0, 957, blend('#6b4a4c', air, 0.12), '#2e2a36'), 2)
    tree(pen, 716, 931, 2.1, 'maple', 4)
    tree(pen, 14, 919, 2.5, 'maple', 9)
    mist(pen, -80, 909, 920, 76, 0.6, 9, blend(air, '#8a8a90', 0.3))
    matBoat(pen, 150, 1143, 0.74)
    // `jetty` is given no position, so the pen is moved down instead, and moved back before the
    // reeds.
    pen.save()
    pen.translate(0, 167)
    jetty(pen)
    pen.restore()
    // `side` also shifts the seed, so left and right don't get the same reeds.
    for (const side of [-1, 1]) reeds(pen, 1460, side, seed + side)
  },
  village: open('earth', ({ hour, things, seed }, chance) =>
    things((layer) => {
      // Every third house, 0, 3 and 6, gets the pale roof; the others pass `undefined`. The larger
      // pair comes later and so stands in front.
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
  camp: open('earth', ({ things, seed }, chance) =>
    things((layer) => {
      // `i % 3` lowers a tent and enlarges it together: 650 at 1.1, 662 at 1.26, 674 at 1.42. What
      // stands nearer looks bigger.
      for (let i = 0; i < 8; i++)
        tent(layer, 40 + i * 96 + chance() * 20, 650 + (i % 3) * 12, 1.1 + (i % 3) * 0.16)
      tent(layer, 70, 800, 2.6)
      tent(layer, 690, 790, 2.6)
      flag(layer, 160, 820, 230, '#a8321f')
      // The -1 turns this flag to the left, so the pair fly towards each other.
      flag(layer, 600, 812, 230, '#a8321f', -1)
      fire(layer, 375, 712, 1.6)
      tree(layer, 720, 900, 1.8, 'bare', seed)
    }),
  ),
  city(canvas) {
    const { hour, seed, things } = canvas
    const chance = random(seed)
    ranges(canvas, 0.9)
    things((layer) => {
      // Odd halls have two floors and stand 10 lower, which breaks up the skyline.
      for (let i = 0; i < 9; i++)
        hall(layer, 10 + i * 92 + chance() * 20, HORIZON + (i % 2) * 10, 0.86, {
          half: 52,
          floors: 1 + (i % 2),
          lit: hour.lit,
        })
      pagoda(layer, 600, HORIZON + 10, 1.4, 7, hour.lit)
      hall(layer, 375, HORIZON + 30, 2, { half: 62, lit: hour.lit })
      paving(layer, hour, HORIZON + 38, seed)
      // These come after the paving, so their feet stand on it.
      for (const [x, y, size] of [
        [62, 760, 1.9],
        [690, 750, 1.9],
        [10, 930, 2.8],
        [742, 930, 2.8],
      ])
        hall(layer, x, y, size, { half: 58, lit: hour.lit })
      // From the eaves.
      lantern(layer, 164, 736, 13, hour.lit)
      // The lanterns have plain coordinates, not computed from the halls: move a hall and they
      // must be moved by hand.
      lantern(layer, 588, 725, 13, hour.lit)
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
      // The ground starts at 76 below the horizon while wall and archway end at 90, so it has to
      // come last to cover their feet.
      soil(layer, hour, HORIZON + 76, seed, 'earth')
    })
  },
  /** Before a temple or a sect's hall: steps, drums and flags. */
  arena(canvas) {
    const { hour, seed, words, things } = canvas
    ranges(canvas, 1.1, false)
    things((layer) => {
      for (const x of [92, 658]) hall(layer, x, HORIZON + 6, 1.3, { half: 62, lit: hour.lit })
      // The great hall follows the two side halls so that it overlaps them.
      hall(layer, 375, HORIZON + 26, 2.5, { half: 66, lit: hour.lit })
      for (const x of [16, 734]) tree(layer, x, HORIZON + 40, 2.4, 'pine', seed + x)
      paving(layer, hour, HORIZON + 40, seed, '#bcb196')
      // The gate exists to carry the words; without any it is left out.
      if (words) gate(layer, 375, HORIZON + 110, 2.1, words)
      flag(layer, 58, 960, 330, '#a8321f')
      flag(layer, 692, 960, 330, '#a8321f', -1)
      lantern(layer, 214, HORIZON - 14, 12, hour.lit)
      lantern(layer, 536, HORIZON - 14, 12, hour.lit)
    })
  },
  courtyard,
  hall: guildHall,
  garden(canvas) {
    const { pen, hour, seed, things } = canvas
    ranges(canvas, 0.9)
    // Two layers with the water in between: the far shore reaches down to 46 below the horizon and
    // the water begins at 20, so it covers the shore's lower edge. The banks, bridge and leaves
    // must come afterwards to lie on top.
    things((layer) => {
      shore(layer, HORIZON + 6, hour.air, seed)
      for (let i = 0; i < 10; i++) tree(layer, i * 84, HORIZON + 12, 1.4, hour.trees[i % 2], seed + i)
      hall(layer, 190, HORIZON + 22, 1.3, { half: 48, floors: 1, lit: hour.lit })
    })
    water(pen, hour, HORIZON + 20, seed)
    things((layer) => {
      // Both banks lie 126 from the bridge's centre at 500, one under each end.
      for (const x of [374, 626]) bank(layer, x, HORIZON + 82, 44, hour.air)
      bridge(layer, 500, HORIZON + 74, 2)
      for (let i = 0; i < 46; i++) lotus(layer, i, seed)
      for (const [x, y, size] of [
        [40, 800, 3],
        [720, 820, 3.2],
      ]) {
        bank(layer, x, y + 2, 96, hour.air)
        tree(layer, x, y, size, hour.trees[2], seed + x)
      }
    })
  },
  walls(canvas) {
    const { hour, seed, things } = canvas
    ranges(canvas)
    things((layer) => {
      town(layer, 375, HORIZON + 50, 3.1, undefined, hour.lit)
      soil(layer, hour, HORIZON + 46, seed, 'earth')
      for (const x of [20, 90, 668, 736]) tree(layer, x, 760, 2, hour.trees[1], seed + x)
    })
  },
  room,
}

function wall(pen: Pen, y: number, height: number): void {
  const colour = '#a89c86'
  pen.fillStyle = ramp(pen, 0, y, 0, y + height, colour, blend(colour, '#4a4038', 0.4))
  pen.fillRect(0, y, WIDTH, height)
  pen.strokeStyle = 'rgba(34,26,22,.24)'
  pen.lineWidth = 1.2
  // Odd rows start at -22, half a stone to the left, so the joints are staggered and no gap opens
  // at the edge.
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
  // The pole never gets thinner than 3: a height of 130 would give just under that, 230 gives
  // about 5.2.
  ink(pen, [x, y, x, y - height], Math.max(3, height / 44), '#2a201a', EVEN)
  const width = side * height * 0.2
  const top = y - height * 0.94
  // The cloth is a single broad brush stroke down its middle. `width` is negative for a flag
  // flying left, so the brush takes its absolute value.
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

/** Grass along the far side of still water. */
function shore(pen: Pen, y: number, air: string, seed: number): void {
  const chance = random(seed + 3)
  // Seventeen points from -30 to 802, each up to 5 above `y`, flattened into the x and y list that
  // `patch` takes.
  const edge = Array.from({ length: 17 }, (_, i) => [-30 + i * 52, y - chance() * 5]).flat()
  const colour = blend('#7f9a5e', air, 0.4)
  patch(
    pen,
    [...edge, WIDTH + 60, y + 40, -60, y + 40],
    ramp(pen, 0, y - 5, 0, y + 18, blend(colour, air, 0.5), colour),
  )
}

/** A leaf on the water, some with a flower. */
function lotus(pen: Pen, i: number, seed: number): void {
  const chance = random(seed + i * 7)
  // One number sets both place and size: 0 gives a leaf of 12 at 760, and values near 1 approach
  // 46 at 1380, so leaves grow towards the viewer.
  const near = chance()
  const y = 760 + near * 620
  // Leaves keep within 190 of either side, which leaves open water in the middle.
  const x = chance() < 0.5 ? chance() * 190 : WIDTH - chance() * 190
  const size = 12 + near * 34
  pen.beginPath()
  // The sweep from 0.2 to 6.1 stops short of a full turn, and the line to the centre turns that
  // gap into the leaf's notch.
  pen.ellipse(x, y, size, size * 0.34, 0, 0.2, 6.1)
  pen.lineTo(x, y)
  pen.closePath()
  pen.fillStyle = ramp(pen, x - size, 0, x + size, 0, '#3f6f58', '#8fb27a')
  pen.fill()
  pen.strokeStyle = 'rgba(24,44,36,.8)'
  pen.lineWidth = 1.4
  pen.stroke()
  // Five petals fan out from left to right. `k % 2` is -1 or 1 for odd `k`, both truthy, so the
  // two odd petals are the paler ones.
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
