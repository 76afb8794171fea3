/*
 * Looks a thing up by name, settles its materials and paints it, centred on x, y. The groups are
 * merged into one table, where a key repeated in a later group would replace the earlier one. The
 * name must be a key of that table.
 */
import type { Pen } from '../canvas'
import type { PictureRecipe } from '../recipes'
import { armour } from './armour'
import { beasts } from './beasts'
import { goods } from './goods'
import { MATERIALS, type MaterialName, type Thing } from './materials'
import { remedies } from './remedies'
import { sights } from './sights'
import { treasures } from './treasures'
import { weapons } from './weapons'
import { writing } from './writing'

export const THINGS: Record<string, Thing> = {
  ...armour,
  ...weapons,
  ...writing,
  ...remedies,
  ...treasures,
  ...goods,
  ...sights,
  ...beasts,
}

/** Paints a thing into a square; `of` names its materials, the main one first. */
export function paintThing(
  pen: Pen,
  name: string,
  x: number,
  y: number,
  size: number,
  { of = '', words = '', quality = 4 }: Pick<PictureRecipe, 'of' | 'words' | 'quality'> = {},
): void {
  const thing = THINGS[name]
  // Extra spaces leave empty pieces, which are dropped so that the defaults still apply. "jade"
  // alone sets the main material and keeps the thing's own trim.
  const [main = thing.of[0], trim = thing.of[1]] = of.split(' ').filter(Boolean) as MaterialName[]
  pen.save()
  pen.translate(x, y)
  // A size of 104 paints at full scale, leaving a small margin around the square of 100.
  pen.scale(size / 104, size / 104)
  pen.lineJoin = 'round'
  thing.paint(pen, { main: MATERIALS[main], trim: MATERIALS[trim], words, quality })
  pen.restore()
}
