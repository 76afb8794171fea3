import { from, to } from 'opencc-js/preset/cn2t'

interface Dictionary {
  /** Words and signs, each with how others write it. */
  words: Map<string, string>
  /** By how words begin: no longer one does. */
  lengths: Map<string, number>
}

let dictionaries: Dictionary[] | undefined

/**
 * A simplified text in the other script, as people write it today: 為 and 裡, not 爲 and 裏. The library's own converter
 * takes half a second to get ready, and the server would let all its players wait.
 */
export function toTraditional(text: string): string {
  dictionaries ??= [...from.cn!, ...to.tw!].map((lists) => readLists([lists].flat().join('|')))
  return dictionaries.reduce(replaceWords, text)
}

/** Lists read "word word|word word". */
function readLists(lists: string): Dictionary {
  const words = new Map<string, string>()
  const lengths = new Map<string, number>()
  for (let at = 0; at < lists.length; ) {
    const middle = lists.indexOf(' ', at)
    const found = lists.indexOf('|', middle)
    const end = found < 0 ? lists.length : found
    words.set(lists.slice(at, middle), lists.slice(middle + 1, end))
    lengths.set(lists[at]!, Math.max(lengths.get(lists[at]!) ?? 1, middle - at))
    at = end + 1
  }
  return { words, lengths }
}

/** The longest word that begins at each place counts. */
function replaceWords(text: string, { words, lengths }: Dictionary): string {
  const signs = [...text]
  let written = ''
  for (let at = 0; at < signs.length; ) {
    let length = Math.min(lengths.get(signs[at]![0]!) ?? 1, signs.length - at)
    while (length > 1 && !words.has(signs.slice(at, at + length).join(''))) length--
    const word = signs.slice(at, at + length).join('')
    written += words.get(word) ?? word
    at += length
  }
  return written
}
