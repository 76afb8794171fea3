const list = (value: unknown) => ({ l: value ?? [] })
const info = (value: unknown) => ({ i: value ?? {} })
const record = (value: unknown) => value ?? {}
const asItIs = (value: unknown) => value

/**
 * What a client knows of its player from the start: a field of the player, how the client keeps it, and under which keys
 * of its cache. The server lets the client in with these fields, and tells it every change of them from then on.
 */
export const playerBlocks = [
  ['i', info, 'User.getInfo'],
  ['armSkins', list, 'ArmSkin.getList'],
  ['awardBuff', info, 'AwardBuff.getInfo'],
  ['bootyList', list, 'Booty.getList'],
  ['cardEsos', list, 'cardEsoterica.getList'],
  ['cookeds', list, 'Food.getCookedList'],
  ['cooks', list, 'Food.getList'],
  ['dailyTask', list, 'DailyTask.getList'],
  ['equipList', list, 'Equip.getList'],
  ['escortInfo', asItIs, 'Escort.getInfo'],
  ['fashions', list, 'Fashion.getList'],
  ['furnace', list, 'Pharmacist.furnace'],
  ['heartList', asItIs, 'groupHeart.getList'],
  ['mind', list, 'Mind.getList'],
  ['npcFate', list, 'Fate.getList'],
  ['offerTask', list, 'OfferTask.getList'],
  ['partner', list, 'Partner.getList'],
  ['prescription', list, 'Pharmacist.prescription'],
  ['props', list, 'Bag.getList'],
  ['sevenDaySign', record, 'Sign.getInfo'],
  ['showList', list, 'Show.getList'],
  ['takePill', list, 'Pharmacist.takePill', 'TakePill.getList'],
  ['titleList', list, 'Title.getList'],
  ['tokenList', list, 'Token.getList'],
  ['tokenObtained', list, 'TokenObtained.getList'],
  ['weeklyTask', list, 'WeeklyTask.getList'],
] as const

export type PlayerField = (typeof playerBlocks)[number][0]

/** Fields that are lists: a new player has nothing in them. */
export type PlayerList = Extract<
  (typeof playerBlocks)[number],
  readonly [string, typeof list, ...string[]]
>[0]

/** All player lists, empty. */
export function noLists(): Record<PlayerList, never[]> {
  const fields = playerBlocks.filter(([, form]) => form === list).map(([field]) => [field, []])
  return Object.fromEntries(fields)
}
