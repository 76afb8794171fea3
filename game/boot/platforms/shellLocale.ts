import type { NativePlatform } from './nativePlatform'

/** The language that the app shell told, as one of the game's; nothing when it was not asked or did not answer. */
export function shellLocale({ nativeData }: NativePlatform): string | undefined {
  const language = nativeData.getLanguage?.toLowerCase()
  return language && (/^zh-(cn|hans)$/.test(language) ? 'zh_cn' : 'zh_hant')
}
