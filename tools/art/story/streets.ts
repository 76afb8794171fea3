/*
 * Paints one city street as three see-through or solid layers, and the recipe's `part` picks which
 * of them a call draws. The first fills the whole picture with sky, houses and ground, while the
 * other two add shapes on an empty sheet: walkers with their stalls, then dark things close by.
 * What may cross a side edge goes through `round`, so that a layer can be laid end to end with
 * itself. Chance comes from fixed seeds, which keeps repeated copies alike.
 */
import { EVEN, ink, patch, polygon, ramp, soft } from '../brush/ink'
import { write } from '../brush/letters'
import { mist } from '../brush/mist'
import type { Pen } from '../canvas'
import { cloud } from '../land/clouds'
import { hall, house } from '../land/houses'
import { lantern } from '../land/lantern'
import { BLUE, behind, fold, GREEN } from '../land/mountains'
import { tree } from '../land/trees'
import { faint } from '../palette'
import { random } from '../random'
import type { PictureRecipe } from '../recipes'
import { figure } from './vista'

/** Draws so that the picture's right end goes on at its left one. */
function round(pen: Pen, width: number, draw: () => void): void {
  // The picture is drawn three times, a width apart, so what sticks out on the right at width + 20
  // shows again at 20. This holds only if `draw` gives the same result on each run.
  for (const x of [-width, 0, width]) {
    pen.save()
    pen.translate(x, 0)
    draw()
    pen.restore()
  }
}

const shopWords = ['茶', '酒', '药']

function sign(pen: Pen, x: number, y: number, word: string, colour: string): void {
  ink(pen, [x - 30, y, x + 30, y], 7, '#4a2a1a', EVEN)
  polygon(pen, [x - 24, y + 4, x + 24, y + 4, x + 24, y + 92, x, y + 104, x - 24, y + 92], colour, 3)
  write(pen, word, x, y + 48, 40, '#fbeecb', { font: 'Brush' })
}

/** Houses of the city by day, their street before them. */
function houses(pen: Pen, width: number, height: number): void {
  const street = height * 0.64
  const haze = '#eadfc2'
  pen.fillStyle = ramp(pen, 0, 0, 0, street, '#9fbcc2', [0.4, '#d6dcc8'], [0.8, '#f0e2c0'], [1, haze])
  pen.fillRect(0, 0, width, height)
  round(pen, width, () => {
    for (const [x, y, wide] of [
      [260, 430, 420],
      [980, 330, 360],
      [1480, 480, 460],
    ] as const)
      cloud(pen, x, y, wide, wide * 0.2, x, { fill: '#fffaf0', shade: '#dfe0cf', line: '#a9bcb8' })
    // Heights vary without chance: 190, 257, 194, 261 and so on, below 320 throughout. The hills
    // fade towards the same haze in which the sky ends.
    for (let i = 0; i < 7; i++)
      fold(
        pen,
        (i + 0.5) * (width / 7),
        street - 200,
        380,
        190 + ((i * 67) % 130),
        behind(i % 2 ? BLUE : GREEN, haze, 0.55),
        i + 3,
        { moss: 0.3 },
      )
  })
  round(pen, width, () => mist(pen, 0, street - 400, width, 240, 1, 4, haze))
  round(pen, width, () => {
    for (let i = 0; i < 10; i++)
      house(pen, 60 + i * (width / 10), street - 190 + (i % 3) * 16, 2.4 + (i % 3) * 0.5, {
        width: 60 + (i % 2) * 24,
        tile: i % 2 ? '#5c676a' : '#6a6a64',
      })
    mist(pen, 0, street - 270, width, 130, 0.8, 9, haze)
  })
  // Solid ground from 40 above the street line down; it cuts off whatever was painted lower before
  // it, so it has to follow the houses and their mist.
  pen.fillStyle = ramp(pen, 0, street - 40, 0, height, '#d9cba6', [0.25, '#c3b28c'], [1, '#7c6c54'])
  pen.fillRect(0, street - 40, width, height - street + 40)
  const chance = random(5)
  // Worked out once, before `round`, because a generator running on through the three copies would
  // give each of them other slabs. The power crowds them towards the houses: a draw of 0.5 lands
  // 41 hundredths of the way down.
  const slabs = Array.from(
    { length: 90 },
    () => [chance() * width, street + chance() ** 1.3 * (height - street), 50 + chance() * 130] as const,
  )
  round(pen, width, () => {
    for (const [x, y, size] of slabs)
      ink(pen, [x, y, x + size, y + 3, x + size * 1.8, y], 3.4, faint('#5a4a36', 0.3), { from: 0.2 })
    const wide = width / 3
    for (let i = 0; i < 3; i++) {
      const x = wide * (i + 0.5)
      hall(pen, x, street + 10, 6.2, {
        half: 42,
        floors: [2, 3, 1][i],
        bays: 4,
        tile: i % 2 ? '#46575c' : '#4f5558',
      })
      // The sign hangs near the left end of its third. At a width of 1800 the first one stands at
      // 24 and its beam starts at -6, so the copy to the right has to supply the missing bit.
      sign(pen, x - wide * 0.46, street - 250, shopWords[i]!, ['#a8321f', '#35567d', '#3f6f66'][i]!)
      for (const side of [-120, 120]) lantern(pen, x + side, street - 132, 24, true)
    }
    tree(pen, wide * 1.02, street + 40, 6, 'willow', 3)
    tree(pen, wide * 2.9, street + 36, 5.6, 'plum', 5)
  })
}

