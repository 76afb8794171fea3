import { tr } from '../../../framework/data/locale'
import { time } from '../../../framework/runtime/time'

const HOUR = 3600
const DAY = 24 * HOUR

const mask = (...fields: [letters: string, unit: string][]) =>
  fields.map(([letters, unit]) => letters + tr(`main@${unit}`)).join('')

/** Until a dish is done or a banquet over: 01天02时03分, 02时03分04秒. */
export function timeLeft(seconds: number): string {
  if (seconds >= DAY) return time.leftCountdown(seconds, mask(['dd', 'day'], ['hh', 'hour'], ['mm', 'min']))
  return time.leftCountdown(seconds, mask(['hh', 'hour'], ['mm', 'min'], ['ss', 'sec']))
}

/** By how much something is quicker: 1天1小时, 30分. What is 0 is left out. */
export function timeSaved(seconds: number): string {
  const parts: [amount: number, unit: string][] = [
    [Math.floor(seconds / DAY), 'day'],
    [Math.floor((seconds % DAY) / HOUR), 'hours'],
    [Math.floor((seconds % HOUR) / 60), 'min'],
  ]
  return parts
    .filter(([amount]) => amount)
    .map(([amount, unit]) => amount + tr(`main@${unit}`))
    .join('')
}
