import type { TextElement, TextStyle } from './textElement'

const entities: Record<string, string> = { lt: '<', gt: '>', amp: '&', quot: '"', apos: "'", nbsp: '\u00a0' }

/** A tag, with quoted values that may hold ">". Group 1 closing mark, 2 name, 3 attributes. */
const tagPattern = /<(\/?)([a-z][a-z0-9]*)((?:\s+(?:"[^"]*"|'[^']*'|[^<>"'])*|\s*\/)?)>/gi
const attributePattern = /([a-z]+)\s*=\s*(?:"([^"]*)"|'([^']*)'|([^\s>]+))/gi

/**
 * Markup to runs. Tags font (color, size, fontfamily, stroke, strokecolor), b, i, u, a href, br; names in any case,
 * quotes single, double or none, colours decimal, #rrggbb or 0xrrggbb. Unknown tags go, their content stays; broken
 * markup shows as text.
 */
export class HtmlTextParser {
  parser(markup: string): TextElement[] {
    const text = String(markup ?? '')
    const elements: TextElement[] = []
    const open: { name: string; style: TextStyle }[] = []
    let style: TextStyle = {}
    let end = 0
    for (const match of text.matchAll(tagPattern)) {
      append(elements, text.slice(end, match.index), style)
      end = match.index + match[0].length
      const name = match[2].toLowerCase()
      if (name === 'br') append(elements, '\n', style)
      else if (match[1]) {
        const at = open.findLastIndex((each) => each.name === name)
        // A closing tag ends what was left open inside it; one that closes nothing is ignored.
        if (at >= 0) style = open.splice(at)[0].style
      } else if (!match[3].endsWith('/')) {
        open.push({ name, style })
        style = { ...style, ...readStyle(name, match[3]) }
      }
    }
    append(elements, text.slice(end), style)
    return elements
  }
}

/** For texts of other people that are joined into markup. */
export function escapeMarkup(text: string): string {
  return text.replace(
    /[<>&"']/g,
    (char) => `&${Object.keys(entities).find((name) => entities[name] === char)};`,
  )
}

function append(elements: TextElement[], raw: string, style: TextStyle): void {
  if (!raw) return
  const text = raw.replace(
    /&(#?\w+);/g,
    (whole, name: string) => entities[name.toLowerCase()] ?? charOf(name) ?? whole,
  )
  const last = elements.at(-1)
  if (last?.style === style) last.text += text
  else elements.push({ text, style })
}

function charOf(reference: string): string | undefined {
  const code = Number(reference.replace(/^#x/i, '0x').replace('#', ''))
  return reference.startsWith('#') && code > 0 && code <= 0x10ffff ? String.fromCodePoint(code) : undefined
}

function readStyle(tag: string, attributes: string): TextStyle {
  if (tag === 'b') return { bold: true }
  if (tag === 'i') return { italic: true }
  if (tag === 'u') return { underline: true }
  const style: TextStyle = {}
  for (const [, name, double, single, bare] of attributes.matchAll(attributePattern)) {
    const value = (double ?? single ?? bare).trim()
    if (tag === 'a') {
      if (name.toLowerCase() === 'href') style.href = value
    } else if (tag === 'font') setFontAttribute(style, name.toLowerCase(), value)
  }
  return style
}

function setFontAttribute(style: TextStyle, name: string, value: string): void {
  if (name === 'fontfamily' || name === 'face') {
    style.fontFamily = value
    return
  }
  const number = Number(value.replace(/^#/, '0x'))
  if (!value || !Number.isFinite(number)) return
  if (name === 'color') style.textColor = number
  else if (name === 'size') style.size = number
  else if (name === 'stroke') style.stroke = number
  else if (name === 'strokecolor') style.strokeColor = number
}
