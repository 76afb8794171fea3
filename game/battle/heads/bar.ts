import type { FightHeadBase } from './fightHeadBase'

export function setHp({ _record: record }: FightHeadBase, value: number): void {
  if (record) record.hp = value
}

export function setMaxHp({ _record: record }: FightHeadBase, value: number): void {
  if (record) record.maxHp = value
}

export function bloodline(_head: FightHeadBase): number {
  return 1
}

export function refreshHp(_head: FightHeadBase): void {}
export function updateBloodColor(_head: FightHeadBase): void {}
export function updateBloodBg(_head: FightHeadBase): void {}
export function reduceHpEffect(_head: FightHeadBase): void {}
export function addHeal(_head: FightHeadBase): void {}
export function removeHeal(_head: FightHeadBase): void {}
