import { DAY } from './time'

/** Days that a player has signed in a round: a character for each from the first one on, "1" for a signed one. */

/** Which day of the round it is. */
export const signDay = (now: number, roundStart: number): number =>
  Math.max(1, Math.ceil((now - roundStart) / DAY))

export const isSigned = (signs: string, day: number): boolean => signs[day - 1] === '1'

export function signed(signs: string, day: number): string {
  const known = signs.padEnd(day, '0')
  return `${known.slice(0, day - 1)}1${known.slice(day)}`
}
