import { FightHeadType } from '../fight'
import { ConditionKind } from './conditions'

/**
 * The places between which the main road leads: who stands there, who may go in, what is won. Tables and the game
 * server are both made from this.
 */
export interface Chapter {
  /** Names the place everywhere: map, region and group of missions. */
  g: number
  name: string
  lv: number
  /** What its monsters give beside experience: 1 martial-art coins, 2 killing spirit, 3 strengthening stones, 4 herbs. */
  drop: 1 | 2 | 3 | 4
  /** The outer level, and behind its door the inner one; some places have one level only. */
  levels: Level[]
}

export interface Level {
  /** The chapter's number, then 01 outside and 02 inside. */
  id: number
  name: string
  /** Players may attack: 0 nobody, 1 everybody, 2 only who is fighting already. */
  pk: 0 | 1 | 2
  spawns: Spawn[]
  /** What lets players in from outside; one that is met is enough. */
  condition?: Condition
}

type Condition = Partial<Record<ConditionKind, number>>

export interface Spawn {
  cId: number
  kind: FightHeadType
  /** A place of its own, counted from the middle of the heads. Fighters without one stand in the rows. */
  at?: Place
  /** How many there are, 1 if nothing is said. 0: somebody who comes later; the place is kept. */
  count?: number
  /** Told once; where the same fighter stands elsewhere too, it goes without. */
  name?: string
}

export type Place = [x: number, y: number, scale?: number]

export const fighter =
  (kind: FightHeadType, usual?: Pick<Spawn, 'at' | 'count'>) =>
  (cId: number, name?: string, own?: Pick<Spawn, 'at' | 'count'>): Spawn => ({
    cId,
    kind,
    ...usual,
    ...own,
    ...(name && { name }),
  })

export const boss = fighter(FightHeadType.Boss, { at: [0, -40] })
export const mob = fighter(FightHeadType.Monster, { count: 3 })
/** Where only one kind of monsters is at home, there are more of them. */
export const horde = fighter(FightHeadType.Monster, { count: 5 })
export const villager = fighter(FightHeadType.CommonNpc)

/** Beside the boss. Further out are the door at the left and the way to the boss's owner at the right. */
export const left: Place = [-235, -40, 1]
export const right: Place = [235, -40, 1]
/** Around the boss, for as many as there are: below his bar, and above the crowd. */
const places: Record<number, Place[]> = {
  1: [right],
  2: [left, right],
  4: [
    [-235, -48, 0.75],
    [235, -48, 0.75],
    [-235, 83, 0.75],
    [235, 83, 0.75],
  ],
  5: [-440, -245, -50, 145, 340].map((x, i) => [x, i % 2 ? -45 : 70, 0.95]),
}

const around =
  (kind: FightHeadType) =>
  (...who: [cId: number, name: string][]): Spawn[] =>
    who.map(([cId, name], i) => ({ cId, kind, at: places[who.length]![i]!, name }))

export const special = around(FightHeadType.SpecialMonster)
export const pick = around(FightHeadType.PickMonster)
export const chained = around(FightHeadType.Alien_Monster)
export const formation = around(FightHeadType.ZhenfaMonster)
export const top = around(FightHeadType.Top_Monster)
/** Stands there and is never fought. */
export const bystander = around(FightHeadType.No_Attack_Monster)

type Side = (g: number) => Level

export const outer =
  (name: string, spawns: Spawn[], pk?: Level['pk']): Side =>
  (g) => ({ id: g * 100 + 1, name, pk: pk ?? ([2, 0, 1] as const)[g % 3]!, spawns })

/** Once the boss outside lies dead, its doors are open for everybody. */
export const inner =
  (
    name: string,
    spawns: Spawn[],
    condition: Condition = { [ConditionKind.defeat]: 1 },
    pk: Level['pk'] = 1,
  ): Side =>
  (g) => ({ id: g * 100 + 2, name, pk, spawns, condition })

/** Each chapter is made for players five levels above the one before. */
export const chapter = (g: number, name: string, ...sides: Side[]): Chapter => ({
  g,
  name,
  lv: 5 * (g - 2) + 1,
  drop: ([1, 3, 2, 4] as const)[(g - 2) % 4]!,
  levels: sides.map((side) => side(g)),
})
