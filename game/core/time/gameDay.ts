import { DAY } from '../../shared/time'
import { getUserField } from '../player/userField'
import { isGmMode } from '../session/accountFlags'
import { serverNow } from './serverClock'

export function isOver(seconds: number): boolean {
  return serverNow() >= seconds
}

export function leftSeconds(seconds: number): number {
  return Math.max(0, seconds - serverNow())
}

/**
 * A game day ends when the server says so, not at midnight. The next end arrives with a later sync; until then the day
 * after it counts as begun.
 */
export function dayStart(): number {
  if (isGmMode()) return new Date(serverNow(false)).setHours(0, 0, 0, 0) / 1000
  const end = getUserField('nextDayTime')
  return serverNow() > end ? end : end - DAY
}

export function dayEnd(): number {
  return dayStart() + DAY
}

export function isToday(seconds: number): boolean {
  const start = dayStart()
  return start <= seconds && seconds < start + DAY
}
