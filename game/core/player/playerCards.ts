import { isReply, socketRequest } from '../net/requests'
import { onSessionEnd } from '../session/onSessionEnd'

/** A player as others see him. */
export type PlayerCard = Record<string, any>

const cards = new Map<number, PlayerCard>()
onSessionEnd(() => cards.clear())

export async function getFriendInfo(uId: number): Promise<PlayerCard> {
  const known = cards.get(uId)
  if (known) return known
  const reply = await socketRequest<PlayerCard>('f.b', { fId: uId })
  if (!isReply(reply)) throw reply
  cards.set(uId, reply)
  return reply
}
