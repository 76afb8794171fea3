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

type Line = [id: number, type: number, name: string, desc: string, num: number, yuan: number]

/**
 * One good for each offer: mini games send nothing but its id with an order. Kinds: 1 ingots, 2 cards, 3 packs of shops and
 * competitions, 6 timed gifts, 7 to 9 packs of the day, the week and the month, 10 the chivalry order, 11 funds.
 */
const lines: Line[] = [
  [1, 1, '60元宝', '首次购买双倍', 60, 6],
  [2, 1, '300元宝', '首次购买双倍', 300, 30],
  [3, 1, '680元宝', '首次购买双倍', 680, 68],
  [4, 1, '1280元宝', '首次购买双倍', 1280, 128],
  [5, 1, '3280元宝', '首次购买双倍', 3280, 328],
  [6, 1, '6480元宝', '首次购买双倍', 6480, 648],
  [21, 3, '冲榜礼包', '助你更进一步', 60, 6],
  [22, 3, '限时珍品礼包', '商会限时特供', 60, 6],
  [61, 7, '每日强化礼包', '每日限购一次', 60, 6],
  [62, 7, '每日杀气礼包', '每日限购一次', 60, 6],
  [71, 8, '每周杀气礼包', '每周限购一次', 300, 30],
  [72, 8, '每周武学礼包', '每周限购一次', 300, 30],
  [81, 9, '每月豪侠礼包', '每月限购一次', 980, 98],
  [91, 11, '等级基金', '随等级提升返还', 980, 98],
  [92, 11, '武学基金', '随武学精进返还', 980, 98],
  [93, 11, '神兵基金', '随神兵成长返还', 980, 98],
  [94, 11, '装备基金', '随装备强化返还', 980, 98],
  [95, 11, '元宝基金', '每日登录返还', 980, 98],
  [2001, 2, '侠客月卡', '每日领取100元宝，持续30天', 300, 30],
  [2002, 2, '宗师年卡', '每日领取100元宝，持续365天', 2980, 298],
  [2101, 10, '高级侠士令', '完成历练，领取额外奖励', 680, 68],
  ...[3001, 3004, 3007].flatMap((first): Line[] => [
    [first, 6, '限时初级礼包', '机不可失', 60, 6],
    [first + 1, 6, '限时中级礼包', '机不可失', 300, 30],
    [first + 2, 6, '限时高级礼包', '机不可失', 680, 68],
  ]),
]

/** What each price in yuan is in dollars. */
const inDollars: Record<number, number> = {
  6: 0.99,
  30: 4.99,
  68: 9.99,
  98: 14.99,
  128: 19.99,
  298: 44.99,
  328: 49.99,
  648: 99.99,
}

export const goods: readonly Good[] = lines.map(([id, type, name, desc, num, yuan]) => ({
  id,
  type,
  name,
  desc,
  num,
  yuan,
  dollars: inDollars[yuan]!,
}))

/** The first purchase of ingots brings so many times what it says. */
export const FIRST_TIMES = 2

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
