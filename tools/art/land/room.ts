/*
 * Paints an interior from back to front: wall, round window with its view, two signs, timber,
 * floor and lanterns. `room` fixes that order, and it matters because later parts cover the edges
 * of earlier ones. The helpers share the window and floor constants, and those that clip or move
 * the canvas restore it, so the next one starts from the same coordinates.
 */
import { EVEN, INK, ink, ramp, soft } from '../brush/ink'
import { write } from '../brush/letters'
import { mist } from '../brush/mist'
import { paper } from '../brush/paper'
import type { Pen } from '../canvas'
import { blend, faint } from '../palette'
import { random } from '../random'
import { HEIGHT, WIDTH } from './ground'
import type { Hour } from './hours'
import { lantern } from './lantern'
import { fold } from './mountains'
import { tree } from './trees'
import type { Canvas } from './view'

/**
 * Spans 252 to 588 in height, which leaves wall between the window and the floor at 690.
 */
const WINDOW = { x: 375, y: 420, radius: 168 }
const FLOOR = 690
const WOOD = '#6b3a24'

/** A hall to fight in: a round window, a sign on either side, boards that shine in its light. */
export function room({ pen, hour, seed, words, margin }: Canvas): void {
  pen.fillStyle = ramp(
    pen,
    0,
    100,
    0,
    FLOOR,
    '#2a1812',
    blend(WOOD, '#2a1812', 0.3),
    blend(WOOD, '#a86a44', 0.35),
  )
  pen.fillRect(0, 0, WIDTH, FLOOR)
  view(pen, hour, seed)
  // Spreading splits the words into characters, one for each sign. A single character goes on
  // both, and empty `words` fall back to the default pair.
  const [left, right = left] = [...(words || '武道')]
  // Where phones show less of the sides, the signs are smaller and hang closer to the window.
  const from = Math.max(96, margin + 46)
  // Any margin shrinks the signs, but they move inwards only above 50: 80 puts the left one at
  // 126.
  const size = margin ? 0.78 : 1
  sign(pen, from, size, left!, seed)
  sign(pen, WIDTH - from, size, right!, seed + 1)
  timber(pen)
  boards(pen, hour, seed)
  for (const x of [192, 558]) lantern(pen, x, 262, 22, true)
}

/** Sun or moon stands in the window at every hour. */
function view(pen: Pen, hour: Hour, seed: number): void {
  const { x, y, radius } = WINDOW
  const { disc, air, sky, mountains } = hour
  // Painted before the clip, so the glow spills onto the wall around the window.
  soft(pen, x, y, radius * 1.7, disc.glow, 0.5)
  pen.save()
  pen.beginPath()
  pen.arc(x, y, radius, 0, 7)
  pen.clip()
  // A sky stop is either a plain colour or a pair with the colour second.
  const top = typeof sky[1] === 'string' ? sky[1] : sky[1][1]
  pen.fillStyle = ramp(pen, 0, y - radius, 0, y + radius, top, air)
  pen.fillRect(x - radius, y - radius, radius * 2, radius * 2)
  soft(pen, x + 40, y - 50, 150, disc.glow, 0.8)
  pen.beginPath()
  pen.arc(x + 40, y - 50, 46, 0, 7)
  pen.fillStyle = ramp(pen, 0, y - 96, 0, y - 4, ...disc.colours)
  pen.fill()
  fold(pen, x - 90, y + 120, 230, 150, mountains[0], seed, { moss: 0.3 })
  fold(pen, x + 90, y + 130, 240, 120, mountains[1], seed + 4, { moss: 0.3 })
  mist(pen, x - 200, y + 50, 400, 90, 1, seed, air)
  // 168 is the window's radius, so the pine is placed level with its lowest point.
  tree(pen, x - 60, y + 168, 1.9, 'pine', seed)
  pen.restore()
  pen.strokeStyle = faint('#2a1812', 0.9)
  pen.lineWidth = 5
  for (const bar of [-100, 100]) {
    // Half the chord at that distance, so bars end on the circle: 100 from the middle gives about
    // 135.
    const reach = Math.sqrt(radius ** 2 - bar ** 2)
    pen.beginPath()
    pen.moveTo(x + bar, y - reach)
    pen.lineTo(x + bar, y + reach)
    pen.moveTo(x - reach, y + bar)
    pen.lineTo(x + reach, y + bar)
    pen.stroke()
  }
  // Three rings on one circle, widest first, so each leaves a rim of the last. The widest covers
  // 163 to 185 and hides the clipped edge at 168.
  for (const [colour, width] of [
    [INK, 22],
    ['#8a4a2c', 15],
    ['#d9a45a', 2.4],
  ] as const) {
    pen.beginPath()
    pen.arc(x, y, radius + 6, 0, 7)
    pen.strokeStyle = colour
    pen.lineWidth = width
    pen.stroke()
  }
}

