import type { Fighter } from '../../battle/fighter'
import type { FightHeadBase } from '../../battle/heads/fightHeadBase'
import { TimeCountFightHead } from '../../battle/heads/timeCount'
import { addBoss } from '../../battle/panel/heads'
import { FightHeadType } from '../../shared/fight'
import type { ChapterPanel } from './chapterPanel'

const times: Partial<Record<FightHeadType, number>> = {
  [FightHeadType.PickMonster]: 10_000,
  [FightHeadType.SpecialMonster]: 20_000,
}

/** Inside, what stands beside the boss is there for a while only, and shows how long. */
export function timedBoss(panel: ChapterPanel, role: Fighter): FightHeadBase | undefined {
  const ms = panel.isIn && times[role.type]
  return addBoss(panel, role, () => (ms ? new TimeCountFightHead(ms) : panel.createFightHead(role)))
}
