/*
 * Paints the grounds of a scene, water, soil or paving, and what lies or falls on them. A ground
 * starts at the height `y` of its far edge and runs to HEIGHT; a roll called `near`, 0 far off and
 * 1 at the viewer, makes marks larger as they come closer. Powers above 1 on that roll crowd the
 * marks towards the far edge. The rolls come from seeded sequences, so adding, dropping or
 * reordering a call to `chance` changes what is painted after it.
 */
import { dot, ink, patch, ramp, soft } from '../brush/ink'
import { blotches } from '../brush/mist'
import type { Pen } from '../canvas'
import { blend, faint } from '../palette'
import { random } from '../random'
import type { Hour } from './hours'

/**
 * The measure of a whole scene: the grounds here fill it, and `card` paints a scene of this size
 * before it cuts out its strip.
 */
export const WIDTH = 750
export const HEIGHT = 1668

/** Still water: it holds the sky's light at its far edge and grows deep towards the viewer. */
export function water(pen: Pen, hour: Hour, y: number, seed: number): void {
  const chance = random(seed)
  const depth = HEIGHT - y
  const { disc } = hour
  pen.fillStyle = ramp(pen, 0, y, 0, HEIGHT, ...hour.water)
  pen.fillRect(0, y, WIDTH, depth)
  const wide = { wide: 3.4, high: 0.3, rise: 90 }
  blotches(pen, 0, y + 40, WIDTH, depth, '#1d3440', { opacity: 0.5, seed: seed + 12, ...wide, cover: 0.02 })
  blotches(pen, 0, y, WIDTH, depth, hour.air, { opacity: 0.36, seed: seed + 17, ...wide, cover: -0.06 })
  // The light's path beneath the disc. The sum of two rolls less 1 lies between -1 and 1 and
  // mostly near 0, so glints gather in the middle. Their opacity falls from 0.46 at the far edge
  // to 0.08 close by.
  for (let i = 0; i < 240; i++) {
    const near = chance() ** 1.2
    const at = y + 8 + near * 640
    const x = disc.x + (chance() + chance() - 1) * (disc.radius * 0.85 - near * 20)
    const half = 16 + chance() * (40 + near * 40)
    const glint = faint(chance() < 0.3 ? disc.colours[0] : disc.glow, 0.46 - near * 0.38)
    ink(pen, [x - half, at, x, at + 1.5, x + half, at], 2 + near * 4.5 * chance(), glint)
  }
  // Ripples over the whole width, dark or light by an even chance. They start left of the sheet,
  // so the left rim does not look empty.
  for (let i = 0; i < 520; i++) {
    const near = chance() ** 1.25
    const at = y + 16 + near * depth
    const x = chance() * 850 - 60
    const length = 16 + near * 120 * chance()
    ink(
      pen,
      [x, at, x + length / 2, at - 2 - near * 2, x + length, at],
      0.9 + near * 2.6 * chance(),
      faint(chance() < 0.5 ? '#12222c' : '#e8e0cc', 0.1 + chance() * 0.16),
    )
  }
}

export type Soil = 'grass' | 'sand' | 'snow' | 'rock' | 'earth' | 'leaves'

/**
 * The three colours make the ramp from the far edge to the viewer; `dark` and `light` serve the
 * blotches, strokes and scattered things on it.
 */
const SOILS: Record<
  Soil,
  { colours: [far: string, middle: string, near: string]; dark: string; light: string }
> = {
  grass: { colours: ['#c3c894', '#8fa274', '#4f6d56'], dark: '#2c4a38', light: '#dfe0a8' },
  sand: { colours: ['#eed9a6', '#cfa870', '#94704a'], dark: '#6a4a2e', light: '#fff0c8' },
  snow: { colours: ['#eef0ea', '#cbd9de', '#86a2b2'], dark: '#5f7c8e', light: '#ffffff' },
  rock: { colours: ['#c3c6ae', '#8a998a', '#495a58'], dark: '#26322f', light: '#e6e6cc' },
  earth: { colours: ['#dcc89a', '#a89068', '#64543e'], dark: '#3a2c1e', light: '#f0e0b4' },
  leaves: { colours: ['#d6c088', '#9a8a58', '#55573c'], dark: '#33301e', light: '#ecd48a' },
}

