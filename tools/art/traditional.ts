import { createRequire } from 'node:module'
import { FONT_FILES } from './canvas'

const { resolve } = createRequire(import.meta.url)

/**
 * The brush and title fonts know only the simplified signs. Words in the traditional ones are written wholly in these, or
 * one word would show two hands.
 */
export const TRADITIONAL_FILES: typeof FONT_FILES = {
  ...FONT_FILES,
  Brush: resolve('@expo-google-fonts/yuji-syuku/400Regular/YujiSyuku_400Regular.ttf'),
  Title: resolve('@expo-google-fonts/noto-serif-sc/500Medium/NotoSerifSC_500Medium.ttf'),
}

/** From now on this thread writes with them. */
export function writeTraditional(): void {
  Object.assign(FONT_FILES, TRADITIONAL_FILES)
}

/** Kinds of pictures whose words are written with the brush alone. */
const BRUSHED = new Set([
  'emblemVerse',
  'greatWords',
  'hangingScroll',
  'seal',
  'shout',
  'stamp',
  'thing',
  'verse',
])

/** The brush has these in a form as old as the usual one. */
const FORMS: Record<string, string> = {
  內: '内',
  啟: '啓',
  巔: '巓',
  幫: '幇',
  沉: '沈',
  絕: '絶',
  鏢: '鑣',
  閱: '閲',
  餚: '肴',
}

export const inBrushForms = (kind: string, words: string): string =>
  BRUSHED.has(kind) ? [...words].map((sign) => FORMS[sign] ?? sign).join('') : words
