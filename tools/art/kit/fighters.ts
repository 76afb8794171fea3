/*
 * Paints what is shown around a fight, from rims and small signs to great brush words. Colours
 * come from the quality or from the recipe's own colour, where a # means a hex value to take as it
 * is. Rims are stacked from the largest shape to the smallest, each covering the middle of the one
 * before. Where the number of signs sets their size, the words are spread into code points first,
 * so a sign made of two code units counts once.
 */
import { icon } from '../brush/icons'
import { dot, INK, ink, polygon, ramp, soft } from '../brush/ink'
import { write } from '../brush/letters'
import { stroke } from '../brush/strokes'
import type { Pen } from '../canvas'
import { blend, COLOURS, faint, QUALITIES, toneOf } from '../palette'
import type { PictureRecipe } from '../recipes'

/** What stands at fighters: bars, marks, names of blows. */

const ownColour = (recipe: PictureRecipe, otherwise: 'red' | 'gold' | 'ink') =>
  recipe.colour?.startsWith('#') ? recipe.colour : toneOf(recipe.colour, otherwise).light

/** The rim of a life bar, in the colour of its owner's rank; the bar itself lies 24 from the left. */
export function barRim(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  const colour = QUALITIES[recipe.quality ?? 1]
  const middle = height / 2
  const left = 21
  // Traces the bar, 21 high around the middle line, grown or shrunk on all sides. Filled at 1.5, 0
  // and -2.4 in turn it leaves an ink edge, a metal rim and a dark hollow 16.2 high that begins at
  // 23.4.
  const shape = (grow: number) => {
    pen.beginPath()
    pen.roundRect(left - grow, middle - 10.5 - grow, width - left - 5 + grow * 2, 21 + grow * 2, 10 + grow)
  }
  shape(1.5)
  pen.fillStyle = INK
  pen.fill()
  shape(0)
  pen.fillStyle = ramp(
    pen,
    0,
    0,
    0,
    height,
    blend(colour, '#ffffff', 0.5),
    colour,
    blend(colour, '#000000', 0.4),
  )
  pen.fill()
  shape(-2.4)
  pen.fillStyle = 'rgba(22,15,11,.94)'
  pen.fill()
  const quality = recipe.quality ?? 1
  // Only qualities above 5 get the lozenge; its half-diagonal is 8 at quality 6 and grows by 0.5
  // with each step.
  if (quality <= 5) return
  // The plate of the level covers the other end.
  const size = 5 + quality * 0.5
  const x = width - 6
  const metal = [blend(colour, '#ffffff', 0.75), colour, blend(colour, '#000000', 0.4)]
  polygon(
    pen,
    [x, middle - size, x + size, middle, x, middle + size, x - size, middle],
    ramp(pen, x + size, 0, x - size, height, ...metal),
    1.4,
  )
}

/** A round plate for a level, in the colour of a quality. */
export function levelPlate(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  const colour = QUALITIES[recipe.quality ?? 1]
  const radius = Math.min(width, height) / 2 - 3
  const [x, y] = [width / 2, height / 2]
  // Three dots on one centre: 1.4 of ink and 3 of metal stay visible round the dark ground.
  dot(pen, x, y, radius + 1.4, INK)
  dot(
    pen,
    x,
    y,
    radius,
    ramp(pen, 0, 0, 0, height, blend(colour, '#ffffff', 0.5), colour, blend(colour, '#000000', 0.35)),
  )
  dot(pen, x, y, radius - 3, ramp(pen, 0, 0, 0, height, '#3a2c24', '#1a120e'))
}

/** A pennant on a fighter's shoulder. */
export function pennant(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  const colour = ownColour(recipe, 'gold')
  // The middle of the lower edge is pulled up to 0.8 of the height, which cuts the two tails.
  polygon(
    pen,
    [3, 2, width - 3, 2, width - 3, height - 3, width / 2, height * 0.8, 3, height - 3],
    ramp(pen, 0, 0, 0, height, blend(colour, '#ffffff', 0.3), blend(colour, '#3a1206', 0.35)),
    2,
  )
  ink(pen, [6, 7, width - 6, 7], 1.6, 'rgba(255,240,200,.7)', { from: 1, to: 1 })
  if (recipe.words)
    write(pen, recipe.words, width / 2, height * 0.44, width * 0.68, '#fff6dc', {
      outline: faint('#3a0f06', 0.7),
    })
}

/** A small square sign: what works on a fighter, and whether it lifts or lowers. */
export function chip(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  const colour = ownColour(recipe, 'red')
  pen.beginPath()
  pen.roundRect(2, 2, width - 4, height - 4, width * 0.2)
  pen.fillStyle = ramp(pen, 0, 0, 0, height, colour, blend(colour, '#140c08', 0.5))
  pen.fill()
  pen.strokeStyle = '#f6e6bc'
  pen.lineWidth = Math.max(1.2, width / 24)
  pen.stroke()
  const size = width * 0.66
  if (recipe.icon) icon(pen, recipe.icon, (width - size) / 2, (height - size) / 2, size, '#fff8e6')
  if (recipe.words) write(pen, recipe.words, width / 2, height / 2, width * 0.62, '#fff8e6')
  if (!recipe.state) return
  // A state other than "up" counts as lowering. The factor mirrors the arrow about its own middle:
  // in a chip of 50 by 50 the tip lies at 25 for up and at 49 for down.
  const up = recipe.state === 'up' ? 1 : -1
  const [x, y, r] = [width * 0.76, height * 0.74, width * 0.24]
  polygon(
    pen,
    [
      x,
      y - r * up,
      x + r,
      y,
      x + r * 0.4,
      y,
      x + r * 0.4,
      y + r * up,
      x - r * 0.4,
      y + r * up,
      x - r * 0.4,
      y,
      x - r,
      y,
    ],
    up > 0 ? '#8fe05a' : '#ff7a5c',
    1.6,
  )
}

