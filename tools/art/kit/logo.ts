/*
 * Writes a title in one of two layouts and may add a seal in the lower right corner. Printable
 * ASCII stays on one line, while other titles step down from left to right, sign by sign.
 */
import { seal, write } from '../brush/letters'
import type { Pen } from '../canvas'
import { COLOURS } from '../palette'
import type { PictureRecipe } from '../recipes'

/** The game's name in great brush signs; "江湖|侠客" puts what follows the bar on a seal. */
export function logo(pen: Pen, width: number, height: number, recipe: PictureRecipe): void {
  const [title = '', name] = recipe.words!.split('|')
  const signs = [...title]
  const latin = /^[\x20-\x7e]+$/.test(title)
  const light = recipe.shape === 'light'
  const colour = light ? '#f6e7c6' : COLOURS.ink
  const lettering = {
    font: 'Brush' as const,
    outline: light ? 'rgba(24,18,14,.85)' : 'rgba(243,232,207,.5)',
    outlineWidth: light ? 10 : 7,
  }
  if (latin) {
    const size = Math.min(height * 0.6, (width * 1.55) / title.length)
    write(pen, title, width * 0.46, height * 0.48, size, colour, { ...lettering, font: 'Body' })
  } else {
    const size = Math.min(height * 0.76, (width * 0.86) / signs.length)
    // Spreads the signs so that the last one ends near the lower edge; one sign alone would divide
    // by zero. Two signs on 300 by 200 have size 129 and fall 63.26.
    const fall = signs.length > 1 ? (height - size * 1.06) / (signs.length - 1) : 0
    signs.forEach((sign, i) => {
      write(pen, sign, size * (0.54 + i * 0.93), size * 0.52 + i * fall, size, colour, lettering)
    })
  }
  if (name) {
    const size = height * 0.155
    seal(pen, width - size - 6, height - size * (0.3 + [...name].length * 0.88), size, name)
  }
}
