import { singleton } from '../../../framework/runtime/singleton'
import { UserInfoService } from '../../core/player/userInfoService'
import type { FightPanel } from './fightPanel'

/** Levels and quests that a fight brought are told only after its result. */
export function holdEffects(panel: FightPanel): void {
  if (panel._holdsEffects) return
  panel._holdsEffects = true
  singleton(UserInfoService).lockChange(true)
}

/** Also when the scene closes before any result was seen. */
export function releaseEffects(panel: FightPanel): void {
  if (!panel._holdsEffects) return
  panel._holdsEffects = false
  singleton(UserInfoService).lockChange(false)
}
