import { tr } from '../../../framework/data/locale'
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
  tabs(): { label: string; bosses(): RemindedBoss[] }[]
}

/** In the order of their tabs; features with bosses of their own add them. */
export const reviveKinds: { [Name in ReviveKindName]?: ReviveKind } = {
  main: {
    label: 'main@jianghulu',
    isOpen: () => true,
    async load() {
      await MissionBossList.i.req()
      await MissionBossList.i.getRevive()
    },
    tabs() {
      const bosses = MissionBossList.i.getBossList()
      const highest = Math.max(1, ...bosses.map(({ monsterLv = 1 }) => monsterLv))
      return levelBands
        .filter(({ min }) => min < highest || min === 1)
        .map((band) => ({
          label: bandName(band),
          bosses: () => bosses.filter(({ monsterLv = 1 }) => isInBand(monsterLv, band)).map(remindedOf),
        }))
    },
  },
}

function remindedOf(boss: MissionBoss): RemindedBoss {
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
