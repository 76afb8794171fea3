import type { FightHeadBase } from './fightHeadBase'

export function onReady(_head: FightHeadBase): void {}
export function onExit(_head: FightHeadBase): void {}

export function reset(head: FightHeadBase): void {
  head.clearUserInfo()
}

export function pause(_head: FightHeadBase): void {}
export function resume(_head: FightHeadBase): void {}
export function refresh(_head: FightHeadBase): void {}
