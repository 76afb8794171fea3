/**
 * Players who stand together. `enterGuild` and `quitGuild` alone say who belongs to a guild, `appoint` who has which
 * place in it: each guild with members has one leader, and the members' own records agree. What a feature keeps of a guild
 * it says by `guildHas`, beside its routes.
 */

import type { GuildFacts } from '../../game/shared/guild/guild'
import { MemberNews } from '../../game/shared/guild/guild'
import { guildLevels, TOP_GUILD_LEVEL } from '../../game/shared/guild/levels'
import { LEADER, MEMBER, type Role } from '../../game/shared/guild/roles'
import type { Game } from '../routes/route'
import { areaHas, areaOf, playersOf } from '../world/areas'
import { checkForm } from '../world/form'
import type { Player } from '../world/player'
import { hearOfPlayers } from '../world/presence'
import { together } from '../world/together'
import type { World } from '../world/world'

export interface Guild extends GuildFacts {
  id: number
  /** The formation that members stand in; 0 for none. */
  formation: number
  members: Record<string, Role>
  /** Who wants to join, and since when. */
  applications: { uId: number; time: number }[]
}

declare module '../world/areas' {
  interface AreaState {
    guilds: Record<string, Guild>
  }
}

interface Feature {
  start: () => Partial<Guild>
  /** Fields that begin anew with each day. */
  day?: (guild: Guild) => Partial<Guild>
  /** Somebody has come to the guild, or gone from it. */
  joined?: (game: Game, guild: Guild, player: Player) => void
  left?: (game: Game, guild: Guild, player: Player) => void
}

const features: Feature[] = []

/** Says what a feature keeps of every guild, as `areaHas` does for areas. */
export function guildHas(start: Feature['start'], later: Omit<Feature, 'start'> = {}): void {
  features.push({ start, ...later })
}

areaHas(() => ({ guilds: {} }), {
  day({ guilds }) {
    for (const guild of Object.values(guilds))
      for (const { day } of features) Object.assign(guild, day?.(guild))
    return {}
  },
  restored({ guilds }) {
    for (const [id, guild] of Object.entries(guilds))
      guilds[id] = Object.assign(newGuild(guild.id, guild.name), guild)
    for (const guild of Object.values(guilds)) checkForm(newGuild(guild.id, guild.name), guild, 'guild')
  },
})

hearOfPlayers((game, player, isHere) => {
  const guild = guildOf(game.world, player)
  const news = { memberId: player.i.uId, isOnline: isHere ? 1 : 0 }
  if (guild) tellGuild(game, guild, 'upush.ui', news, player)
})

/** Ids are unique over all areas. */
const IDS_OF_AREA = 10_000
/** Enough for the first boss. */
const FIRST_FUNDS = 500

export function guildOf(world: World, { i }: Player): Guild | undefined {
  return i.guildId ? areaOf(world, i.sId).guilds[i.guildId] : undefined
}

export function matesOf(world: World, { members }: Guild): Player[] {
  return Object.keys(members).flatMap((uId) => world.players.get(Number(uId)) ?? [])
}

export function leaderOf(world: World, { members }: Guild): Player | undefined {
  return world.players.get(Number(Object.keys(members).find((uId) => members[uId] === LEADER)))
}

/** To all members who are in the game. */
export function tellGuild(
  { push }: Pick<Game, 'push'>,
  { members }: Guild,
  type: string,
  data: object,
  except?: Player,
): void {
  for (const uId of Object.keys(members).map(Number)) if (uId !== except?.i.uId) push(uId, type, data)
}

/** His mates hear of it. The player himself is told by whoever lets him in: he may have come by his own tap. */
export function enterGuild(game: Game, guild: Guild, player: Player, role: Role = MEMBER): void {
  quitGuild(game, player)
  admit(game.world, guild, player, role)
  tellGuild(game, guild, 'upush.ui', { memberId: 0 }, player)
  tellGuild(game, guild, 'push.msg', { mtype: MemberNews.joined, msg: { name: player.i.uNa } }, player)
  for (const { joined } of features) joined?.(game, guild, player)
}

/** The same when he goes. A guild without members stays in its area's memory, and its id is never given again. */
export function quitGuild(game: Game, player: Player): void {
  const guild = guildOf(game.world, player)
  if (!guild) return
  leaveGuild(game.world, player)
  tellGuild(game, guild, 'upush.ui', { memberId: 0 })
  for (const { left } of features) left?.(game, guild, player)
}

/** One player each leads and helps. Whoever led takes the place of his successor, other former holders have none. */
export function appoint({ members }: Guild, uId: number, role: Role): void {
  const former = role !== MEMBER && Object.keys(members).find((id) => members[id] === role)
  if (former) members[former] = role === LEADER ? members[uId]! : MEMBER
  members[uId] = role
}

/** Members may buy and do more with each level. */
export function earn(world: World, guild: Guild, exp: number, wealth: number): void {
  const { lv } = guild
  guild.wealth += wealth
  guild.exp += exp
  while (guild.lv < TOP_GUILD_LEVEL && guild.exp >= guildLevels[guild.lv]!.exp)
    guild.exp -= guildLevels[guild.lv++]!.exp
  if (guild.lv !== lv) for (const { i } of matesOf(world, guild)) i.guildLv = guild.lv
}

