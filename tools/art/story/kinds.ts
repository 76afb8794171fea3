import type { PictureKind } from '../recipes'
import { brook } from './brook'
import { boughs, faces, hand, leap, rush, shade } from './pages'
import { street } from './streets'
import { fallen, summit } from './summit'
import { army, valley } from './valley'

/** The tale that new players see. */
export const storyKinds: Record<string, PictureKind> = {
  storyBrook: { fields: '', draw: brook },
  storySummit: { fields: '', draw: summit },
  storyFallen: { fields: '', draw: fallen },
  storyValley: { fields: '', draw: valley },
  storyArmy: { fields: '', draw: army },
  storyLeaves: { fields: 'part!', draw: boughs },
  storyLeap: { fields: '', draw: leap },
  storyFaces: { fields: 'part!', draw: faces },
  storyLines: { fields: 'colour', draw: rush },
  storyShadow: { fields: 'look!', draw: shade },
  storyHand: { fields: '', draw: hand },
  storyStreet: { fields: 'part!', draw: street },
}
