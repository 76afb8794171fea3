import type { FightModule } from '../fight/fightKinds'
import type { growthOpeners } from './catalogue'
import type { ArmTabType } from './viewTypes'

/** What the menu at the foot of the screen leads to, and what each part can be opened with. */
export interface Modules extends Record<FightModule | 'world' | 'groupMap' | 'skill' | 'myHome', []> {
  equip: Parameters<typeof growthOpeners.openEquip>
  arm: [tab?: ArmTabType]
  guild: [place?: 'shop' | 'build' | 'boss'] | [place: 'join', room: number]
  dailyBossMain: [boss: { type: number }]
  dailyBossList: [shown?: () => void]
  guildBossList: [shown?: () => void]
  [sect: `group_${number}`]: []
}

/** A module's key, whether it opens or is only marked, and what it opens with. */
export type ModuleWay = {
  [Key in keyof Modules]: [key: Key, opens?: boolean, ...args: Modules[Key]]
}[keyof Modules]

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    goto_module: ModuleWay
  }
}