/** The area's guild of that name takes the player in; it is founded for the first one. */
export function joinGuild(world: World, player: Player, name: string): void {
  leaveGuild(world, player)
  const { sId } = player.i
  const known = guildNamed(world, sId, name)
  admit(world, known ?? foundGuild(world, sId, name), player, known ? MEMBER : LEADER)
}

/** Nobody is told of it. The best of those who stay takes a leader's place. */
export function leaveGuild(world: World, player: Player): void {
  const guild = guildOf(world, player)
  if (!guild) return
  const { i } = player
  const role = guild.members[i.uId]
  delete guild.members[i.uId]
  i.guildId = i.guildLv = i.tactics = 0
  const mates = matesOf(world, guild)
  const rank = (mate: Player) => guild.members[mate.i.uId]!
  const [next] = mates.sort((a, b) => rank(a) - rank(b) || b.i.fp - a.i.fp)
  if (!next) guild.applications = []
  else if (role === LEADER) appoint(guild, next.i.uId, LEADER)
}

/** Of a damaged game some may be missing: players whose guild has gone have none, and nobody is a member who is not there. */
export function agreeOnMembers(world: World): void {
  const guildsIn = (sId: number) => world.areaStates.get(sId)?.guilds ?? {}
  for (const { i } of world.players.values())
    if (i.guildId && !guildsIn(i.sId)[i.guildId]?.members[i.uId]) i.guildId = i.guildLv = i.tactics = 0
  for (const guild of [...world.areaStates.keys()].flatMap((sId) => Object.values(guildsIn(sId)))) {
    const { id, members, lv, formation } = guild
    for (const uId of Object.keys(members).map(Number)) {
      const i = world.players.get(uId)?.i
      if (i && !i.guildId) Object.assign(i, { guildId: id, guildLv: lv, tactics: formation })
      else if (i?.guildId !== id) delete members[uId]
    }
    const [next] = Object.keys(members)
    if (next && !leaderOf(world, guild)) appoint(guild, Number(next), LEADER)
  }
}

/** Once all members have gone a guild is nobody's any more, and its name free. */
const isAlive = ({ members }: Guild) => Object.keys(members).length > 0

export const isFull = ({ members, lv }: Guild): boolean =>
  Object.keys(members).length >= guildLevels[lv]!.member

export function guildNamed(world: World, sId: number, name: string): Guild | undefined {
  return Object.values(areaOf(world, sId).guilds).find((guild) => guild.name === name && isAlive(guild))
}

/** Those that can be joined in an area. */
export function guildsOf(world: World, sId: number): Guild[] {
  // Those who live there have founded some.
  playersOf(world, sId)
  return Object.values(areaOf(world, sId).guilds).filter(isAlive)
}

/** In whatever area it stands. */
export function findGuild(world: World, id: number): Guild | undefined {
  const guild = world.areaStates.get(Math.floor(id / IDS_OF_AREA))?.guilds[id]
  return guild && isAlive(guild) ? guild : undefined
}

/** It wants a leader. */
export function foundGuild(world: World, sId: number, name: string): Guild {
  const { guilds } = areaOf(world, sId)
  const id = sId * IDS_OF_AREA + Object.keys(guilds).length + 1
  guilds[id] = newGuild(id, name)
  return guilds[id]
}

function admit(world: World, guild: Guild, { i }: Player, role: Role): void {
  for (const each of Object.values(areaOf(world, i.sId).guilds)) withdraw(each, i.uId)
  guild.members[i.uId] = role
  i.guildId = guild.id
  i.guildLv = guild.lv
  i.tactics = guild.formation
}

/** An application is over, whatever has come of it. */
export function withdraw(guild: Guild, uId: number): void {
  const at = guild.applications.findIndex((application) => application.uId === uId)
  if (at >= 0) guild.applications.splice(at, 1)
}

/**
 * The guild as a member's client keeps it: with the own role, and the leader's looks. Other fields are the server's own, or
 * told by the feature that keeps them.
 */
export function guildHome(world: World, player: Player) {
  const guild = guildOf(world, player)
  if (!guild) return { guildId: 0, lv: 0, name: '' }
  const { id, members, name, notice, declaration, contactInfo, icon, lv, exp, open, limitLv } = guild
  const { wealth, hlToken, tactics } = guild
  const words = { name, notice, declaration, contactInfo }
  const state = { icon, lv, exp, open, limitLv, wealth, hlToken, tactics }
  const leader = leaderOf(world, guild)?.i
  const looks = leader && { uSkin: leader.skin, group: leader.group, position: leader.pos }
  const room = { mNum: Object.keys(members).length, mMaxNum: guildLevels[lv]!.member }
  return { guildId: id, ...words, ...state, ...room, role: members[player.i.uId], ...looks }
}

function newGuild(id: number, name: string): Guild {
  const guild: Partial<Guild> = {
    id,
    name,
    notice: '',
    declaration: '',
    contactInfo: '',
    icon: 1,
    lv: 1,
    exp: 0,
    open: 1,
    limitLv: 0,
    wealth: FIRST_FUNDS,
    hlToken: 0,
    tactics: {},
    formation: 0,
    members: {},
    applications: [],
  }
  return Object.assign(guild, together(features.map(({ start }) => start()))) as Guild
}
