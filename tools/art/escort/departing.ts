/*
 * Builds a movie of 44 frames that plays once: the cart comes in from the left, slows down in the
 * middle and leaves on the right, while puffs of dust and the given words appear and fade.
 */
import { soft } from '../brush/ink'
import { write } from '../brush/letters'
import { Figure } from '../figure'
import type { MovieRecipe } from '../recipes'
import { loaded } from './cart'

/** A cart rolls past with its dust, under the words that it is off. */
export function departing({ words }: MovieRecipe): Figure {
  const figure = new Figure(44, 1)
    .picture('cart', 300, 230, (pen) => {
      // Lowers the ground to 104 below the middle, so that the flagpole, 196 high, still fits into
      // the picture.
      pen.translate(0, 104)
      loaded(pen, 1)
    })
    .picture('dust', 150, 90, (pen) => soft(pen, 0, 0, 70, '#e8d3a4', 0.9, 1, 0.5))
    .picture('words', 420, 150, (pen) =>
      write(pen, words!, 0, 0, 120, ['#fff6d8', '#ecc052', '#b0701c'], {
        font: 'Brush',
        outline: '#3a1a0c',
        outlineWidth: 12,
      }),
    )
  // Each puff starts 7 frames later and 130 further right than the last; the fourth starts at 25
  // and is gone at 47 - 4 = 43, just before the end.
  for (let puff = 0; puff < 4; puff++)
    figure.part(
      `dust${puff}`,
      'dust',
      { y: 92, alpha: 0 },
      {
        x: `${4 + puff * 7} ${-260 + puff * 130}, ${20 + puff * 7} ${-300 + puff * 130}`,
        alpha: `${4 + puff * 7} 0, ${8 + puff * 7} 0.9, ${22 + puff * 7} 0`,
        scale: `${4 + puff * 7} 0.5, ${22 + puff * 7} 1.6`,
      },
    )
  return figure
    .part(
      'cart',
      'cart',
      {},
      {
        x: '0 -560 out, 16 -20, 28 20 in, 43 620',
        y: '0 0, 4 -8, 8 0, 12 -8, 16 0, 20 -6, 24 0, 28 -6, 32 0, 36 -8, 40 0',
      },
    )
    .part(
      'words',
      'words',
      { y: -190, alpha: 0 },
      { alpha: '8 0, 13 1, 34 1, 42 0', scale: '8 2 out, 14 1, 42 1.05' },
    )
}
