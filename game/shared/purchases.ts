/** What is sold for real money. The recharge table and the game server both come from here, so prices never disagree. */
export interface Good {
  id: number
  type: number
  name: string
  desc: string
  /** Ingots, or what they would be worth. */
  num: number
  yuan: number
  dollars: number
}

type Line = [id: number, type: number, name: string, desc: string, num: number, yuan: number, dollars: number]

/** Kinds of purchases: ingots, privilege card, packs, growth plan, chivalry order, timed gifts, funds. */
const lines: Line[] = [
  [1, 1, '60元宝', '首次购买双倍', 60, 6, 0.99],
  [2, 1, '300元宝', '首次购买双倍', 300, 30, 4.99],
  [3, 1, '680元宝', '首次购买双倍', 680, 68, 9.99],
  [4, 1, '1280元宝', '首次购买双倍', 1280, 128, 19.99],
  [5, 1, '3280元宝', '首次购买双倍', 3280, 328, 49.99],
  [6, 1, '6480元宝', '首次购买双倍', 6480, 648, 99.99],
  [11, 2, '侠客月卡', '每日领取100元宝，持续30天', 300, 30, 4.99],
  [12, 2, '宗师月卡', '每日领取200元宝，体力上限提高', 680, 68, 9.99],
  [21, 3, '新手礼包', '助你初入江湖', 60, 6, 0.99],
  [31, 4, '成长计划', '随境界提升，领取十倍元宝', 980, 98, 14.99],
  [41, 5, '侠士令', '完成历练，领取额外奖励', 680, 68, 9.99],
  [51, 6, '限时礼包', '机不可失', 120, 12, 1.99],
  [61, 7, '每日礼包', '每日限购一次', 60, 6, 0.99],
  [71, 8, '每周礼包', '每周限购一次', 300, 30, 4.99],
  [81, 9, '每月礼包', '每月限购一次', 980, 98, 14.99],
  [91, 11, '等级基金', '随等级提升返还', 980, 98, 14.99],
  [92, 11, '武学基金', '随武学精进返还', 980, 98, 14.99],
  [93, 11, '神兵基金', '随神兵成长返还', 980, 98, 14.99],
  [94, 11, '装备基金', '随装备强化返还', 980, 98, 14.99],
]

export const goods: readonly Good[] = lines.map(([id, type, name, desc, num, yuan, dollars]) => ({
  id,
  type,
  name,
  desc,
  num,
  yuan,
  dollars,
}))

/** Experience of a patron, and the vouchers that pay for it. */
export const vipExpOf = ({ yuan }: Good): number => yuan

/** The publishers' own name for a price, the same in every currency. */
export const tierOf = ({ dollars }: Good): number => Math.round(dollars * 100)

/** In hundredths of the currency's unit; nothing where it is not sold for that currency. */
export function priceOf(good: Good, currency: string): number | undefined {
  const prices: Record<string, number> = {
    CNY: good.yuan * 100,
    USD: tierOf(good),
    TWD: Math.ceil(good.dollars) * 3000,
  }
  return Object.hasOwn(prices, currency) ? prices[currency] : undefined
}

/** The days after the first recharge that bring a reward. */
export enum RechargeDayType {
  FIRST = 1,
  SECOND = 2,
  THIRD = 3,
}
