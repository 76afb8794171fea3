import { kindOf } from '../../core/fight/fightKinds'
import { isInFightScene, isInPeaceScene, openScene } from '../../core/fight/fightScene'
import { standingIn } from '../../world/delegates/standingIn'
import { jumpTo } from '../../world/router/jumpTo'
import type { MenuView } from './menuView'

/** What the menu calls the place where the player stands, whatever he looks at. */
export function moduleOfFight(): string | undefined {
  const type = openScene()?.fightType()
  return type !== undefined && isInFightScene(type) ? kindOf(type).module : undefined
}

/** Goes to where the player fights at the moment, whatever has come to lie over it. */
export function followFight(menu: MenuView): void {
  menu.forgetModule()
  const module = moduleOfFight()
  if (module === 'group') {
    menu.showWb('group')
    menu.goto(`group_${standingIn()!.groupId}`, true)
  } else if (module) menu.goto(module, true)
}

/** A scene that ends, or that a lost connection has ended, lets its player go home. */
export function followReturn(menu: MenuView): void {
  menu.on('scene_killed', () => jumpTo('none'))
  menu.on('socket_connected', () => isInPeaceScene() && jumpTo('none1'))
}
