/*
 * Paints the parts that somebody slides or ticks, and the bars that fill up. Sizes come from the
 * picture, with a margin kept where a line or a shadow needs one. The round handle borrows its
 * body from plate, while the other shapes are traced here, filled and then stroked where they have
 * a rim.
 */
import { ramp } from '../brush/ink'
import type { Pen } from '../canvas'
import { blend, COLOURS, toneOf } from '../palette'
import type { PictureRecipe } from '../recipes'
import { plate } from './buttons'

/** The groove of a bar. */
export function track(pen: Pen, width: number, height: number): void {
  const round = height / 2
  pen.beginPath()
  // The inset of 1 keeps the whole line, 2 wide, inside the picture. The radius is 1 more than
  // fits, and roundRect scales it down to half circles.
  pen.roundRect(1, 1, width - 2, height - 2, round)
  const fill = pen.createLinearGradient(0, 0, 0, height)
  fill.addColorStop(0, 'rgba(20,13,8,.95)')
  fill.addColorStop(1, 'rgba(66,48,32,.9)')
  pen.fillStyle = fill
  pen.fill()
  pen.strokeStyle = COLOURS.gold
  pen.lineWidth = 2
  pen.stroke()
}

/** What fills a bar: a tone, or any colour. */
export function fillBar(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  // A # marks a colour to use as it is; a name goes through toneOf and gives that tone's light
  // shade.
  const colour = recipe.colour?.startsWith('#') ? recipe.colour : toneOf(recipe.colour, 'gold').light
  pen.beginPath()
  pen.roundRect(0, 0, width, height, height / 2)
  pen.fillStyle = ramp(
    pen,
    0,
    0,
    0,
    height,
    blend(colour, '#ffffff', 0.45),
    [0.36, colour],
    [1, blend(colour, '#140a04', 0.5)],
  )
  pen.fill()
  pen.save()
  pen.clip()
  pen.fillStyle = 'rgba(255,255,255,.3)'
  // The clip keeps this strip of gloss inside the round ends.
  pen.fillRect(0, height * 0.14, width, height * 0.2)
  pen.restore()
}

/** `shape` "round" is a radio button; `state` "down" is the chosen one. */
export function check(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  const chosen = recipe.state === 'down'
  const size = Math.min(width, height) - 8
  const x = (width - size) / 2
  const y = (height - size) / 2
  const round = recipe.shape === 'round'
  pen.beginPath()
  pen.roundRect(x, y, size, size, round ? size / 2 : 7)
  pen.fillStyle = '#f3e8cf'
  pen.fill()
  pen.fillStyle = 'rgba(104,72,32,.18)'
  pen.fill()
  pen.strokeStyle = '#6d4c26'
  pen.lineWidth = 2.4
  pen.stroke()
  if (!chosen) return
  if (round) {
    pen.beginPath()
    pen.arc(width / 2, height / 2, size * 0.27, 0, 7)
    pen.fillStyle = COLOURS.seal
    pen.fill()
    return
  }
  pen.strokeStyle = COLOURS.seal
  pen.lineCap = 'round'
  pen.lineJoin = 'round'
  pen.lineWidth = size * 0.17
  pen.beginPath()
  pen.moveTo(x + size * 0.22, y + size * 0.5)
  pen.lineTo(x + size * 0.44, y + size * 0.74)
  // The tick leaves the box on the right, into the 4 left free there: at 32 by 32 the box is 24
  // wide and the tick, with its round end, reaches about 2.5 beyond it.
  pen.quadraticCurveTo(x + size * 0.66, y + size * 0.34, x + size * 1.02, y + size * 0.02)
  pen.stroke()
}

/** What a finger drags: a jade ring, or (`shape` "bar") the thumb of a scroll bar. */
export function knob(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  if (recipe.shape === 'bar') {
    pen.beginPath()
    pen.roundRect(1, 1, width - 2, height - 2, Math.min(width, height) / 2 - 1)
    pen.fillStyle = 'rgba(92,62,28,.62)'
    pen.fill()
    return
  }
  const radius = Math.min(width, height) / 2 - 5
  // Centred 1 above the middle, since plate's shadow falls downwards.
  plate(pen, width / 2, height / 2 - 1, radius, toneOf(recipe.colour, 'jade'))
  pen.beginPath()
  pen.arc(width / 2, height / 2 - 1, radius * 0.34, 0, 7)
  pen.fillStyle = COLOURS.goldLight
  pen.fill()
}
