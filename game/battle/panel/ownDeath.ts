import type { RebornOffer } from '../fighter'
import type { FightPanel } from './fightPanel'

export function myDie(_panel: FightPanel): void {}
export function meDrop(_panel: FightPanel): void {}

export function rebornData(panel: FightPanel): RebornOffer {
  return { cost: 0, lft: 0, buy: () => panel._delegate.reborn(), endTime: 0 }
}

export function reborn(_panel: FightPanel): void {}
