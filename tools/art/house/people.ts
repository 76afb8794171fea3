import { soft } from '../brush/ink'
import type { Pen } from '../canvas'
import { Figure } from '../figure'
import { person } from '../people/portrait'
import type { MovieRecipe } from '../recipes'

/** Somebody `size` high who has all day: leans a little this way and that. The soles stand on the origin. */
export function atHome({ look, size = 120, seed = 1 }: MovieRecipe): Figure {
  const wide = size * 0.62
  const paint = (pen: Pen) => {
    pen.translate(-wide / 2, -size / 2)
    person(pen, wide, size, { kind: 'person', size: [wide, size], look }, seed)
  }
  return new Figure(120)
    .picture(
      'shade',
      size * 0.6,
      size * 0.12,
      (pen) => soft(pen, 0, 0, 1, '#1a120c', 0.6, size * 0.26, size * 0.05),
      2,
    )
    .picture('whole', wide, size, paint)
    .part('shade', 'shade', { y: -size * 0.03 })
    .part(
      'whole',
      'whole',
      { pivot: [0.5, 1] },
      {
        scaleY: '0 1 inOut, 40 1.008 inOut, 80 1 inOut, 120 1',
        rotation: '0 0 inOut, 40 1.2 inOut, 90 -0.8 inOut, 120 0',
      },
    )
}