/** The name of a blow, written in one breath on a pull of ink; upright when the picture is. */
export function shout(pen: Pen, width: number, height: number, recipe: PictureRecipe, seed: number): void {
  const colour = ownColour(recipe, 'gold')
  const signs = [...recipe.words!]
  const upright = height > width
  const [long, wide] = upright ? [height, width] : [width, height]
  pen.save()
  // After the move to the right edge and a quarter turn, the pen's x runs down the picture and its
  // y to the left, so one call paints both directions. The restore has to come before the signs,
  // which stay upright.
  if (upright) {
    pen.translate(width, 0)
    pen.rotate(Math.PI / 2)
  }
  stroke(pen, 0, wide * 0.08, long, wide * 0.84, '#16121a', seed, { dry: 0.24, opacity: 0.9 })
  pen.restore()
  // The signs share 0.82 of the length after a start of 0.08. Four signs in 400 by 100 get a pitch
  // of 82 and a size of 76, less than the 90.2 the pitch would allow, with centres at 73, 155, 237
  // and 319.
  const pitch = (long * 0.82) / signs.length
  const size = Math.min(wide * 0.76, pitch * 1.1)
  signs.forEach((sign, i) => {
    const along = long * 0.08 + pitch * (i + 0.5)
    // Neighbours shift to opposite sides of the line, by 3 when the stroke is 100 wide.
    const sway = (i % 2 ? 1 : -1) * wide * 0.03
    write(
      pen,
      sign,
      upright ? width / 2 + sway : along,
      upright ? along : height / 2 + sway,
      size,
      ['#ffffff', blend(colour, '#ffffff', 0.5), colour],
      {
        font: 'Brush',
        outline: faint(blend(colour, '#0c0a14', 0.85), 0.95),
        outlineWidth: size * 0.12,
        glow: faint(colour, 0.8),
      },
    )
  })
}

/** Great brush signs on nothing: the end of a fight, a number that counts down. */
export function greatWords(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  const colour = ownColour(recipe, 'gold')
  // The height sets the size until the row would pass 0.92 of the width: in 600 by 200 three signs
  // get 172, four only 138.
  const size = Math.min(height * 0.86, (width * 0.92) / [...recipe.words!].length)
  soft(pen, width / 2, height / 2, 1, colour, 0.5, width / 2, height / 2)
  write(
    pen,
    recipe.words!,
    width / 2,
    height / 2,
    size,
    ['#fffbe0', blend(colour, '#ffffff', 0.3), blend(colour, '#5a1a06', 0.35)],
    {
      font: 'Brush',
      outline: faint(blend(colour, '#160804', 0.8), 0.95),
      outlineWidth: size * 0.09,
    },
  )
}

/** Words on a dark slip, for captions below buttons. */
export function caption(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  pen.beginPath()
  pen.roundRect(1.5, 1.5, width - 3, height - 3, height / 2)
  pen.fillStyle = 'rgba(24,18,15,.86)'
  pen.fill()
  pen.strokeStyle = ownColour(recipe, 'gold') || COLOURS.gold
  pen.lineWidth = 1.6
  pen.stroke()
  const size = Math.min(height * 0.64, (width * 0.82) / [...recipe.words!].length)
  write(pen, recipe.words!, width / 2, height / 2, size, ['#fff6d6', '#ecc873'])
}

/**
 * Only these three names work as a result's colour: another finds no entry, and taking that apart
 * throws.
 */
const resultTones: Record<string, [ground: string, light: string, line: string]> = {
  red: ['#7a1c10', '#b8391f', '#ecd08a'],
  night: ['#1d2436', '#3a4a6a', '#9fb3c4'],
  ink: ['#1b1512', '#43301f', '#ecd08a'],
}

/** The field behind the word of a fight's end, or behind what somebody has become. */
export function result(pen: Pen, width: number, height: number, recipe: PictureRecipe, seed: number): void {
  const [ground, light, gold] = resultTones[recipe.colour ?? 'red']!
  stroke(pen, width * 0.02, height * 0.2, width * 0.96, height * 0.6, ground, seed, { dry: 0.2 })
  const inner = { dry: 0.3, opacity: 0.6 }
  stroke(pen, width * 0.06, height * 0.28, width * 0.84, height * 0.4, light, seed + 4, inner)
  for (const [y, turn] of [
    [0.2, 1],
    [0.8, -1],
  ]) {
    // The middle point lies 6 lower on the upper line and 6 higher on the lower one, so both bend
    // inwards.
    const line = [width * 0.08, height * y, width * 0.5, height * y + turn * 6, width * 0.92, height * y]
    ink(pen, line, 5, gold)
  }
}
