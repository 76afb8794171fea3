import type { FighterId } from '../../shared/fight'
import type { Fighter } from '../fighter'
import type { FightHeadBase } from './fightHeadBase'

export function dieClear(_head: FightHeadBase): void {}
export function setOwner(_head: FightHeadBase, _owner?: Partial<Fighter> | null, _text?: string): void {}
export function setHolder(_head: FightHeadBase, _holder?: FighterId | null, _missionId?: number): void {}
export function fightStatus(_head: FightHeadBase, _on: boolean): void {}
export function setFight(_head: FightHeadBase): void {}
export function setAtk(_head: FightHeadBase, _on?: boolean | null): void {}
export function onUpDateEnemyState(_head: FightHeadBase, _isEnemy?: boolean): void {}
export function setHuntTime(_head: FightHeadBase, _time: number): void {}
export function setChoose(_head: FightHeadBase, _on: boolean): void {}
export function refreshChoose(_head: FightHeadBase): void {}
export function onUpDateEscortTime(_head: FightHeadBase): void {}
export function onUpDateFadeTime(_head: FightHeadBase): void {}
export function onUpDateNextAoeTime(_head: FightHeadBase): void {}
export function showSeatFloatHandle(_head: FightHeadBase, _on: boolean): void {}
export function pickItem(_head: FightHeadBase, _on: boolean): void {}
export function addRedRule(_head: FightHeadBase, _rule: string): void {}
export function showRedType(_head: FightHeadBase, _kind: string): void {}
export function onUpdateFDu(_head: FightHeadBase, _durability?: number): void {}
