import type { CacheKey } from '../../../framework/data/cache'
import { isReply, keepBlock, sendIfConnected } from '../../core/net/requests'
import { onSessionEnd } from '../../core/session/onSessionEnd'

const underWay = new Set<CacheKey>()
onSessionEnd(() => underWay.clear())

/**
 * Fetches what a badge reads; the badge hears of it when it is there. Nobody waits for it, so a lost connection is left to
 * others: rules that ask hear "socket_connected" too.
 */
export async function fetchBlock(route: string, key: CacheKey): Promise<void> {
  if (underWay.has(key)) return
  underWay.add(key)
  const reply = await sendIfConnected(route)
  underWay.delete(key)
  if (isReply(reply)) keepBlock(key, reply, route)
}
