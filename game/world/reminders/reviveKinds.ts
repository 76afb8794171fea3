/*
 * Brings three sources of bosses into one shape, so that the panel and its rows can treat them
 * alike. For each kind, load has to finish before tabs is called, since tabs reads the lists
 * without waiting. The main kind is divided by level, the daily one by type, and the guild's has a
 * single part. Rows are made when a part's bosses are asked for, and carry the function that
 * changes the subscription.
 */
import { tr } from '../../../framework/data/locale'
import { isGuildBossOpen } from '../../core/gates/funRules'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { checkCondition } from '../../core/player/conditions'
import { getLowestDailyBoss } from '../../core/scenes/bosses'
import { DailyBossList, isDailyBossLvOut } from '../../models/bosses/dailyBossList'
import { GuildBossList } from '../../models/bosses/guildBossList'
import type { TrialBoss } from '../../models/bosses/trialBoss'
import { FunKey } from '../../shared/funKey'
import type { MissionBoss } from '../bosses/missionBoss'
import { MissionBossList } from '../bosses/missionBossList'
import { subscribeRevive } from '../bosses/reminders'
import { bandName, isInBand, levelBands } from '../maps/levelBands'

export type ReviveKindName = 'main' | 'dailyFb' | 'guildFb'

/** A boss whose return can be announced to the player. */
export interface RemindedBoss {
  name: string
  lv: number
  place: string
  icon: number
  /** The frame of the portrait. */
  cShow: number
  /**
   * A copy from the time the row was made; ReviveItem updates it after a successful subscribe.
   */
  isSign: boolean
  /** False when the server refused. */
  subscribe(isOn: boolean): Promise<boolean>
  /** Says that the player has grown too strong for this one, who is then not announced any more. */
  tellOutgrown?: () => void
}

/** The bosses of one part of the game. */
export interface ReviveKind {
  /** A text key. */
  label: string
  isOpen(): boolean
  /** Asks the server which of them the player awaits, and how they are. */
  load(): Promise<void>
  /**
   * The bosses are a function so that a tab makes its rows only when it is shown, with the marks
   * of that moment.
   */
  tabs(): { label: string; bosses(): RemindedBoss[] }[]
}

/** In the order of their tabs. */
export const reviveKinds: Record<ReviveKindName, ReviveKind> = {
  main: {
    label: 'main@jianghulu',
    isOpen: () => true,
    async load() {
      await MissionBossList.i.req()
      await MissionBossList.i.getRevive()
    },
    tabs() {
      const bosses = MissionBossList.i.getBossList()
      // The 1 also covers an empty list, where the maximum of nothing would be minus infinity.
      const highest = Math.max(1, ...bosses.map(({ monsterLv = 1 }) => monsterLv))
      // Bands that begin at or above the highest boss get no tab. One that begins at 1 stays even
      // if the highest level is 1 too.
      return levelBands
        .filter(({ min }) => min < highest || min === 1)
        .map((band) => ({
          label: bandName(band),
          bosses: () => bosses.filter(({ monsterLv = 1 }) => isInBand(monsterLv, band)).map(remindedOf),
        }))
    },
  },
  dailyFb: {
    label: 'main@dailyBoss',
    isOpen: () => FunUnlockManager.i.isOpen(FunKey.dailyBoss),
    load: () => loadTrials(DailyBossList.i),
    // Types that the player has not reached get no tab, so the result can be empty.
    tabs: () =>
      [1, 2, 3, 4].filter(isReached).map((type) => {
        // The same text names the tab and stands as the place of its bosses.
        const label = tr(`main@dailyboss_info_${type}`)
        return { label, bosses: () => trialsIn(DailyBossList.i.getListByType(type), label) }
      }),
  },
  guildFb: {
    label: 'main@guildDaily',
    isOpen: () => isGuildBossOpen(),
    load: () => loadTrials(GuildBossList.i),
    tabs() {
      const label = tr('main@guildDaily_name')
      return [{ label, bosses: () => trialsIn(GuildBossList.i.getList(), label) }]
    },
  },
}

async function loadTrials(list: DailyBossList | GuildBossList): Promise<void> {
  await list.req()
  await list.getRevive()
}

function isReached(type: number): boolean {
  // A type without any boss counts as not reached.
  const lowest = getLowestDailyBoss(type)
  return !!lowest && checkCondition(lowest, false)
}

/**
 * Locked bosses get no row. The key tellOutgrown is added only for a boss whom the player has
 * outgrown, because ReviveItem goes by its presence: with it the limit picture shows and a tap
 * explains, without it the box can be ticked.
 */
const trialsIn = (bosses: TrialBoss[], place: string): RemindedBoss[] =>
  bosses
    .filter((boss) => !boss.isLock())
    .map((boss) => ({
      name: tr(boss.name),
      lv: boss.monsterLv,
      place,
      icon: boss.monsterIcon,
      cShow: boss.cShow,
      isSign: boss.isSign,
      subscribe: (isOn) => boss.changeRevive(isOn ? 1 : 0),
      ...(isDailyBossLvOut(boss.c) && { tellOutgrown: () => void isDailyBossLvOut(boss.c, true) }),
    }))

function remindedOf(boss: MissionBoss): RemindedBoss {
  // A missing level counts as 1 here as in the tabs above, so the level shown and the band agree.
  // These rows have no tellOutgrown and can therefore be ticked at any level.
  const { name = '', monsterLv = 1, monsterIcon = 0, missionC } = boss
  return {
    name: tr(name),
    lv: monsterLv,
    place: missionC.name,
    icon: monsterIcon,
    cShow: boss.cShow ?? 0,
    isSign: boss.isSign,
    subscribe: (isOn) => subscribeRevive(boss, isOn),
  }
}
