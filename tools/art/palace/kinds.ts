import type { MovieKind } from '../recipes'
import { carriage } from './carriage'
import { padlock } from './padlock'

/** What leads into the palace, and what keeps people out. */
export const palaceMovies: Record<string, MovieKind> = {
  carriage: { fields: '', make: carriage },
  padlock: { fields: 'size', make: padlock },
}
