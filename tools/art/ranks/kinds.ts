import type { PictureKind } from '../recipes'
import { placeRow } from './placeRow'

/** Places of rankings. */
export const rankKinds: Record<string, PictureKind> = {
  placeRow: { fields: 'part!', draw: placeRow },
}
