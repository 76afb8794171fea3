import { now } from '../../../engine/time/clock'
import { serverNow } from '../time/serverClock'

/** A sync sets the server's time from whole seconds; what is further off was really set anew. */
const jump = 2000
/** Blows that arrive in one moment keep their order. */
const least = 0.02

let time = 0
/** How far it stands ahead of the device's clock. */
let lead = Number.NaN

/**
 * Server milliseconds for fights. Of two blows the newer one counts, so this clock neither goes back nor stands still
 * when a sync sets the server's time back a little.
 */
export function fightClock(): number {
  const device = now()
  const real = serverNow(false) - device
  const isAnew = !(lead - real <= jump)
  lead = isAnew ? real : Math.max(real, lead)
  // However often it is read, it does not run ahead for long.
  time = isAnew ? device + lead : Math.max(device + lead, time + least)
  return time
}
