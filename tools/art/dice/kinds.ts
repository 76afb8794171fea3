import type { MovieKind, PictureKind } from '../recipes'
import { board, reelBox, thrown } from './board'
import { lifting, opening, picked, shaking, turning } from './cup'

/** The dice of fate: their table, their cup, and the chest with the great prizes. */
export const diceKinds: Record<string, PictureKind> = {
  diceBoard: { fields: '', draw: board },
  diceThrown: { fields: 'part!', draw: thrown },
  reelBox: { fields: '', draw: reelBox },
}

export const diceMovies: Record<string, MovieKind> = {
  diceShaking: { fields: 'power', make: shaking },
  diceLifting: { fields: '', make: lifting },
  dicePicked: { fields: 'power', make: picked },
  wheel: { fields: 'size', make: turning },
  reelOpening: { fields: '', make: opening },
}
