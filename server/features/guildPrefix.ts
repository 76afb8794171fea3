import { SystemText } from '../../game/shared/chat'
import { RENAME_MAX } from '../../game/shared/names'
import type { ActivityRecord } from '../../game/shared/userRecord'
import type { Game } from '../routes/route'
import { activityHas, findRunning, partOf } from '../world/activities'
import { Agenda } from '../world/agenda'
import { isResident } from '../world/areas'
import { hasBadges } from '../world/badges'
import { type Player, playerHas } from '../world/player'
import type { World } from '../world/world'
import { isTaken } from './birth'
import { sayToGuild } from './chat'
import { findGuild, type Guild, guildHas, guildOf, guildsOf, leaderOf, matesOf } from './guilds'

/** For a week the members of a guild carry its name in front of their own. */

export const PREFIX_ROUND = 'leagueRename'

interface Prefix {
  /** The round that it belongs to. */
  idx: number
  pre: string
  /** What the leader says about it. */
  msg: string
  /** Members who have taken it. */
  taken: number[]
  /** When one of them last asked for it. */
  asked: number
}

declare module './guilds' {
  interface Guild {
    prefix: Prefix
  }
}
declare module '../world/player' {
  interface Player {
    /** What a resident was called before he took his guild's name. */
    plainName: string
  }
}
declare module '../world/agenda' {
  interface Due {
    prefixSet: { guild: number }
    prefixTaken: object
  }
}

const none: Prefix = { idx: 0, pre: '', msg: '', taken: [], asked: 0 }
guildHas(() => ({ prefix: { ...none, taken: [] } }))
playerHas(() => ({ plainName: '' }))

const seen = ({ prefix }: Guild, { idx }: ActivityRecord): Prefix => (prefix.idx === idx ? prefix : none)

/** To be written to; what an earlier round left there goes. */
export function prefixIn(guild: Guild, { idx }: ActivityRecord): Prefix {
  if (guild.prefix.idx !== idx) guild.prefix = { ...none, idx, taken: [] }
  return guild.prefix
}

/** How many of those who are still there have taken it. */
export const countTaken = (guild: Guild, round: ActivityRecord): number =>
  seen(guild, round).taken.filter((uId) => guild.members[uId]).length

declare module '../world/activities' {
  interface Parts {
    /** The goals whose reward was taken, and whether the player has had the guild's own name. */
    leagueRename: { awardNum: number[]; rename: boolean }
  }
  interface Seen {
    /** How many members bear the name that their leader chose, and what he says about it. */
    leagueRename: { renameNum: number; pre?: string; msg?: string }
  }
}
activityHas(PREFIX_ROUND, {
  start: { awardNum: [], rename: false, renameNum: 0, pre: '', msg: '' },
  read(world, player, round) {
    const guild = guildOf(world, player)
    if (!guild) return {}
    const { pre, msg } = seen(guild, round)
    const renameNum = countTaken(guild, round)
    return { pre: encodeURIComponent(pre), msg: encodeURIComponent(msg), renameNum }
  },
})

hasBadges((world, player) => {
  const [guild, round] = [guildOf(world, player), findRunning(world, PREFIX_ROUND)]
  return { leagueRename: { state: Number(!!guild && !!round && !!seen(guild, round).pre) } }
})

/** A player has another name now. */
export function noteName(world: World, player: Player): void {
  const [guild, round] = [guildOf(world, player), findRunning(world, PREFIX_ROUND)]
  if (!guild || !round) return
  const { pre } = seen(guild, round)
  if (!pre || !player.i.uNa.startsWith(pre)) return
  const { taken } = prefixIn(guild, round)
  if (!taken.includes(player.i.uId)) taken.push(player.i.uId)
  partOf(player, round).rename = true
}

// Residents

/** Enough to be told from a guild that pays no heed. */
const THINKS = 60
const PAUSE = 600

/** All hear that a member asks for it; once in a while is enough. Whoever of the residents leads then names the guild. */
export function remind(game: Game, guild: Guild, { i }: Player): void {
  const { world, clock } = game
  const now = clock.seconds
  if (now < guild.prefix.asked + PAUSE) return
  guild.prefix.asked = now
  sayToGuild(game, guild, SystemText.prefixWanted, { name: i.uNa })
  const leader = leaderOf(world, guild)
  if (!leader || !isResident(leader)) return
  world.agenda.at(now + THINKS, 'prefixSet', { guild: guild.id })
}

Agenda.on('prefixSet', ({ guild: id }, { world }) => {
  const [guild, round] = [findGuild(world, id), findRunning(world, PREFIX_ROUND)]
  if (guild && round) prefixIn(guild, round).pre ||= guild.name.slice(0, 2)
})

Agenda.every(600, 'prefixTaken', ({ world }) => {
  const round = world.isTalkative && findRunning(world, PREFIX_ROUND)
  if (!round) return
  for (const sId of world.areaStates.keys())
    for (const guild of guildsOf(world, sId)) if (seen(guild, round).pre) follow(world, guild, round)
})

/** One of them takes the name, if nobody else is called so then: long names lose their end. */
function follow(world: World, guild: Guild, round: ActivityRecord): void {
  const { pre, taken } = prefixIn(guild, round)
  for (const mate of matesOf(world, guild)) {
    const { uId, sId, uNa } = mate.i
    const name = (pre + (mate.plainName || uNa)).slice(0, RENAME_MAX)
    if (!isResident(mate) || taken.includes(uId) || isTaken(world, sId, uId, name)) continue
    mate.plainName ||= uNa
    mate.i.uNa = name
    noteName(world, mate)
    return
  }
}
