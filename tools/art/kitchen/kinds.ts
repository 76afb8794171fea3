/*
 * Ties the names of the kitchen's pictures and movies to the functions that make them, together
 * with the recipe fields each one takes. Pictures paint on a pen they are given, while movies
 * build and return a figure.
 */
import type { MovieKind, PictureKind } from '../recipes'
import { dish } from './dishes'
import { banquetHall, hallFloor } from './hall'
import { lakeside } from './lakeside'
import { hearthFire, served, simmering, smallPot } from './movies'
import { kitchenRoom } from './room'
import { chosenPlace, coldHearth, smallStove } from './stove'
import { banquetTable, freeSeat } from './table'

/** Where companions cook for the player, and what comes of it. */
export const kitchenKinds: Record<string, PictureKind> = {
  dish: { fields: 'shape!', draw: dish },
  kitchenRoom: { fields: '', draw: kitchenRoom },
  coldHearth: { fields: '', draw: coldHearth },
  chosenPlace: { fields: '', draw: chosenPlace },
  smallStove: { fields: 'state', draw: smallStove },
  banquetHall: { fields: '', draw: banquetHall },
  hallFloor: { fields: '', draw: hallFloor },
  lakeside: { fields: '', draw: lakeside },
  banquetTable: { fields: '', draw: banquetTable },
  freeSeat: { fields: '', draw: freeSeat },
}

/**
 * `size` may be left out of a recipe here: each of the four makers has its own default, from 44
 * for the small pot to 150 for the wok.
 */
export const kitchenMovies: Record<string, MovieKind> = {
  simmering: { fields: 'size', make: simmering },
  hearthFire: { fields: 'size', make: hearthFire },
  served: { fields: 'size', make: served },
  smallPot: { fields: 'size', make: smallPot },
}
