import { soft } from '../brush/ink'
import type { Pen } from '../canvas'
import { row } from '../kit/frames'
import { faint, toneOf } from '../palette'
import type { PictureRecipe } from '../recipes'

/** Paper on which ink of some colour has run from the left edge: there stands whom or what the line is about. */
export function washedRow(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  row(pen, width, height, { ...recipe, colour: undefined })
  const { light, dark } = toneOf(recipe.colour, 'red')
  pen.save()
  pen.beginPath()
  pen.roundRect(9, 7, width - 18, height - 18, 5)
  pen.clip()
  const run = pen.createLinearGradient(0, 0, width * 0.42, 0)
  run.addColorStop(0, faint(dark, 0.85))
  run.addColorStop(0.45, faint(light, 0.6))
  run.addColorStop(1, faint(light, 0))
  pen.fillStyle = run
  pen.fillRect(0, 0, width * 0.42, height)
  soft(pen, width * 0.13, height * 0.4, 1, '#fff3d8', 0.35, width * 0.12, height * 0.4)
  pen.restore()
}
