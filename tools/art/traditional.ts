import { createRequire } from 'node:module'
import { GlobalFonts } from '@napi-rs/canvas'
import { FONT_FILES, type Pen, sheet } from './canvas'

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

/** The brush has these only in another form, as old as the usual one. */
const olderForms = '內内 啟啓 巔巓 幫幇 沉沈 絕絶 鏢鑣 閱閲 餚肴'
/** Things have words on them that no recipe names. */
const engraved = '剑劍 签籤 诀訣'
const forms = new Map(`${olderForms} ${engraved}`.split(' ').map(([sign, form]) => [sign, form]))

const inForms = (words: string) => [...words].map((sign) => forms.get(sign) ?? sign).join('')

const pens: Pen = Object.getPrototypeOf(sheet(1, 1).pen)
const { fillText, strokeText } = pens

/** Signs that the font for these lacks are written in the one for simplified signs. */
const traditionally = (write: Pen['fillText']): Pen['fillText'] =>
  function (this: Pen, words, ...place) {
    const { font } = this
    this.font = font.replace(/Brush|Title/, '$&Traditional, $&')
    write.call(this, font.includes('Brush') ? inForms(words) : words, ...place)
    this.font = font
  }

/** Whether pens write so from now on. */
export function writeTraditional(isOn: boolean): void {
  if (isOn && !GlobalFonts.has('BrushTraditional'))
    for (const name of ['Brush', 'Title'] as const)
      GlobalFonts.registerFromPath(TRADITIONAL_FILES[name], `${name}Traditional`)
  const own = { fillText: traditionally(fillText), strokeText: traditionally(strokeText) }
  Object.assign(pens, isOn ? own : { fillText, strokeText })
}
