/*
 * Paints a sect's inner court from back to front: ranges and clouds, then ground, pines, side
 * buildings, great hall and censers. The name in `words` picks the roof colours and, by whether
 * the table knows it, the sign in the ground. The buildings and the court share fixed coordinates
 * in a space moved down by `above`, so moving one part means moving those that touch it.
 */
import { dot, EVEN, ink, local, patch, polygon, ramp, soft } from '../brush/ink'
import { mist } from '../brush/mist'
import type { Pen } from '../canvas'
import { faint } from '../palette'
import { paving } from './ground'
import { bays, brackets, platform, roof, stairs, tower } from './palace'
import { tree } from './trees'
import { cloudsOf, type Place, ranges } from './view'

/** So far above the lowest screens the sheet begins; all below is measured on them. */
const above = 167

type Tiles = readonly [library: string, hall: string, treasury: string]
/**
 * The key must equal `words` exactly. An entry here also gives its sect the lotus in the court,
 * since a name without one falls back to `taoist` and gets the taiji.
 */
const tiles: Record<string, Tiles> = {
  少林: ['#7a4a34', '#b07a2c', '#8a3a2c'],
  峨眉: ['#4f6f8a', '#5a7f8e', '#7a6a94'],
  丐帮: ['#6a5a44', '#7a6238', '#8a6a3a'],
  昆仑: ['#3a5678', '#44698a', '#5a86a0'],
  唐门: ['#3a3f5a', '#4a3a5e', '#6a3a4a'],
}
const taoist: Tiles = ['#35596e', '#3b686c', '#c08a34']

/** Behind a sect's gate: library, great hall and treasury around a wide court. `words` names the sect. */
export const courtyard: Place = (canvas) => {
  const { hour, seed, words, things } = canvas
  const own = tiles[words]
  const [library, hall, treasury] = own ?? taoist
  ranges(canvas, 1.25)
  cloudsOf(canvas, 650)
  // Painted in the order of depth: the hall comes after the towers and may cover their inner
  // edges, and the censers, whose feet stand lowest at 612, come last.
  things((pen) => {
    pen.translate(0, above)
    paving(pen, hour, 520, seed, '#a9bfb2')
    court(pen, hour.air, !own)
    for (const [x, at] of [
      [190, 3],
      [560, 5],
    ])
      tree(pen, x!, 520, 1.8, 'pine', seed + at!)
    platform(pen, 96, 516, 98, 18)
    tower(pen, 96, 516, 92, 3, 78, library)
    platform(pen, 654, 516, 98, 18)
    tower(pen, 654, 516, 98, 2, 96, treasury, [0, 1, 2])
    greatHall(pen, 375, 484, hall)
    for (const x of [56, 694]) censer(pen, x, 612, 0.94)
  })
}

/**
 * Built from the ground up in two storeys, the upper one narrower. The second row of bays is
 * painted after the lower roof, so it stands on that roof and is not hidden by it. The steps come
 * last, over the platform, and end at foot + 108: with the foot at 484 that is 592, where `court`
 * begins its paler way.
 */
function greatHall(pen: Pen, x: number, foot: number, tile: string): void {
  platform(pen, x, foot, 236, 26)
  bays(pen, x, foot, 178, 84, 7, [2, 3, 4])
  soft(pen, x, foot - 24, 90, '#ffdf94', 0.9)
  brackets(pen, x, foot - 100, 196, 24)
  roof(pen, x, foot - 98, 246, 58, { tile, ridge: 0.66, lift: 22 })
  bays(pen, x, foot - 146, 126, 40, 5)
  brackets(pen, x, foot - 190, 146, 22)
  roof(pen, x, foot - 186, 196, 92, { tile, ridge: 0.56, lift: 30 })
  stairs(pen, x, foot + 2, foot + 108, 66, 114)
}

/** A paler way from the steps to the sign in the ground, and light from the upper right. */
function court(pen: Pen, air: string, isTaoist: boolean): void {
  pen.fillStyle = ramp(pen, 0, 520, 0, 1200, 'rgba(255,238,196,.46)', 'rgba(120,158,152,.2)')
  pen.fillRect(0, 520, 750, 700)
  // The way widens from 218 to 370 towards the viewer. Its end at 760 lies beneath the sign, which
  // begins near 698, so no edge shows there.
  const way = ramp(pen, 0, 592, 0, 760, 'rgba(255,246,220,.85)', 'rgba(255,240,206,.2)')
  polygon(pen, [266, 592, 484, 592, 560, 760, 190, 760], way)
  pen.save()
  pen.translate(375, 836)
  // Pressing the height to 0.4 lays the round flat on the ground: a radius of 344 reaches only
  // about 138 up and down. The restore below must follow, or the shadows would be flattened and
  // paler too.
  pen.scale(1, 0.4)
  pen.globalAlpha = 0.8
  sign(pen, 344, isTaoist ? taiji : lotus)
  pen.restore()
  for (const [x, y, wide] of [
    [120, 690, 330],
    [470, 1010, 420],
    [60, 960, 260],
  ])
    soft(pen, x!, y!, 1, '#3a5258', 0.42, wide, 28, -0.22)
  for (const x of [0, 750]) soft(pen, x, 860, 1, '#27464e', 0.62, 210, 420)
  soft(pen, 520, 640, 1, '#fff2c4', 0.6, 420, 130)
  mist(pen, -60, 488, 870, 66, 1, 3, air)
}

