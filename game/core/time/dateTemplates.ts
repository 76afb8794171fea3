/*
 * Turns texts into Dates and Dates into texts. parseText handles the common numeric forms and
 * leaves others to Date. parseTemplate works in two passes: it first pairs tokens with pieces of
 * the text, then readField fills the parts and combine builds the Date. In the other direction
 * formatDate replaces each token it finds through writeField. Names of months and weekdays come
 * from the locale passed in.
 */
import type { DateLocale } from './dateLocales'

/** Year, month from 0, day, hour, minute, second, millisecond. */
export type DateParts = [number, number, number, number, number, number, number]

/** Local time; what lies outside its range rolls over into the next larger unit. */
export function combine([year, month, day, hour, minute, second, ms]: DateParts): Date {
  // Date takes the years 0 to 99 as 1900 to 1999, so a template without a year lands in 1900.
  return new Date(year, month, day, hour, minute, second, ms)
}

/**
 * A time matches only with hours, minutes and seconds: "2021-03-04 10:20" fails here and goes to
 * Date.
 */
const plain = /^(\d{4})-?(\d{1,2})-?(\d{0,2})(?:.*?(\d{1,2}):(\d{1,2}):(\d{1,2}))?(?:.(\d{1,3}))?$/

/** The usual forms as local time, everything else as ISO 8601. */
export function parseText(text: string): Date {
  const match = /z$/i.test(text) ? null : plain.exec(text)
  if (!match) return new Date(text)
  const [year, month, day, ...time] = match.slice(1).map((digits) => Number(digits || 0))
  // A missing day arrives as 0, which would mean the last day of the month before, so it becomes
  // 1.
  return combine([year, month - 1, day || 1, ...time] as DateParts)
}

const separators = /[,<>./?'";:\\|[\]{}=+\-_()*&^%$#@!`~ ]/
const run = new RegExp(`(?!${separators.source}).`, 'g')
/**
 * Has no g flag, so each exec searches from the start of the text it is given.
 */
const words = new RegExp(`(?:${run.source})+`)
const tokens = new RegExp(`\\[[^]*\\]|${words.source}`, 'g')
const leading = new RegExp(`^${separators.source}+`)

/** Reads the text piece by piece as the template names them; fields that the text lacks stay at their beginning. */
export function parseTemplate(text: string, template: string, locale: DateLocale): Date {
  // A token that occurs twice keeps its last field.
  const fields = new Map<string, string>()
  let rest = text
  for (const [token] of template.matchAll(tokens)) {
    let length = token.length - 1
    if (token[0] !== '[') {
      const field = words.exec(rest)?.[0]
      // The text has ended; the tokens left over keep their defaults, so "2021-03" read as
      // YYYY-MM-DD is 1 March.
      if (field === undefined) break
      fields.set(token, field)
      length = field.length
    }
    rest = rest.slice(length).replace(leading, '')
  }
  const parts: DateParts = [0, 0, 1, 0, 0, 0, 0]
  // Runs after all fields are collected, because an hour needs the am or pm that usually follows
  // it.
  for (const [token, field] of fields) readField(parts, token, field, fields, locale)
  return combine(parts)
}

function readField(
  parts: DateParts,
  token: string,
  field: string,
  fields: Map<string, string>,
  { months, monthsShort }: DateLocale,
): void {
  const number = Number(field)
  // Borrows the first two digits of the current year: while that is 20, "99" means 2099.
  if (token === 'YY') parts[0] = Number(String(new Date().getFullYear()).slice(0, 2) + field)
  else if (token === 'YYYY') parts[0] = number
  else if (token === 'M' || token === 'MM') parts[1] = number - 1
  else if (token === 'MMM') {
    // English has no short names, so "Mar" is found as the beginning of "March".
    const short = monthsShort?.indexOf(field) ?? -1
    parts[1] = short >= 0 ? short : months.findIndex((name) => name.startsWith(field))
  } else if (token === 'MMMM') parts[1] = months.indexOf(field)
  else if (token === 'D' || token === 'DD') parts[2] = number
  else if (token === 'H' || token === 'HH') parts[3] = number
  else if (token === 'h' || token === 'hh') {
    // Without a mark the hour counts as am. 12 is taken as 0 before the half-day is added: 12 am
    // gives 0, 12 pm 12, 1 pm 13.
    const half = fields.get('A') ?? fields.get('a') ?? 'am'
    parts[3] = (number === 12 ? 0 : number) + (half.toLowerCase() === 'am' ? 0 : 12)
  } else if (token === 'm' || token === 'mm') parts[4] = number
  else if (token === 's' || token === 'ss') parts[5] = number
  else if (token === 'S' || token === 'SS' || token === 'SSS') parts[6] = number
}

/**
 * Longer forms must be tried before shorter ones, or YYYY would be read as YY twice. Characters
 * outside the tokens stay as they are, while words containing token letters need brackets, as in
 * "[Today is]".
 */
const formatTokens = /\[[^\]]*\]|YYYY|YY|M{1,4}|D{1,2}|d{1,4}|H{1,2}|h{1,2}|a|A|m{1,2}|s{1,2}|ZZ?|SSS/g

export function formatDate(date: Date, template: string, locale: DateLocale): string {
  return template.replace(formatTokens, (token) =>
    token[0] === '[' ? token.replace(/[[\]]/g, '') : writeField(date, token, locale),
  )
}

function writeField(date: Date, token: string, locale: DateLocale): string {
  const { weekdays, weekdaysShort, weekdaysMin, months, monthsShort } = locale
  // The token's length sets the width: the 4th is "4" for D and "04" for DD.
  const padded = (value: number, length = token.length) => String(value).padStart(length, '0')
  const [month, weekday, hour] = [date.getMonth(), date.getDay(), date.getHours()]
  switch (token) {
    case 'YY':
      return String(date.getFullYear()).slice(-2)
    case 'YYYY':
      return String(date.getFullYear())
    case 'MMM':
      return monthsShort?.[month] ?? months[month].slice(0, 3)
    case 'MMMM':
      return months[month]
    case 'd':
      return String(weekday)
    case 'dd':
      return weekdaysMin?.[weekday] ?? weekdays[weekday].slice(0, 2)
    case 'ddd':
      return weekdaysShort?.[weekday] ?? weekdays[weekday].slice(0, 3)
    case 'dddd':
      return weekdays[weekday]
    case 'a':
      return hour < 12 ? 'am' : 'pm'
    case 'A':
      return hour < 12 ? 'AM' : 'PM'
    case 'Z':
    case 'ZZ':
      return writeZone(date, token === 'Z' ? ':' : '')
    case 'SSS':
      return padded(date.getMilliseconds())
  }
  // The remaining tokens are one or two equal letters; the first picks the value. On the half-day
  // clock hour 13 gives 1, and hour 0 gives 12.
  const numbers: Record<string, number> = {
    M: month + 1,
    D: date.getDate(),
    H: hour,
    h: hour % 12 || 12,
    m: date.getMinutes(),
    s: date.getSeconds(),
  }
  return padded(numbers[token[0]])
}

function writeZone(date: Date, colon: string): string {
  // Negative east of UTC, so the sign is reversed: −330 becomes 5.5 hours, cut to 05, and 30
  // minutes, written +05:30.
  const behind = date.getTimezoneOffset()
  const [hours, minutes] = [Math.abs(behind) / 60, Math.abs(behind) % 60]
  const digits = (value: number) => String(Math.trunc(value)).padStart(2, '0')
  return (behind > 0 ? '-' : '+') + digits(hours) + colon + digits(minutes)
}
