import { put } from '../../../framework/runtime/events'
import { syncFightPower } from '../../core/fight/fightPower'
import { paidRequest } from '../../core/net/payments'
import { isReply } from '../../core/net/requests'
import type { RewardEntry } from '../../core/types/records'
import type { UltimateKind } from '../../models/newWuxue/jueXueRules'
import { WuxueEvents } from './wuxueEvents'

interface Grown {
  awds?: RewardEntry[]
}

/** What makes martial arts stronger. Nothing comes back without an answer, or after a refusal, of which the player has heard. */
export class WuxueService {
  qianghua(pos: number): Promise<Grown | undefined> {
    return grow('cdn.a', { pos })
  }

  onekeyQH(): Promise<Grown | undefined> {
    return grow('cdn.a', { pos: 'all' })
  }

  /** Points to add, by position. */
  talentSave(pos: Record<number, number>): Promise<Grown | undefined> {
    return grow('cdn.f', { pos })
  }

  talentReset(): Promise<Grown | undefined> {
    return grow('cdn.g')
  }

  async juexueLvUp(id: UltimateKind): Promise<Grown | undefined> {
    const reply = await grow('cdn.e', { id })
    if (reply) syncFightPower(true)
    return reply
  }
}

async function grow(route: string, p: Record<string, unknown> = {}): Promise<Grown | undefined> {
  const reply = await paidRequest<Grown>(route, p)
  if (!isReply(reply)) return undefined
  put(WuxueEvents.property_change)
  return reply
}
