/** How an offer's reward stands, such as that for a first recharge. */
export enum RewardState {
  /** No such offer runs. */
  DEFAULT = 0,
  EXPIRE = 1,
  UNSATISIFIED = 2,
  /** Earned, but its day has not come. */
  LOCK = 3,
  UNCLAIMED = 4,
  RECEIVED = 5,
}
