import { ramp, soft } from '../brush/ink'
import { write } from '../brush/letters'
import type { Pen } from '../canvas'
import { sheet } from '../canvas'
import { blend, COLOURS, faint, toneOf } from '../palette'
import type { PictureKind, PictureRecipe } from '../recipes'
import { paintThing } from '../things/paint'

/** How many lie in each row of a heap, from the back to the front. */
const heaps = [[1], [1, 2], [2, 3], [1, 3, 4], [3, 4, 5], [1, 4, 5, 6]]

/** The same thing many times over: `part` 1 is a single one, 6 a whole heap. */
function heap(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  const rows = heaps[(recipe.part ?? 1) - 1]!
  const widest = rows.at(-1)!
  const size = Math.min(width / (1 + (widest - 1) * 0.56), height / (0.62 + (rows.length - 1) * 0.26), 104)
  const [middle, foot] = [width / 2, height / 2 + size * (0.13 * (rows.length - 1))]
  soft(pen, middle, height / 2, width * 0.48, '#ffd97a', 0.55)
  for (const [row, count] of rows.entries())
    for (let at = 0; at < count; at++) {
      const x = middle + (at - (count - 1) / 2) * size * 0.56
      const y = foot - (rows.length - 1 - row) * size * 0.26 + Math.abs(at - (count - 1) / 2) * size * 0.02
      paintThing(pen, recipe.thing!, x, y, size, recipe)
    }
}

/** A card that patrons carry: lacquer with a gold rim, its sign on a disc of light. */
function pass(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  const { light, dark, line } = toneOf(recipe.colour, 'red')
  pen.save()
  pen.shadowColor = 'rgba(16,8,4,.55)'
  pen.shadowBlur = 12
  pen.shadowOffsetY = 5
  pen.fillStyle = ramp(
    pen,
    0,
    0,
    0,
    height,
    blend(light, '#ffffff', 0.1),
    light,
    dark,
    blend(dark, '#000000', 0.35),
  )
  pen.beginPath()
  pen.roundRect(8, 6, width - 16, height - 18, 22)
  pen.fill()
  pen.restore()
  for (const [inset, thick, colour] of [
    [11, 4, COLOURS.gold],
    [20, 1.6, faint(line, 0.8)],
  ] as const) {
    pen.strokeStyle = colour
    pen.lineWidth = thick
    pen.beginPath()
    pen.roundRect(inset, inset - 2, width - inset * 2, height - 14 - inset * 2 + 4, 20 - inset * 0.4)
    pen.stroke()
  }
  const [x, y, radius] = [width / 2, height * 0.3, width * 0.3]
  soft(pen, x, y, radius * 1.5, '#ffe9b0', 0.9)
  paintThing(pen, recipe.thing!, x, y, radius * 1.9, { of: recipe.of, quality: recipe.quality })
  write(pen, recipe.words!, x, height * 0.09, width * 0.13, ['#fff6dc', '#f0c668'], {
    font: 'Title',
    outline: faint('#2a1008', 0.9),
  })
}

/** A thing as it looks when nobody has it yet. */
function shadow(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  const own = sheet(width, height)
  paintThing(own.pen, recipe.thing!, width / 2, height / 2, Math.min(width, height), recipe)
  own.pen.globalCompositeOperation = 'source-in'
  own.pen.fillStyle = toneOf(recipe.colour, 'ink').dark
  own.pen.fillRect(0, 0, width, height)
  pen.drawImage(own.canvas, 0, 0)
}

/** What the shops for money show. */
export const wareKinds: Record<string, PictureKind> = {
  heap: { fields: 'thing! of part', draw: heap },
  pass: { fields: 'thing! words! of colour quality', draw: pass },
  shadow: { fields: 'thing! of colour', draw: shadow },
}
