import { put } from '../../../framework/runtime/events'
import { syncFightPower } from '../../core/fight/fightPower'
import { paidRequest } from '../../core/net/payments'
import type { AnswerTo, Asked } from '../../core/net/replies'
import { isReply } from '../../core/net/requests'
import type { UltimateKind } from '../../models/newWuxue/jueXueRules'
import { WuxueEvents } from './wuxueEvents'

/** What makes martial arts stronger. Nothing comes back without an answer, or after a refusal, of which the player has heard. */
export class WuxueService {
  qianghua(pos: number) {
    return grow('cdn.a', { pos })
  }

  onekeyQH() {
    return grow('cdn.a', { pos: 'all' })
  }

  /** Points to add, by position. */
  talentSave(pos: Record<number, number>) {
    return grow('cdn.f', { pos })
  }

  talentReset() {
    return grow('cdn.g')
  }

  async juexueLvUp(id: UltimateKind) {
    const reply = await grow('cdn.e', { id })
    if (reply) syncFightPower(true)
    return reply
  }
}

async function grow<A>(route: Asked<A>, p: Record<string, unknown> = {}): Promise<AnswerTo<A> | undefined> {
  const reply = await paidRequest<A>(route, p)
  if (!isReply(reply)) return undefined
  put(WuxueEvents.property_change)
  return reply
}
