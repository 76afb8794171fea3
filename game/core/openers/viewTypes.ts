/** Which view or page of a feature an opener shows. */

export enum EquipOpenType {
  main = 0,
  break = 1,
  change = 2,
  gemExchange = 3,
  gemchange = 4,
  equipExchange = 5,
}

export enum ArmTabType {
  ARM = 0,
  BOOTY = 1,
  SKIN = 2,
}

/** Pages of the bag. */
export enum BagTab {
  shop = 0,
  hecheng = 1,
  pill = 2,
  food = 3,
}

/** The lists of bosses that are fought every day. */
export const DailyBossTab = { daily: 'daily', guild: 'guild' } as const

export enum ECookMainType {
  COOKING_MAIN = 0,
  COOKING_BANQUET = 1,
}

/** Tabs of the welfare hub and of the groups within it. */
export enum WelfareType {
  none = 0,
  sevenDayLogin = 1,
  sign = 2,
  levelGift = 3,
  patrolBrother = 4,
  guaji = 5,
  bossbuff = 6,
  QQgroup = 7,
  verify = 8,
  diceDraw = 9,
  freeBuy = 10,
  fund = 11,
  bindAccount = 12,
  FBgroup = 13,
  leagueRename = 14,
  leagueAssemble = 15,
  question = 16,
  vipServer = 17,
  /** What publishers want to know, and the signs of days. */
  subView1 = 18,
  sunView2 = 19,
}

/** Tabs of what recharging brings. */
export enum DailyWelfareType {
  none = 0,
  welfare = 1,
  leijiRecharge = 2,
  leitianRecharge = 3,
  totalRecharge = 4,
  rechargeMonth = 5,
}

/** Tabs of the guild's treasury. */
export enum GuildTreasuryTab {
  shop = 0,
  zhanlipin = 1,
}

export enum FirstRechargeType {
  FIRST = 0,
  SECOND = 1,
  THIRD = 2,
  FORTH = 3,
}

/** The tabs of the recharge shop. */
export enum RechargeTabType {
  none = 0,
  giftPack = 1,
  /** Ingots. */
  GC = 2,
  tequan = 3,
  xsl = 4,
  fund = 5,
  giftShop = 6,
  vipGift = 7,
}
