/*
 * Holds two separate pictures. `findings` paints a night sky with a great light, petals, an old
 * man and three banks of clouds, measured on a part of 750 by 1334 that is centred on taller
 * screens. `cardGround` paints a framed card at whatever size it is given, with its tones derived
 * from one colour. Both work from back to front, so later steps hide the feet and edges of earlier
 * ones.
 */
import { dot, INK, ink, patch, ramp, soft } from '../brush/ink'
import { mist } from '../brush/mist'
import type { Pen } from '../canvas'
import { rays } from '../marks/light'
import { blend, faint, QUALITIES } from '../palette'
import { creases, drape } from '../people/cloth'
import { LINE, readLook } from '../people/look'
import { portrait } from '../people/portrait'
import { random } from '../random'
import type { PictureRecipe } from '../recipes'
import { cloud } from './clouds'
import { BLUE, behind, fold } from './mountains'

const WIDTH = 750
/** Of the part that every screen shows. */
const HEIGHT = 1334
/** The great find lies here. */
const LIGHT = { x: 375, y: 416 }

function sky(pen: Pen, above: number): void {
  pen.fillStyle = ramp(
    pen,
    0,
    -above,
    0,
    HEIGHT,
    '#0e1830',
    [0.36, '#1f3558'],
    [0.62, '#4a6a86'],
    [0.8, '#c7a98a'],
    [0.91, '#5a4a48'],
    [1, '#1c1514'],
  )
  // The pen has been moved down by `above`, so the fill starts that far over zero and needs twice
  // as much extra height to reach the bottom. Beyond HEIGHT the last colour of the ramp simply
  // goes on.
  pen.fillRect(0, -above, WIDTH, HEIGHT + 2 * above)
  mist(pen, -100, 0, 950, 420, 0.35, 5, '#6f8fb4')
  mist(pen, -100, 260, 950, 420, 0.35, 9, '#8fa9c0')
  const { x, y } = LIGHT
  pen.save()
  pen.translate(x, y)
  pen.globalAlpha = 0.36
  rays(720, '#ffdf9a', 26)(pen)
  pen.restore()
  soft(pen, x, y, 460, '#ffc46a', 0.75)
  for (const [x, width, height, seed] of [
    [60, 300, 260, 3],
    [700, 330, 330, 8],
    [300, 260, 150, 5],
    [520, 260, 200, 12],
  ] as const)
    fold(pen, x, 1010, width, height, behind(BLUE, '#a9a098', 0.35), seed, { moss: 0.4 })
  mist(pen, -60, 850, 870, 240, 1, 6, '#e3c7a4')
}

function petals(pen: Pen, above: number): void {
  const chance = random(5)
  for (let i = 0; i < 80; i++) {
    // Heights run from the top of the screen, -above, down to 1150, so a taller screen spreads the
    // same 80 petals thinner.
    const [x, y, size] = [chance() * WIDTH, chance() * (1150 + above) - above, 3 + chance() * 6]
    const colour = ['#ffd98a', '#fff3c8', '#f0a85a'][i % 3]!
    ink(pen, [x, y, x + size, y - size * 0.5, x + size * 2.2, y + size * 0.4], size, faint(colour, 0.8), {
      from: 0.3,
    })
  }
}

/** The keeper of the books, pleased with what was found: he strokes his beard. */
function elder(pen: Pen): void {
  soft(pen, 520, 930, 260, '#ffe2b0', 0.9)
  pen.save()
  pen.translate(496, 922)
  pen.scale(0.88, 0.88)
  const look = readLook('man old sky knot long white smirk fair plain bare unmarked', 12)
  // Must be set before `portrait` reads the look.
  look.big = false
  portrait(pen, look)
  const [skin, shade] = look.skin
  // Moves the arm as a whole, sleeve, folds, trim and hand. It is painted over the finished
  // portrait, and the hand comes last, over the cuff.
  pen.translate(0, -20)
  const sleeve = '30 132, 74 136, 140 176, 214 250, 250 350, 90 350, 44 290, 22 214'
  drape(pen, sleeve, look.robe, 3.6)
  creases(pen, '5: 60 160, 120 220, 160 320\n4: 50 200, 90 260, 110 330', look.robe)
  ink(pen, '30 130, 20 172, 24 220, 46 292', 12, look.trim, { from: 0.9, to: 0.7 })
  const hand = '-40 150, -12 140, 22 148, 30 172, 24 200, -4 204, -34 196, -46 174'
  patch(pen, hand, ramp(pen, -40, 140, 20, 204, skin, shade), 2.6, LINE)
  for (const y of [162, 175, 188]) ink(pen, [-42, y, -22, y + 5, -2, y + 1], 2.2, LINE)
  ink(pen, '-14 142, -2 156, 14 158', 2.2, LINE)
  pen.restore()
}

/**
 * From far to near: lower on the screen, larger and darker. `findings` paints them in this order,
 * so sorting them otherwise would put a far bank before a near one.
 */
