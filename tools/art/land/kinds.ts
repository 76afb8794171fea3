import type { PictureKind } from '../recipes'
import { card } from './card'
import { front, leaf } from './foreground'
import { scenery } from './scenery'

export const landKinds: Record<string, PictureKind> = {
  scene: { fields: 'scene! words', draw: scenery },
  card: { fields: 'scene! words', draw: card },
  front: { fields: 'shape', draw: front },
  leaf: { fields: 'icon', draw: leaf },
}
