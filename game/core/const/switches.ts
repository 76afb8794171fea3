/** Modules that the server can switch off: the place of each in the record's `moduleOff`, counted from the right. */
export const ModuleSwitchId = {
  juqing: 1,
  guide: 2,
  exchange: 3,
  notice1: 4,
  notice2: 5,
  vipInfo: 6,
  kefu: 7,
  chat: 8,
  verify: 9,
  qqGroup: 10,
  bbs: 11,
  fbGroup: 12,
  bindAccount: 13,
  question: 14,
  recharge: 15,
  firstRechargeOnoff: 16,
  privilegeCard: 17,
  sevenDayLoginOnoff: 18,
  signOnoff: 19,
  dice1: 20,
  patrolBrother: 21,
  timePushGift: 22,
  dailyRechargeOnoff: 23,
  rechargeDayOnoff: 24,
  totalRechargeOnoff: 25,
  normalShop: 26,
  pvpShop: 27,
  brotherContractShop: 28,
  rewardBarShop: 29,
  npcShop: 30,
  furnaceShop: 31,
  dailyTask: 32,
  weekTask: 33,
  achievement: 34,
  rename: 35,
  bag: 36,
  mail: 37,
  knightOrderOnoff: 38,
  ingotFund: 39,
  skillFund: 40,
  killFund: 41,
  dailyGiftOnoff: 42,
  weeklyGiftOnoff: 43,
  monthlyGiftOnoff: 44,
  yuanbaopu: 45,
  freeBuy: 46,
  sevenDayTaskOnoff: 47,
  levelGift: 48,
  regist: 49,
  bootyShop: 50,
  rechargeMonthOnoff: 51,
  partnerRes: 52,
  levelFund: 53,
  equipFund: 54,
  guildInfoEdit: 55,
  vipService: 56,
  friend: 57,
} as const

export type ModuleSwitch = keyof typeof ModuleSwitchId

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
