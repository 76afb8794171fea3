import type { FightHeadBase } from './fightHeadBase'

export function showCD(_head: FightHeadBase, _bySect: boolean): void {}
export function showCD1(_head: FightHeadBase): void {}
export function removeCD(_head: FightHeadBase, _destroy: boolean): void {}
