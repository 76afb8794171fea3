import { now } from '../../../engine/time/clock'
import { serverNow } from '../time/serverClock'

/** A sync sets the server's time from whole seconds; what is further off was really set anew. */
const jump = 2000
/** Blows that arrive in one moment keep their order. */
const least = 0.02

let time = 0
let readAt = 0

/**
 * Server milliseconds for fights. Of two blows the newer one counts, so this clock neither goes back nor stands still
 * when a sync sets the server's time back a little.
 */
export function fightClock(): number {
  const server = serverNow(false)
  const device = now()
  const own = time + Math.max(device - readAt, least)
  readAt = device
  time = own - server > jump ? server : Math.max(server, own)
  return time
}
