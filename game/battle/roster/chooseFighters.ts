import { kindOf } from '../../core/fight/fightKinds'
import { LOSSES } from '../../shared/escort'
import { type FighterId, type FightType, FightHeadType as Kind } from '../../shared/fight'
import type { Fighter } from '../fighter'
import { findOwners, type Ownership, type OwnSide } from './ownership'

/** All that decides who gets a head. */
export interface RosterInput {
  type: FightType
  ps: Fighter[]
  ms: Fighter[]
  own: OwnSide
  isCross: boolean
  fightsPlayers: boolean
  /** Heads that have room among the crowd. */
  slots: number
  /** How many of these people take. */
  perched: number
  /** Places among the people that are left to members of the own guild; with `splitsGuild` some are kept for them. */
  free: number
  splitsGuild: boolean
  /** Whom the player is after. */
  hunted: FighterId
  /** Last chosen in the list of fighters, by kind. */
  picked: Partial<Record<Kind, Fighter>>
  showsCarts: boolean
  /** The cart that showed last. */
  lastCart: FighterId
  /** Who has killed more than this is known for it. */
  redKill: number
  /** Server seconds. */
  now: number
  /** What the player's quests put among the crowd. */
  questFighters: Fighter[]
  isTopBoss(role: Fighter): boolean
}

interface Roster extends Ownership {
  /** In the order of their places. */
  shown: Fighter[]
  /** All players, the fallen last. */
  ps: Fighter[]
  /** For how many players there is room, and how many living ones show. */
  playerMax: number
  playerCount: number
  cart: FighterId
  /** Not even those have room who must show. */
  isCrowded: boolean
}

/** Monsters come first; players get what they leave, those before others who matter to the player. */
export function chooseFighters(scene: RosterInput): Roster {
  const { slots, perched, free } = scene
  const living = scene.ps.filter(isStanding)
  const fallen = scene.ps.filter((role) => !isStanding(role))
  const owners = findOwners(scene, living)
  const carts = chooseCarts(scene)
  const { top, crowd } = sortMonsters(scene, owners)
  const groups = groupPlayers(scene, owners, living, carts)
  const room = slots - crowd.length - perched - carts.length
  const { mates, others } = choosePlayers(scene, groups, Math.max(0, room + free))
  const standing = [...crowd, ...others, ...carts, ...mates]
  const lying = chooseFallen(scene, fallen, room - others.length, room + free - others.length - mates.length)
  return {
    ...owners,
    shown: [...groups.first, ...top, ...standing.slice(0, slots + free), ...lying],
    ps: [...living, ...fallen],
    playerMax: Math.max(0, room + free),
    playerCount: mates.length + others.length,
    cart: carts.at(-1)?.id ?? 0,
    isCrowded: crowd.length + perched + groups.must.length + carts.length > slots + free,
  }
}

const isStanding = ({ hp = 1 }: Fighter) => hp > 0

// Carts

/** Seconds before its end from which on an escort is not worth a fight. */
const endOfEscort = 60

/** The own one, and one more to rob: the chosen one, or that with the most left in it. */
function chooseCarts({ ms, own, picked, lastCart, now, showsCarts, fightsPlayers }: RosterInput): Fighter[] {
  if (!showsCarts || !fightsPlayers) return []
  const carts = ms.filter(({ type }) => type === Kind.Biaoche)
  const isOwn = ({ cId }: Fighter) => cId === own.uId
  const isWorthIt = ({ id, beSnatchCount = 0, escortTime = 0 }: Fighter) =>
    (beSnatchCount < LOSSES && escortTime - now > endOfEscort) || id === own.target || id === lastCart
  const rank = ({ id, beSnatchCount = 0 }: Fighter) =>
    (id === picked[Kind.Biaoche]?.id ? 0 : 10_000) + (id === own.target ? 0 : 1000) + beSnatchCount
  const [best] = carts
    .filter((cart) => !isOwn(cart) && isWorthIt(cart))
    .sort((one, other) => rank(one) - rank(other))
  return [...carts.filter(isOwn), ...(best ? [best] : [])]
}

// Monsters

const common: readonly Kind[] = [Kind.Monster, Kind.Boss, Kind.EliteMonster]

