import { paidRequest } from '../../../core/net/payments'
import { isReply } from '../../../core/net/requests'
import { OpenModule } from '../../../core/openers/openModule'
import type { PartnerModel } from '../../../models/partner/partnerModel'

/** Wins over those whose letters the player holds; then each of them shows herself. False when nobody joined. */
export async function activate(waiting: readonly PartnerModel[], joined: () => void): Promise<boolean> {
  const people = waiting.map(({ cId }) => cId)
  const reply = await paidRequest('nfa.o', { ids: waiting.map(({ actItemId }) => actItemId) })
  if (!isReply(reply)) return false
  joined()
  for (const cId of people) await introduce(cId)
  return true
}

/** By one letter. */
export async function activateOne({ cId, actItemId }: PartnerModel): Promise<void> {
  if (isReply(await paidRequest('nfa.o', { id: actItemId }))) await introduce(cId)
}

/** Ends with the player's tap; where she cannot be shown, at once. */
const introduce = (cId: number): Promise<void> =>
  new Promise((resolve) => {
    OpenModule.openFateNpcGet(cId, resolve).catch(() => resolve())
  })
