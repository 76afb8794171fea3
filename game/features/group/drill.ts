import { put } from '../../../framework/runtime/events'
import type { FightHeadBase } from '../../battle/heads/fightHeadBase'
import type { FightPanel } from '../../battle/panel/fightPanel'
import { fightClock } from '../../core/fight/fightClock'
import { FightEvents } from '../../core/fight/fightEvents'
import { serverNow } from '../../core/time/serverClock'
import type { FighterId } from '../../shared/fight'
import { revive, strike, type Tick } from './strikes'

/** How often those who train take their turn. */
export const turnMs = 500

/** A turn of all who train here. The scene plays it like one that the server tells. */
export function drill(
  panel: FightPanel,
  attackers: readonly (FightHeadBase | null | undefined)[],
  memory: Map<FighterId, Tick>,
  left: 0 | 1,
): void {
  const { ms } = panel._data
  const now = serverNow()
  for (const monster of revive(ms, now)) panel.getMonster(monster.id)?.setUserInfo(monster)
  const strikers = attackers.flatMap((head) => head?.getUserInfo ?? [])
  const logs = strike(strikers, ms, memory, now, left)
  if (!logs.length) return
  const sceneId = panel._delegate.sceneId()
  put(FightEvents.fight_push_fight, { atkIds: '', logs, pushTime: fightClock(), sceneId })
}
