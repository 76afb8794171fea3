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

/** Tabs of the welfare hub. */
export const WelfareType = { guaji: 5, diceDraw: 9, freeBuy: 10 } as const

/** Tabs of what recharging brings every day. */
export const DailyWelfareType = { rechargeMonth: 5 } as const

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
