import type { FightHeadBase } from './fightHeadBase'

export function isHideFace(_head: FightHeadBase): boolean {
  return false
}

export function checkHideFaceEffect(_head: FightHeadBase): boolean {
  return true
}

export function refreshHideFaceLis(_head: FightHeadBase): void {}
export function hideFaceEffect(_head: FightHeadBase, _toMasked: boolean, _done: () => void): void {}
