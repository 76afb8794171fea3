import { PropertySet } from '../../core/attributes/propertySet'
import type { FightBuff, FightHeadBuffType } from '../../shared/fight'
import type { FightHeadBase } from './fightHeadBase'

export function customBuff(
  _head: FightHeadBase,
  _id: number,
  _type: FightHeadBuffType,
  _end?: number | null,
): void {}

export function hasBuff(_head: FightHeadBase, _type: FightHeadBuffType): boolean {
  return false
}

export function getBuff(_head: FightHeadBase, _type: FightHeadBuffType): FightBuff | null {
  return null
}

export function getBuffData(_head: FightHeadBase, _type: FightHeadBuffType): FightBuff | null {
  return null
}

export function getAllBuffs(head: FightHeadBase): FightBuff[] {
  return [...(head._record?.buffs ?? [])]
}

export function getBuffPropertys(_head: FightHeadBase): PropertySet {
  return PropertySet.create()
}

export function removeAllBuffs(_head: FightHeadBase): void {}