const banks = [
  { y: 1176, fill: '#f6e6cc', shade: '#cfae96', line: '#94786c', height: 74, seed: 4 },
  { y: 1246, fill: '#c9b8ae', shade: '#8d7f88', line: '#655a68', height: 82, seed: 7 },
  { y: 1330, fill: '#7c8298', shade: '#4a5270', line: '#343c58', height: 92, seed: 9 },
]

/** Night over the clouds, with room for what was found. */
export function findings(pen: Pen, width: number, height: number): void {
  pen.scale(width / WIDTH, width / WIDTH)
  // Half of what a screen has beyond 1334: at 750 by 1668 it is 167. On shorter screens it stays
  // 0, so the picture keeps its top and loses some of its foot.
  const above = Math.max(0, ((height * WIDTH) / width - HEIGHT) / 2)
  pen.translate(0, above)
  sky(pen, above)
  petals(pen, above)
  elder(pen)
  for (const { y, fill, shade, line, height, seed } of banks) {
    const chance = random(seed)
    for (let x = -30; x < 820; x += 210 + chance() * 90)
      cloud(
        pen,
        x,
        y + chance() * 20,
        300 + chance() * 110,
        height * (0.8 + chance() * 0.4),
        seed + Math.round(x),
        {
          fill,
          shade,
          line,
          heads: 1.3,
          count: 5,
        },
      )
    mist(pen, -60, y - 26, 870, 110, 1, seed, blend(fill, shade, 0.6))
  }
  // Starts as the same colour without opacity, so no edge shows at 1180, and is solid from HEIGHT
  // on. The tall fill also covers the extra strip at the bottom of tall screens.
  pen.fillStyle = ramp(pen, 0, 1180, 0, HEIGHT, faint('#1c2340', 0), '#1c2340')
  pen.fillRect(0, 1180, WIDTH, HEIGHT)
}

/** The ground of a card: deep in the colour of its quality, the best ones in gold; without one plain paper. */
export function cardGround(pen: Pen, width: number, height: number, { quality }: PictureRecipe): void {
  // No quality and a quality of 0 both give the paper card. Another number needs its entry in
  // QUALITIES, since the blends below build on that colour.
  const colour = quality ? QUALITIES[quality]! : '#b99d6c'
  const isGreat = (quality ?? 0) > 7
  const frame = (inset: number) => {
    pen.beginPath()
    // The corner shrinks with the inset, 12 at the edge and 10.2 at 3, so the outlines stay nearly
    // parallel.
    pen.roundRect(inset, inset, width - inset * 2, height - inset * 2, 12 - inset * 0.6)
  }
  const deep = (part: number) => blend(colour, '#140c10', part)
  frame(0)
  pen.fillStyle = INK
  pen.fill()
  pen.save()
  frame(3)
  pen.clip()
  const tones = quality
    ? [blend(colour, '#ffffff', 0.12), deep(0.34), deep(0.72)]
    : ['#fbf2dc', '#e6d5ae', '#b99d6c']
  pen.fillStyle = ramp(pen, 0, 0, width * 0.4, height, ...tones)
  pen.fillRect(0, 0, width, height)
  const [x, y] = [width / 2, height * 0.38]
  soft(pen, x, y, width * 0.49, blend(colour, '#fff2cc', 0.7), quality ? 0.95 : 0.6)
  dot(pen, x, y, width * 0.32, faint(blend(colour, '#fff6dc', 0.82), 0.55))
  const hills = quality
    ? { top: deep(0.5), mid: deep(0.3), foot: deep(0.6), line: '#140c10' }
    : { top: '#b49a74', mid: '#cdb68c', foot: '#c4ab80', line: '#6a543a' }
  // The hills stand at 0.85 of the height, below the top of the plate at 0.8, which later hides
  // their feet.
  for (const [at, wide, high, seed] of [
    [0.16, 0.8, 0.3, 3],
    [0.86, 0.8, 0.24, 6],
  ] as const)
    fold(pen, width * at, height * 0.85, width * wide, height * high, hills, seed, {
      gold: false,
      moss: 0.3,
      lines: 0.6,
    })
  // The clip must end before the rim is drawn, or it would cut off the outer part of the strokes.
  pen.restore()
  const rim = ramp(pen, 0, 0, 0, height, blend(colour, '#ffffff', 0.65), colour, deep(0.25))
  // The wide ink line reaches inwards to 5, the coloured one on it from 0.8 to 4.2, so ink stays
  // visible on both sides.
  for (const [inset, line, style] of [
    [2, 6, INK],
    [2.5, 3.4, rim],
  ] as const) {
    frame(inset)
    pen.strokeStyle = style
    pen.lineWidth = line
    pen.stroke()
  }
  // The plate keeps 7 from the edge and so clears the rim. On a card 200 high it starts at 160 and
  // is 33 high.
  const plate = height * 0.8
  pen.fillStyle = ramp(
    pen,
    0,
    plate,
    0,
    height,
    isGreat ? '#fff0c0' : '#f8eed8',
    isGreat ? '#e9bb5c' : '#dcc79a',
  )
  pen.beginPath()
  pen.roundRect(7, plate, width - 14, height - plate - 7, [3, 3, 8, 8])
  pen.fill()
  pen.strokeStyle = INK
  pen.lineWidth = 2
  pen.stroke()
}
