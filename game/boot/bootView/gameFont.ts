import type { ResourceEntry } from '../../../engine/resource/resourceManager'
import { mapFont, setDefaultFamily } from '../../../engine/text/fonts'
import { Label } from '../../../framework/ui/widgets/labels'

const family = 'MyFont'

let registered = false

/** Makes the file the font of all texts. Those that already show take it when it has arrived. */
export function registerGameFont({ root, url }: Pick<ResourceEntry, 'root' | 'url'>): void {
  if (registered) return
  registered = true
  Label.label_fontFamily = family
  setDefaultFamily(family)
  mapFont(family, root + url).catch((error) => {
    registered = false
    console.warn('The game font is missing', error)
  })
}
