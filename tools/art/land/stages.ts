/*
 * Paints backdrops for people and things to stand out against, from a framed card to wide mountain
 * ranges. Each painter works straight on the pen it is handed, back to front, so the order of
 * calls decides what covers what. Places are mostly shares of `width` and `height`; the rock has
 * units of its own and is scaled to fit. Scatter is drawn in turn from seeded generators, so one
 * more draw shifts those after it.
 */
import { dot, EVEN, INK, ink, patch, polygon, ramp, soft } from '../brush/ink'
import { mist } from '../brush/mist'
import { corners } from '../brush/paper'
import type { Pen } from '../canvas'
import { blend, faint, QUALITIES } from '../palette'
import { random } from '../random'
import type { PictureRecipe } from '../recipes'
import { BLUE, behind, fold, GREEN, OCHRE, SNOW, type Tint } from './mountains'
import { tree } from './trees'

/** What great things and people are shown on or before. */

/** A deep card in the colour of a quality: rays from its middle, dark hills at its foot. */
export function showcase(pen: Pen, width: number, height: number, { quality = 6 }: PictureRecipe): void {
  const colour = QUALITIES[quality]
  const deep = (part: number) => blend(colour, '#140c0c', part)
  // Only lays the path. It is needed once for the clip and again for the border, since what is
  // painted in between may replace the current path. The inset of 4 leaves room for the outer half
  // of the 7 wide line, 3.5.
  const frame = () => {
    pen.beginPath()
    pen.roundRect(4, 4, width - 8, height - 8, 9)
  }
  const [x, y] = [width / 2, height / 2]
  pen.save()
  frame()
  pen.clip()
  pen.fillStyle = ramp(pen, 0, 0, width, height, deep(0.5), deep(0.72), deep(0.88))
  pen.fillRect(0, 0, width, height)
  soft(pen, x, y, width * 0.72, blend(colour, '#ffd08a', 0.4), quality > 4 ? 0.8 : 0.5)
  pen.fillStyle = 'rgba(255,226,170,.1)'
  for (let i = 0; i < 16; i++) {
    const ray = (turn: number): [number, number] => {
      const angle = (i / 16) * Math.PI * 2 + turn
      return [x + Math.cos(angle) * height, y + Math.sin(angle) * height]
    }
    polygon(pen, [[x, y], ray(-0.07), ray(0.07)], 'rgba(255,226,170,.11)')
  }
  const tint = { top: deep(0.76), mid: deep(0.66), foot: deep(0.86), line: '#120a0a' }
  fold(pen, width * 0.24, height + 18, width * 0.9, height * 0.24, tint, 3, { gold: false, moss: 0.3 })
  fold(pen, width * 0.84, height + 18, width * 0.8, height * 0.18, tint, 5, { gold: false, moss: 0.3 })
  // Drops the clip before the border is drawn, or it would shave off the border's outer half.
  pen.restore()
  frame()
  pen.strokeStyle = INK
  pen.lineWidth = 7
  pen.stroke()
  // Strokes the same path again, narrower, so 1.8 of the dark line stays visible on either side.
  pen.strokeStyle = ramp(pen, 0, 0, 0, height, blend(colour, '#ffffff', 0.5), colour, deep(0.5))
  pen.lineWidth = 3.4
  pen.stroke()
  corners(
    pen,
    12,
    12,
    width - 24,
    height - 24,
    Math.min(24, width * 0.13),
    faint('#f0c878', quality > 4 ? 1 : 0.5),
  )
}

/** A pale moon with a thread of gold, for somebody to stand before. */
export function moon(pen: Pen, width: number, height: number): void {
  // For 200 × 300 the radius is 92 and the glow behind it 100, which just reaches the nearer
  // edges.
  const radius = Math.min(width, height) / 2 - 8
  soft(pen, width / 2, height / 2, radius + 8, '#ffe9b8', 0.7)
  dot(
    pen,
    width / 2,
    height / 2,
    radius,
    ramp(pen, 0, 0, 0, height, '#fff8e6', '#fbeecb', '#f1dba6'),
    2,
    '#d9b56a',
  )
}

