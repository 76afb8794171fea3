import { getSessionValue } from '../../core/session/sessionValues'
import { FightType } from '../../shared/fight'
import { standingIn } from '../../world/delegates/standingIn'

/** Fights that need the whole screen. */
const fights = new Set([
  ...['dailyBoss', 'guildDaily', 'groupWar', 'practice', 'crossToken', 'heroLand'],
  ...['wb', 'serverWb', 'visitCapital', 'guildBattle', 'tombBoss'],
])

/** Whether the bar belongs to what the player looks at. */
export function isBarShown(module: string): boolean {
  const fight = standingIn()
  if (module === 'group' || module.startsWith('group_')) return !fight?.isOut()
  if (module !== 'guildboss') return !fights.has(module)
  const isBossFight = fight?.isIn() && fight.fightType() === FightType.guildBoss
  return getSessionValue('switch_scene') !== 1 && !isBossFight
}
