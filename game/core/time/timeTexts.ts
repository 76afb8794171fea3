import { tr } from '../../../framework/data/locale'
import { time } from '../../../framework/runtime/time'
import { serverNow } from './serverClock'

const twoDigits = (value: number) => String(value).padStart(2, '0')

/** The fields of an instant on this device, all but the year with two digits. */
function fieldsOf(seconds: number) {
  const date = new Date(seconds * 1000)
  return {
    y: date.getFullYear(),
    m: twoDigits(date.getMonth() + 1),
    d: twoDigits(date.getDate()),
    h: twoDigits(date.getHours()),
    i: twoDigits(date.getMinutes()),
    s: twoDigits(date.getSeconds()),
  }
}

type Form = (fields: ReturnType<typeof fieldsOf>) => string

const forms = {
  YEAR: ({ y }) => `${y}`,
  MOUTH: ({ y, m }) => `${y}-${m}`,
  DAY: ({ y, m, d }) => `${y}-${m}-${d}`,
  HOURS: ({ y, m, d, h }) => `${y}-${m}-${d} ${h}${tr('main@hour')}`,
  ACT_TIME: (fields) => tr('main@time4', fields),
  ACT_TIME1: (fields) => tr('main@time5', fields),
  ACT_TIME2: (fields) => tr('main@time6', fields),
  CN_MD: ({ m, d }) => `${m}月${d}日`,
  CN_DHMS: ({ d, h, i, s }) => `${d}${tr('main@day')}${h}:${i}:${s}`,
  ALL_CN_DHMS: ({ d, h, i, s }) =>
    `${d}${tr('main@day')}${h}${tr('main@hour')}${i}${tr('main@min')}${s}${tr('main@sec')}`,
  'CN-HMS': ({ y, m, d, h, i }) => `${y}年${m}月${d}日${h}:${i}`,
  MINUTES: ({ y, m, d, h, i }) => `${y}-${m}-${d} ${h}:${i}`,
  SECONDS: ({ y, m, d, h, i, s }) => `${y}-${m}-${d} ${h}:${i}:${s}`,
  HM: ({ h, i }) => `${h}:${i}`,
  HMS: ({ h, i, s }) => `${h}:${i}:${s}`,
  LOG: ({ y, m, d, h, i }) => `${y}/${m}/${d} ${h}:${i}`,
  DATE: ({ y, m, d }) => `${y}${m}${d}`,
} satisfies Record<string, Form>

export type TimeForm = keyof typeof forms

export function timeStamp(seconds: number, kind: TimeForm): string {
  return (forms[kind] as Form | undefined)?.(fieldsOf(seconds)) as string
}

export function nowDay(): string {
  return timeStamp(serverNow(), 'DAY')
}

export function getCurSeconds(): string {
  return timeStamp(serverNow(), 'SECONDS')
}

/** Whether a text of the form "DATE" is today's. */
export function isToday2(text: string): boolean {
  return text === timeStamp(serverNow(), 'DATE')
}

/** Amounts with their units, from the first that is not zero on, and no more of them than wanted. */
function joinUnits(units: [amount: number, key: string][], seconds: number, maxUnits: number): string {
  const first = units.findIndex(([amount]) => amount)
  if (first < 0) return seconds + tr('main@sec')
  return units
    .slice(first, first + maxUnits)
    .map(([amount, key]) => amount + tr(key))
    .join('')
}

/** How long something takes: 1时2分. */
export function timeSecFormat(seconds: number, maxUnits = 2, { changeCN = false } = {}): string {
  const units: [number, string][] = [
    [Math.trunc(seconds / 86_400), 'main@day'],
    [Math.trunc(seconds / 3600) % 24, changeCN ? 'main@hours' : 'main@hour'],
    [Math.trunc(seconds / 60) % 60, changeCN ? 'main@minute' : 'main@min'],
    [Math.trunc(seconds) % 60, 'main@sec'],
  ]
  return joinUnits(units, Math.trunc(seconds), maxUnits)
}

/** The same in hours, also beyond a day. */
export function timeHourFormat(seconds: number): string {
  const units: [number, string][] = [
    [Math.trunc(seconds / 3600), 'main@hour'],
    [Math.trunc(seconds / 60) % 60, 'main@min'],
    [Math.trunc(seconds) % 60, 'main@sec'],
  ]
  return joinUnits(units, Math.trunc(seconds), units.length)
}

/** 01天02时03分, and seconds where somebody waits for the end. */
export function timeMask(withSeconds = true): string {
  const minutes = `dd${tr('main@day')}hh${tr('main@hour')}mm${tr('main@min')}`
  return withSeconds ? `${minutes}ss${tr('main@sec')}` : minutes
}

/** 01天02时03分. */
export const daysLeft = (seconds: number): string => time.leftCountdown(seconds, timeMask(false))

/** The same until the last day, on which it is 02时03分04秒. */
export function timeLeft(seconds: number): string {
  if (seconds >= 86_400) return daysLeft(seconds)
  return time.leftCountdown(seconds, `hh${tr('main@hour')}mm${tr('main@min')}ss${tr('main@sec')}`)
}

export function lotteryTime(seconds: number, pattern = 'hh:mm:ss', decimals = 0): string {
  // Rounded as a whole first: 59.7 s are one minute, not 60 seconds.
  const total = Math.max(0, Number(seconds.toFixed(decimals)) || 0)
  const fill = (text: string, run: RegExp, value: number, shown = String(value)) =>
    text.replace(run, (letters) => (letters.length === 2 && value < 10 ? `0${shown}` : shown))
  const hours = fill(pattern, /h+/, Math.trunc(total / 3600))
  const minutes = fill(hours, /m+/, Math.trunc((total % 3600) / 60))
  return fill(minutes, /s+/, total % 60, (total % 60).toFixed(decimals))
}

/** How long ago a time was: 5分钟前. */
export function timestampFormat(seconds: number): string {
  const ago = serverNow() - seconds
  if (ago < 60) return tr('main@offline1')
  if (ago < 3600) return tr('main@offline2', { min: Math.trunc(ago / 60) })
  if (ago < 86_400) return tr('main@offline3', { hour: Math.trunc(ago / 3600) })
  return tr('main@offline4', { day: Math.trunc(ago / 86_400) })
}

/** The same with two units: 5分钟3秒前. */
export function recordTime(seconds: number): string {
  const ago = Math.max(0, serverNow() - seconds)
  const d = Math.trunc(ago / 86_400)
  const h = Math.trunc(ago / 3600) % 24
  const m = Math.trunc(ago / 60) % 60
  if (ago < 3600) return tr('main@time3', { m, s: ago % 60 })
  return ago < 86_400 ? tr('main@time2', { h, m }) : tr('main@time1', { d, h })
}
