/*
 * Paints the orders on the wall and the landscapes that go with them. Tablet and strip count as
 * lit unless their state is "off". The road and the places at its end are laid in layers from far
 * to near, hills first and buildings last, and both switch to fixed units of their own before
 * painting details. Whatever varies there follows from fixed seeds or from the recipe's number,
 * not from the moment of drawing.
 */
import { dot, ink, polygon, ramp, soft } from '../brush/ink'
import { mist } from '../brush/mist'
import type { Pen } from '../canvas'
import { house, pagoda, town } from '../land/houses'
import { BLUE, fold, GREEN, OCHRE, SNOW } from '../land/mountains'
import { tree } from '../land/trees'
import { blend, faint, QUALITIES } from '../palette'
import { random } from '../random'
import type { PictureRecipe } from '../recipes'

/** An order hangs on the wall as a tablet, in the colour of what it pays; the chosen one is lit. */
export function tablet(pen: Pen, width: number, height: number, { quality = 2, state }: PictureRecipe): void {
  const isLit = state !== 'off'
  const colour = QUALITIES[quality]!
  const [light, dark] = isLit
    ? [blend(colour, '#ffffff', 0.35), blend(colour, '#20140c', 0.25)]
    : [blend(colour, '#3a2c20', 0.45), blend(colour, '#140d08', 0.66)]
  const cut = 16
  // Goes clockwise around eight corners, since each corner of the tablet is cut off by 16. A
  // larger number gives a smaller outline inside the first: 6 starts at 22, 6 and 13 starts at 29,
  // 13.
  const edge = (by: number) => [
    by + cut,
    by,
    width - by - cut,
    by,
    width - by,
    by + cut,
    width - by,
    height - by - cut,
    width - by - cut,
    height - by,
    by + cut,
    height - by,
    by,
    height - by - cut,
    by,
    by + cut,
  ]
  if (isLit) soft(pen, width / 2, height / 2, width * 0.62, '#ffe59a', 0.7, 1, height / width)
  polygon(pen, edge(6), ramp(pen, 0, 0, 0, height, light, dark), 5)
  polygon(pen, edge(13), 'rgba(0,0,0,0)', 2.5, isLit ? '#fff0c4' : faint('#ecd08a', 0.45))
  // The grain of its wood
  const chance = random(quality * 7 + width)
  for (let line = 0; line < 7; line++) {
    // Seven lines spread evenly, then nudged by chance: at a width of 200 they start from 22, 48,
    // 74 and so on up to 178.
    const x = 22 + ((width - 44) * line) / 6 + chance() * 4
    ink(
      pen,
      [x, 26, x + chance() * 8 - 4, height / 2, x, height - 26],
      2,
      faint(isLit ? '#fff6dc' : '#000000', 0.14),
    )
  }
}

/** The strip that its words stand on. */
export function strip(pen: Pen, width: number, height: number, { state }: PictureRecipe): void {
  const isLit = state !== 'off'
  const fill = pen.createLinearGradient(0, 0, width, 0)
  const [middle, edge] = isLit ? ['#2a1a0e', '#6a4416'] : ['#1d1511', '#33261d']
  // The ends have the colour of their neighbours but no opacity, so the strip fades out without
  // changing its hue.
  for (const [at, colour, part] of [
    [0, edge, 0],
    [0.16, edge, 0.92],
    [0.5, middle, 0.96],
    [0.84, edge, 0.92],
    [1, edge, 0],
  ] as const)
    fill.addColorStop(at, faint(colour, part))
  pen.fillStyle = fill
  pen.fillRect(0, 0, width, height)
  for (const y of [1.5, height - 1.5])
    ink(pen, [10, y, width / 2, y, width - 10, y], 2, faint('#ecc873', isLit ? 0.9 : 0.4))
}

/** The way that carts take in the panel that moves them, a little below their wheels. */
function bend(part: number): [x: number, y: number] {
  const rest = 1 - part
  // The weights of a cubic Bézier curve, which add up to 1. Part 0 gives the start at 85, 236,
  // part 1 the end at 321, 128, and 0.5 gives about 209, 169.
  const [a, b, c, d] = [rest ** 3, 3 * rest ** 2 * part, 3 * rest * part ** 2, part ** 3]
  return [85 * a + 230 * b + 192 * c + 321 * d, 236 * a + 79 * b + 250 * c + 128 * d]
}

/** From the office's gate below to a town in the hills. */
export function road(pen: Pen, width: number, height: number): void {
  pen.fillStyle = ramp(pen, 0, 0, 0, height, '#bcd3c6', [0.4, '#f3e3bf'], [0.56, '#c3cf9c'], '#8fae7c')
  pen.fillRect(0, 0, width, height)
  // Comes after the sky, which is filled in real pixels; from here on the picture measures 406 by
  // 300 whatever its size.
  pen.scale(width / 406, height / 300)
  soft(pen, 306, 52, 60, '#ffb894', 0.7)
  dot(pen, 306, 52, 17, '#d8492b')
  for (const [x, y, w, h, tint, seed] of [
    [60, 150, 150, 110, BLUE, 4],
    [190, 140, 170, 130, GREEN, 9],
    [360, 150, 170, 104, BLUE, 12],
  ] as const)
    fold(pen, x, y, w, h, tint, seed, { moss: 0.5 })
  mist(pen, 0, 104, 406, 70, 0.8, 5, '#fdeedb')
  // Thirteen points need twelve steps, so that both ends of the curve are included; they are
  // flattened into x, y, x, y for the brush.
  const way = Array.from({ length: 13 }, (_, i) => bend(i / 12)).flat()
  // The darker stroke is 5 wider and lies below, which leaves a border on both sides of the light
  // one.
  ink(pen, way, 27, faint('#8a6a3a', 0.5), { from: 1, to: 0.4 })
  ink(pen, way, 22, '#f1dfb4', { from: 1, to: 0.4 })
  for (const [x, y, size, seed] of [
    [30, 190, 0.42, 3],
    [250, 236, 0.5, 8],
    [376, 226, 0.56, 5],
    [156, 256, 0.4, 11],
  ] as const)
    tree(pen, x, y, size, 'pine', seed)
  house(pen, 70, 252, 0.5)
}

/** What waits at its end: one sort of place after the other. */
export function end(pen: Pen, width: number, height: number, { part = 1 }: PictureRecipe): void {
  // Tints repeat after four parts and buildings after three, so a pair returns only after twelve:
  // part 1 is a town before BLUE, part 4 a town before GREEN.
  const tint = [GREEN, BLUE, OCHRE, SNOW][part % 4]!
  const scale = width / 120
  pen.scale(scale, scale)
  // The bottom edge in units of a picture 120 wide: 240 by 200 gives a scale of 2 and a bottom at
  // 100.
  const low = height / scale
  fold(pen, 42, low - 8, 68, 62 + (part % 3) * 8, tint, part * 3, { moss: 0.4 })
  fold(pen, 80, low - 8, 64, 50 + (part % 4) * 7, tint, part * 3 + 1, { moss: 0.4 })
  soft(pen, 60, low - 10, 56, '#fdeedb', 0.8, 1, 0.3)
  if (part % 3 === 0) pagoda(pen, 60, low - 6, 0.3, 5)
  else if (part % 3 === 1) town(pen, 60, low - 6, 0.26)
  else house(pen, 60, low - 6, 0.42)
}
