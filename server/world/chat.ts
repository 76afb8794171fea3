import { type ChatLine, FIGHT_LOG_LINES, SystemText } from '../../game/shared/chat'
import type { Game } from '../routes/route'
import { areaHas, areaOf, residentsOf } from './areas'
import { type Guild, guildHas } from './guilds'
import { type Player, playerHas } from './player'
import type { World } from './world'

declare module './areas' {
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
declare module './player' {
  interface Player {
    fightLog: ChatLine[]
    /** Private talks, by the other one. */
    talks: Record<string, ChatLine[]>
    nextChat: number
  }
}
areaHas(() => ({ chat: { world: [], cross: [] }, announced: [] }))
guildHas(() => ({ said: [] }), {
  joined: (game, guild, { i }) => sayToGuild(game, guild, SystemText.guildJoined, { name: i.uNa }, i.uId),
  left: (game, guild, { i }) => sayToGuild(game, guild, SystemText.guildLeft, { name: i.uNa }, i.uId),
})
playerHas(() => ({ fightLog: [], talks: {}, nextChat: 0 }))

const KEPT = 50
const [NOTICE, GUILD] = [2, 4]

/** Whoever comes late reads the last lines only. */
export function keep(history: ChatLine[], line: ChatLine, most = KEPT): void {
  history.push({ ...line })
  if (history.length > most) history.splice(0, history.length - most)
}

export const keepFightLog = (player: Player, line: ChatLine): void =>
  keep(player.fightLog, line, FIGHT_LOG_LINES)

/** A line with what lists show of its writer. */
export function lineOf({ i }: Player, type: number | undefined, msg: string, time: number): ChatLine {
  const { uId, uNa: name, sId, lv, sex, skin, cShow, cardEso, group, pos, fashion, title } = i
  const head = { sex, skin: [...skin], cShow, cardEso, group, pos, fashion: [...fashion], title }
  return { ...(type && { type }), uId, name, msg, time, sId, lv, ...head }
}

/** Lines leave by here only; their writer hears his own like everybody. */
export function say({ push }: Pick<Game, 'push'>, whom: Iterable<number>, line: ChatLine): void {
  for (const uId of whom) push(uId, 'push.chat', line)
}

/** Who of an area is in the game. */
export const areaMates = (world: World, sId: number): number[] =>
  [...world.online].filter((uId) => world.players.get(uId)?.i.sId === sId)

type Values = Record<string, string | number>

/** A template of the game's own words, filled in by the clients. `uId`: whom it is about, who need not read it himself. */
const told = (type: number, mtype: number, values: Values, uId: number, time: number): ChatLine => ({
  type,
  mtype,
  uId,
  name: '',
  msg: values,
  time,
})

/** Tells everybody of an area. Names stand in `values` as they are, things as "name,count,quality;…". */
export function announce(game: Game, sId: number, mtype: number, values: Values, uId = 0): void {
  const { world, clock } = game
  const line = told(NOTICE, mtype, values, uId, clock.seconds)
  keep(areaOf(world, sId).announced, line)
  say(game, areaMates(world, sId), line)
}

/** Tells the members of a guild, and whoever joins them later. */
export function sayToGuild(game: Game, guild: Guild, mtype: number, values: Values, uId = 0): void {
  sayInGuild(game, guild, told(GUILD, mtype, values, uId, game.clock.seconds))
}

export function sayInGuild(game: Pick<Game, 'push'>, guild: Guild, line: ChatLine): void {
  keep(guild.said, line)
  say(game, Object.keys(guild.members).map(Number), line)
}

const smallTalk = [
  '姑苏的桂花酒，当真名不虚传。',
  '水寨那几个喽啰今日又来闹事，有人同去么？',
  '听说城外来了位铁匠，手艺了得。',
  '各位大侠，早些歇息，明日再战。',
]

/** What is said in an area. Those who live there have talked before the first player came. */
export function worldChat(world: World, sId: number, now: number): ChatLine[] {
  const { chat } = areaOf(world, sId)
  if (!chat.world.length)
    for (const [at, resident] of residentsOf(world, sId).slice(0, smallTalk.length).entries())
      keep(chat.world, lineOf(resident, 1, smallTalk[at]!, now - 60 * (smallTalk.length - at)))
  return chat.world
}
