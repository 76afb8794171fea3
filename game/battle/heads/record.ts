import type { FighterId } from '../../shared/fight'
import type { Fighter } from '../fighter'
import type { FightHeadBase } from './fightHeadBase'

export function setUserInfo(head: FightHeadBase, update: Partial<Fighter>): void {
  head._record = { ...head._record, ...update } as Fighter
  head.runOnSkinLoad(() => head.refresh())
}

export function userInfoChange(head: FightHeadBase, changes: Partial<Fighter>): void {
  if (head._record) head.setUserInfo(changes)
}

export function setType(
  _head: FightHeadBase,
  _kind: 'boss' | 'monster' | 'robot',
  _cId: number,
  _extra?: Partial<Fighter>,
): void {}

export function userName(head: FightHeadBase): string {
  return head._record?.name ?? ''
}

export function armSkinKey(_record: Fighter | null): string {
  return ''
}

export function isMyGuild(_head: FightHeadBase): boolean {
  return false
}

export function isMyServer(_head: FightHeadBase): boolean {
  return false
}

export function setTarget(head: FightHeadBase, id: FighterId): void {
  if (!head._record || head.target === id) return
  head._record.target = id
  head.refresh()
}

export function targetPlayer(_head: FightHeadBase): void {}
