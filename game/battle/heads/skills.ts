import type { DisplayObject } from '../../../engine/display/displayObject'
import type { SkillKind } from '../../shared/fight'
import type { FightHeadBase } from './fightHeadBase'

export function showJuexueBtn(_head: FightHeadBase, _kind: SkillKind): boolean {
  return false
}

export function showJuexueList(_head: FightHeadBase): void {}
export function refreshAnger(_head: FightHeadBase): void {}
export function refreshJuexueProgress(_head: FightHeadBase): void {}

export function addJuexueWhiteTween(_head: FightHeadBase, _image: DisplayObject): number {
  return 0
}

export function addJuexueLightTween(_head: FightHeadBase, _delay: number, _image: DisplayObject): void {}
export function juexueShout(_head: FightHeadBase, _side: 'atk' | 'def'): void {}
export function mijiShoot(_head: FightHeadBase): void {}

export function canJuexueRelease(_head: FightHeadBase, _kind: SkillKind): boolean {
  return false
}

export function defJuexueTs(_head: FightHeadBase): { ts: number; mv: string } {
  return { ts: 0, mv: '' }
}

export function defMijiTs(_head: FightHeadBase): { ts: number; mv: string; id: number } | null {
  return null
}