function sign(pen: Pen, x: number, size: number, word: string, seed: number): void {
  pen.save()
  pen.translate(x, 436)
  pen.scale(size, size)
  // Limits the shadow to the board; otherwise paper, letters and rods would cast one too.
  pen.save()
  pen.shadowColor = 'rgba(0,0,0,.5)'
  pen.shadowBlur = 10
  pen.fillStyle = '#efe3c8'
  pen.fillRect(-48, -118, 96, 236)
  pen.restore()
  paper(pen, -48, -118, 96, 236, seed)
  write(pen, word, 0, 0, 84, INK, { font: 'Brush' })
  for (const y of [-122, 120]) {
    ink(pen, [-58, y, 58, y], 12, INK, EVEN)
    ink(pen, [-56, y, 56, y], 8, '#a8321f', EVEN)
  }
  pen.restore()
}

function timber(pen: Pen): void {
  // Pairs of centre and half width. The first two stand on the canvas edges, so half of each
  // shows.
  for (const [x, half] of [
    [0, 34],
    [WIDTH, 34],
    [196, 12],
    [554, 12],
  ]) {
    pen.fillStyle = ramp(pen, x - half, 0, x + half, 0, '#5f1c10', '#9a3320', '#c9553a', '#7a2818')
    pen.fillRect(x - half, 180, half * 2, FLOOR - 180)
    pen.strokeStyle = INK
    pen.lineWidth = 2.4
    pen.strokeRect(x - half, 180, half * 2, FLOOR - 180)
  }
  // Comes after the posts to cover their tops, which start at 180.
  pen.fillStyle = ramp(pen, 0, 150, 0, 208, '#2a1812', '#7a2818', '#3a1810')
  pen.fillRect(0, 150, WIDTH, 56)
  pen.fillStyle = '#d0a552'
  pen.fillRect(0, 204, WIDTH, 3)
  pen.fillStyle = '#3a1f14'
  pen.fillRect(0, FLOOR - 24, WIDTH, 26)
}

function boards(pen: Pen, hour: Hour, seed: number): void {
  const chance = random(seed)
  pen.fillStyle = ramp(pen, 0, FLOOR, 0, HEIGHT, '#c08a58', [0.24, '#96603a'], '#3c2418')
  pen.fillRect(0, FLOOR, WIDTH, HEIGHT)
  // Seams 42 apart at the wall and 150 apart at the bottom give the floor its depth.
  for (let i = -18; i <= 18; i++)
    ink(pen, [375 + i * 42, FLOOR, 375 + i * 150, HEIGHT], 3, 'rgba(34,16,8,.5)', { from: 0.4, to: 1 })
  for (let i = 0; i < 150; i++) {
    // The power draws more streaks towards the wall, where they are short and thin: length runs
    // from 20 there to 110 up close.
    const near = chance() ** 1.4
    const y = FLOOR + 8 + near * 900
    const x = chance() * WIDTH
    const length = 20 + near * 90
    ink(
      pen,
      [x, y, x + length / 2, y + 1, x + length, y],
      1 + near * 2,
      chance() < 0.6 ? 'rgba(40,18,8,.3)' : 'rgba(255,220,170,.2)',
    )
  }
  // The window's glow on the boards, painted last so it lies over seams and streaks.
  soft(pen, 375, 800, 1, hour.disc.glow, 0.45, 330, 130)
}
