/*
 * Binds the name of each land picture to the function that draws it and to a string of field
 * names.
 */
import type { PictureKind } from '../recipes'
import { card } from './card'
import { cloudBank, cloudCollar } from './cloudBank'
import { duelling } from './duelling'
import { cardGround, findings } from './findings'
import { front } from './foreground'
import { hallPiece } from './hallPieces'
import { scenery } from './scenery'
import { boulder, moon, panorama, showcase, summit } from './stages'
import { terrace } from './terrace'

/**
 * The compiler takes any string as a key, so a misspelt name passes here and shows only on lookup.
 * `scene` is the one key whose function has another name. `summit` comes from the stages, not from
 * land.ts, where a function of that name finds a tower's place.
 */
export const landKinds: Record<string, PictureKind> = {
  cloudBank: { fields: '', draw: cloudBank },
  cloudCollar: { fields: '', draw: cloudCollar },
  scene: { fields: 'scene! words shape', draw: scenery },
  card: { fields: 'scene! words thing of', draw: card },
  panorama: { fields: 'colour', draw: panorama },
  showcase: { fields: 'quality', draw: showcase },
  moon: { fields: '', draw: moon },
  summit: { fields: '', draw: summit },
  terrace: { fields: 'colour', draw: terrace },
  boulder: { fields: 'part', draw: boulder },
  findings: { fields: '', draw: findings },
  cardGround: { fields: 'quality', draw: cardGround },
  duelling: { fields: '', draw: duelling },
  front: { fields: 'shape', draw: front },
  hallPiece: { fields: 'shape!', draw: hallPiece },
}
