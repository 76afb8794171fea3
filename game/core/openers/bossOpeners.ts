/*
 * Opens daily and guild bosses, the tomb, the hero land and the arena. An opener loads its bundle,
 * refreshes where needed what the view will read, and then shows or enters the view. openFeature
 * is called before anything is awaited because it picks up openWhile's test at once; when that
 * test has turned false, its promise never settles and the steps after it do not run.
 */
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
import { type Bundles, bundleLoader, type Feature, openFeature } from './bundles'
import { type BossList, openerPorts } from './openerPorts'
import { DailyBossTab } from './viewTypes'

const bosses: Feature<'dailyboss'> = {
  bundle: 'dailyboss',
  name: 'dailyBoss',
  theme: 'dailyBoss',
  locale: 'dailyBoss',
  resGroup: 'dailyBoss',
  noRecord: true,
}
const tomb: Feature<'tomb'> = { bundle: 'tomb', locale: 'tomb&tomb1' }

/** The clicks on the kinds of daily bosses, in the order of their numbers. */
const { lilian1, lilian2, lilian3 } = ModuleClickEvent
/**
 * Index 0 is only a filler, since the kinds count from 1: type 2 gives lilian2. openDailyBoss
 * skips the count for 0, null or undefined.
 */
const bossClicks = [0, lilian1, lilian2, lilian3]

type Bosses = Bundles['dailyboss']
type Tomb = Bundles['tomb']

async function bossesWithList(list: BossList) {
  const bundle = await openFeature(bosses)
  // The list comes after the bundle, so a missing feature ends the opener before any refresh
  // starts, and the view opens only once the refresh is through.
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
  async openDailyBoss(type?: number | null, callback?: () => void): Promise<void> {
    const { DailyBossPanel } = await bossesWithList('daily')
    if (type) statClick(bossClicks[type])
    await DailyBossPanel.show(DailyBossTab.daily, callback)
  },

  async openGuildBoss(_ignored?: unknown, callback?: () => void): Promise<void> {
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

  async openDailyBossFight(...args: Parameters<Bosses['DailyBossFightPanel']['enter']>): Promise<void> {
    const { DailyBossFightPanel } = await openFeature(bosses)
    console.log('进日常历练')
    // Only now, with the bundle at hand: a failed load has left the player's boxes as they were.
    clearWay()
    await DailyBossFightPanel.enter(...args)
  },

  async openGuildBossFight(...args: Parameters<Bosses['GuildBossFightPanel']['enter']>): Promise<void> {
    const { GuildBossFightPanel } = await openFeature(bosses)
    clearWay()
    await GuildBossFightPanel.enter(...args)
  },

  async openTomb(_ignored?: unknown, callback?: () => void): Promise<void> {
    const { TombMapPanel } = await openFeature({ ...tomb, resGroup: 'tomb' })
    await TombMapPanel.show(callback)
  },

  async openTombFight(...args: Parameters<Tomb['TombBossFightPanel']['enter']>): Promise<void> {
    const { TombBossFightPanel } = await openFeature(tomb)
    await TombBossFightPanel.enter(...args)
  },

  async enterTombFight(...info: Parameters<Tomb['TombBossInfoPanel']['show']>): Promise<void> {
    const { TombBossInfoPanel } = await openFeature(tomb)
    TombBossInfoPanel.show(...info)
  },

  /** Who enters a round for the first time needs the guild as it is now. */
  async openHeroLand(bossId?: number | null, isAtOnce?: boolean, callback?: () => void): Promise<void> {
    const { HeroLandMainPanel } = await openFeature({ bundle: 'heroLand', theme: 'heroLand' })
    // A new round is one whose start differs from the stored heroLand_start. The guild is
    // refreshed only for a player who has one, and before the panel shows.
    const isNewRound = getGameSetValue('heroLand_start') !== ActivityManager.getActivity('heroLand')?.start
    if (isNewRound && getUserField('guildId')) await whileInSession(openerPorts.refreshGuild())
    // A boss id of null, undefined or 0 leads to the main view; with a boss, isAtOnce and callback
    // are not passed on.
    await (bossId ? HeroLandMainPanel.show1(bossId) : HeroLandMainPanel.show(isAtOnce, callback))
  },

  /** Leads back to the world when the arena cannot be had. */
  async openArena(
    ...[kind = 'local']: Parameters<Bundles['arena']['ArenaMainPanel']['show']>
  ): Promise<void> {
    if (!funOpen.isOpen('arena')) {
      screens.tooltip(tr('main@permissionDenied'))
      return
    }
    // Called only for its throw, and outside the try: with no arena in the build the player is
    // told and the opener rejects, whereas a failure inside the try leads to the world instead.
    bundleLoader('arena')
    try {
      const { ArenaMainPanel } = await openFeature({
        bundle: 'arena',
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
      // The error stops here, so the caller sees the opener end normally. openFeature has already
      // handed a lost file or answer to errorHandler.
      console.error(error)
      put('goto_module', 'world', true)
    }
  },
}
