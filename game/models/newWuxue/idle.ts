import { put } from '../../../framework/runtime/events'
import { isReply, mergedRequest } from '../../core/net/requests'
import { getUserField } from '../../core/player/userField'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { serverNow } from '../../core/time/serverClock'
import type { RewardEntry } from '../../core/types/records'
import { earnedIn } from '../../shared/growth/trainIncome'
import { PropId } from '../../shared/propIds'
import { getVipValue } from '../offers/vip'
import { getTrainIncome } from './trainIncome'

/**
 * Idle training in a room of the sect. The server tells now and then what it has brought; in between the client reckons
 * on from there, second by second.
 */

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    /** The server has told anew what training has brought, or it was claimed. */
    onSettle: undefined
  }
}

interface Told {
  rewards: readonly RewardEntry[]
  at: number
  /** What the income depends on, as it was then. */
  by: string
}

let told: Told | null = null
onSessionEnd(() => (told = null))

export const getHangId = (): number => getUserField('hangId') ?? 0
export const isHanging = (): boolean => getHangId() > 0
export const getHangTs = (): number => getUserField('hangTs') ?? 0
/** The most seconds that count. */
export const getMaxSettleTime = (): number => getVipValue('time')

/** With another room, level or VIP level the server reckons otherwise than the client would go on. */
const basis = () => [getHangId(), getHangTs(), getUserField('lv'), getUserField('vip')].join()

export function setSettleRewards(rewards: readonly RewardEntry[]): void {
  told = { rewards, at: serverNow(), by: basis() }
  put('onSettle')
}

/** After a claim the server has to be asked again. */
export function forgetSettleRewards(): void {
  told = null
  put('onSettle')
}

/** What a claim would bring now; nothing when the server does not answer. `force` asks it in any case. */
export async function fetchSettleRewards(force = false): Promise<RewardEntry[] | undefined> {
  if (force || told?.by !== basis()) {
    const reply = await mergedRequest('h.ae')
    if (!isReply(reply) || !reply.settleX) return undefined
    // Whoever asked at the same time has the same reply.
    if (told?.rewards !== reply.settleX) setSettleRewards(reply.settleX)
  }
  return told ? grown(told) : undefined
}

/** Only what is named grows. Guilt is washed off at the claim. */
function grown({ rewards, at }: Told): RewardEntry[] {
  const seconds = Math.min(serverNow(), getHangTs() + getMaxSettleTime()) - at
  const income = seconds > 0 ? getTrainIncome(getHangId()) : []
  return rewards.map((reward) => {
    const own = income.find(({ propId }) => propId === reward.propId && propId !== PropId.shaLuZhi)
    const more = own && reward.num != null ? { num: reward.num + earnedIn(own, seconds) } : undefined
    return Object.assign({}, reward, more)
  })
}
