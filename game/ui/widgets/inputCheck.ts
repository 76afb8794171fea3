import { tr } from '../../../framework/data/locale'
import { tooltipTR } from '../../../framework/ui/tooltip'

/** Makes one line of a typed text, without the signs that markup and locale keys are made of. */
export function cleanInputText(text: string, keepSpecial = false): string {
  const line = text.trim().replace(/\r?\n/g, ' ')
  return keepSpecial ? line : line.replace(/[<@]/g, ' ')
}

/** For a request. Half of a character that has two cannot be sent. */
export function encodeText(text: string): string | undefined {
  try {
    return encodeURIComponent(text)
  } catch {
    return undefined
  }
}

/** Refuses a text with such signs, and says so. */
export function checkInputText(text: string): boolean {
  const fine = !/[<@]/.test(text)
  if (!fine) tooltipTR('common@inputError')
  return fine
}

/** What is wrong with a name, in words for the player. */
export function getNameError(name: string | null | undefined, maxLength = 8): string | undefined {
  if (!name) return tr('main@chatTip1')
  if (/[<@%]/.test(name)) return tr('main@rename3')
  return name.length > maxLength ? tr('main@chatTip2', { v: maxLength }) : undefined
}

const pictographs = /[\u{10000}-\u{10FFFF}]/u
const keycap = /[#-9]\uFE0F?\u20E3/
const symbols = new RegExp(
  `[${[
    '\\u2190-\\u21FF\\u2600-\\u27BF\\u23E9-\\u23F3\\u23F8-\\u23FA\\u25AA-\\u25AB\\u25FB-\\u25FE\\u2B05-\\u2B07',
    '\\u00A9\\u00AE\\u203C\\u2049\\u2122\\u2139\\u231A\\u231B\\u2328\\u23CF\\u24C2\\u25B6\\u25C0\\u2934\\u2935',
    '\\u2B1B\\u2B1C\\u2B50\\u2B55\\u3030\\u303D\\u3297\\u3299',
  ].join('')}]`,
)

/** Not every device and server can show and store these. */
export function hasEmoji(text: string): boolean {
  return pictographs.test(text) || keycap.test(text) || symbols.test(text)
}
