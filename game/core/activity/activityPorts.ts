/** What activities and scenes ask of the start-up, the models and the views, which stand above them. */
export const activityPorts = {
  /** The number by which table rows name this edition. */
  editionNumber: (): number => 0,
  /** Notes that the player wants to hear when a daily boss is back. */
  remindOfBoss: (_bossId: number): void => {},
  /** Fights against one type of daily bosses that still bring rewards. */
  freeBossFights: (_type: number): number => Number.POSITIVE_INFINITY,
  buyBossFights: (_type: number): void => {},
}
