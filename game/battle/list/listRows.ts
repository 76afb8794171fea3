/*
 * Turns a scene's snapshot into the flat list of rows, sorted into sections by kind with a title
 * before each one that has somebody in it. getOwnerUser adds to each boss who holds him, taken
 * from the player's own fields or from the players in the scene. The snapshot itself is left
 * unchanged.
 */
import { kindOf } from '../../core/fight/fightKinds'
import { getUserField } from '../../core/player/userField'
import { LOSSES } from '../../shared/escort'
import { type FighterId, type FightSnapshot, FightType, FightHeadType as Kind } from '../../shared/fight'
import type { Fighter } from '../fighter'

/** To whom a boss belongs, by what the player needs to know of him. */
type BossOwner = Partial<Fighter> & { ownerguild?: number }

interface TitleRow {
  t: Kind
  isTitle: true
}

export type FighterRow = Fighter & { ownerUser?: BossOwner }
export type ListRow = TitleRow | FighterRow

export interface ListInput {
  scene: Pick<FightSnapshot, 'ps' | 'ms'>
  type: FightType
  cId: number
  myId: FighterId
  hasEscorts: boolean
  /** Server seconds. */
  now: number
  /** Some scenes hide a boss until his time comes. */
  isHidden(id: FighterId): boolean
}

const endOfEscort = 60
const monsters: readonly Kind[] = [Kind.PickCrossThread, Kind.Monster, Kind.EliteMonster]
const ofMaps: readonly Kind[] = [Kind.SpecialMonster, Kind.ZhenfaMonster]
const people: readonly Kind[] = [Kind.CommonNpc, Kind.Npc]
/** Its people are part of the scenery. */
const peopled = 3102

/** Everybody in the scene, by kind and each kind under its title. */
export function listRows(input: ListInput): ListRow[] {
  const { scene, type, cId, hasEscorts, now, isHidden } = input
  const { ps, ms } = scene
  // A settle scene lists just its players, and here the title stays even if there are none.
  if (type === FightType.settle) return [{ t: Kind.Player, isTitle: true }, ...ps]
  const isMap = type === FightType.worldboss
  // Gives a new array in the snapshot's order, so the sort of crowd further down does not reorder
  // scene.ms.
  const of = (kinds: readonly Kind[]) => ms.filter((role) => kinds.includes(role.type))
  const crowd = of(isMap ? [...monsters, ...ofMaps] : monsters)
  const bosses = of([Kind.Boss]).filter(({ id }) => !isHidden(id))
  // The order of the sections is the order on the screen. Bosses are copied to carry ownerUser,
  // while the other rows are the snapshot's own objects.
  const sections: [Kind, FighterRow[]][] = [
    [Kind.Biaoche, hasEscorts ? of([Kind.Biaoche]).filter((cart) => isWorthIt(cart, now)) : []],
    [Kind.Player, ps],
    [Kind.Boss, bosses.map((boss) => ({ ...boss, ownerUser: getOwnerUser(input, boss.target) }))],
    [Kind.Monster, isMap ? crowd.sort((one, other) => other.type - one.type) : crowd],
    [Kind.CommonNpc, cId === peopled ? [] : of(people)],
  ]
  return sections.flatMap(([t, rows]) => (rows.length ? [{ t, isTitle: true as const }, ...rows] : []))
}

/**
 * A cart needs fewer snatches than LOSSES and more than 60 seconds to go: at second 1000 an end of
 * 1060 fails and 1061 passes. Without an escortTime it fails too.
 */
const isWorthIt = ({ beSnatchCount = 0, escortTime = 0 }: Fighter, now: number) =>
  beSnatchCount < LOSSES && escortTime - now > endOfEscort

export function getOwnerUser(
  { scene, type, myId }: Pick<ListInput, 'scene' | 'type' | 'myId'>,
  target?: FighterId,
): BossOwner | undefined {
  const { group, uNa: name, sId, guildId } = getUserField()
  const isOwn = target === myId
  // The player is built from his own fields, so he is found even when scene.ps does not contain
  // him.
  const owner = isOwn ? { group, name, id: myId, sId } : scene.ps.find(({ id }) => id === target)
  // A target of 0 or none has no owner, even while myId is 0 as well and the two would match.
  if (!target || !owner) return undefined
  const guild = isOwn ? guildId : (owner as Fighter).guild
  // An owner without a server gets the player's. The guild is added just where the kind of fight
  // lists guilds; otherwise the false spreads to nothing and the key is absent.
  return { ...owner, sId: owner.sId || sId, ...(kindOf(type).listsGuild && { ownerguild: guild }) }
}
