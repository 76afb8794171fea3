/** Never begin a line with these, nor end one with those, as Chinese typesetting has it. */
const closing = new Set('、，。．·：；！？）】》〉」』”’〕｝］…—～％‰℃°々ー!?,.:;)]}%>')
const opening = new Set('（【《〈「『“‘〔｛［￥＄([{$¥#<')

const lowSurrogate = /[\udc00-\udfff]/
const joined = /[\u0300-\u036f]|\u200d|[\ufe00-\ufe0f]|\u20e3/

/** Scripts written without blanks between words break between any two characters. */
function isWide(char: string): boolean {
  return char >= '\u2e80' || char === '\u2026' || char === '\u2014' || char === '\u201c' || char === '\u201d'
}

/** A character's code units stay together, and so do marks and joined signs with what they belong to. */
export function isWhole(text: string, index: number): boolean {
  const next = text[index]
  return !(lowSurrogate.test(next) || joined.test(next) || text[index - 1] === '\u200d')
}

/** May a line end before the character at the index? */
export function mayBreak(text: string, index: number): boolean {
  const previous = text[index - 1]
  const next = text[index]
  if (!isWhole(text, index)) return false
  if (next === ' ') return previous !== ' ' && text[index + 1] === ' '
  if (previous === ' ') return true
  if (closing.has(next) || opening.has(previous)) return false
  return isWide(previous) || isWide(next) || (previous === '-' && next > '9')
}
