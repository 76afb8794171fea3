import type { MovieKind, PictureKind } from '../recipes'
import { champion } from './champion'
import { trialGround } from './grounds'
import { washedRow } from './records'

/** Where players look for masters, and who waits there. */
export const trialKinds: Record<string, PictureKind> = {
  trialGround: { fields: 'shape! scene!', draw: trialGround },
  washedRow: { fields: 'colour', draw: washedRow },
}

export const trialMovies: Record<string, MovieKind> = {
  champion: { fields: 'look! seed size', make: champion },
}
