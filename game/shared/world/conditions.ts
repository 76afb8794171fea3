import type { UserRecord } from '../userRecord'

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

/** What doors look at. */
export interface DoorVisitor {
  i: UserRecord
  /** The frames of his portrait. */
  showList: readonly { cId: number | string }[]
  /** Whether his weapon has passed its check. */
  hasArmPass(): boolean
  /** Monsters he has killed before this door. */
  kills(): number
  /** The boss outside. */
  isBossDead(): boolean
}

type Test = (visitor: DoorVisitor, value: number) => boolean

const met: Record<ConditionKind, Test> = {
  [ConditionKind.defeat]: (visitor) => visitor.isBossDead(),
  [ConditionKind.arm]: (visitor) => visitor.hasArmPass(),
  [ConditionKind.period]: () => false,
  [ConditionKind.fate]: () => true,
  [ConditionKind.main_task]: ({ i }, value) => i.mainTask.id >= value,
  [ConditionKind.lianti]: ({ i }, value) => i.lianTi.lv >= value,
  [ConditionKind.headicon]: ({ showList }, value) => showList.some(({ cId }) => Number(cId) >= value),
  [ConditionKind.equip_lv]: ({ i }, value) => Object.values(i.equip).some(({ lv }) => lv >= value),
  [ConditionKind.user_lv]: ({ i }, value) => i.lv >= value,
  [ConditionKind.wuxue_master_lv]: ({ i }, value) => i.cardAc >= value,
  [ConditionKind.kill_monster]: (visitor, value) => visitor.kills() >= value,
}

/** One condition that is met is enough, and a door without any stands open. */
export function opensFor(visitor: DoorVisitor, condition: Record<string, number | string> = {}): boolean {
  const kinds = Object.entries(condition)
  return (
    !kinds.length ||
    kinds.some(([kind, value]) => met[kind as unknown as ConditionKind]?.(visitor, Number(value)))
  )
}
