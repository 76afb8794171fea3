import type { PictureKind } from '../recipes'
import { person } from './person'

export const peopleKinds: Record<string, PictureKind> = {
  person: { fields: 'look shape', draw: person },
}
