import type { TouchEvent } from '../../../engine/display/touch'
import type { FightHeadBase } from './fightHeadBase'

export function setSelectable(_head: FightHeadBase, _on: boolean): void {}
export function onTouchBegin(_head: FightHeadBase): void {}
export function onStageTouchEnd(_head: FightHeadBase, _event: TouchEvent): void {}
export function onSelect(_head: FightHeadBase): void {}
export function setAnchor(_head: FightHeadBase): void {}
export function touchEffect(_head: FightHeadBase): void {}
