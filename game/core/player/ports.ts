import type { FunKey } from '../const/funKey'

/** A competition as the player service needs it. */
export interface RankActivity {
  id: string
  /** Its end has passed. */
  isActOver: boolean
}

/** What the player service sets going in views and features, which stand above it and put their functions here. */
export const playerPorts = {
  /** The box about levels gained; `done` is called when it has closed. */
  showLevelUp: (_before: number, _after: number, done?: () => void): void => done?.(),
  /** A guide points at something; no box may cover it. */
  isGuidePointing: (): boolean => false,
  /** A function's first guide. */
  startFunGuide: (_key: FunKey): void => {},
  /** A function is being opened with its box or guide. */
  isUnlocking: (): boolean => false,
  showRedName: (): void => {},
  tryOpenFundTip: (): void => {},
  reviveBossesAtLevel: (): void => {},
  /** The open competitions that sell this double reward; nothing where it is none. */
  sellersOfDouble: (_key: string): RankActivity[] | undefined => undefined,
  openRankActivity: (_id: string): void => {},
  setSettleRewards: (_rewards: unknown): void => {},
}
