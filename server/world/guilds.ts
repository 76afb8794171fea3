import { areaHas, areaOf } from './areas'
import type { Fields } from './delta'
import type { Player } from './player'
import type { World } from './world'

/** Players who stand together. Only residents can found one yet, and tests. */
export interface Guild {
  id: number
  name: string
  notice: string
  declaration: string
  contactInfo: string
  /** The flag, 1 to 6. */
  icon: number
  lv: number
  exp: number
  /** 1 for everybody, 2 for nobody, 3 by approval. */
  open: 1 | 2 | 3
  limitLv: number
  wealth: number
  hlToken: number
  /** Level by formation. */
  tactics: Record<string, number>
  /** Role by player: 1 leads, 2 and 3 help, 7 has none. */
  members: Record<string, number>
}

declare module './areas' {
  interface AreaState {
    guilds: Record<string, Guild>
  }
}

interface Feature {
  start: () => Partial<Guild>
  /** Fields that begin anew with each day. */
  day?: (guild: Guild) => Partial<Guild>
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
  },
})

export const LEADER = 1
export const MEMBER = 7
/** Ids are unique over all areas. */
const IDS_OF_AREA = 10_000

export function guildOf(world: World, { i }: Player): Guild | undefined {
  return i.guildId ? areaOf(world, i.sId).guilds[i.guildId] : undefined
}

/** The player joins the area's guild of that name, which is founded for the first one. */
export function joinGuild(world: World, player: Player, name: string): void {
  leaveGuild(world, player)
  const { i } = player
  const { guilds } = areaOf(world, i.sId)
  const known = Object.values(guilds).find((guild) => guild.name === name)
  const id = known?.id ?? i.sId * IDS_OF_AREA + Object.keys(guilds).length + 1
  if (!known) guilds[id] = newGuild(id, name)
  guilds[id]!.members[i.uId] = known ? MEMBER : LEADER
  i.guildId = id
  i.guildLv = guilds[id]!.lv
}

/** A guild without members stays in its area's memory, and its id is never given again. */
export function leaveGuild(world: World, player: Player): void {
  const { i } = player
  delete guildOf(world, player)?.members[i.uId]
  i.guildId = i.guildLv = 0
}

/** What members are told. Other fields are the server's own, or told by the feature that keeps them. */
const told = [
  ...(['name', 'notice', 'declaration', 'contactInfo', 'icon', 'lv', 'exp', 'open', 'limitLv'] as const),
  ...(['wealth', 'hlToken', 'tactics'] as const),
]

/** The guild as a member's client keeps it: with the own role, and the leader's looks. */
export function guildHome(world: World, player: Player): Fields {
  const guild = guildOf(world, player)
  if (!guild) return { guildId: 0, lv: 0, name: '' }
  const { id, members } = guild
  const home = Object.fromEntries(told.map((field) => [field, guild[field]]))
  const leaderId = Object.keys(members).find((uId) => members[uId] === LEADER)
  const leader = world.players.get(Number(leaderId))?.i
  const looks = leader && { uSkin: leader.skin, group: leader.group, position: leader.pos }
  return { guildId: id, ...home, role: members[player.i.uId], ...looks }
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
    wealth: 0,
    hlToken: 0,
    tactics: {},
    members: {},
  }
  return Object.assign(guild, ...features.map(({ start }) => start()))
}
