import type { PictureKind } from '../recipes'
import { person, ringFrame, ringFront } from './portrait'

export const peopleKinds: Record<string, PictureKind> = {
  person: { fields: 'look shape', draw: person },
  ring: { fields: 'quality', draw: ringFrame },
  ringFront: { fields: 'quality', draw: ringFront },
}
