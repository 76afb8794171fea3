/*
 * Ties the name of each kind of movie to the function that draws it and to a space-separated list
 * of the recipe fields it takes. makeMovie picks the entry by the recipe's kind, has it build a
 * Figure, and then asks that figure for files under the given name with the recipe's plays.
 */
import * as effects from './effects'
import type { Figure, MovieFiles } from './figure'
import type { MovieRecipe } from './recipes'
import * as titles from './titles'
import { walker } from './walker'

export const MOVIE_KINDS: Record<string, { fields: string; make(recipe: MovieRecipe): Figure }> = {
  appear: { fields: 'colour size', make: effects.appear },
  burst: { fields: 'colour size', make: effects.burst },
  glow: { fields: 'colour size', make: effects.glow },
  spin: { fields: 'colour size', make: effects.spin },
  rise: { fields: 'colour size words', make: effects.rise },
  stroke: { fields: 'colour size icon words', make: titles.brushStroke },
  slash: { fields: 'colour size', make: effects.slash },
  walk: { fields: 'colour size', make: walker },
  loading: { fields: 'colour size', make: titles.loading },
  petals: { fields: 'colour', make: titles.petals },
  mist: { fields: 'colour', make: titles.drifting },
  aura: { fields: 'colour size', make: effects.aura },
}

/** The three files of a skeletal movie. */
export function makeMovie(name: string, recipe: MovieRecipe): Promise<MovieFiles> {
  // The kind must be a key of the table above. With an unknown kind the lookup gives undefined and
  // this throws at once, before there is a promise to reject.
  return MOVIE_KINDS[recipe.kind]!.make(recipe).files(name, recipe.plays)
}
