/*
 * Ties the names of the scroll's picture and movie kinds to the functions that make them, along
 * with the recipe fields that each kind heeds. It holds no state; only the cloud needs a small
 * adapter.
 */
import { cloud } from '../land/clouds'
import type { MovieKind, PictureKind } from '../recipes'
import { pin, regionLabel } from './labels'
import { cranes, fisher, smoke, treasureShip } from './life'
import { sectMap } from './sectMap'
import { air, land, range } from './tiles'

/** The scroll of the world, in pieces. */
export const scrollKinds: Record<string, PictureKind> = {
  worldLand: { fields: 'part!', draw: land },
  worldRange: { fields: 'part! shape', draw: range },
  worldAir: { fields: '', draw: air },
  regionLabel: { fields: 'state', draw: regionLabel },
  pin: { fields: '', draw: pin },
  sectMap: { fields: '', draw: sectMap },
  cloud: {
    fields: '',
    // Place and size follow the picture: one of 100 × 50 passes 50, 37, 76 and 28 to cloud.
    draw: (pen, width, height, _recipe, seed) =>
      cloud(pen, width / 2, height * 0.74, width * 0.76, height * 0.56, seed, {
        fill: '#fffaf0',
        shade: '#cfd6cc',
        line: '#8f9f9c',
        count: 6,
        heads: 1.4,
      }),
  },
}

/** What lives on it. */
export const scrollMovies: Record<string, MovieKind> = {
  cranes: { fields: '', make: cranes },
  fisher: { fields: '', make: fisher },
  smoke: { fields: '', make: smoke },
  treasureShip: { fields: '', make: treasureShip },
}