/** Those with a place of their own, and the crowd. People and carts come from elsewhere. */
function sortMonsters(
  { ms, own, questFighters, isTopBoss }: RosterInput,
  { seatHolder }: Ownership,
): { top: Fighter[]; crowd: Fighter[] } {
  const top: Fighter[] = []
  const monsters: Fighter[] = []
  const ofQuests: Fighter[] = []
  const seats: Fighter[] = []
  for (const role of ms) {
    if (isTopBoss(role)) top.push(role)
    else if (role.isTask === 1) ofQuests.push(role)
    else if (role.type === Kind.PickCrossThread) seats.push(role)
    else if (common.includes(role.type)) monsters.push(role)
  }
  // Another player who holds the seat stands for it.
  const isSeatTaken = !!seatHolder && seatHolder !== own.id
  return { top, crowd: [...monsters, ...questFighters, ...ofQuests, ...(isSeatTaken ? [] : seats)] }
}

// Players

/** By what they are to the player. */
interface Players {
  /** Before everybody else, without a place of the crowd. */
  first: Fighter[]
  must: Fighter[]
  near: Fighter[]
  red: Fighter[]
  rest: Fighter[]
}

function groupPlayers(
  scene: RosterInput,
  owners: Ownership,
  living: readonly Fighter[],
  carts: readonly Fighter[],
): Players {
  const { ms, own, redKill, fightsPlayers } = scene
  const { isContest } = kindOf(scene.type)
  const wanted = whomToShow(scene, owners)
  const mine = [own.id, carts.find(({ cId }) => cId === own.uId)?.id]
  const called = fightsPlayers && ms.findLast((role) => role.type === Kind.Npc && role.callId)?.callId
  const attackers: Fighter[] = []
  const helpers: Fighter[] = []
  const players: Players = { first: [], must: [], near: [], red: [], rest: [] }
  for (const role of living) {
    const { id, target, status = 0, kill = 0 } = role
    if (status > 0 && isContest) players.first.push(role)
    else if (wanted.has(id)) players.must.push(role)
    else if (target && mine.includes(target)) attackers.push(role)
    else if (id === called) helpers.push(role)
    else if (kill > redKill) players.red.push(role)
    else players.rest.push(role)
  }
  // The newest attacker first.
  players.near = [...attackers.reverse(), ...helpers]
  return players
}

function whomToShow({ ms, own, hunted, picked }: RosterInput, owners: Ownership): Set<FighterId> {
  const { owner, seatHolder } = owners
  const wanted = new Set([seatHolder, owner?.id ?? 0, hunted, own.target, picked[Kind.Player]?.id ?? 0])
  const target = ms.find(({ id }) => id === own.target)
  // Whoever is robbed will come to the aid of his cart. Players have their own numbers as fighters.
  if (target?.type === Kind.Biaoche) wanted.add(target.cId ?? 0)
  wanted.delete(0)
  return wanted
}

/** Beside the free places among the people, members of the guild are kept as many of the crowd's. */
const kept = 5

function choosePlayers(
  { own, free, splitsGuild }: RosterInput,
  { must, near, red, rest }: Players,
  most: number,
): { mates: Fighter[]; others: Fighter[] } {
  const mates: Fighter[] = []
  const others: Fighter[] = []
  let quota = splitsGuild ? free + kept : 0
  const take = (group: readonly Fighter[]) => {
    for (const role of group) {
      if (mates.length >= quota && others.length >= most - quota) return
      if (splitsGuild && role.guild === own.guild) mates.push(role)
      else others.push(role)
    }
  }
  take(must)
  quota = Math.min(quota, Math.max(0, most - others.length))
  take(near)
  take(red.sort((one, other) => (other.kill ?? 0) - (one.kill ?? 0)))
  take(rest.sort((one, other) => (other.fp ?? 0) - (one.fp ?? 0)))

  if (quota) cut(mates, quota)
  cut(others, most - free)
  // What is too much goes from the guild's places only where it has more than it is kept.
  const spare = Math.min(Math.max(0, mates.length - quota), Math.max(0, mates.length + others.length - most))
  cut(mates, mates.length - spare)
  cut(others, most - mates.length)
  return { mates, others }
}

function cut(list: unknown[], most: number): void {
  list.length = Math.min(list.length, Math.max(0, most))
}

/** The fallen lie where places are left; those among the people are for the guild. */
function chooseFallen(
  { own, free }: RosterInput,
  fallen: readonly Fighter[],
  amongCrowd: number,
  inAll: number,
): Fighter[] {
  const chosen: Fighter[] = []
  for (const role of fallen) {
    if (chosen.length >= inAll) break
    const isMate = free > 0 && role.guild === own.guild
    if (!isMate && --amongCrowd < 0) continue
    chosen.push(role)
  }
  return chosen
}
