/** What a quest asks of the player. */
export enum TaskType {
  TalkToNpc1 = 1,
  FightNpc2 = 2,
  Achievement3 = 3,
  /** Take something up, or open a function. */
  PickItem4 = 4,
  /** Beat monsters that stand in the scene. */
  RunTime5 = 5,
  ClickToTalk6 = 6,
  Treat7 = 7,
  /** Beat a monster that comes for this player only. */
  ClickToFight8 = 8,
  OpenBook9 = 9,
  /** Wear something down by tapping it. */
  ClickToReduceHp10 = 10,
  TimeCountDown11 = 11,
  /** An action named by `value1`. */
  special12 = 12,
}
