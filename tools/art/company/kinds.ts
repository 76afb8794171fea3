/*
 * Two lookup tables that tie a kind's name to the function that draws its picture or makes its
 * movie, next to a string of the recipe fields that belong to it.
 */
import type { MovieKind, PictureKind } from '../recipes'
import { partnerFigure, partnerGround, partnerVeil } from './card'
import { partnerPot, softDisc, veil } from './effects'

/** Who keeps the player company. */
export const companyKinds: Record<string, PictureKind> = {
  partnerFigure: { fields: 'look!', draw: partnerFigure },
  partnerGround: { fields: 'quality!', draw: partnerGround },
  partnerVeil: { fields: 'quality!', draw: partnerVeil },
  partnerPot: { fields: '', draw: partnerPot },
  softDisc: { fields: '', draw: softDisc },
}

export const companyMovies: Record<string, MovieKind> = {
  veil: { fields: '', make: veil },
}
