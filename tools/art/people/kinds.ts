/*
 * Ties the names of picture and movie kinds to the functions that carry them out, each with the
 * fields that go with it. Still pictures have a `draw`, and the pieces of moving figures have a
 * `make`, so the two stay in separate tables.
 */
import type { MovieKind, PictureKind } from '../recipes'
import { practising } from './arts'
import { windCape } from './cast/cape'
import { body, costume, standingPerson, wornPart } from './figures'
import { faceChoice, facePart } from './parts'
import { person } from './portrait'
import { ringFrame, ringFront, ringMark, ringSide } from './ring'

/**
 * The key is the name that counts, and the function's may differ: `ring` is drawn by ringFrame.
 */
export const peopleKinds: Record<string, PictureKind> = {
  person: { fields: 'look shape', draw: person },
  body: { fields: 'look! shape!', draw: body },
  facePart: { fields: 'look! shape! part', draw: facePart },
  faceChoice: { fields: 'look! shape! part', draw: faceChoice },
  windCape: { fields: 'colour', draw: windCape },
  practising: { fields: 'part!', draw: practising },
  ring: { fields: 'quality', draw: ringFrame },
  ringFront: { fields: 'quality', draw: ringFront },
  ringSide: { fields: 'colour!', draw: ringSide },
  ringMark: { fields: 'colour', draw: ringMark },
}

/** What players' figures are put together from. */
export const peopleMovies: Record<string, MovieKind> = {
  wornPart: { fields: 'look mark', make: wornPart },
  costume: { fields: 'look mark', make: costume },
  standingPerson: { fields: 'look! seed', make: standingPerson },
}
