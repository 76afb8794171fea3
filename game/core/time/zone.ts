import { serverNow } from './serverClock'

const hourMs = 3_600_000

/** The servers' offset from UTC in hours; the player's record may name another one. */
export const serverZone = { hours: 8 }

/** A date whose own fields (day, weekday, hours …) read what the clocks at the server's place show at that instant. */
export function getServerDate(ms = serverNow(false)): Date {
  const shown = new Date(ms + serverZone.hours * hourMs)
  return new Date(
    shown.getUTCFullYear(),
    shown.getUTCMonth(),
    shown.getUTCDate(),
    shown.getUTCHours(),
    shown.getUTCMinutes(),
    shown.getUTCSeconds(),
    shown.getUTCMilliseconds(),
  )
}

/** The instant, in milliseconds, that such a date stands for. */
export function getServerTime(date: Date): number {
  const utc = Date.UTC(
    date.getFullYear(),
    date.getMonth(),
    date.getDate(),
    date.getHours(),
    date.getMinutes(),
    date.getSeconds(),
    date.getMilliseconds(),
  )
  return utc - serverZone.hours * hourMs
}

/** The same for the milliseconds of such a date, as a date of this device. */
export function getLocaleDate(ms = getServerDate().getTime()): Date {
  return new Date(getServerTime(new Date(ms)))
}
