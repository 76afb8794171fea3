import { type ChatLine, ChatType, FIGHT_LOG_LINES, SystemText } from '../../game/shared/chat'
import type { AwardRow } from '../../game/shared/tables'
import type { Game } from '../routes/route'
import { areaHas, areaOf, residentsOf } from '../world/areas'
import { type Player, playerHas } from '../world/player'
import type { World } from '../world/world'
import { type Guild, guildHas, guildOf } from './guilds'
import { gossip } from './smallTalk'

declare module '../world/areas' {
  interface AreaState {
    chat: { world: ChatLine[]; cross: ChatLine[] }
    /** What the game has told everybody. */
    announced: ChatLine[]
  }
}
declare module './guilds' {
  interface Guild {
    /** What members have said, and what they were told. */
    said: ChatLine[]
  }
}
declare module '../world/player' {
  interface Player {
    fightLog: ChatLine[]
    /** Private talks, by the other one. */
    talks: Record<string, ChatLine[]>
    /** Who wrote what the player has not seen. */
    unread: number[]
    nextChat: number
    /** Nobody is to hear of him any more. */
    isMuted: boolean
  }
}
areaHas(() => ({ chat: { world: [], cross: [] }, announced: [] }))
guildHas(() => ({ said: [] }), {
  joined: (game, guild, { i }) => sayToGuild(game, guild, SystemText.guildJoined, { name: i.uNa }, i.uId),
  left: (game, guild, { i }) => sayToGuild(game, guild, SystemText.guildLeft, { name: i.uNa }, i.uId),
})
playerHas(() => ({ fightLog: [], talks: {}, unread: [], nextChat: 0, isMuted: false }))

const KEPT = 50

/** Whoever comes late reads the last lines only. */
export function keep(history: ChatLine[], line: ChatLine, most = KEPT): void {
  history.push({ ...line })
  if (history.length > most) history.splice(0, history.length - most)
}

export const keepFightLog = (player: Player, line: ChatLine): void =>
  keep(player.fightLog, line, FIGHT_LOG_LINES)

/** A line with what lists show of its writer: his level or, where several servers meet, that he is of another one. */
export function lineOf(
  world: World,
  player: Player,
  type: number | undefined,
  msg: string,
  time: number,
): ChatLine {
  const { hideTs, i } = player
  const { uId, uNa: name, sId, lv, sex, skin, cShow, cardEso, group, pos, fashion, title } = i
  const head = { sex, skin: [...skin], cShow, cardEso, group, pos, fashion: [...fashion], title }
  const guildName = guildOf(world, player)?.name ?? ''
  const from = type === ChatType.cross ? { sId, lv } : { lv }
  // Nobody sees the face of who is disguised.
  const disguise = hideTs > time && { hideTs }
  return { ...(type && { type }), uId, name, msg, time, guildName, ...from, ...head, ...disguise }
}

/** Two friends have talked. Their clients need to know in which talk the line belongs, also when it is their own. */
export function sayToFriend(
  { push }: Pick<Game, 'push'>,
  player: Player,
  friend: Player,
  line: ChatLine,
): void {
  const [own, other] = [player.i.uId, friend.i.uId]
  player.talks[other] ??= []
  friend.talks[own] ??= []
  keep(player.talks[other]!, line)
  keep(friend.talks[own]!, line)
  markRead(player, other)
  if (!friend.unread.includes(own)) friend.unread.push(own)
  push(own, 'push.friend', { ...line, fId: other })
  push(other, 'push.friend', { ...line, unread: true })
}

export function markRead(player: Player, friend: number): void {
  player.unread = player.unread.filter((uId) => uId !== friend)
}

/** Only friends have a place in the chat where their words can be read. */
export const hasUnread = ({ unread, friends, blacklist }: Player): boolean =>
  unread.some((uId) => friends.includes(uId) && !blacklist.includes(uId))

/** Lines leave by here only; their writer hears his own like everybody. */
export function say({ push }: Pick<Game, 'push'>, whom: Iterable<number>, line: ChatLine): void {
  for (const uId of whom) push(uId, 'push.chat', line)
}

/** What this player has said is withdrawn everywhere, and no more is taken from him. */
export function mute({ world, clock, push }: Game, player: Player): void {
  player.isMuted = true
  const { uId } = player.i
  const others = (lines: ChatLine[]) => lines.filter((line) => line.uId !== uId)
  for (const { chat } of world.areaStates.values())
    Object.assign(chat, { world: others(chat.world), cross: others(chat.cross) })
  const guild = guildOf(world, player)
  // What the guild was told about him is none of his words.
  if (guild) guild.said = guild.said.filter((line) => line.uId !== uId || line.mtype)
  for (const friend of Object.keys(player.talks)) {
    const talks = world.players.get(Number(friend))?.talks
    if (talks?.[uId]) talks[uId] = others(talks[uId])
  }
  say({ push }, world.online, { uId: 0, name: '', msg: '', time: clock.seconds, forbidChat: uId })
}

/** Who of an area is in the game. */
export const areaMates = (world: World, sId: number): number[] =>
  [...world.online].filter((uId) => world.players.get(uId)?.i.sId === sId)

type Values = Record<
  string,
  string | number | { awd: AwardRow[] } | { conf: string; cId: number; field: string }
>

/**
 * A template of the game's own words, filled in by the clients: names of people as they stand, everything else by its row,
 * since not all read the same language. `uId`: whom it is about, who need not read it himself.
 */
const told = (type: number, mtype: number, values: Values, uId: number, time: number): ChatLine => ({
  type,
  mtype,
  uId,
  name: '',
  msg: only(values, false),
  params2: only(values, true),
  time,
})

const only = (values: Values, areRows: boolean) =>
  Object.fromEntries(Object.entries(values).filter(([, value]) => (typeof value === 'object') === areRows))

/** Tells everybody of an area. */
export function announce(game: Game, sId: number, mtype: number, values: Values, uId = 0): void {
  const { world, clock } = game
  const line = told(ChatType.notices, mtype, values, uId, clock.seconds)
  keep(areaOf(world, sId).announced, line)
  say(game, areaMates(world, sId), line)
}

/** Tells the members of a guild, and whoever joins them later. */
export function sayToGuild(game: Game, guild: Guild, mtype: number, values: Values, uId = 0): void {
  sayInGuild(game, guild, told(ChatType.guild, mtype, values, uId, game.clock.seconds))
}

export function sayInGuild(game: Pick<Game, 'push'>, guild: Guild, line: ChatLine): void {
  keep(guild.said, line)
  say(game, Object.keys(guild.members).map(Number), line)
}

/** What has been said before the first player comes. */
const earlier = gossip.slice(0, 4)

/** What is said in an area. Those who live there have talked before the first player came. */
export function worldChat(world: World, sId: number, now: number): ChatLine[] {
  const { chat } = areaOf(world, sId)
  if (!chat.world.length)
    for (const [at, resident] of residentsOf(world, sId).slice(0, earlier.length).entries())
      keep(
        chat.world,
        lineOf(world, resident, ChatType.world, earlier[at]!, now - 60 * (earlier.length - at)),
      )
  return chat.world
}
