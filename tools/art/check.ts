import { hasIcon, iconsLike } from './canvas'
import { PICTURE_KINDS } from './kinds'
import { TONES } from './palette'
import type { PictureRecipe } from './recipes'

/** What is wrong with a recipe, each with what would be right. */
export function checkRecipe(what: 'picture', recipe: PictureRecipe): string[] {
  void what
  const kind = PICTURE_KINDS[recipe.kind]
  if (!kind) return [`unknown kind "${recipe.kind}"; there are ${Object.keys(PICTURE_KINDS).join(', ')}`]
  const faults: string[] = []
  if (recipe.icon && !hasIcon(recipe.icon))
    faults.push(`no icon "${recipe.icon}"; perhaps ${iconsLike(recipe.icon).join(', ')}`)
  if (recipe.colour && !recipe.colour.startsWith('#') && !(recipe.colour in TONES))
    faults.push(`no colour "${recipe.colour}"`)
  return faults
}
