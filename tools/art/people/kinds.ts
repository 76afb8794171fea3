import type { PictureKind } from '../recipes'
import { person, ringFrame } from './portrait'

export const peopleKinds: Record<string, PictureKind> = {
  person: { fields: 'look shape', draw: person },
  ring: { fields: 'quality', draw: ringFrame },
}
