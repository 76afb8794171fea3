import type { AnswerTo, Asked } from '../core/net/replies'
import { isReply, socketRequest } from '../core/net/requests'

/** The server's answer, or nothing: the player has heard why. */
export async function askFor<A>(route: Asked<A>, p: object): Promise<AnswerTo<A> | undefined> {
  const reply = await socketRequest<A>(route, { ...p })
  return isReply(reply) ? reply : undefined
}
