/*
 * Splits prize text into award rows of whole numbers.
 */
import type { AwardRow } from './tables'

/** Reads "101~5|102~10": five of item 101 and ten of item 102. */
export function parsePrizes(text: string): AwardRow[] {
  // A part without "~" is dropped, so empty text gives no rows.
  return text
    .split('|')
    .map((part) => part.split('~'))
    .filter((fields) => fields.length > 1)
    .map(([propId, num]) => ({ propId: wholeNumber(propId), num: wholeNumber(num) }))
}

function wholeNumber(text: string | undefined): number {
  // Text that is no number gives NaN, which becomes 0.
  return Math.trunc(Number(text)) || 0
}
