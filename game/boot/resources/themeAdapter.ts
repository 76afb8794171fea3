import { resources } from '../../../engine/resource/resourceManager'
import type { ThemeAdapter } from '../../../framework/data/resConfig'
import { JSONParseClass } from '../../../framework/ui/skins/jsonParseClass'

/** Skins come as data files, by resource name or address; once taken in, the file is not needed any more. */
export const GameThemeAdapter: ThemeAdapter = {
  getTheme(source, onSuccess, onError, receiver) {
    const load = resources.knows(source) ? resources.load(source) : resources.loadUrl(source, 'json')
    const takeIn = (skins: any) => {
      if (!skins) throw new Error(`the skins in ${source} cannot be read`)
      JSONParseClass.setData(skins)
      resources.destroy(source)
      onSuccess.call(receiver, skins)
    }
    load.then(takeIn).catch((error) => onError.call(receiver, error))
  },
}
