import type { FightAngerPush, FighterId, SkillKind, SkillState } from '../../shared/fight'
import type { Fighter } from '../fighter'
import type { FightHeadBase } from '../heads/fightHeadBase'
import type { FightPanel } from './fightPanel'

export type SkillSide = 'atk' | 'def'

export async function act_skill(
  _panel: FightPanel,
  _side: SkillSide,
  _id: FighterId,
  _sceneId: string,
  _role: Fighter,
  _head: FightHeadBase,
): Promise<void> {}

export async function act_miJi(
  _panel: FightPanel,
  _side: SkillSide,
  _id: FighterId,
  _sceneId: string,
  _role: Fighter,
  _head: FightHeadBase,
): Promise<void> {}

export function angerChange(_panel: FightPanel, _push: FightAngerPush & { pushTime?: number }): void {}
export function juexueStart(_panel: FightPanel, _side: SkillSide, _end: number): void {}
/** Of one side, or of several with "&" between them. */
export function juexueEnd(_panel: FightPanel, _sides: string): void {}

export function setSkillProperty(
  _role: Fighter | null | undefined,
  _kind: SkillKind,
  _key: keyof SkillState,
  _value: number,
): void {}

/** Without sect and level they are the player's own. */
export function getJuexueMvName(_stage: string, _group?: number, _level?: number): string {
  return ''
}

export function getJuexueSound(_stage: string, _group?: number, _level?: number): string {
  return ''
}

export function isHighJuexue(_level?: number): boolean {
  return false
}

/** Heads stand still while nobody sees them. */
export function dbVisible(_panel: FightPanel): void {}