/** Firm ground: broad dry strokes that lie ever farther apart towards the viewer. */
export function soil(pen: Pen, hour: Hour, y: number, seed: number, below: Soil): void {
  // A cover that the hour brings wins over the soil of the place, also in choosing what is
  // scattered.
  const kind = hour.cover ?? below
  const { colours, dark, light } = SOILS[kind]
  const chance = random(seed)
  const depth = HEIGHT - y
  // The edge starts clear and is solid after 3 hundredths, so it melts into what lies behind. With
  // y at 668 the depth is 1000: half air at 698, the full far colour at 808.
  pen.fillStyle = ramp(
    pen,
    0,
    y,
    0,
    HEIGHT,
    [0, faint(hour.air, 0)],
    [0.03, blend(colours[0], hour.air, 0.5)],
    [0.14, colours[0]],
    [0.5, colours[1]],
    [1, colours[2]],
  )
  pen.fillRect(0, y, WIDTH, depth)
  const wide = { wide: 3, high: 0.5, rise: 140 }
  blotches(pen, 0, y + 50, WIDTH, depth, dark, { opacity: 0.4, seed: seed + 4, ...wide, cover: 0.04 })
  blotches(pen, 0, y + 20, WIDTH, depth, light, { opacity: 0.36, seed: seed + 9, ...wide, cover: 0 })
  for (let i = 0; i < 460; i++) {
    const near = chance() ** 1.3
    const at = y + 24 + near * depth
    const x = chance() * 860 - 60
    const length = 18 + near * 130 * chance()
    ink(
      pen,
      [x, at, x + length * 0.5, at - 3 + chance() * 6, x + length, at + chance() * 3],
      1 + near * 3.4 * chance(),
      faint(chance() < 0.58 ? dark : light, 0.1 + chance() * 0.2),
      { from: 0.4 },
    )
  }
  scattered(pen, y, depth, seed, kind, dark, light)
}

/** Tufts, stones or leaves, close together at the rims and rare where people stand. */
function scattered(
  pen: Pen,
  y: number,
  depth: number,
  seed: number,
  kind: Soil,
  dark: string,
  light: string,
) {
  const chance = random(seed + 3)
  for (let i = 0; i < 150; i++) {
    const near = chance() ** 1.2
    // A power below 1 pushes things outwards: a roll of 0.5 gives about 0.33, so x is near 128 or
    // 622 of 750.
    const out = chance() ** 0.6 * 0.5
    const x = WIDTH * (0.5 + (chance() < 0.5 ? -1 : 1) * out)
    const at = y + 30 + near * (depth - 30)
    const size = 3 + near * 13
    // Of 150 turns, grass fills each with a tuft and leaves each with a leaf. Earth gets 75 tufts
    // and, from the even turns that divide by 3, 25 stones; the other soils get 50 stones. The
    // remaining turns paint nothing.
    if (kind === 'grass' || (kind === 'earth' && i % 2)) tuft(pen, x, at, size * 1.3, dark, chance)
    else if (kind === 'leaves') fallen(pen, x, at, size, blend(light, dark, chance() * 0.4), dark, chance)
    else if (i % 3 === 0) stone(pen, x, at, size, blend(dark, light, 0.45), dark)
  }
}

/** A slim leaf, seen flat upon the ground: no two lie the same way. */
function fallen(
  pen: Pen,
  x: number,
  y: number,
  size: number,
  colour: string,
  dark: string,
  chance: () => number,
): void {
  const turn = chance() * Math.PI
  // The length across counts more than the one along the view, 1.2 against 0.5, which makes the
  // leaf lie flat. The first stroke is the same leaf a little lower, as its shadow.
  const [across, along] = [Math.cos(turn) * size * 1.2, Math.sin(turn) * size * 0.5]
  const bend = (chance() - 0.5) * size * 0.5
  const lie = (low: number) => [x - across, y - along + low, x, y + bend + low, x + across, y + along + low]
  const shape = { from: 0.2 }
  ink(pen, lie(size * 0.14), size * 0.42, faint(dark, 0.45), shape)
  ink(pen, lie(0), size * 0.4, faint(colour, 0.8), shape)
}

function tuft(pen: Pen, x: number, y: number, size: number, colour: string, chance: () => number): void {
  for (let blade = -3; blade <= 3; blade++) {
    // Blades lean away from the middle one, which is the highest: 1.1 of the size, against 0.65 at
    // the outermost.
    const lean = blade * size * 0.16 + (chance() - 0.5) * size * 0.2
    const high = size * (1.1 - Math.abs(blade) * 0.15)
    ink(
      pen,
      [x + blade * 1.2, y, x + blade * 1.2 + lean * 0.3, y - high * 0.6, x + lean * 1.6, y - high],
      0.8 + size * 0.08,
      faint(colour, 0.55),
      { from: 0.9 },
    )
  }
}

export function stone(pen: Pen, x: number, y: number, size: number, colour: string, dark: string): void {
  // Some lean to the left, some to the right.
  const side = Math.sin(x * 0.37 + y) < 0 ? -1 : 1
  // Turns pairs of x and y, in units of the size, into places on the sheet. Only x is mirrored by
  // `side`. That side comes from the stone's place and not from a roll, so a stone leaves the
  // caller's sequence untouched.
  const at = (places: number[]) => places.map((part, i) => (i % 2 ? y + part * size : x + part * size * side))
  soft(pen, x - size * 0.25, y + size * 0.2, 1, dark, 0.65, size * 1.45, size * 0.34)
  const body = [
    -1, 0.08, -0.9, -0.3, -0.46, -0.58, 0, -0.44, 0.4, -0.4, 0.82, -0.2, 1, 0.1, 0.5, 0.24, -0.5, 0.24,
  ]
  // The light is not mirrored with the outline: it falls from the upper right on both kinds, and
  // the shadow lies to the left.
  const light = ramp(
    pen,
    x + size,
    y - size,
    x - size,
    y + size * 0.2,
    blend(colour, '#ffffff', 0.34),
    colour,
    dark,
  )
  patch(pen, at(body), light, 1 + size * 0.05, faint(dark, 0.9))
  if (size > 9) ink(pen, at([0.02, -0.4, 0.1, -0.2, -0.04, 0.02]), 1 + size * 0.05, faint(dark, 0.6))
}

