/*
 * Ties the names garden and atHome to the functions that make them and the fields their recipes
 * take.
 */
import type { MovieKind, PictureKind } from '../recipes'
import { garden } from './garden'
import { atHome } from './people'

/** The player's own house. */
export const houseKinds: Record<string, PictureKind> = {
  garden: { fields: 'shape! part!', draw: garden },
}

export const houseMovies: Record<string, MovieKind> = {
  atHome: { fields: 'look! size seed', make: atHome },
}
