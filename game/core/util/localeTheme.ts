import { getLocaleType } from '../../../framework/data/locale'
import { res } from '../../../framework/data/resConfig'

/** English words need skins of their own, with more room: theme_2_map_json in the place of theme_map_json. */
export function loadLocaleTheme(theme: string): Promise<void> {
  const isEnglish = (getLocaleType() as string) === 'en_us'
  return res.loadTheme(isEnglish ? theme.replace(/^[^_]+/, '$&_2') : theme)
}
