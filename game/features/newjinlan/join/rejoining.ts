import { time } from '../../../../framework/runtime/time'
import { tooltipTR } from '../../../../framework/ui/tooltip'
import { getUserField } from '../../../core/player/userField'
import { serverNow } from '../../../core/time/serverClock'

/** Whoever has left a guild waits before he joins the next one, and hears how long. */
export function mayJoin(): boolean {
  const left = getUserField('guildTime') - serverNow()
  if (left > 0) tooltipTR('jinlan@confirm6', { time: time.leftCountdown(left, 'hh:mm:ss') })
  return !(left > 0)
}
