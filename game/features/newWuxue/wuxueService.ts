import { put } from '../../../framework/runtime/events'
import { syncFightPower } from '../../core/fight/fightPower'
import { guideReq, isReply, serverRequest } from '../../core/net/requests'
import { getSessionValue } from '../../core/session/sessionValues'
import type { RewardEntry } from '../../core/types/records'
import type { UltimateKind } from '../../models/newWuxue/jueXueRules'
import { WuxueEvents } from './wuxueEvents'

interface Grown {
  awds?: RewardEntry[]
}

/** What makes martial arts stronger. Nothing comes back after a refusal, of which the player has heard. */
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
  // A guide that waits for a stronger book cannot go on without it.
  const isGuided = route === 'cdn.a' && getSessionValue('need_guide_req') === 1
  const reply = await (isGuided ? guideReq : serverRequest)<Grown>(route, p)
  if (!isReply<Grown>(reply)) return undefined
  put(WuxueEvents.property_change)
  return reply
}
