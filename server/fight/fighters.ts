import { type ChaseKind, FightHeadType, type FightRole } from '../../game/shared/fight'
import { usual } from '../../game/shared/growth/usual'
import { type Attributes, propertyKeys } from '../../game/shared/power'
import { monsters } from '../../game/shared/world/monsters'
import type { NpcRow } from '../../game/shared/world/rows'
import { attributesOf } from '../features/growth'
import { guildOf } from '../features/guilds'
import { isResident, playersOf } from '../world/areas'
import type { Player } from '../world/player'
import type { World } from '../world/world'
import type { Body, Change, Fighter, Place } from './place'
import { roleOf } from './view'

export type Strength = Required<Attributes>

export interface Hunter {
  id: number
  kind: ChaseKind
}

/** What the server alone knows of a fighter. Times are milliseconds; what never happened is long ago. */
export interface FighterState {
  /** Somebody sits before a screen. */
  isHuman: boolean
  /** What he brings along, and what it comes to with all that changes it here. */
  body: Strength
  strength: Strength
  /** Factors of the damage he does and takes. */
  dealt: number
  taken: number
  changes: Map<string, Change>
  /** Cannot be hit. */
  guarded: boolean
  struckAt: number
  /** When he last struck or was struck. */
  busyAt: number
  hitPlayerAt: number
  risenAt: number
  /** What each attacker took from a boss since it was last whole. */
  hurt: Map<number, number>
  /** By his clothes, since they were whole. */
  blowsTaken: number
  /** Since when his connection is broken. */
  lostAt?: number
  /** Results that came meanwhile; he hears of them when he is back. */
  missed?: object[]
  /** Gathered for ultimates; clients see whole points. */
  power: number
  /** Bought here so far. */
  reborns: number
  inspire: number
  /** When the fallen one has to leave. */
  outAt?: number
  lockEnd: number
  /** Who is after him, for as long as he is wanted. */
  hunter?: Hunter
  /** Residents help themselves once in a fight. */
  healed?: boolean
  /** Takes over what of the player has changed, if anything has. */
  keepUp?: () => void
  /** His attackers as he was last told of them, and when. */
  told: { attackers: string; at: number }
}

const LONG_AGO = Number.NEGATIVE_INFINITY
/** When he did what, in server milliseconds: not yet. */
export const rested = {
  struckAt: LONG_AGO,
  busyAt: LONG_AGO,
  hitPlayerAt: LONG_AGO,
  risenAt: LONG_AGO,
  lockEnd: 0,
} as const

export function newFighter(role: Omit<FightRole, 'id'> & { id: number }, attributes: Attributes): Fighter {
  const body = Object.fromEntries(propertyKeys.map((key) => [key, attributes[key] ?? 0])) as Strength
  const changeable = {
    isHuman: false,
    body,
    strength: body,
    dealt: 1,
    taken: 1,
    changes: new Map(),
    guarded: false,
  }
  const counts = {
    hurt: new Map(),
    blowsTaken: 0,
    power: role.cardSkillVal ?? 0,
    reborns: 0,
    inspire: 0,
    told: { attackers: '', at: LONG_AGO },
  }
  return { ...role, hp: body.hp, maxHp: body.hp, target: 0, own: { ...changeable, ...rested, ...counts } }
}

/** The player as others see him in this place: with his guild, or as whom he goes there. */
export function roleAt(world: World, player: Player, place?: Place): ReturnType<typeof roleOf> {
  const guild = guildOf(world, player)
  const tacticType = player.i.tactics
  const tacticLv = guild?.tactics[tacticType] ?? 0
  const role = Object.assign(roleOf(player), { guildName: guild?.name ?? '', tacticType, tacticLv })
  return Object.assign(role, place?.guise?.(player))
}

export function playerFighter(world: World, player: Player, place?: Place): Fighter {
  const groupTop = isBestOfSect(world, player) ? 1 : 0
  const role = Object.assign(roleAt(world, player, place), { groupTop } as const)
  const fighter = { ...newFighter(role, attributesOf(player)), player }
  fighter.own.isHuman = !isResident(player)
  return fighter
}

/** His coming is announced. */
function isBestOfSect(world: World, { i }: Player): boolean {
  return !!i.group && playersOf(world, i.sId).every((one) => one.i.group !== i.group || one.i.fp <= i.fp)
}

/** Names and looks of these come from their rows. */
export function rowFighter(id: number, type: FightHeadType, cId: number): Fighter {
  const row = monsters[cId]
  // People can be spoken to only with a point of health.
  return newFighter({ id, type, cId }, row ?? { hp: 1 })
}

/** Somebody who looks and fights like the player. Without a row of his own: that would cover name and face. */
export function copyOf(player: Player): Fighter {
  return newFighter({ ...roleOf(player), type: FightHeadType.Copy }, attributesOf(player))
}

/** Somebody of the tables who accepts a bout. */
export function personFighter({ id, lv = 1, sex, group }: NpcRow): Fighter {
  return newFighter({ id, cId: id, type: FightHeadType.Npc, lv, sex, group, cShow: 101005 }, usual(lv).total)
}

/** Reckons anew what changes come to. Whoever grows stronger keeps his share of health. */
export function reckon(fighter: Body): void {
  const { own } = fighter
  const total = { atk: 1, def: 1, hp: 1, dealt: 1, taken: 1 }
  for (const change of own.changes.values())
    for (const key of ['atk', 'def', 'hp', 'dealt', 'taken'] as const) total[key] += change[key] ?? 0
  const { atk, def, hp } = own.body
  const maxHp = Math.max(1, Math.round(hp * total.hp))
  fighter.hp = Math.min(maxHp, Math.ceil((fighter.hp / fighter.maxHp) * maxHp))
  fighter.maxHp = maxHp
  own.strength = { ...own.body, atk: atk * Math.max(0, total.atk), def: def * Math.max(0, total.def) }
  own.dealt = Math.max(0, total.dealt)
  own.taken = Math.max(0, total.taken)
}

/** The player's own growth reaches his fighter; his share of health stays. */
export function growFighter(fighter: Body, player: Player): void {
  fighter.own.body = { ...fighter.own.body, ...attributesOf(player) } as Strength
  reckon(fighter)
}

type Kind = Pick<FightRole, 'type'>

export const isAlive = ({ hp }: Pick<Fighter, 'hp'>): boolean => hp > 0
export const isBoss = ({ type }: Kind): boolean => type === FightHeadType.Boss
/** Those who fall by the dozen and stand there again at once. */
export const isCommon = ({ type }: Kind): boolean => type === FightHeadType.Monster
/** Is held, not fought: it wears out by what it gives, and neither rest nor a boss's return renews it. */
export const isSeat = ({ type }: Kind): boolean => type === FightHeadType.PickCrossThread
export const isHuman = ({ own }: Fighter): boolean => own.isHuman

const people: readonly FightHeadType[] = [
  FightHeadType.CommonNpc,
  FightHeadType.Npc,
  FightHeadType.Monster_Npc,
  FightHeadType.HELP_NPC,
  FightHeadType.ROLE_PATROL_NPC,
]
export const isPerson = ({ type }: Kind): boolean => people.includes(type)
