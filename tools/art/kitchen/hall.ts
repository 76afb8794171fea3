/*
 * Paints an open hall beside a lake at sunset, and a plain strip of boards that can carry its
 * floor further down. The hall is built from back to front on one pen: sky, sun, hills, water,
 * floor, players, pillars, roof, lanterns. The order of the calls therefore decides what hides
 * what. `banquetHall` moves the pen down once, and its helpers count from that moved origin. The
 * strip works with its own size but shares colours and board width with the hall, so the two have
 * to change together.
 */
import { dot, EVEN, ink, polygon, ramp, soft } from '../brush/ink'
import type { Pen } from '../canvas'
import { lantern } from '../land/lantern'
import { boat } from '../land/marks'
import { behind, fold } from '../land/mountains'
import { brackets, roof } from '../land/palace'
import { readLook } from '../people/look'
import { person } from '../people/portrait'
import { seated } from '../people/seated'
import { random } from '../random'
import { paintThing } from '../things/paint'

/** Above the players' sight when the hall is opened; the rest is measured from there. */
const ABOVE = 145
/**
 * The floor begins here although the water reaches down to 372, so the boards hide the water's
 * lowest 16 units and no gap opens between them.
 */
const HORIZON = 356
/** From here on boards run straight, so that the floor may go on for ever. */
const STRAIGHT = 1200
/**
 * The hall's floor fades into `DEEP` at its lower end and the strip is filled with it; both draw
 * their joints in `SEAM`. Changed for one alone, the meeting line would show.
 */
const [DEEP, SEAM] = ['#22394a', 'rgba(8,14,20,.5)']

/** A hall without walls beside the lake: players under its roof, the sun going down behind them. */
export function banquetHall(pen: Pen, width: number, height: number): void {
  const x = width / 2
  // From here on y 0 lies 145 below the picture's top. That is why the sky starts at -145 and the
  // floor ends at `below` instead of `height`.
  pen.translate(0, ABOVE)
  const below = height - ABOVE
  pen.fillStyle = ramp(pen, 0, -ABOVE, 0, 330, '#33304a', [0.3, '#4a3f58'], '#a8645f', '#f0a870', '#fbd59a')
  pen.fillRect(0, -ABOVE, width, 340 + ABOVE)
  soft(pen, x + 117, 262, 260, '#ff8a4a', 0.9)
  dot(pen, x + 117, 262, 66, ramp(pen, 0, 196, 0, 328, '#f0683a', '#cf3a20'))
  const air = '#f6c890'
  for (const [at, wide, high, seed, part] of [
    [-400, 320, 170, 21, 0.1],
    [-305, 300, 150, 4, 0.2],
    [-125, 240, 100, 8, 0.4],
    [315, 260, 170, 12, 0.15],
    [450, 260, 120, 17, 0.3],
    [215, 180, 90, 15, 0.4],
  ] as const) {
    const tint = behind({ top: '#4f4560', mid: '#a8705f', foot: air, line: '#2a1a26' }, air, part)
    fold(pen, x + at, 330, wide, high, tint, seed, { moss: 0.3 })
  }
  pen.fillStyle = ramp(pen, 0, 312, 0, 372, '#fbd09a', '#c99a90', '#5f7f8c')
  pen.fillRect(0, 312, width, 60)
  soft(pen, x + 117, 330, 1, '#ff7a40', 0.8, 120, 14)
  boat(pen, x + 293, 334, 0.7)
  boards(pen, width, below)
  players(pen, x)
  // The pillars come after the players and before the roof. Each shaft ends at 366, and the stone
  // painted next starts at 362, so it covers the shaft's lower edge.
  for (const at of [-283, 283]) {
    const [left, right] = [x + at - 13, x + at + 13]
    const lacquer = ramp(pen, left, 0, right, 0, '#4a120c', '#a8361f', '#e2724a', '#7a2016')
    polygon(pen, [left, 150, right, 150, right, 366, left, 366], lacquer, 2)
    polygon(pen, [left - 6, 376, right + 6, 376, right + 3, 362, left - 3, 362], '#c9bfa6', 1.6)
  }
  brackets(pen, x, 140, 330, 34)
  roof(pen, x, 142, 470, 230, { ridge: 0.7, lift: 30 })
  for (const [at, y, size] of [
    [-217, 214, 19],
    [217, 214, 19],
    [-75, 200, 13],
    [75, 200, 13],
    [-349, 260, 26],
    [349, 260, 26],
  ])
    lantern(pen, x + at, y, size, true)
}

