import type { MovieKind, PictureKind } from '../recipes'
import { climb } from './climb'
import { hangingBoard } from './hangingBoard'

/** What the game gives its players, and where. */
export const welfareKinds: Record<string, PictureKind> = {
  climb: { fields: '', draw: climb },
}

export const welfareMovies: Record<string, MovieKind> = {
  hangingBoard: { fields: '', make: hangingBoard },
}
