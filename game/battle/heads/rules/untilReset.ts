import { time } from '../../../../framework/runtime/time'
import { serverNow } from '../../../core/time/serverClock'
import { DAY } from '../../../shared/time'

/** How long a seat that has worn out lies in ruins. */
export function untilReset(end = 0): string {
  const left = end - serverNow()
  return time.leftCountdown(left, left > DAY ? 'dd:hh:mm' : 'hh:mm:ss')
}
