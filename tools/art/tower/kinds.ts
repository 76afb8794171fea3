import type { MovieKind, PictureKind } from '../recipes'
import { rising } from './rising'
import { wall } from './wall'

/** The tower from within, and the way from one storey to the next. */
export const towerKinds: Record<string, PictureKind> = {
  towerWall: { fields: 'part! scene!', draw: wall },
}

export const towerMovies: Record<string, MovieKind> = {
  towerRising: { fields: '', make: rising },
}
