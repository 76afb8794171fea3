import {
  isInBloodBattleScene,
  isInCityScene,
  isInCityWarScene,
  isInCrossTokenScene,
  isInDailyBossScene,
  isInGroupScene,
  isInGroupWarScene,
  isInGuildBattleScene,
  isInGuildBossScene,
  isInGuildDailyScene,
  isInHeroLandScene,
  isInPeaceScene,
  isInTombBossScene,
  isInVisitCapitalScene,
  isInWorldbossScene,
  isInWorldbossServerScene,
} from '../../core/fight/fightScene'
import { standingIn } from '../../world/delegates/standingIn'
import { jumpTo } from '../../world/router/jumpTo'
import type { MenuView } from './menuView'

/** What the menu calls the fights that the player can be in. */
const fights: [isThere: () => boolean, module: string][] = [
  [isInWorldbossScene, 'wb'],
  [isInWorldbossServerScene, 'serverWb'],
  [isInCityScene, 'city'],
  [isInGroupWarScene, 'groupWar'],
  [isInBloodBattleScene, 'practice'],
  [isInCrossTokenScene, 'crossToken'],
  [isInHeroLandScene, 'heroLand'],
  [isInCityWarScene, 'cityWar'],
  [isInGuildBossScene, 'guildboss'],
  [isInDailyBossScene, 'dailyBoss'],
  [isInTombBossScene, 'tombBoss'],
  [isInGuildDailyScene, 'guildDaily'],
  [isInVisitCapitalScene, 'visitCapital'],
  [isInGuildBattleScene, 'guildBattle'],
]

export const fightModules: readonly string[] = fights.map(([, module]) => module)

/** What the menu calls the place where the player stands, whatever he looks at. */
export const moduleOfFight = (): string | undefined =>
  fights.find(([isThere]) => isThere())?.[1] ?? (isInGroupScene() ? 'group' : undefined)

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
