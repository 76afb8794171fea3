import type { PlayerCard } from '../../shared/playerCard'
import { isReply, socketRequest } from '../net/requests'
import { onSessionEnd } from '../session/onSessionEnd'

/** Two players beside each other: the viewer, and whom he looks at where that is somebody else. */
interface PlayerCards {
  u: PlayerCard
  f?: PlayerCard
}

const cards = new Map<number, PlayerCards>()
onSessionEnd(() => cards.clear())

export async function getFriendInfo(uId: number): Promise<PlayerCards> {
  const known = cards.get(uId)
  if (known) return known
  const reply = await socketRequest('f.b', { fId: uId })
  if (!isReply(reply)) throw reply
  cards.set(uId, reply)
  return reply
}
