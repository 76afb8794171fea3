import { tr } from '../../../framework/data/locale'
import { DAY, HOUR } from '../../shared/time'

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
