import { write } from '../brush/letters'
import type { MovieKind, PictureKind } from '../recipes'
import { climb } from './climb'
import { hangingBoard } from './hangingBoard'

/** What the game gives its players, and where. */
export const welfareKinds: Record<string, PictureKind> = {
  climb: { fields: '', draw: climb },
  /** One of several that stand in a line of text: no wider than it is written. */
  digit: {
    fields: 'words! colour!',
    draw: (pen, width, height, { words, colour }) =>
      write(pen, words!, width / 2, height / 2, height * 0.64, colour!),
  },
}

export const welfareMovies: Record<string, MovieKind> = {
  hangingBoard: { fields: '', make: hangingBoard },
}
