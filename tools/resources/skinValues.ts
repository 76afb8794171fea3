/*
 * Turns the text of one attribute into the value that its property takes, as the kind from the
 * schema decides. A text that does not fit throws nothing: it comes back with a `fault` in words,
 * and with 0 where a number or colour was due. Names of things elsewhere are marked by `refers`,
 * and whether they exist is not tested here.
 */
import type { PropertyKind } from './skinSchema'

/** What a value names elsewhere in the sources. */
export type ValueKind = 'text' | 'picture' | 'font' | 'skin'

interface ReadValue {
  value: unknown
  fault?: string
  refers?: ValueKind
}

const chinese = /\p{Script=Han}/u

/** An attribute's text as its property takes it. */
export function readValue(text: string, kind: PropertyKind): ReadValue {
  if (typeof kind !== 'string')
    return { value: text, fault: kind.includes(text) ? undefined : `it must be one of ${kind.join(', ')}` }
  switch (kind) {
    case 'number':
    case 'size': {
      const value = Number(kind === 'size' ? text.replace(/%$/, '') : text)
      // `Number` makes 0 of an empty text, so the trimmed text is tested first. A size of "50%"
      // gives 50.
      return text.trim() && Number.isFinite(value) ? { value } : { value: 0, fault: 'it must be a number' }
    }
    case 'flag':
      return {
        value: text === 'true',
        fault: /^(true|false)$/.test(text) ? undefined : 'it must be true or false',
      }
    case 'colour':
      return /^(0x|#)[\da-f]{6}$/i.test(text)
        ? { value: Number.parseInt(text.slice(-6), 16) }
        : { value: 0, fault: 'it must be a colour like 0x573c3b' }
    case 'grid':
      return { value: text, fault: /^\d+(,\d+){3}$/.test(text) ? undefined : 'it must be x,y,width,height' }
    case 'list':
      return { value: text.split(',').map((each) => each.trim()) }
    case 'text':
      if (text.includes('@')) return { value: text, refers: 'text' }
      return {
        value: text,
        fault: chinese.test(text)
          ? 'texts are locale keys like ui@close; put it into locate/zh_cn/'
          : undefined,
      }
    case 'picture':
    case 'font':
    case 'skin':
      // An empty text names nothing, so it makes no reference.
      return { value: text, refers: text ? kind : undefined }
    case 'layout':
    case 'viewport':
      return { value: text, fault: `write the ${kind} as an element inside` }
    default:
      return { value: text }
  }
}
