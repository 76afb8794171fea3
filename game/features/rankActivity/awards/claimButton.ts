import { RushTopState as State } from '../../../models/rushTop/rushTopModel'

/** What the button under a competition's places says, as locale keys. */
interface ClaimFace {
  label: string
  /** Otherwise it is grey, and tells why when it is tapped. */
  isOn: boolean
  hasDot: boolean
}

interface Standing {
  /** The reward for the place that is shown waits. */
  canClaim: boolean
  /** Members of guilds choose their best one meanwhile; `hasVoted` says whether the player has. */
  votes: boolean
  hasVoted: boolean
}

export function claimFace(state: State, { canClaim, votes, hasVoted }: Standing): ClaimFace {
  if (state === State.noReceive && votes) return { label: 'activity@btnTip2', isOn: true, hasDot: !hasVoted }
  if (state === State.noReceive || state === State.settleTime)
    return { label: 'activity@btnTip3', isOn: canClaim, hasDot: false }
  const label = state === State.awdReceived ? 'main@awded' : 'main@awd'
  return { label, isOn: canClaim, hasDot: state === State.awdTime }
}

const refusals: Partial<Record<State, string>> = {
  [State.awdReceived]: 'activity@activityTip3',
  [State.noActivity]: 'main@activityTip3',
  [State.noReceive]: 'main@activityTip1',
  [State.settleTime]: 'main@activityTip1',
  [State.rankLack]: 'activity@activityTip1',
  [State.noJoin]: 'activity@activityTip2',
}

/** Why there is nothing to claim; nothing while rewards are given out. */
export const claimRefusal = (state: State): string | undefined => refusals[state]
