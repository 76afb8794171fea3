/*
 * Tells from a module's key, the fight at hand and the session whether the bar may show.
 */
import { kindOfModule } from '../../core/fight/fightKinds'
import { getSessionValue } from '../../core/session/sessionValues'
import { FightType } from '../../shared/fight'
import { standingIn } from '../../world/delegates/standingIn'

/** Whether the bar belongs to what the player looks at. */
export function isBarShown(module: string): boolean {
  const fight = standingIn()
  if (module === 'group' || module.startsWith('group_')) return !fight?.isOut()
  // A module without a known kind gives undefined here, and so keeps the bar.
  if (module !== 'guildboss') return !kindOfModule(module)?.fillsScreen
  const isBossFight = fight?.isIn() && fight.fightType() === FightType.guildBoss
  return getSessionValue('switch_scene') !== 1 && !isBossFight
}
