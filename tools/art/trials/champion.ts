import type { Pen } from '../canvas'
import { Figure } from '../figure'
import { person } from '../people/portrait'
import type { MovieRecipe } from '../recipes'

/** The movie is as wide as this part of its height. */
const WIDE = 0.625

/** Somebody from head to foot who waits for challengers: the same as on the still picture. The soles stand on the origin. */
export function champion({ look, seed = 0, size = 320 }: MovieRecipe): Figure {
  const width = size * WIDE
  const paint = (pen: Pen) => {
    pen.translate(-width / 2, -size / 2)
    person(pen, width, size, { kind: 'person', size: [width, size], look }, seed)
  }
  return new Figure(96)
    .picture('whole', width, size, paint)
    .part('whole', 'whole', { pivot: [0.5, 1] }, { scaleY: '0 1 inOut, 48 1.012 inOut, 96 1' })
}
