import { tr } from '../../../framework/data/locale'
import { put } from '../../../framework/runtime/events'
import { ActivityManager } from '../activity/activityManager'
import { funOpen } from '../gates/funOpen'
import { getGameSetValue } from '../player/gameSet'
import { getUserField } from '../player/userField'
import { ModuleClickEvent } from '../report/statEvents'
import { statClick } from '../report/statReport'
import { whileInSession } from '../session/onSessionEnd'
import { screens } from '../session/screens'
import { bundleLoader, type Feature, openFeature } from './bundles'
import { ModuleOpener } from './moduleOpener'
import { type BossList, openerPorts } from './openerPorts'
import { DailyBossTab } from './viewTypes'

const bosses: Feature = {
  bundle: 'dailyboss',
  name: 'dailyBoss',
  theme: 'dailyBoss',
  locale: 'dailyBoss',
  resGroup: 'dailyBoss',
  noRecord: true,
}
const tomb: Feature = { bundle: 'tomb', locale: 'tomb&tomb1' }

/** The clicks on the kinds of daily bosses, in the order of their numbers. */
const { lilian1, lilian2, lilian3 } = ModuleClickEvent
const bossClicks = [0, lilian1, lilian2, lilian3]

/** A boss, the figure that is attacked, its type, and what follows once the fight stands. */
type FightArgs = [scene?: unknown, target?: unknown, type?: unknown, done?: unknown]

async function bossesWithList(list: BossList) {
  const bundle = await openFeature(bosses)
  await whileInSession(openerPorts.refreshBosses(list))
  return bundle
}

/** Nothing that the player has open may lie over the fight. */
function clearWay(): void {
  put('unselect_menu_enter_fight', false, 'wb')
  screens.clearBoxes()
}

/** Whoever leaves a fight waits for the list behind it with all touches locked: what fails there has to reach him. */
export const bossOpeners = {
  async openDailyBoss(type?: number | null, callback?: unknown): Promise<void> {
    const { DailyBossPanel } = await bossesWithList('daily')
    if (type) statClick(bossClicks[type])
    await DailyBossPanel.show(DailyBossTab.daily, callback)
  },

  async openGuildBoss(_ignored?: unknown, callback?: unknown): Promise<void> {
    const { DailyBossPanel } = await bossesWithList('guild')
    await DailyBossPanel.show(DailyBossTab.guild, callback)
  },

  async openDailyBossInfo(bossId: number): Promise<void> {
    const { DailyBossInfoPanel } = await bossesWithList('daily')
    DailyBossInfoPanel.show(openerPorts.bossModel('daily', bossId))
  },

  async openGuildBossInfo(bossId: number): Promise<void> {
    const { GuildBossInfoBox } = await bossesWithList('guild')
    GuildBossInfoBox.show(openerPorts.bossModel('guild', bossId))
  },

  async openDailyBossFight(...args: FightArgs): Promise<void> {
    const { DailyBossFightPanel } = await openFeature(bosses)
    console.log('进日常历练')
    clearWay()
    await DailyBossFightPanel.enter(...args)
  },

  async openGuildBossFight(...args: FightArgs): Promise<void> {
    const { GuildBossFightPanel } = await openFeature(bosses)
    clearWay()
    await GuildBossFightPanel.enter(...args)
  },

  async openTomb(_ignored?: unknown, arg?: unknown): Promise<void> {
    const { TombMapPanel } = await openFeature({ ...tomb, resGroup: 'tomb' })
    await TombMapPanel.show(arg)
  },

  async openTombFight(...args: FightArgs): Promise<void> {
    const { TombBossFightPanel } = await openFeature(tomb)
    await TombBossFightPanel.enter(...args)
  },

  async enterTombFight(info: { cId: number; id: number }): Promise<void> {
    const { TombBossInfoPanel } = await openFeature(tomb)
    TombBossInfoPanel.show(info)
  },

  /** Who enters a round for the first time needs the guild as it is now. */
  async openHeroLand(bossId?: number | null, model?: unknown, callback?: unknown): Promise<void> {
    const { HeroLandMainPanel } = await openFeature({ bundle: 'heroLand', theme: 'heroLand' })
    const isNewRound = getGameSetValue('heroLand_start') !== ActivityManager.getActivity('heroLand')?.start
    if (isNewRound && getUserField('guildId')) await whileInSession(openerPorts.refreshGuild())
    await (bossId ? HeroLandMainPanel.show1(bossId) : HeroLandMainPanel.show(model, callback))
  },

  /** Leads back to the world when the arena cannot be had. */
  async openArena(kind = 'local'): Promise<void> {
    if (!funOpen.isOpen('arena')) {
      screens.tooltip(tr('main@permissionDenied'))
      return
    }
    const source = bundleLoader('arena')
    try {
      const { ArenaMainPanel } = await ModuleOpener({
        source,
        name: 'arena',
        resGroup: 'arena&arenaBottom',
        locale: 'arena',
        theme: 'arena',
        noRecord: true,
        getInfo:
          kind === 'local' ? { route: 'nar.a', cache: 'NewArena.getInfo', invalid: () => true } : undefined,
      })
      ArenaMainPanel.show(kind)
      statClick(ModuleClickEvent.huashanlunjian)
    } catch (error) {
      console.error(error)
      put('goto_module', 'world', true)
    }
  },
}
