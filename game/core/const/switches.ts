import type { ModuleSwitch } from '../../shared/moduleSwitches'

/** What a player can be barred from: bits of the record's `refuse`. */
export const RefuseKind = { arena: 6, wldh: 8, bag: 10 } as const

export type Refusal = keyof typeof RefuseKind

/** Windows that the server's activity list opens and closes. */
export type ActivitySwitch =
  | 'dailyRecharge'
  | 'rechargeDay'
  | 'totalRecharge'
  | 'rechargeMonth'
  | 'giftShop'
  | 'dailyWelfare'
  | 'knightOrder'
  | 'sign'
  | 'sevenDayLogin'
  | 'limitRecharge'
  | 'limitCost'
  | 'sevenDayTaskAgain'
  | 'sevenDayTask'
  | 'cardBossBuff'
  | 'equipBossBuff'
  | 'fateBossBuff'
  | 'freeBuy'
  | 'leagueRename'
  | 'leagueAssemble'
  | 'practice'
  | 'yumenPass'
  | 'tomb'
  | 'crossTomb'
  | 'heroLand'
  | 'dice'
  | 'practiceAwd'
  | 'tombAwd'
  | 'crossTombAwd'

/** Features whose openness follows from several others. */
export type ComposedSwitch =
  | 'rechargeWelfare'
  | 'firstRecharge'
  | 'welfare'
  | 'dailyGift'
  | 'weeklyGift'
  | 'monthlyGift'
  | 'rechargeMain'
  | 'bossBuff'
  | 'fund'
  | 'vipServer'
  | 'activity'

/** The features of the switch registry. Rank activities join it with their activity ids while the game runs. */
export type SwitchName =
  | Exclude<ModuleSwitch, 'rename' | 'regist' | 'vipService' | 'recharge' | 'freeBuy'>
  | 'rechargeOnoff'
  | 'freeBuyOnoff'
  | 'bag1'
  | 'wldh'
  | 'arena'
  | ActivitySwitch
  | ComposedSwitch
  | 'rankActivity'
  | 'crossRankActivity'
