import type { ActivityRecord } from '../../game/shared/userRecord'
import type { Fields } from './delta'
import type { Player } from './player'
import type { World } from './world'

/** Lists of the player's starting state that the client keeps as `{l: list}` under these keys. */
const lists = {
  props: ['Bag.getList'],
  tokenList: ['Token.getList'],
  npcFate: ['Fate.getList'],
  partner: ['Partner.getList'],
  weeklyTask: ['WeeklyTask.getList'],
  dailyTask: ['DailyTask.getList'],
  offerTask: ['OfferTask.getList'],
  takePill: ['Pharmacist.takePill', 'TakePill.getList'],
  showList: ['Show.getList'],
  titleList: ['Title.getList'],
  mind: ['Mind.getList'],
  furnace: ['Pharmacist.furnace'],
  prescription: ['Pharmacist.prescription'],
  armSkins: ['ArmSkin.getList'],
  bootyList: ['Booty.getList'],
  fashions: ['Fashion.getList'],
  equipList: ['Equip.getList'],
  cardEsos: ['cardEsoterica.getList'],
  cooks: ['Food.getList'],
  cookeds: ['Food.getCookedList'],
  tokenObtained: ['TokenObtained.getList'],
} as const satisfies Partial<Record<keyof Player, readonly string[]>>

/** The whole starting state, as one reply. */
export function enterReply(player: Player): Fields {
  const reply: Fields = { i: player.i }
  for (const field of Object.keys(lists) as (keyof typeof lists)[]) reply[field] = player[field]
  reply.sevenDaySign = player.sevenDaySign
  reply.awardBuff = player.awardBuff
  reply.heartList = player.heartList
  return reply
}

/** The blocks that the client has from the start and must be told changes of, by cache key, and how to read them. */
export function startBlocks(player: Player, { activities }: World): [key: string, read: () => Fields][] {
  const ofLists = Object.entries(lists).flatMap(([field, keys]) =>
    keys.map((key): [string, () => Fields] => [key, () => ({ l: player[field as keyof typeof lists] })]),
  )
  return [
    ['User.getInfo', () => ({ i: toldRecord(player) })],
    ...ofLists,
    ['Sign.getInfo', () => player.sevenDaySign],
    ['AwardBuff.getInfo', () => ({ i: player.awardBuff })],
    // A new version makes the client fetch the list; rounds are never added or removed by a delta.
    ['Activity.getList', () => ({ v: activities.version })],
  ]
}

/** Its own settings the client knows best, and the time travels with every reply. */
function toldRecord(player: Player): Fields {
  const { gameData: _settings, nowTime: _now, ...record } = player.i
  return record
}

export interface Activities {
  list: ActivityRecord[]
  version: number
  /** Design tables of single rounds: table, then activity. The client is told `salt` and fetches the rest. */
  configs: Record<string, Record<string, { idx: number; salt: string; conf: unknown }[]>>
}
