import { INK, ramp, soft } from '../brush/ink'
import { write } from '../brush/letters'
import { type Pen, sheet } from '../canvas'
import type { PictureRecipe } from '../recipes'
import { paintThing } from '../things/paint'
import { HEIGHT, WIDTH } from './ground'
import { scenery } from './scenery'

/** What a strip shows of its place: from this height of the scene on. */
const TOP = 470

/**
 * A strip of painted land in a gold frame, its name at the left: for lists of places and events. A thing may float over it,
 * where neither names nor the lines below them lie.
 */
export function card(pen: Pen, width: number, height: number, recipe: PictureRecipe, seed: number): void {
  const whole = sheet(WIDTH, HEIGHT)
  scenery(whole.pen, WIDTH, HEIGHT, { ...recipe, words: '' }, seed)
  const frame = (inset: number) => {
    pen.beginPath()
    pen.roundRect(inset, inset, width - inset * 2, height - inset * 2, 10 - inset)
  }
  pen.save()
  frame(2)
  pen.clip()
  pen.drawImage(whole.canvas, 0, TOP, WIDTH, (height / width) * WIDTH, 0, 0, width, height)
  pen.fillStyle = ramp(
    pen,
    0,
    0,
    width * 0.62,
    0,
    'rgba(24,16,10,.72)',
    [0.55, 'rgba(24,16,10,.4)'],
    'rgba(24,16,10,0)',
  )
  pen.fillRect(0, 0, width, height)
  pen.fillStyle = ramp(pen, 0, height * 0.6, 0, height, 'rgba(24,16,10,0)', 'rgba(24,16,10,.5)')
  pen.fillRect(0, 0, width, height)
  if (recipe.thing) {
    const [x, y, size] = [width * 0.6, height * 0.42, height * 0.56]
    soft(pen, x, y, size * 0.9, '#fff0c0', 0.7)
    paintThing(pen, recipe.thing, x, y, size, { ...recipe, words: '' })
  }
  pen.restore()
  for (const [inset, line, colour] of [
    [2, 4, INK],
    [2.5, 2.2, ramp(pen, 0, 0, 0, height, '#f7dfa0', '#c9953e', '#7a5220')],
  ] as const) {
    frame(inset)
    pen.strokeStyle = colour
    pen.lineWidth = line
    pen.stroke()
  }
  if (recipe.words)
    write(pen, recipe.words, height * 0.22, height * 0.36, height * 0.3, ['#fff6d6', '#ecc873'], {
      align: 'left',
      font: 'Title',
      outline: 'rgba(30,14,6,.9)',
    })
}