/** Dark boards that hold the lanterns' light. */
function boards(pen: Pen, width: number, below: number): void {
  const x = width / 2
  pen.fillStyle = ramp(pen, 0, HORIZON, 0, below, '#6f8a8c', [0.1, '#44636c'], [0.45, '#294450'], [1, DEEP])
  pen.fillRect(0, HORIZON, width, below - HORIZON)
  // Joints fan out from 40 apart at the horizon to 92 apart at 1200. For i = 1 and step 4 the sine
  // is 0.707, which gives x + 76.8 at y 778. The sine is flat at its end, so the curve runs into
  // the straight part without a kink.
  for (let i = -16; i <= 16; i++) {
    const curve: number[] = []
    for (let step = 0; step <= 8; step++)
      curve.push(
        x + i * (40 + 52 * Math.sin((step * Math.PI) / 16)),
        HORIZON + ((STRAIGHT - HORIZON) * step) / 8,
      )
    // The last stretch keeps the 92 spacing down to the edge. It needs `below` to be more than
    // 1200, a picture higher than 1345, or the line would turn back upwards.
    ink(pen, [...curve, x + i * 92, below], 3, SEAM, { from: 0.4, to: 1 })
  }
  soft(pen, x, 420, 1, '#ffa24f', 0.5, 420, 130)
}

function players(pen: Pen, x: number): void {
  const cloth = ramp(pen, 0, 352, 0, 374, '#d9694a', '#7a2016')
  polygon(pen, [x - 225, 352, x + 225, 352, x + 247, 374, x - 247, 374], cloth, 2.4)
  // `at` is the middle of the figure, counted from the hall's middle, and 364 is where the feet
  // stand. The pen is mirrored before it moves left by half the figure's width, so a flipped
  // figure stays centred on the same spot: 172 high means 103.2 wide, moved by 51.6.
  const somebody = (at: number, high: number, look: string, seed: number, flip = 1) => {
    soft(pen, x + at, 362, 1, '#1a120c', 0.6, high * 0.3, 9)
    soft(pen, x + at, 362 - high * 0.7, high * 0.42, '#ffd9a0', 0.62)
    pen.save()
    pen.translate(x + at, 364 - high)
    pen.scale(flip, 1)
    pen.translate(-high * 0.3, 0)
    person(pen, high * 0.6, high, { kind: 'person', size: [high * 0.6, high], look }, seed)
    pen.restore()
  }
  somebody(-139, 172, 'man grown ink band beard black wild plain stern tan bare nothing', 9)
  paintThing(pen, 'drum', x - 182, 336, 62)
  somebody(146, 172, 'woman young jade loose black bare plain fan fair smirk', 14, -1)
  soft(pen, x + 3, 362, 1, '#1a120c', 0.6, 66, 10)
  soft(pen, x + 3, 280, 62, '#ffd9a0', 0.6)
  pen.save()
  pen.translate(x, 232)
  pen.scale(0.178, 0.178)
  seated(pen, readLook('woman young rose bun black bare jewel plain nothing fair calm', 21))
  pen.restore()
  // The zither comes after the seated player so that it lies over her. The pen moves first and
  // turns afterwards, which tilts it by about 30 degrees around its own place.
  pen.save()
  pen.translate(x + 4, 326)
  pen.rotate(0.52)
  paintThing(pen, 'zither', 0, 0, 96)
  pen.restore()
}

/** The floor farther down, as often as there are tables for it. */
export function hallFloor(pen: Pen, width: number, height: number): void {
  pen.fillStyle = DEEP
  pen.fillRect(0, 0, width, height)
  const [x, chance] = [width / 2, random(11)]
  // The same middle and the same step of 92 as the hall's straight joints, so the lines meet when
  // both pictures have the same width. The ends at -4 and `height + 4` lie outside, and no line
  // stops short when strips follow each other.
  for (let i = -6; i <= 6; i++) {
    const at = x + i * 92
    ink(pen, [at, -4, at, height + 4], 3, SEAM, EVEN)
    const joint = 40 + chance() * (height - 80)
    ink(pen, [at, joint, at + 92, joint], 2.4, SEAM, EVEN)
    for (const side of [8, 84]) dot(pen, at + side, joint - 9, 2.2, 'rgba(6,10,14,.6)')
    for (let grain = 0; grain < 5; grain++) {
      // With chances from 0 to 1 the grain begins 12 to 80 into a board of 92 and ends at least 40
      // above the lower edge. It crosses neither a long joint nor the edge, provided the strip is
      // higher than 160.
      const [from, y] = [at + 12 + chance() * 68, 20 + chance() * (height - 160)]
      ink(pen, [from, y, from + 3, y + 50, from, y + 100], 2, 'rgba(160,190,200,.09)')
    }
  }
}
