import { kindOfModule } from '../../core/fight/fightKinds'
import { getSessionValue } from '../../core/session/sessionValues'
import { FightType } from '../../shared/fight'
import { ModuleBehavior } from '../../ui/views/moduleBehavior'
import { standingIn } from '../../world/delegates/standingIn'

/** Which bars belong to what the player looks at. Each follows a rule of its own. */

const isSect = (module: string) => module === 'group' || module.startsWith('group_')
const isSwitching = () => getSessionValue('switch_scene') === 1

const fillsScreen = (module: string) => kindOfModule(module)?.fillsScreen === true

export function isProfileWanted(module = ModuleBehavior.getCurModule()): boolean {
  if (isSect(module)) return !standingIn()?.isOut()
  return module !== 'guildboss' && !fillsScreen(module)
}

const places = new Set(['world', 'city', 'guild', 'peace', 'groupMap'])

/** The player's head and name, with which the announcements of events come and go. */
export function isHeadWanted(module = ModuleBehavior.getCurModule()): boolean {
  return isSect(module) ? !!standingIn()?.isIn() : places.has(module)
}

const withTools = new Set(['world', 'groupMap', 'guild', 'city'])

export function areToolsWanted(module = ModuleBehavior.getCurModule()): boolean {
  const fight = standingIn()
  if (isSect(module)) return !fight?.isOut()
  if (module !== 'guildboss') return withTools.has(module)
  return !isSwitching() && (!fight?.isIn() || fight.fightType() !== FightType.guildBoss)
}

/** Whether the chat line lies over the menu; where there is none it leads back to the map. */
export function isMenuBelowChat(module = ModuleBehavior.getCurModule()): boolean {
  const fight = standingIn()
  if (isSect(module)) return !fight?.isOut()
  if (module !== 'guildboss') return !fillsScreen(module)
  return !isSwitching() && !!fight && fight.fightType() !== FightType.guildBoss
}
