import type { DisplayObject } from '../../../engine/display/displayObject'
import { fightClock } from '../../core/fight/fightClock'
import { SkillKind } from '../../shared/fight'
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

/** Enough power for one release, or the skill still runs. */
export function canJuexueRelease({ getUserInfo: record }: FightHeadBase, kind: SkillKind): boolean {
  if (!record) return false
  const { cardSkillVal = 0, cardSkillOneCon = 0, skill } = record
  return cardSkillVal >= cardSkillOneCon || (skill?.[kind]?.ts ?? 0) * 1000 > fightClock()
}

/** The shield of the defence ultimate, and until when it stands. */
export function defJuexueTs({ getUserInfo: record, group }: FightHeadBase): { ts: number; mv: string } {
  return { ts: record?.skill?.[SkillKind.JueXueDef]?.ts ?? 0, mv: `unique_skill_def_${group}` }
}

export function defMijiTs(_head: FightHeadBase): { ts: number; mv: string; id: number } | null {
  return null
}
