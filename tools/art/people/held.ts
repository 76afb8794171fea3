/*
 * Draws the thing a hand holds. `held` moves the pen to the hand, turns it and calls the painter
 * that HELD keeps for the word, so painters work from 0, 0 and know nothing of the figure.
 * Negative y lies on the other side of the hand, where pommels and the upper ends of shafts are. A
 * painter may turn or scale the pen as it likes, because `held` restores it afterwards.
 */
import { EVEN, INK, ink, patch, polygon, ramp } from '../brush/ink'
import type { Points } from '../brush/points'
import type { Pen } from '../canvas'
import { bead, board, gleam, MATERIALS, type Material, part } from '../things/materials'
import { weapons } from '../things/weapons'
import type { Look } from './look'

const { bamboo, gold, red, steel, timber } = MATERIALS

/** Long things are lit from the side. */
const long = (pen: Pen, places: Points, [light, colour, dark]: Material, line = 3): void =>
  polygon(pen, places, ramp(pen, 16, 0, -16, 0, light, colour, dark), line)

/**
 * Three strands leave one point and drift to the same side, ending at x + 20, x + 30 and x + 40.
 */
const tassel = (pen: Pen, x: number, y: number) => {
  for (const k of [-1, 0, 1])
    ink(pen, [x, y, x + 34 + k * 6, y + 18, x + 44 + k * 8, y + 88, x + 30 + k * 10, y + 152], 6, '#b5402c', {
      from: 0.8,
    })
}

function grip(pen: Pen, width: number): void {
  long(pen, [-width, -84, width, -84, width, 16, -width, 16], red, 3)
  // Seven slanting turns of cord, from y -76 to 2. Each falls by 6, so the last ends at 8, still
  // on the grip.
  for (let y = -76; y < 8; y += 13) ink(pen, [-width, y, width, y + 6], 3, '#d9b35e', EVEN)
  bead(pen, 0, -94, 15, gold)
}

/** What hangs from a hand at 0, 0: `y` runs down along it. */
const HELD: Record<Look['holds'], (pen: Pen) => void> = {
  nothing() {},
  sword(pen) {
    long(pen, '-13 34, -11 560, 0 610, 11 560, 13 34', steel, 3)
    ink(pen, '0 40, 0 300, 0 590', 2.6, '#7d8d94', { from: 1 })
    for (let i = 0; i < 5; i++) bead(pen, 0, 90 + i * 26, 3, gold)
    // The guard comes after the blade to hide its root at y 34.
    part(pen, '-44 22, -24 14, 0 18, 24 14, 44 22, 30 40, 0 36, -30 40', gold, 3)
    grip(pen, 9)
    tassel(pen, 0, -108)
  },
  saber(pen) {
    const blade = '-14 34, -20 180, -26 330, -46 470, -82 560, -30 540, 6 470, 20 330, 18 180, 15 34'
    patch(pen, blade, ramp(pen, 20, 0, -40, 0, ...steel), 3.4)
    gleam(pen, '-8 60, -12 240, -24 420', 5)
    part(pen, '-34 18, 0 12, 34 18, 32 36, 0 40, -32 36', gold, 3)
    grip(pen, 10)
    ink(pen, '0 -106, -30 -80, -40 -20, -26 60', 13, '#b5402c', { from: 0.9 })
  },
  staff(pen) {
    // The hand is near the middle of the shaft, which runs from -600 to 590, so the thing reaches
    // far both ways.
    long(pen, '-13 -600, 13 -600, 14 590, -14 590', timber, 3.4)
    for (const y of [-600, -560, 540, 580])
      board(pen, [-16, y - 8, 16, y - 8, 16, y + 8, -16, y + 8], gold, 2.6)
    gleam(pen, '6 -540, 7 0, 6 500', 4, 0.4)
  },
  spear(pen) {
    long(pen, '-10 -520, 10 -520, 11 590, -11 590', timber, 3.2)
    long(pen, '0 -690, 22 -610, 16 -540, 0 -520, -16 -540, -22 -610', steel)
    ink(pen, '0 -680, 0 -530', 3, '#7d8d94', EVEN)
    // Seven strands start within 9 of the shaft's middle, swell to 36 on either side and draw in
    // to 30.
    for (let k = -3; k <= 3; k++)
      ink(pen, [k * 3, -520, k * 12, -470, k * 10, -420], 10, '#b5402c', { from: 0.8 })
  },
  fan(pen) {
    pen.rotate(Math.PI * 0.86)
    pen.scale(3.1, 3.1)
    // This shift comes after the scaling, so 26 counts as about 81 in the hand's measures, along
    // the turned axis.
    pen.translate(0, -26)
    weapons.fan.paint(pen, { main: MATERIALS.paper, trim: MATERIALS.azure, words: '', quality: 4 })
  },
  flute(pen) {
    pen.rotate(0.5)
    long(pen, '-12 -200, 12 -200, 12 250, -12 250', bamboo, 3)
    // A material is three shades, so a hole takes ink for all of them.
    for (const y of [-130, 40, 80, 120, 160, 200]) bead(pen, 0, y, 4, [INK, INK, INK])
    for (const y of [-180, 232]) board(pen, [-13, y, 13, y, 13, y + 12, -13, y + 12], red, 2.4)
    tassel(pen, 0, 240)
  },
  gourd(pen) {
    ink(pen, '0 -10, 6 40, 0 80', 6, '#b5402c', EVEN)
    part(
      pen,
      '0 120, 30 134, 32 160, 22 180, 60 210, 62 260, 0 292, -62 260, -60 210, -22 180, -32 160, -30 134',
      ['#ffdf9c', '#cf8a3a', '#6a3410'],
    )
    // The stopper follows the body, so that its foot at y 124 covers the neck at 120.
    board(pen, '-11 84, 11 84, 10 124, -10 124', timber, 3)
    ink(pen, '-30 178, 0 190, 30 178', 14, '#b23a24', { from: 0.9, to: 0.9 })
    gleam(pen, '34 210, 42 236', 8)
  },
}

export function held(pen: Pen, what: Look['holds'], x: number, y: number, angle: number): void {
  pen.save()
  // Moving before turning makes the thing swing about the hand. The other way round, x and y would
  // be turned as well and it would leave the hand.
  pen.translate(x, y)
  pen.rotate(angle)
  HELD[what](pen)
  pen.restore()
}
