/*
 * Ties the names of trial pictures and movies to the functions that make them, and lists beside
 * each the fields its recipe takes, with `!` after those that must be given.
 */
import type { MovieKind, PictureKind } from '../recipes'
import { champion } from './champion'
import { crypt } from './crypt'
import { dunes } from './dunes'
import { trialGround } from './grounds'
import { islands, islet } from './islands'
import { washedRow } from './records'
import { arenaGround } from './stage'

/** Where players look for masters, and who waits there. */
export const trialKinds: Record<string, PictureKind> = {
  arenaGround: { fields: 'scene! colour! shape', draw: arenaGround },
  dunes: { fields: '', draw: dunes },
  trialGround: { fields: 'shape! scene!', draw: trialGround },
  crypt: { fields: '', draw: crypt },
  washedRow: { fields: 'colour', draw: washedRow },
  islands: { fields: 'scene!', draw: islands },
  islet: { fields: 'scene!', draw: islet },
}

/**
 * Entries here carry `make` where a picture has `draw`, so the two tables cannot be merged.
 */
export const trialMovies: Record<string, MovieKind> = {
  champion: { fields: 'look! seed size', make: champion },
}
