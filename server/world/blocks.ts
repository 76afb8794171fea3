import type { ActivityRecord } from '../../game/shared/userRecord'
import type { Player } from './player'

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
export function enterReply(player: Player): Record<string, unknown> {
  const reply: Record<string, unknown> = { i: player.i }
  for (const field of Object.keys(lists) as (keyof typeof lists)[]) reply[field] = player[field]
  reply.sevenDaySign = player.sevenDaySign
  reply.awardBuff = player.awardBuff
  reply.heartList = player.heartList
  return reply
}

export type Blocks = Record<string, Record<string, unknown>>

/**
 * What the client holds of this after the start and must be told changes of. Its own settings it knows best,
 * and the time travels with every reply.
 */
export function clientBlocks(player: Player, activities: Activities): Blocks {
  const { gameData: _settings, nowTime: _now, ...i } = player.i
  const blocks: Blocks = { 'User.getInfo': { i } }
  for (const field of Object.keys(lists) as (keyof typeof lists)[])
    for (const key of lists[field]) blocks[key] = { l: player[field] }
  blocks['Sign.getInfo'] = player.sevenDaySign
  blocks['AwardBuff.getInfo'] = { i: player.awardBuff }
  // A new version makes the client fetch the list; rounds are never added or removed by a delta.
  blocks['Activity.getList'] = { v: activities.version }
  return blocks
}

export interface Activities {
  list: ActivityRecord[]
  version: number
  /** Design tables of single rounds: table, then activity. The client is told `salt` and fetches the rest. */
  configs: Record<string, Record<string, { idx: number; salt: string; conf: unknown }[]>>
}
