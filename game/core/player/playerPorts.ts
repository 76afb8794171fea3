import type { RewardEntry } from '../types/records'

/** A competition as the player service needs it. */
interface RankActivity {
  id: string
  /** Its end has passed. */
  isActOver: boolean
}

/** What the player service sets going in views and features, which stand above it and put their functions here. */
export const playerPorts = {
  showRedName: (): void => {},
  /** The open competitions that sell this double reward; nothing where it is none. */
  sellersOfDouble: (_key: string): RankActivity[] | undefined => undefined,
  setSettleRewards: (_rewards: RewardEntry[]): void => {},
}
