import { kindOf } from '../../core/fight/fightKinds'
import { type FighterId, FightHeadType, type FightType } from '../../shared/fight'
import type { Fighter } from '../fighter'

/** The player, as far as scenes ask whose something is. */
export interface OwnSide {
  id: FighterId
  uId: number
  target: FighterId
  guild: number
  group?: number
  sId?: number
  name: string
  /** The own fighter's record; nothing while the server has not told it. */
  role: Partial<Fighter> | null
}

interface Scene {
  type: FightType
  ms: Fighter[]
  own: OwnSide
  isCross: boolean
  /** Only where players fight each other anything can be taken from somebody. */
  fightsPlayers: boolean
}

/** Who fights whom, and whose the boss and the seat are. */
export interface Ownership {
  targets: Map<FighterId, FighterId>
  /** The boss's owner, where he is here and alive. */
  owner: Partial<Fighter> | null
  seatTaker: FighterId
  seatHolder: FighterId
  /** Everybody who could own something. */
  records: Map<FighterId, Partial<Fighter>>
}

export function findOwners(scene: Scene, living: readonly Fighter[]): Ownership {
  const { own, fightsPlayers } = scene
  const ms = fightsPlayers ? scene.ms : []
  const targets = new Map<FighterId, FighterId>()
  let bossOwner: FighterId = 0
  let seat: Fighter | undefined
  for (const role of ms) {
    const { id, type, target = 0 } = role
    targets.set(id, target)
    if (type === FightHeadType.Boss) bossOwner = target
    if (type === FightHeadType.PickCrossThread) seat = role
  }
  for (const { id, target = 0 } of living) targets.set(id, target)
  targets.set(own.id, own.target)

  const withId = (uId = 0) =>
    (uId && (uId === own.uId ? own.id : living.find((role) => role.uId === uId)?.id)) || 0
  const ownsBoss = !!bossOwner && bossOwner === own.id
  const records = new Map<FighterId, Partial<Fighter>>()
  if (fightsPlayers) {
    for (const role of ms) records.set(role.id, role)
    for (const role of living) records.set(role.id, role)
    records.set(own.id, ownRecord(scene, ownsBoss))
  }
  const isPlayer = ownsBoss || living.some(({ id }) => id === bossOwner)
  return {
    targets,
    owner: (isPlayer && records.get(bossOwner)) || null,
    seatTaker: withId(seat?.owner),
    seatHolder: withId(seat?.holder),
    records,
  }
}

/** How the player is named as an owner; one with a server is shown with it. */
function ownRecord({ type, own, isCross }: Scene, ownsBoss: boolean): Partial<Fighter> {
  const { id, group, guild, sId, role } = own
  const kind = kindOf(type)
  const name = (ownsBoss && role?.name) || own.name
  const record = { id, group, name, guildName: role?.guildName ?? '' }
  const isNamedWithServer = ownsBoss ? isCross : kind.namesServer
  return {
    ...record,
    ...(isNamedWithServer && { sId }),
    ...(ownsBoss && kind.bossOwner === 'guild' && { guild }),
  }
}
