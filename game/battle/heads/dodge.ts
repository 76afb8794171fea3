import type { FightHeadBase } from './fightHeadBase'

export function dodge(_head: FightHeadBase, _on: boolean): void {}
