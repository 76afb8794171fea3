import { getConfig } from '../../../framework/data/tables'
import { PropertySet } from '../../core/attributes/propertySet'
import { fightClock } from '../../core/fight/fightClock'
import type { FightBuff, FightHeadBuffType } from '../../shared/fight'
import type { FightHeadBase } from './fightHeadBase'
import { isLive } from './rules/ends'

const rowOf = ({ id }: FightBuff) => getConfig('mission_buff_json', id)

/** Those of the server say it by their rows. */
export function typeOf(buff: FightBuff): FightHeadBuffType | undefined {
  return buff.type ?? rowOf(buff)?.type
}

export function liveBuffs(head: FightHeadBase): FightBuff[] {
  const now = fightClock()
  return head.getAllBuffs().filter((buff) => isLive(buff, now))
}

/** Adds a buff of the scene's own, or changes its end; without an end it goes. */
export function customBuff(
  head: FightHeadBase,
  id: number,
  type: FightHeadBuffType,
  end?: number | null,
): void {
  const { life } = head
  const known = life.buffs.find((buff) => buff.id === id)
  if (end == null) life.buffs = life.buffs.filter((buff) => buff !== known)
  else if (known) known.duration = end
  else life.buffs.push({ id, type, duration: end })
  head.refresh()
}

export function removeAllBuffs(head: FightHeadBase): void {
  const { life, getUserInfo: record } = head
  life.buffs = []
  if (record) record.buffs = undefined
  head.refresh()
}

/** The scene's own first. */
export function getAllBuffs({ life, getUserInfo: record }: FightHeadBase): FightBuff[] {
  return [...life.buffs, ...(record?.buffs ?? [])]
}

/** Buffs of a type, the server's first: those are told by their rows alone. */
function ofType({ life, getUserInfo: record }: FightHeadBase, type: FightHeadBuffType): FightBuff[][] {
  if (!record) return [[], []]
  return [
    (record.buffs ?? []).filter((buff) => rowOf(buff)?.type === type),
    life.buffs.filter((buff) => buff.type === type),
  ]
}

/** The first buff of the type decides, even when it is over. */
export function hasBuff(head: FightHeadBase, type: FightHeadBuffType): boolean {
  const first = getBuffData(head, type)
  return !!first && isLive(first, fightClock())
}

export function getBuffData(head: FightHeadBase, type: FightHeadBuffType): FightBuff | null {
  return ofType(head, type).flat()[0] ?? null
}

export function getBuff(head: FightHeadBase, type: FightHeadBuffType): FightBuff | null {
  const now = fightClock()
  return (
    ofType(head, type)
      .flat()
      .find((buff) => isLive(buff, now)) ?? null
  )
}

export function getBuffPropertys(head: FightHeadBase): PropertySet {
  const sum = PropertySet.create()
  for (const buff of liveBuffs(head)) {
    const effect = rowOf(buff)?.effect
    if (effect) sum.setPropertyWPer(effect)
  }
  return sum
}
