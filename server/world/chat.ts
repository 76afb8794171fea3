import { type ChatLine, FIGHT_LOG_LINES } from '../../game/shared/chat'
import type { Game } from '../routes/route'
import { areaHas, areaOf, residentsOf } from './areas'
import { type Player, playerHas } from './player'
import type { World } from './world'

declare module './areas' {
  interface AreaState {
    chat: { world: ChatLine[]; cross: ChatLine[]; guilds: Record<string, ChatLine[]> }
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
areaHas(() => ({ chat: { world: [], cross: [], guilds: {} } }))
playerHas(() => ({ fightLog: [], talks: {}, nextChat: 0 }))

const KEPT = 50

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