const [pale, dark, gold] = ['#f1e6ca', '#6f7f78', '#c99b4a']

/** A round of stone, laid into the ground, with the eight signs on its rim. */
function sign(pen: Pen, radius: number, middle: (pen: Pen, radius: number) => void): void {
  // Each disc covers the inside of the one before. What stays visible is a thin dark edge, the
  // broad rim for the signs from 0.988 to 0.785, a narrow gold ring and the pale middle.
  for (const [part, fill] of [
    [1, '#a38d62'],
    [0.988, '#ddd0ae'],
    [0.785, gold],
    [0.765, pale],
  ] as const)
    dot(pen, 0, 0, radius * part, fill)
  middle(pen, radius * 0.75)
  // Three bits make one sign: bit 0 is the innermost bar, and a set bit leaves its bar whole. So 7
  // at the top has three whole bars, 0 at the bottom three broken ones, and 6 is broken at the
  // innermost. Signs that face each other add up to 7.
  for (const [i, lines] of [7, 6, 5, 4, 0, 1, 2, 3].entries()) {
    pen.save()
    pen.rotate((i / 8) * Math.PI * 2)
    for (let k = 0; k < 3; k++) {
      const [top, half] = [-radius * (0.83 + k * 0.047), radius * 0.13]
      pen.fillStyle = dark
      pen.fillRect(-half, top, half * 2, radius * 0.028)
      pen.fillStyle = '#ddd0ae'
      // The gap is painted over the bar in the colour of the rim, so both must change together.
      if (!((lines >> k) & 1)) pen.fillRect(-half * 0.16, top - 1, half * 0.32, radius * 0.034)
    }
    pen.restore()
  }
}

function taiji(pen: Pen, radius: number): void {
  const half = Math.PI / 2
  pen.save()
  pen.rotate(-0.5)
  // The right half of the round, with a half disc added at the lower left and one cut out at the
  // upper right. Each arc starts where the last one ended, so no straight line creeps in. The
  // other half is not painted: it is the pale disc that `sign` laid beneath.
  pen.beginPath()
  pen.arc(0, 0, radius, -half, half)
  pen.arc(0, radius / 2, radius / 2, half, -half)
  pen.arc(0, -radius / 2, radius / 2, half, -half, true)
  pen.fillStyle = ramp(pen, 0, -radius, 0, radius, '#8b978c', '#55686a')
  pen.fill()
  pen.strokeStyle = gold
  pen.lineWidth = 3.4
  pen.stroke()
  dot(pen, 0, -radius / 2, radius * 0.13, pale)
  dot(pen, 0, radius / 2, radius * 0.13, dark)
  pen.restore()
}

/** Petals around a heart. */
function lotus(pen: Pen, radius: number): void {
  for (const [reach, colour, turn] of [
    [0.96, '#8b978c', 0],
    [0.7, '#b9bfa8', 0.5],
  ] as const)
    for (let i = 0; i < 8; i++) {
      pen.save()
      // The inner ring is turned by half a step, 22.5 degrees, so its petals lie over the gaps of
      // the outer one. The heart comes after both rings and hides where the petals meet.
      pen.rotate(((i + turn) / 8) * Math.PI * 2)
      const far = -radius * reach
      patch(
        pen,
        [
          0,
          far,
          radius * 0.2,
          far * 0.66,
          radius * 0.12,
          far * 0.3,
          0,
          0,
          -radius * 0.12,
          far * 0.3,
          -radius * 0.2,
          far * 0.66,
        ],
        colour,
        3,
        gold,
      )
      pen.restore()
    }
  dot(pen, 0, 0, radius * 0.2, pale, 3, gold)
}

/** Of bronze; its smoke rises in three threads. */
function censer(pen: Pen, x: number, y: number, scale: number): void {
  local(pen, x, y, scale, () => {
    soft(pen, 0, 2, 1, '#1a120c', 0.6, 40, 8)
    // The legs reach up to -14, behind the bowl that is painted next and ends at -9; so no joint
    // shows.
    for (const leg of [-17, 0, 17])
      ink(pen, [leg * 0.8, -14, leg, -4, leg * 1.15, 3], 7, '#2c3a30', { from: 1, to: 0.7 })
    const bronze = ramp(pen, 24, -34, -24, -10, '#e6d29a', '#7f8a5a', '#33402e')
    patch(pen, '-26 -34, 26 -34, 23 -16, 0 -9, -23 -16', bronze, 2)
    polygon(pen, '-29 -39, 29 -39, 29 -33, -29 -33', '#a89a5c', 1.6)
    for (const side of [-1, 1]) ink(pen, [side * 22, -38, side * 32, -50, side * 23, -56], 5, '#5a6a44', EVEN)
    pen.save()
    // The blur holds until the restore; without that pair whatever is painted later would be
    // blurred too.
    pen.filter = 'blur(3.4px)'
    for (const [at, high, thick] of [
      [-14, 100, 7],
      [0, 150, 9],
      [15, 120, 6],
    ] as const) {
      const foot = -42
      const rise = [at, foot, at + 4, foot - high * 0.35, at + 1, foot - high * 0.68, at + 8, foot - high]
      ink(pen, rise, thick, faint('#fffaee', 0.56), { from: 0.5, to: 0, belly: 0.3 })
    }
    pen.restore()
  })
}
