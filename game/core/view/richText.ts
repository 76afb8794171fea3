import { HtmlTextParser } from '../../../engine/text/htmlTextParser'
import type { TextElement } from '../../../engine/text/textElement'
import { functions } from '../../../framework/runtime/functions'
import { DEEP_GREEN } from './colours'

export { escapeMarkup } from '../../../engine/text/htmlTextParser'

interface FlowLabel {
  text: string
  textFlow: TextElement[] | null
  readonly textWidth: number
}

/** The one parser of markup; it has two names in the game. */
export const getHtmlParser = functions.once(() => new HtmlTextParser())
export { getHtmlParser as getRichTextParser }

export function setHtmlText(label: Pick<FlowLabel, 'textFlow'>, markup: string): void {
  label.textFlow = getHtmlParser().parser(markup)
}

/** Reads a label's own text as markup. */
export function parseLabelHtml(label: Pick<FlowLabel, 'text' | 'textFlow'>): void {
  const { text } = label
  label.text = ''
  setHtmlText(label, text)
}

/** What other people wrote: it is neither markup nor the key of a text. */
export function setForeignText(
  label: Pick<FlowLabel, 'text' | 'textFlow'>,
  text: string | null | undefined,
): void {
  const { textFlow: shown } = label
  if (text && shown?.length === 1 && shown[0].text === text && !shown[0].style) return
  // Labels take their fonts with a plain text.
  label.text = ''
  if (text) label.textFlow = [{ text }]
}

export interface TruncateOptions {
  /** Shown in place of the text. */
  ITextArray?: TextElement[]
  greenDot?: boolean
}

/** Cuts a text that is too wide and ends it with three dots. */
export function setTruncatedHtml(
  label: FlowLabel,
  text: string,
  maxWidth = 500,
  { ITextArray: prepared, greenDot = false }: TruncateOptions = {},
): void {
  const elements = prepared ?? getHtmlParser().parser(text.replaceAll('<', ' '))
  if (!elements.length) return
  const fits = (shown: TextElement[]) => {
    label.textFlow = shown
    return label.textWidth <= maxWidth
  }
  if (fits(elements)) return
  const last = elements.findIndex((_, i) => !fits(elements.slice(0, i + 1)))
  const before = elements.slice(0, last)
  const { text: whole, style } = elements[last]
  const letters = [...whole]
  const start = (count: number) => letters.slice(0, count).join('')
  const tooMany = letters.findIndex((_, i) => !fits([...before, { text: start(i + 1), style }]))
  const textColor = greenDot ? DEEP_GREEN : style?.textColor
  const dots = { text: '...', style: textColor === undefined ? undefined : { textColor } }
  label.textFlow = [...before, { text: start(tooMany), style }, dots]
}