/** Slabs that run towards the far edge; here and there one is darker or worn. */
export function paving(pen: Pen, hour: Hour, y: number, seed: number, stoneColour = '#b5aa90'): void {
  const chance = random(seed)
  const far = blend(stoneColour, hour.air, 0.55)
  const near = blend(stoneColour, '#2a2a2c', 0.5)
  pen.fillStyle = ramp(pen, 0, y, 0, HEIGHT, far, [0.2, stoneColour], [1, near])
  pen.fillRect(0, y, WIDTH, HEIGHT - y)
  // Each row is 5 higher than the one behind it: 10.5, 15.5, 20.5 and so on. From y = 520 the rows
  // begin at 520, 530.5 and 546, and 20 of them reach HEIGHT.
  const level = (row: number) => y + 8 * row + 2.5 * row * row
  // Joints spread from the middle: a slab is about 26 wide at the far edge and 156 at HEIGHT.
  // Neighbours ask for the same joint and so meet without a gap.
  const column = (index: number, at: number) =>
    WIDTH / 2 + index * 62 * (0.42 + ((at - y) / (HEIGHT - y)) * 2.1)
  for (let row = 0; level(row) < HEIGHT; row++) {
    const [top, bottom] = [level(row), level(row + 1)]
    const shift = row % 2 ? 0.5 : 0
    // Fifteen to each side are needed at the far edge: even in a shifted row the left end is 14.5
    // slabs or about 378 from the middle, just past the 375 of half the sheet.
    for (let i = -15; i < 15; i++) {
      const left = i + shift
      pen.beginPath()
      pen.moveTo(column(left, top), top)
      pen.lineTo(column(left + 1, top), top)
      pen.lineTo(column(left + 1, bottom), bottom)
      pen.lineTo(column(left, bottom), bottom)
      pen.closePath()
      pen.fillStyle = faint(chance() < 0.5 ? '#3a3a3c' : '#f6ead0', chance() * 0.13)
      pen.fill()
      pen.strokeStyle = `rgba(40,34,28,${Math.min(0.4, 0.08 + row * 0.03)})`
      pen.lineWidth = 0.8 + row * 0.1
      pen.stroke()
    }
  }
  blotches(pen, 0, y, WIDTH, HEIGHT - y, '#2a2e30', {
    opacity: 0.36,
    seed: seed + 5,
    wide: 2.4,
    high: 0.6,
    cover: 0,
  })
  for (let i = 0; i < 40; i++) {
    const close = chance()
    tuft(pen, chance() * WIDTH, y + 20 + close * (HEIGHT - y), 2 + close * 9, '#3f5f46', chance)
  }
}

/** Reeds in the corners next to the viewer; `side` is -1 at the left. */
export function reeds(pen: Pen, y: number, side: number, seed: number): void {
  const chance = random(seed)
  const foot = side < 0 ? -4 : WIDTH + 2
  soft(pen, foot, y, 1, '#0c1a1e', 0.8, 110, 26)
  for (let i = 0; i < 16; i++) {
    const height = 110 + chance() * 150
    // At the left, x runs from -16 to 44, so some reeds stand partly off the sheet. The lean has
    // the opposite sign to `side` and bends them inwards.
    const x = foot - side * (chance() * 60 - 12)
    const lean = -side * height
    ink(
      pen,
      [x, y, x + lean * 0.1, y - height * 0.6, x + lean * (0.25 + chance() * 0.3), y - height],
      4.4,
      'rgba(22,33,31,.72)',
      { from: 0.9 },
    )
    if (chance() < 0.5)
      ink(
        pen,
        [
          x + lean * 0.2,
          y - height * 0.9,
          x + lean * 0.36,
          y - height * 1.04,
          x + lean * 0.5,
          y - height * 0.92,
        ],
        9,
        'rgba(169,130,90,.8)',
        { from: 0.4 },
      )
  }
}

/** Falling snow, petals or leaves. */
export function drift(pen: Pen, colours: string[], count: number, size: number, seed: number): void {
  const chance = random(seed)
  for (let i = 0; i < count; i++) {
    const part = size * (0.4 + chance())
    const x = chance() * WIDTH
    const y = chance() * HEIGHT
    const colour = faint(colours[i % colours.length], 0.4 + chance() * 0.55)
    // Small sizes become round flakes, from 4 on slim curved strokes. `colours` needs at least one
    // entry, since the index is taken modulo its length.
    if (size < 4) dot(pen, x, y, part, colour)
    else
      ink(pen, [x, y, x + part, y - part * 0.5, x + part * 2.2, y + part * 0.4], part, colour, { from: 0.3 })
  }
}