/** The top of a hill, wide enough to stand on. */
export function summit(pen: Pen, width: number, height: number, _recipe: PictureRecipe, seed: number): void {
  const crest = [0, 0.84, 0.08, 0.46, 0.24, 0.22, 0.5, 0.13, 0.76, 0.2, 0.92, 0.44, 1, 0.84]
  const places = crest.map((part, i) => (i % 2 ? part * height : part * width))
  // The two lower corners close the shape for filling. The ink follows `places` alone, so no line
  // runs down the sides or along the bottom.
  const slope = [...places, width, height, 0, height]
  polygon(pen, slope, ramp(pen, 0, 0, 0, height, GREEN.top, GREEN.mid, faint(GREEN.foot, 0)), 0)
  ink(pen, places, 4, GREEN.line, EVEN)
  const chance = random(seed)
  for (let i = 0; i < width / 16; i++) {
    const x = width * (0.08 + chance() * 0.84)
    // Strokes start lower towards the sides, as the crest does: at 0.2 of the height in the
    // middle, at about 0.41 near the ends. They lean outwards too, more so the further from the
    // middle.
    const top = height * (0.2 + Math.abs(x / width - 0.5) ** 2 * 1.2)
    ink(
      pen,
      [
        x,
        top + 8,
        x + (x / width - 0.5) * 26,
        top + height * 0.3,
        x + (x / width - 0.5) * 50,
        top + height * 0.62,
      ],
      2 + chance() * 3,
      faint(GREEN.line, 0.28),
    )
    if (chance() < 0.5) dot(pen, x, top + 4 + chance() * 12, 2.4, faint('#22312f', 0.8))
  }
  tree(pen, width * 0.86, height * 0.42, 0.8, 'pine', seed)
}

/**
 * Hills pick from these by chance, so a tint listed twice comes up twice as often.
 */
const RANGES: Record<string, Tint[]> = {
  jade: [GREEN, GREEN, BLUE],
  night: [BLUE, BLUE, GREEN],
  gold: [OCHRE, OCHRE, GREEN],
  paper: [SNOW, SNOW, BLUE],
}

/** Ranges twice as wide as a screen, quiet enough to write on. `colour` says what they are made of. */
export function panorama(pen: Pen, width: number, height: number, recipe: PictureRecipe, seed: number): void {
  const tints = RANGES[recipe.colour ?? 'jade'] ?? RANGES.jade
  const air = '#dcd9c2'
  pen.fillStyle = ramp(pen, 0, 0, 0, height, '#aec3c3', [0.2, '#d5dac8'], [0.4, '#ece2c6'], [1, '#d9cba0'])
  pen.fillRect(0, 0, width, height)
  mist(pen, -100, 20, width + 200, height * 0.14, 0.5, seed, '#fffaf0')
  // No sun: tabs and rows would leave splinters of it.
  soft(pen, width * 0.3, height * 0.2, 230, '#e39a6a', 0.4)
  const chance = random(seed)
  // Far to near: each row stands lower, is more widely spaced and has less air mixed in. Its mist
  // is laid before the next row, so it veils the feet of hills already painted and leaves nearer
  // ones clear.
  for (const [foot, rise, pitch, part] of [
    [0.36, 0.17, 130, 0.66],
    [0.62, 0.2, 210, 0.46],
    [0.98, 0.26, 260, 0.2],
  ]) {
    for (let x = -60; x < width + 200; x += pitch) {
      const tint = behind(tints[Math.floor(chance() * tints.length)], air, part)
      const high = height * rise * (0.55 + chance() * 0.6)
      fold(
        pen,
        x + chance() * 60,
        height * foot,
        pitch * (1.9 + chance()),
        high,
        tint,
        Math.floor(x + foot * 99),
        { lines: 0.7, moss: 0.4 },
      )
    }
    mist(pen, -100, height * (foot - 0.05), width + 200, height * 0.12, 0.9, seed + Math.floor(foot * 9))
  }
  tree(pen, width * 0.07, height * 0.97, 2.4, 'pine', seed)
  tree(pen, width * 0.92, height * 0.98, 2.8, 'pine', seed + 1)
}

/** A rock that blades are tried on; each further part is more cut up. */
export function boulder(pen: Pen, width: number, height: number, { part = 1 }: PictureRecipe): void {
  // Puts 0, 0 at the middle of the rock's foot and makes the sheet 240 × 262 units. Nothing
  // restores the pen here, so this stays in force after the call.
  pen.translate(width / 2, height * 0.94)
  pen.scale(width / 240, height / 262)
  soft(pen, 0, 4, 1, '#120c08', 0.6, 116, 12)
  const stone = ramp(pen, 60, -220, -60, 0, '#d3cfc0', '#8f8c82', '#46453f')
  patch(pen, '-92 4, -102 -60, -80 -150, -34 -216, 26 -222, 72 -168, 98 -84, 94 4', stone, 4)
  for (const line of ['-60 -150, -52 -90, -66 -20', '10 -210, 22 -150, 8 -100', '60 -140, 66 -70, 54 -16'])
    ink(pen, line, 3.4, 'rgba(40,38,34,.5)')
  // A fixed seed and three draws for each cut: part 3 shows the cuts of part 2 in the same places
  // and adds one, 34 lower.
  const chance = random(4)
  for (let i = 0; i < part; i++) {
    const y = -176 + i * 34
    const tilt = (chance() - 0.5) * 60
    ink(pen, [-60 + chance() * 20, y + tilt, 0, y, 62 - chance() * 20, y - tilt], 7, '#2a2824', {
      belly: 0.5,
    })
    ink(pen, [-50, y + tilt + 3, 0, y + 4, 52, y - tilt + 3], 2.4, 'rgba(255,250,232,.7)')
  }
}
