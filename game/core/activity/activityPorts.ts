/** How often a player can still fight daily bosses of one type today. */
export interface BossFights {
  freeNum: number
  /** Left of these, and of those that are paid for. */
  limitFreeNum: number
  limitPayNum: number
  /** The next of these, in diamonds. */
  curBuyCost: number
}

/** What activities and scenes ask of the start-up, the models and the views, which stand above them. */
export const activityPorts = {
  /** The number by which table rows name this edition. */
  editionNumber: (): number => 0,
  /** Notes that the player wants to hear when a daily boss is back. */
  remindOfBoss: (_bossId: number): void => {},
  /** Fights against one type of daily bosses, where the player has come so far. */
  bossFights: (_type: number): BossFights | undefined => undefined,
  buyBossFights: (_type: number): void => {},
}
