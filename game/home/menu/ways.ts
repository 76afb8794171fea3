import { fightModules } from '../../core/fight/fightKinds'
import { isInGroupScene } from '../../core/fight/fightScene'
import { bundleLoader, openWhile } from '../../core/openers/bundles'
import type { Modules } from '../../core/openers/modules'
import { OpenModule } from '../../core/openers/openModule'
import { getUserField } from '../../core/player/userField'
import { standingIn } from '../../world/delegates/standingIn'
import type { Outcome } from '../../world/router/journey'
import { jumpTo } from '../../world/router/jumpTo'
import type { MenuView } from './menuView'

type Way = (menu: MenuView, ...args: unknown[]) => unknown
type Ways = { [Key in keyof Modules]: (menu: MenuView, ...args: Modules[Key]) => unknown }

/** What each module's key opens. */
const ways: Partial<Ways> = {
  equip: (_, ...args) => OpenModule.openEquip(...args),
  skill: () => OpenModule.openWuxue(),
  arm: (_, tab) => OpenModule.openArm('main', tab),
  myHome: () => OpenModule.openMyHome(),
  guild: (_, ...[place, room]) => OpenModule.openNewJinLan(place === 'join' ? [place, room] : place),
  dailyBossList: (_, shown) => OpenModule.openDailyBoss(null, shown),
  dailyBossMain: (_, kind) => OpenModule.openDailyBoss(kind.type),
  guildBossList: (menu, shown) => {
    const opening = OpenModule.openGuildBoss(true, shown)
    menu.showWb('guildBossList')
    return opening
  },
  world: (menu) => menu.enterScene(),
  groupMap: (menu) => menu.enterGroupMapScene(),
  group: (menu) => {
    const sect = getUserField('group')
    return enterSect(menu, sect, standingIn()?.cId === sect)
  },
}
for (const fight of fightModules) ways[fight] ??= (menu) => menu.showWb(fight)

/** They lie over everything, and would cover what the player has gone on to while they were loaded. */
const panels = new Set(['equip', 'skill', 'arm', 'myHome', 'guild'])

/** Settles once the module stands. False: the player may not go there, and knows why; it fails when it cannot be had. */
export async function openModule(menu: MenuView, key: string, args: unknown[]): Promise<boolean> {
  // Whoever asks for a module has put what fits it.
  const way = Object.hasOwn(ways, key) && (ways[key as keyof Ways] as Way)
  if (way) {
    const open = () => way(menu, ...args)
    const isPanel = panels.has(key)
    return (await (isPanel ? openWhile(() => menu.getCurModule() === key, open) : open())) !== 'refused'
  }
  if (!key.startsWith('group_')) return true
  const sect = Number(key.slice('group_'.length))
  return (await enterSect(menu, sect, standingIn()?.groupId === sect)) !== 'refused'
}

async function enterSect(menu: MenuView, sect: number, isThere: boolean): Promise<Outcome> {
  if (isThere && isInGroupScene()) {
    menu.showWb('group')
    return 'arrived'
  }
  // The road there only says that there is none; the menu has to know it, too.
  bundleLoader('scenes/sect')
  return jumpTo(`group_in_${sect}`)
}
