import type { FighterId, FightSeveralPush } from '../../shared/fight'
import type { Fighter, PlayedLog } from '../fighter'
import type { FightHeadBase } from '../heads/fightHeadBase'
import type { FightPanel } from './fightPanel'

/** What the list of fighters asks for. */
export interface ListCommand {
  cmd: 'fight' | 'show' | 'fightOwner' | 'hide' | 'showInfo'
  data?: Fighter
}

// The player's target

export async function selectTarget(
  _panel: FightPanel,
  _id: FighterId | undefined,
  _sceneId: string,
  _role?: Partial<Fighter> | null,
  _head?: FightHeadBase | null,
): Promise<void> {}

export function onSelectTargetCall(
  _panel: FightPanel,
  _reply: unknown,
  _id: FighterId,
  _head?: FightHeadBase | null,
): void {}

export function setMyTarget(_panel: FightPanel, _id: FighterId): void {}
export function selectWithCmd(_panel: FightPanel, _command: ListCommand, _sceneId: string): void {}

/** Whom the player spares: 0 the own guild, 1 nobody, 2 the own server. */
export function atkRange(_panel: FightPanel): number {
  return 1
}

export function clearAtk(_panel: FightPanel): void {}

// Whose the boss is

export function statusChange(_panel: FightPanel): void {}

export function isAttackingOwner(_panel: FightPanel): boolean {
  return false
}

export function bossStatus(_panel: FightPanel): { die: boolean; monster: Partial<Fighter> } {
  return { die: true, monster: {} }
}

export function ownerClick(_panel: FightPanel): void {}

export function onUpDateIsBossOwner(
  _panel: FightPanel,
  _head: FightHeadBase | null,
  _owners: FighterId[],
): void {}

// Changes of single fighters

export function onPlayerPropertyChange(
  _panel: FightPanel,
  _change: Partial<Fighter>,
  _key: 'id' | 'uId',
): void {}

export function onMonsterPropertyChange(
  _panel: FightPanel,
  _change: Partial<Fighter> & { sceneId?: string },
): boolean {
  return false
}

export function onMonsterPropertyChange2(_panel: FightPanel, _push: FightSeveralPush): boolean {
  return false
}

// Bars

export function updateTopHp(_panel: FightPanel, _head: FightHeadBase, _log: PlayedLog): void {}

export function setHp(
  _panel: FightPanel,
  _max: number,
  _hp: number,
  _pushTime: number,
  _head: FightHeadBase,
): void {}

export function updateBossHp(_panel: FightPanel, _reset: boolean): void {}
export function refreshFightInfo(_panel: FightPanel): void {}
