import type { MoviePlayer } from '../../../framework/movie/moviePlayer'
import type { Fighter } from '../fighter'
import type { FightHeadBase } from './fightHeadBase'

export interface HeadMovie {
  name: string
  times: number
  y: number
  pooled: boolean
  kind: string
  /** For heads whose parts lie in the scene's layers. */
  sort: number
  intoLayer: boolean
  inFront: boolean
}

export function addMovie(_head: FightHeadBase, _movie: HeadMovie): MoviePlayer | null {
  return null
}

export function removeMovie(_head: FightHeadBase, _name: string): void {}
export function addGuildMv(_head: FightHeadBase, _icon: string | number): void {}
export function removeGuildMv(_head: FightHeadBase): void {}
export function violentMv(_head: FightHeadBase): void {}
export function removeViolent(_head: FightHeadBase): void {}
export function bossViolent(_head: FightHeadBase): void {}
export function eliteBossMv(_head: FightHeadBase, _update: Partial<Fighter>): void {}
export function removeEliteBossMv(_head: FightHeadBase, _update: Partial<Fighter>): void {}
export function shake(_head: FightHeadBase, _kind: string): void {}
export function shootShake(_head: FightHeadBase): void {}
export function playEffect(_sound: string): void {}
