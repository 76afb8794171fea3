import { FightHeadType } from '../../shared/fight'
import type { FightHeadBase, Leaving } from './fightHeadBase'

export function dieEffect(
  _head: FightHeadBase,
  done: (() => void) | null | undefined,
  _delay: number,
  _kind: Leaving,
  _hide: boolean,
): void {
  done?.()
}

export function checkDeadEffect(_head: FightHeadBase): void {}
export function thisEnough(_head: FightHeadBase, _enabled: boolean): void {}

export function isPlayRebornEffect(head: FightHeadBase): boolean {
  return head.userType === FightHeadType.Boss
}

export function reborn(_head: FightHeadBase): void {}
