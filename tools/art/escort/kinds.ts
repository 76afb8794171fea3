/*
 * Lists the pictures and the movie of the escort office by the kind a recipe asks for, each with
 * its recipe fields and the function that does the work.
 */
import type { MovieKind, PictureKind } from '../recipes'
import { cart } from './cart'
import { departing } from './departing'
import { end, road, strip, tablet } from './papers'

/** The escort office: its carts, its orders, and the ways they go. */
export const escortKinds: Record<string, PictureKind> = {
  cart: { fields: 'part! shape state', draw: cart },
  orderTablet: { fields: 'quality! state', draw: tablet },
  orderStrip: { fields: 'state', draw: strip },
  escortRoad: { fields: '', draw: road },
  escortEnd: { fields: 'part!', draw: end },
}

export const escortMovies: Record<string, MovieKind> = {
  cartDeparting: { fields: 'words!', make: departing },
}
