/** What opens the inner level of a chapter; one that is met is enough. The numbers are the keys of table rows. */
export enum ConditionKind {
  /** The boss outside is dead. */
  defeat = 1,
  /** The player's weapon has passed its check. */
  arm = 2,
  period = 3,
  fate = 4,
  main_task = 5,
  lianti = 6,
  headicon = 8,
  equip_lv = 9,
  user_lv = 10,
  wuxue_master_lv = 11,
  /** Monsters killed outside. */
  kill_monster = 12,
}
