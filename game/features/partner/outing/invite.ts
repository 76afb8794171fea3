import { paidRequest } from '../../../core/net/payments'
import { isReply } from '../../../core/net/requests'
import { PartnerInviteResultBox } from './partnerInviteResultBox'
import { draw, tellOuting } from './tell'

/** An outing with whoever has time: one, told as a story, or as many as there are points for. */
export async function inviteAnybody(all: boolean): Promise<void> {
  const reply = await paidRequest('nfa.k', { quick: Number(all) })
  const [first] = (isReply(reply) && reply.npcs) || []
  if (!first || !isReply(reply)) return
  if (all) PartnerInviteResultBox.show(reply.npcs!, true)
  // Whoever leaves the cards leaves the story.
  else void draw(first.npc).then(() => tellOuting(first))
}