const passersBy = [
  'man old earth knot beard staff merry',
  'woman young rose twin bare smirk',
  'man grown grey straw shaven calm nothing',
  'woman grown jade bun calm fan',
  'man young night band shaven sword stern',
  'man grown plum official moustache merry',
  'woman old grey bun calm',
]

/** Those who walk there, and what they sell. */
function people(pen: Pen, width: number, height: number): void {
  round(pen, width, () => {
    // Stalls come first, so that the walkers pass in front of them.
    for (const [i, x] of [260, 960, 1640].entries())
      stall(pen, x, height - 40, ['#a8321f', '#35567d', '#3f6f66'][i]!, i)
    for (const [i, look] of passersBy.entries())
      figure(pen, look, 90 + i * (width / 7), height - 20 - (i % 3) * 26, 300 + (i % 2) * 16, {
        seed: i + 5,
        flip: i % 2 ? 1 : -1,
      })
  })
}

/** Goods under a striped cloth. */
function stall(pen: Pen, x: number, y: number, colour: string, seed: number): void {
  soft(pen, x, y, 1, '#140c08', 0.5, 190, 24)
  for (const side of [-140, 140]) ink(pen, [x + side, y, x + side, y - 300], 11, '#5a3a22', EVEN)
  polygon(
    pen,
    [x - 160, y - 120, x + 160, y - 120, x + 146, y - 12, x - 146, y - 12],
    ramp(pen, 0, y - 120, 0, y, '#b98a58', '#6a4224'),
    4,
  )
  const chance = random(seed + 2)
  // Two rows of ten, the second 16 higher. The colours run in fours, so a fruit and the one above
  // it, ten further on, are two colours apart and never match.
  for (let i = 0; i < 20; i++) {
    pen.beginPath()
    pen.ellipse(x - 138 + (i % 10) * 30, y - 126 - Math.floor(i / 10) * 16 + chance() * 5, 16, 14, 0, 0, 7)
    pen.fillStyle = ['#d8732c', '#c8432f', '#d9b04a', '#7ea276'][(i + seed) % 4]!
    pen.fill()
    pen.lineWidth = 2
    pen.strokeStyle = '#3a2418'
    pen.stroke()
  }
  // Eight strips that share their edges: 46 apart below and 42 above, from 184 left to 184 right
  // at the hem. Painted last, they hide the tops of the posts.
  for (let i = 0; i < 8; i++)
    patch(
      pen,
      [
        x - 184 + i * 46,
        y - 250,
        x - 168 + i * 42,
        y - 330,
        x - 126 + i * 42,
        y - 330,
        x - 138 + i * 46,
        y - 250,
        x - 161 + i * 46,
        y - 228,
      ],
      i % 2 ? '#f1e3c6' : colour,
      3,
    )
}

/** What passes close by: too near to be more than dark shapes. */
function near(pen: Pen, width: number, height: number): void {
  const dark = '#2a1c16'
  round(pen, width, () => {
    for (const x of [120, 1030]) {
      ink(pen, [x, -20, x + 4, height], 46, dark, EVEN)
      ink(pen, [x - 60, 60, x + 4, 40, x + 90, 66], 22, dark, EVEN)
      for (const at of [-52, 84]) lantern(pen, x + at, 92, 34, true)
    }
    // Made inside the callback, so it starts afresh for each copy and the twigs match at the seam.
    const chance = random(8)
    for (let i = 0; i < 46; i++) {
      const x = 500 + chance() * 330
      ink(
        pen,
        [x, -20, x + 10, 100 + chance() * 60, x - 16 + chance() * 30, 190 + chance() * 150],
        9,
        faint('#3f5a34', 0.8),
        { from: 0.7 },
      )
    }
    // The rail of a porch, on screens of any height.
    for (const [y, thick] of [
      [1400, 40],
      [1500, 26],
      [1640, 30],
    ] as const)
      ink(pen, [0, y, width / 2, y, width, y], thick, dark, EVEN)
    for (let x = 0; x < width; x += width / 11) ink(pen, [x, 1400, x, height + 40], 22, dark, EVEN)
  })
}

/**
 * The order is what `part` counts by: 1 is the houses, 3 the near shapes. Any other number finds
 * no painter here and the call throws.
 */
const layers = [houses, people, near]

export const street = (pen: Pen, width: number, height: number, { part = 1 }: PictureRecipe): void =>
  layers[part - 1]!(pen, width, height)
