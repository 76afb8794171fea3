import { tr } from '../../../framework/data/locale'
import { serverNow } from './serverClock'
import { getServerDate, getServerTime, serverZone } from './zone'

/** Events happen at the server's hours and weekdays; players read them in their own. */

const twoDigits = (value: number) => String(value).padStart(2, '0')

/** When it is that hour of that weekday at the server's place, in the current week; 7 is the next Sunday. */
function instantOf(weekday: number, hour: number, minute = 0): Date {
  const date = getServerDate()
  date.setDate(date.getDate() + weekday - date.getDay())
  date.setHours(hour, minute, 0, 0)
  return new Date(getServerTime(date))
}

function weekdayText(date: Date): string {
  return tr('main@week').split(',')[date.getDay()]
}

export function getWeek(weekday: number, hour: number): { w: string; h: number } {
  const date = instantOf(weekday, hour)
  return { w: weekdayText(date), h: date.getHours() }
}

/** From one weekday and hour to another, or only the beginning. */
export function getWeekRange(
  weekday1: number,
  hour1: number,
  minute1: number,
  weekday2?: number | null,
  hour2 = 0,
  minute2 = 0,
  startOnly = false,
): string {
  const start = instantOf(weekday1, hour1, minute1)
  const end = weekday2 == null ? null : instantOf(weekday2, hour2, minute2)
  const fields = {
    w1: weekdayText(start),
    h1: start.getHours(),
    m1: twoDigits(start.getMinutes()),
    ...(end && { w2: weekdayText(end), h2: end.getHours(), m2: twoDigits(end.getMinutes()) }),
  }
  const otherDay = !!end && end.getDay() !== start.getDay()
  if (end && !startOnly) return tr(otherDay ? 'main@weekRangeNext' : 'main@weekRange', fields)
  return tr(otherDay ? 'main@weekRangeNext2' : 'main@weekRange2', fields)
}

/** On which weekdays something is refreshed: five in a row, three or two. */
export function wbTime(weekdays: number[], hour: number): string {
  const [w1, w2, w3, , w5] = weekdays.map((weekday) => getWeek(weekday, hour).w)
  if (weekdays.length === 5) return tr('main@weekRange3', { w1, w2: w5, h: hour })
  return tr(w3 ? 'main@weekRange4' : 'main@weekRange5', { w1, w2, w3, h: hour })
}

export interface LocalTime {
  /** Of the month. */
  date: number
  /** Of the week. */
  day: number
  hour: string
  minute: string
}

/** When the server's clocks show that hour, on that weekday of the week that the device stands in. */
export function getTime(hour: number, minute: number, weekday = 1): LocalTime {
  const date = new Date(serverNow(false))
  date.setDate(date.getDate() + weekday - date.getDay())
  date.setHours(hour - serverZone.hours, minute - date.getTimezoneOffset(), 0, 0)
  return {
    date: date.getDate(),
    day: date.getDay(),
    hour: twoDigits(date.getHours()),
    minute: twoDigits(date.getMinutes()),
  }
}

export interface ActivityTime {
  nextDay: boolean
  beginHour: string
  beginMinute: string
  endHour: string
  endMinute: string
}

export function getActivityTime(
  hour1: number,
  minute1: number,
  hour2: number,
  minute2: number,
): ActivityTime {
  const begin = getTime(hour1, minute1)
  const end = getTime(hour2, minute2)
  return {
    nextDay: begin.date !== end.date,
    beginHour: begin.hour,
    beginMinute: begin.minute,
    endHour: end.hour,
    endMinute: end.minute,
  }
}
