/*
 * Turns a template's id and its values into coloured runs of text. formatSystemMessage looks up
 * the row, makes words of each value, by different rules for plain and structured ones, fills them
 * into the template and hands the result to the rich text parser. Since that parser reads markup,
 * what people have written is escaped before, while colours are added as markup. A placeholder
 * without a value stays standing.
 */
import type { TextElement } from '../../../engine/text/textElement'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { getItemRow } from '../../core/items/itemTables'
import { PropModel } from '../../core/items/propModel'
import { getQualityColor, qualityHtml } from '../../core/view/format'
import { escapeMarkup, getRichTextParser } from '../../core/view/richText'
import type { AwardRow } from '../../shared/tables'
import type { SystemInfoRow } from './systemInfo'

export { getRichTextParser }

/** A message that the server sends as a template's id and what to fill in. */
export interface SystemMessage {
  mtype?: number
  m_type?: number
  params?: unknown
  msg?: unknown
  params2?: unknown
  msg2?: unknown
}

interface Structured {
  propId?: number
  num?: number
  awd?: AwardRow[]
  conf?: string
  cId?: number | string
  field?: string
}

type Values = Record<string, unknown>

const goodsKeys = new Set(['reward', 'reward1', 'reward2', 'reward_boss', 'lose'])
/** What is won on top, each with a text of its own. */
const extras = ['buffAwards', 'seatAwards', 'armSkinAwards', 'btAwd'] as const

export function getSystemInfoConfig(message: SystemMessage | number | undefined): SystemInfoRow | null {
  const id = typeof message === 'object' ? (message.mtype ?? message.m_type) : message
  return id === undefined ? null : getConfig('system_info_json', id)
}

/** The message in words: by default the text, else another field of the template. */
export function formatSystemMessage(message: SystemMessage, field: 'desc' | 'title' = 'desc'): TextElement[] {
  const row = getSystemInfoConfig(message)
  const { parser } = getRichTextParser()
  if (!row) return parser(`未知类型的消息${message.mtype ?? message.m_type ?? ''}`)
  const plain = valuesOf(message.params ?? message.msg)
  const structured = valuesOf(message.params2 ?? message.msg2)
  const texts = new Map<string, string>()
  for (const [key, value] of Object.entries(structured)) texts.set(key, formatSystemParam(key, value))
  // Comes second, so a plain value replaces a structured one of the same key.
  for (const [key, value] of Object.entries(plain)) texts.set(key, formatPlain(key, value))
  return parser(fill(tr(row[field] ?? ''), texts, Number(plain.quality) || 0))
}

const valuesOf = (value: unknown): Values =>
  typeof value === 'object' && value !== null ? (value as Values) : {}

/** Each value once, in its first place, so that a name which holds a placeholder stays a name. */
function fill(template: string, texts: Map<string, string>, quality: number): string {
  const colour = quality ? String(getQualityColor(quality)) : undefined
  // One pass over the template: text that was filled in is not searched again. As the replacer is
  // a function, a $ in a name has no special meaning either.
  return template.replace(/\{([^{}]+)\}/g, (whole, key: string) => {
    // The colour is not used up like the other values and may stand several times; with quality 0
    // the key is looked up among the texts.
    if (key === 'color' && colour) return colour
    const text = texts.get(key)
    texts.delete(key)
    // An empty text still replaces its placeholder; a missing or used one leaves it.
    return text ?? whole
  })
}

function formatPlain(key: string, value: unknown): string {
  if (goodsKeys.has(key)) return formatGoods(String(value))
  if (key === 'sv') return tr(Math.trunc(Number(value)) === 0 ? 'main@personal' : 'main@server')
  if (typeof value === 'number') return String(value)
  return typeof value === 'string' ? wordsOf(value) : '[object]'
}

/** Texts of the game may hold markup; what people have written is shown as it stands. */
function wordsOf(value: string): string {
  // An @ after the first character marks a possible key, as in main@personal. If tr gives the same
  // string back, it is treated as a person's words and escaped.
  const text = value.indexOf('@') > 0 ? tr(value) : value
  return text === value ? escapeMarkup(value) : text
}

/** "name,count,quality;…", the best first. */
function formatGoods(list: string): string {
  const goods = list.split(';').filter(Boolean)
  return goods
    .map((entry) => entry.split(','))
    .sort(([, , a], [, , b]) => (Number(b) || 0) - (Number(a) || 0))
    .map(([name = '', count = '', quality]) => {
      const text = `${wordsOf(name)}x${escapeMarkup(count)}`
      // Without a third part there is no colour: "a,2" stays plain, while "a,2,x" is coloured as
      // quality 0.
      return quality === undefined ? text : qualityHtml(text, Number(quality) || 0)
    })
    .join('，')
}

export function formatSystemParam(key: string, value: unknown): string {
  const given = valuesOf(value) as Structured & Partial<Record<(typeof extras)[number], AwardRow[]>>
  const { propId = 0, num = 0 } = given
  if (key === 'cost') return `${PropModel.getName(propId)}-${num}`
  if (key === 'kill') return `${PropModel.getName(propId)}${num >= 0 ? '+' : ''}${num}`
  // Counts from 1: identity 1 takes the first of the names between commas; 0 or a number beyond
  // the list gives an empty text.
  if (key === 'identity' || key === 'identity2')
    return tr('main@identity').split(',')[Math.trunc(Number(value)) - 1] ?? ''
  if (goodsKeys.has(key)) return formatAwards(given.awd ?? [], notesOf(given))
  if (!given.conf) return ''
  // What stands before the first dot names the table: "item.x" reads item_json.
  const row = getConfig<Values | null>(`${given.conf.split('.')[0]}_json`, given.cId)
  const text = row?.[given.field ?? '']
  return text === undefined ? '' : tr(String(text))
}

/** Why some of the things are more than usual. */
function notesOf(given: Partial<Record<(typeof extras)[number], AwardRow[]>>): Map<number, string> {
  const notes = new Map<number, string>()
  for (const name of extras)
    for (const { propId, num } of given[name] ?? []) {
      // A thing found in several extras gets their notes joined by commas, in the order of extras.
      const before = notes.get(propId)
      notes.set(propId, `${before ? `${before}, ` : ''}${tr(`main@${name}`)}+${num}`)
    }
  return notes
}

function formatAwards(awards: readonly AwardRow[], notes: Map<number, string>): string {
  // Things without a row in the item table are left out, since order and colour need their
  // quality.
  const known = awards.flatMap((award) => {
    const row = getItemRow(award.propId)
    return row ? [{ ...award, quality: row.quality }] : []
  })
  return known
    .sort((a, b) => b.quality - a.quality)
    .map(({ propId, num, quality }) => {
      const note = notes.get(propId)
      return qualityHtml(`${PropModel.getName(propId)}x${num}${note ? `(${note})` : ''}`, quality)
    })
    .join(', ')
}
