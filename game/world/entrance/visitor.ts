import { FunUnlockManager } from '../../core/gates/funUnlock'
import { getBlock } from '../../core/net/getBlock'
import { getUserField } from '../../core/player/userField'
import { FunKey } from '../../shared/funKey'
import type { UserRecord } from '../../shared/userRecord'
import { type DoorVisitor, opensFor } from '../../shared/world/conditions'
import type { MissionRow } from '../../shared/world/rows'

/** How many monsters the player has killed before the door to a level. */
export function doorKills(mission: MissionRow): number {
  return getBlock('Scene.condition')?.l?.[mission.id] ?? 0
}

/** Whether the level lets the player in. */
export function meetsCondition(mission: MissionRow, isBossDead: () => boolean): boolean {
  const visitor: DoorVisitor = {
    i: getUserField() as UserRecord,
    showList: getBlock('Show.getList')?.l ?? [],
    hasArmPass: () => FunUnlockManager.i.isOpen(FunKey.yanbing),
    kills: () => doorKills(mission),
    isBossDead,
  }
  return opensFor(visitor, mission.condition)
}
