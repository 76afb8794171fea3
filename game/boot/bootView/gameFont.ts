import { type ResourceEntry, resources } from '../../../engine/resource/resourceManager'
import { mapFont, offerFont, setDefaultFamily } from '../../../engine/text/fonts'
import { getLocaleType } from '../../../framework/data/locale'
import { Label } from '../../../framework/ui/widgets/labels'
import { runAfterGameInited } from '../../core/flow/afterGameInited'
import { firstFamily } from './firstFont'

const family = 'MyFont'
/** Has the signs that the other script lacks. */
const traditionalFamily = 'MyFontHant'
/** What the game itself never says, and players do. */
const usualFamily = 'MyFontUsual'
/** Of all three. */
const WEIGHT = '600'

let registered = false

/** Makes the file the font of all texts. Those that already show take it when it has arrived. */
export function registerGameFont({ root, url }: Pick<ResourceEntry, 'root' | 'url'>): void {
  if (registered) return
  registered = true
  Label.label_fontFamily = family
  const traditional = getLocaleType() === 'zh_hant' ? resources.getEntry('SIMKAI_hant_ttf') : undefined
  const families = [family, traditional && traditionalFamily, usualFamily, firstFamily]
  setDefaultFamily(families.filter(Boolean).join())
  // Until the game's own font is there, every sign would ask for this one.
  runAfterGameInited(offerUsualSigns)
  Promise.all([
    mapFont(family, root + url, WEIGHT),
    traditional && mapFont(traditionalFamily, traditional.root + traditional.url, WEIGHT),
  ]).catch((error) => {
    registered = false
    console.warn('The game font is missing', error)
  })
}

function offerUsualSigns(): void {
  const { root, url } = resources.getEntry('SIMKAI_usual_ttf')!
  offerFont(usualFamily, root + url, WEIGHT).catch(console.warn)
}
