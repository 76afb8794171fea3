import { type FighterId, FightHeadType } from '../../shared/fight'
import type { FightOver, PlayedLog, RebornOffer } from '../fighter'
import type { FightHeadBase } from '../heads/fightHeadBase'
import type { FightPanel } from './fightPanel'

// Fighters fall

export function fighterDie(
  _panel: FightPanel,
  _head: FightHeadBase,
  _log?: PlayedLog | null,
  _attacker?: FighterId | null,
): void {}

export function delayRemove(
  _panel: FightPanel,
  _id: FighterId,
  _head: FightHeadBase | null,
  _isMonster: boolean,
): void {}

export function isRemoveMsOnDie(_panel: FightPanel, _id: FighterId): boolean {
  return false
}

export function waitRecover(_panel: FightPanel, _id: FighterId): void {}

export function getDieEffectDelay(_panel: FightPanel, _attacker: FighterId): number {
  return 0
}

export function checkDie(_panel: FightPanel): void {}

export function isBossDead(_panel: FightPanel, _type = FightHeadType.Boss, _except?: number): boolean {
  return true
}

export function getBossHeadList(_panel: FightPanel): FightHeadBase[] {
  return []
}

// The player falls

export function myDie(_panel: FightPanel): void {}
export function meDrop(_panel: FightPanel): void {}

export function rebornData(panel: FightPanel): RebornOffer {
  return { cost: 0, lft: 0, buy: () => panel._delegate.reborn(), endTime: 0 }
}

export function reborn(_panel: FightPanel): void {}

// Results

export function fightOver(_panel: FightPanel, _push: FightOver): void {}
export function delayOver(_panel: FightPanel): void {}

// Courage for diamonds

export function setInspire(_panel: FightPanel, _level: number): void {}
export function createInspireView(_panel: FightPanel): void {}
export async function fightInspire(_panel: FightPanel, _kind: 'gc' | 'prop'): Promise<void> {}
