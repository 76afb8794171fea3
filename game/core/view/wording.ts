/*
 * Turns numbers, grades, player names and server names into display text, with the words taken
 * from the locale through `tr`. Grades go through toChineseNumber first; the other helpers work on
 * their own.
 */
import { tr } from '../../../framework/data/locale'
import { getUserField } from '../player/userField'

/** How numbers, grades and people are written. */

export function getGradeName(grade: number): string {
  return tr('main@jie', { v: toChineseNumber(grade) })
}

export function getQualityGradeName(quality: number): string {
  return tr('main@jie', { v: tr('main@qltyName')[quality] })
}

/** Whole numbers from 0 to 999 in words. */
export function toChineseNumber(value: number | string): string {
  const words = tr('main@cnum')
  const [ten, hundred] = [words[10], words[11]]
  const digits = [...String(value)].map(Number)
  if (digits.length === 1) return words[digits[0]]
  const [units, tens, hundreds = 0] = digits.toReversed()
  const last = units ? words[units] : ''
  // Below a hundred a single ten is written without its one: 15 gives ten + words[5], and 20 gives
  // words[2] + ten. After a hundred the one is kept, so 110 ends in words[1] + ten.
  if (!hundreds) return (tens > 1 ? words[tens] : '') + ten + last
  const start = words[hundreds] + hundred
  // Empty tens before a unit need the zero word: 105 gives words[1] + hundred + words[0] +
  // words[5], while 100 ends at the hundred.
  if (!tens) return units ? start + words[0] + last : start
  return start + words[tens] + ten + last
}

export function capitalize(text: string): string {
  return text.charAt(0).toLocaleUpperCase() + text.slice(1)
}

/**
 * One decimal is kept even for round values: 1 of 3 gives 33.3%, 1 of 2 gives 50.0%. The whole
 * must not be zero.
 */
export function percentText(part: number, whole: number): string {
  return `${((100 * part) / whole).toFixed(1)}%`
}

/**
 * An empty name counts as missing too, and the user's own `uNa` field takes its place.
 */
export function getPlayerName(name?: string): string {
  return name || getUserField('uNa')
}

export function getServerName({ sId, name }: { sId?: number | string; name: string }): string {
  return sId ? `${tr('main@serverShow1', { v: sId })}-${name}` : name
}
