/**
 * Formats dates by replacing the tokens of a mask, which is either written out or one of the names
 * listed here. The date is first shifted by its zone offset, so the field functions can use the
 * UTC readers for local and UTC output alike. A token is looked up in the field table; quoted text
 * is not found there and is copied without its quotes.
 */
const masks: Record<string, string> = {
  default: 'ddd mmm dd yyyy HH:MM:ss',
  shortDate: 'm/d/yy',
  mediumDate: 'mmm d, yyyy',
  longDate: 'mmmm d, yyyy',
  fullDate: 'dddd, mmmm d, yyyy',
  shortTime: 'h:MM TT',
  mediumTime: 'h:MM:ss TT',
  longTime: 'h:MM:ss TT Z',
  isoDate: 'yyyy-mm-dd',
  isoTime: 'HH:MM:ss',
  isoDateTime: "yyyy-mm-dd'T'HH:MM:sso",
  isoUtcDateTime: "UTC:yyyy-mm-dd'T'HH:MM:ss'Z'",
  expiresHeaderFormat: 'ddd, dd mmm yyyy HH:MM:ss Z',
}
const days = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday']
const months = [
  'January',
  'February',
  'March',
  'April',
  'May',
  'June',
  'July',
  'August',
  'September',
  'October',
  'November',
  'December',
]

/**
 * Repeats are matched greedily, so "mmmm" is one token and not four. Letters outside the pattern
 * stay in the output as they are.
 */
const token = /d{1,4}|m{1,4}|yy(?:yy)?|([HhMsTt])\1?|[LloSZWN]|"[^"]*"|'[^']*'/g
const two = (value: number) => String(value).padStart(2, '0')

/** Dates by mask: "m" is the month and "M" the minute, "H" counts to 24 and "h" to 12. */
export function formatDate(date: Date, mask: string): string {
  // The name is resolved before the prefix is checked, because a named mask may itself begin with
  // "UTC:".
  mask = masks[mask] ?? mask
  const utc = mask.startsWith('UTC:')
  if (utc) mask = mask.slice(4)
  // Shifted so that the UTC readers give the wanted zone's fields.
  const offset = utc ? 0 : -date.getTimezoneOffset()
  // In a zone 8 hours ahead the offset is 480 minutes, so 20:00 UTC reads as 04:00 of the next
  // day.
  const local = new Date(date.getTime() + offset * 60000)

  return mask.replace(token, (part) => fields[part]?.(local, offset, date) ?? part.slice(1, -1))
}

/**
 * `date` is the shifted one, `offset` counts minutes east of UTC, and `moment` is the date as it
 * was passed in.
 */
type Field = (date: Date, offset: number, moment: Date) => string

/**
 * Hours 0 and 12 both give 12, and 13 gives 1.
 */
const hour12 = (date: Date) => date.getUTCHours() % 12 || 12
const half = (date: Date) => (date.getUTCHours() < 12 ? 'am' : 'pm')

const fields: Record<string, Field> = {
  d: (date) => String(date.getUTCDate()),
  dd: (date) => two(date.getUTCDate()),
  ddd: (date) => days[date.getUTCDay()].slice(0, 3),
  dddd: (date) => days[date.getUTCDay()],
  m: (date) => String(date.getUTCMonth() + 1),
  mm: (date) => two(date.getUTCMonth() + 1),
  mmm: (date) => months[date.getUTCMonth()].slice(0, 3),
  mmmm: (date) => months[date.getUTCMonth()],
  yy: (date) => two(date.getUTCFullYear() % 100),
  yyyy: (date) => String(date.getUTCFullYear()).padStart(4, '0'),
  h: (date) => String(hour12(date)),
  hh: (date) => two(hour12(date)),
  H: (date) => String(date.getUTCHours()),
  HH: (date) => two(date.getUTCHours()),
  M: (date) => String(date.getUTCMinutes()),
  MM: (date) => two(date.getUTCMinutes()),
  s: (date) => String(date.getUTCSeconds()),
  ss: (date) => two(date.getUTCSeconds()),
  l: (date) => String(date.getUTCMilliseconds()).padStart(3, '0'),
  L: (date) => two(Math.floor(date.getUTCMilliseconds() / 10)),
  t: (date) => half(date)[0],
  tt: half,
  T: (date) => half(date)[0].toUpperCase(),
  TT: (date) => half(date).toUpperCase(),
  Z: (_date, offset, moment) => zoneName(offset, moment),
  // The sign is split off first, so that rounding down works on a positive number: -210 gives
  // "-0330".
  o: (_date, offset) => {
    const minutes = Math.abs(offset)
    return `${offset < 0 ? '-' : '+'}${two(Math.floor(minutes / 60))}${two(minutes % 60)}`
  },
  // 11 to 13 take "th" despite their last digit; 21 gives "st", and 24 falls past the list to
  // "th".
  S: (date) => {
    const day = date.getUTCDate()
    return (day > 10 && day < 14 ? '' : ['', 'st', 'nd', 'rd'][day % 10]) || 'th'
  },
  W: (date) => String(isoWeek(date)),
  N: (date) => String(date.getUTCDay() || 7),
}

function zoneName(offset: number, moment: Date): string {
  if (!offset) return 'UTC'
  // Needs the unshifted moment, since the shifted one could fall on the other side of a clock
  // change and get the wrong name.
  const parts = new Intl.DateTimeFormat('en-US', { timeZoneName: 'short' }).formatToParts(moment)
  return parts.find((part) => part.type === 'timeZoneName')?.value ?? ''
}

/** Week 1 is the one that holds the year's first Thursday. */
function isoWeek(date: Date): number {
  // Finds the Thursday of the same Monday-to-Sunday week, with Sunday counted as 7. Friday 1
  // January 2021 gives day 0, which Date.UTC turns into 31 December 2020; that lies 365 days after
  // its new year, so the week is 53.
  const thursday = Date.UTC(
    date.getUTCFullYear(),
    date.getUTCMonth(),
    date.getUTCDate() + 4 - (date.getUTCDay() || 7),
  )
  const newYear = Date.UTC(new Date(thursday).getUTCFullYear(), 0, 1)
  return Math.floor((thursday - newYear) / (7 * 86400000)) + 1
}
