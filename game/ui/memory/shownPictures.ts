import { DisplayContainer } from '../../../engine/display/displayContainer'
import { DisplayObject } from '../../../engine/display/displayObject'
import { BitmapLabel } from '../../../engine/text/bitmapLabel'
import { Bitmap, Image } from '../../../engine/ui/image'
import { AddItems } from '../../../engine/ui/skin'
import { SkinComponent } from '../../../engine/ui/skinComponent'
import { MovieClip } from '../../../framework/movie/movieClip'
import { nameOfBitmap } from './loadedPictures'

/** Visits everything on the stage, hidden views and the parts of states not shown included. */
export function visitShown(top: DisplayObject, visit: (object: DisplayObject) => void): void {
  const seen = new Set<DisplayObject>()
  const walk = (object: DisplayObject) => {
    if (seen.has(object)) return
    seen.add(object)
    visit(object)
    const { mask } = object
    if (mask instanceof DisplayObject) walk(mask)
    if (!(object instanceof DisplayContainer)) return
    const skin = object instanceof SkinComponent ? object.skin : null
    for (const { overrides } of skin?.states ?? [])
      for (const override of overrides) {
        const part = override instanceof AddItems && skin![override.target]
        if (part instanceof DisplayObject) walk(part)
      }
    object.children.forEach(walk)
  }
  walk(top)
}

/**
 * The names of all pictures that the stage shows. Frames of sheets count only where they are shown by name; of what is
 * shown by its texture, the whole picture's name is found.
 */
export function namesShown(top: DisplayObject): Set<string> {
  const names = new Set<string>()
  visitShown(top, (object) => {
    const picture = pictureOf(object)
    if (picture) names.add(picture)
    if (object instanceof Image && typeof object.source === 'string') names.add(object.source)
  })
  return names
}

function pictureOf(object: DisplayObject): string | undefined {
  if (object instanceof Bitmap) return nameOfBitmap(object.texture)
  if (object instanceof BitmapLabel) return nameOfBitmap(object.bitmapFont?.texture)
  if (object instanceof MovieClip) return object._dataPath.replace('_json', '_png')
  return undefined
}
