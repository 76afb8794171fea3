import { DisplayContainer } from '../../../engine/display/displayContainer'
import { BitmapLabel } from '../../../engine/text/bitmapLabel'
import { Image } from '../../../engine/ui/image'

/** Pictures that were freed while a view lay in its pool come back when they are set again. */
export function refreshImageSources(container: DisplayContainer): void {
  for (const child of container.children) {
    if (child instanceof Image) reassign(child, 'source')
    else if (child instanceof BitmapLabel) reassign(child, 'font')
    else if (child instanceof DisplayContainer) refreshImageSources(child)
  }
}

function reassign<Name extends string>(object: { [Key in Name]: unknown }, name: Name): void {
  const value = object[name]
  if (value) object[name] = value
}
