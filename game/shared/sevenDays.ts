import { DAY } from './time'

/** Which day of an event of seven days it is: the first one ends with the game's day in which it began. `today` is the second of this day's start. */
export function dayOfSeven(start: number, today: number): number {
  return Math.max(1, Math.ceil((today - start) / DAY) + 1)
}
