/**
 * Goods of a shop are a line below, from which server and client both read. `ShopMainPanel.show(type)` opens the shop.
 */

import {
  boxOf,
  clothesOf,
  clothOf,
  equipId,
  FIRST_TOKEN,
  gemId,
  PARTNER_NOTES,
  PartnerGiftItemIds,
  partnerInvitation,
} from './growth/ids'
import { FashionGrade } from './growth/kinds'
import { PropId } from './propIds'

export type ShopType =
  | 'normal'
  | 'boss'
  | 'pvp'
  | 'guild'
  | 'brotherContract'
  | 'rewardBar'
  | 'npc'
  | 'booty'
  | 'palace'
  | 'furnace'
  | (string & {})

/** What a shop is paid in. The market asks for other things here and there. */
export const shopCurrencies: Record<string, number | undefined> = {
  normal: PropId.gc,
  boss: PropId.bc,
  pvp: PropId.anc,
  guild: PropId.guildContri,
  brotherContract: PropId.jinlanbi,
  rewardBar: PropId.jibuScore,
  npc: PropId.fateCoin,
  booty: PropId.btc,
  palace: PropId.vMoney,
  furnace: PropId.rlc,
}

/** The ways by which players reach shops, as items name them: most lead to the place where a shop is kept. */
const shopWays: Record<string, number | undefined> = {
  normal: 10,
  pvp: 11,
  brotherContract: 14,
  rewardBar: 17,
  furnace: 28,
  npc: 30,
  booty: 37,
}

/** Goods as a shop offers them to a player. */
export interface ShopRow {
  id: number
  itemId: number
  /** How many come with one purchase. */
  num?: number
  /** Of one purchase. */
  cost: number
  /** In place of the shop's own currency. */
  costPropId?: number
  /** Purchases left today, and ever; -1 for as many as wanted. */
  dl?: number
  tl?: number
  dayBuyNum?: number
  /** 8 for a fifth off. */
  discount?: number
  /** The level of those it is meant for. */
  lv?: number
}

/** Goods as they are put up each day. A card's item is whatever its martial art is learnt from by then. */
export type Ware = Omit<ShopRow, 'itemId' | 'dayBuyNum'> & ({ itemId: number } | { art: number })

const cards = [1, 2, 3, 4, 5, 6].map(
  (art): Ware => ({ id: 100 + art, art, cost: 4, costPropId: PropId.bc, dl: 60 }),
)

/** Clothes of a grade and what mends them. Players see those that are made for them. */
const tailor = (id: number, grade: number, cost: number): Ware[] => [
  ...clothesOf(grade).map((itemId, at): Ware => ({ id: id + at, itemId, cost, tl: 1 })),
  { id: id + 2, itemId: clothOf(grade), cost: cost / 10, dl: 5 },
]

/** Keeps a kitchen's fire even. */
const COAL = 940

/** The market has a limit for everything, or nobody could buy it empty. */
const market: Ware[] = [
  { id: 1, itemId: PropId.qianghuashi, num: 50, cost: 20, dl: 5 },
  { id: 2, itemId: PropId.ArmIntensify, num: 25, cost: 30, dl: 5, discount: 8 },
  { id: 3, itemId: 1002, cost: 25, dl: 3 },
  { id: 4, itemId: PropId.tourItem, cost: 20, dl: 3 },
  { id: 5, itemId: gemId('atk', 3), cost: 80, dl: 1 },
  { id: 6, itemId: equipId(1, 1, 4), cost: 120, dl: 1 },
  { id: 7, itemId: PropId.canjuan, cost: 60, costPropId: PropId.bc, dl: 2 },
  { id: 8, itemId: PropId.gaiming, cost: 200, tl: 1 },
  { id: 9, itemId: FIRST_TOKEN, cost: 30, dl: 3 },
  { id: 10, itemId: PropId.zhuibuLing, cost: 30, dl: 3 },
  { id: 11, itemId: PropId.tianyun1, cost: 30, dl: 20 },
  { id: 12, itemId: PropId.inviteItem, cost: 20, dl: 3 },
  { id: 13, itemId: PropId.inviteUseItem, cost: 20, dl: 3 },
  { id: 14, itemId: COAL, cost: 10, dl: 3 },
  { id: 15, itemId: PropId.dailyBossItem, cost: 45, dl: 1 },
  { id: 16, itemId: PropId.towerItem, cost: 270, dl: 1 },
  { id: 17, itemId: PropId.escortCost, cost: 20, dl: 1 },
  { id: 18, itemId: PropId.escortFast, cost: 36, dl: 1 },
  { id: 19, itemId: PropId.tombTicket, cost: 45, dl: 1 },
  ...tailor(20, FashionGrade.D, 120),
  ...cards,
]

const MEDICINE = 485
const DISGUISE = 490
const CHOICE_OF_GEMS = 506
const GIFT = 507
/** How women wear their hair, and men for some days. */
const HAIRPIN = 250011
const LOOSE_HAIR = 250002

/** What the smelter gives for old pieces, to players of one band of levels. */
function smelted(band: number): Ware[] {
  const shelf = { lv: 10 * band, dl: 5 }
  const pieces = [1, 2, 3, 4, 5, 6].map((position): Ware => {
    const itemId = equipId(band + 1, position, 4)
    return { ...shelf, id: 10 * band + 3 + position, itemId, cost: 150 * band, dl: 1 }
  })
  return [
    { ...shelf, id: 10 * band + 1, itemId: PropId.qianghuashi, num: 50 * band, cost: 30 * band },
    { ...shelf, id: 10 * band + 2, itemId: PropId.ArmIntensify, num: 25 * band, cost: 45 * band },
    { ...shelf, id: 10 * band + 3, itemId: gemId('def', band + 1), cost: 60 * band, dl: 1 },
    ...pieces,
  ]
}

export const shops: Record<string, readonly Ware[]> = {
  normal: market,
  boss: cards,
  pvp: [
    { id: 1, itemId: PropId.qianghuashi, num: 50, cost: 60, dl: -1 },
    { id: 2, itemId: gemId('perHit', 4), cost: 400, dl: 1 },
    { id: 3, itemId: gemId('perDodge', 4), cost: 400, dl: 1 },
    { id: 4, itemId: 1001, cost: 75, dl: 3 },
    { id: 5, itemId: PropId.tourItem, cost: 60, dl: 3 },
    { id: 6, itemId: PropId.canjuan, cost: 180, dl: 2 },
    { id: 7, itemId: PropId.challengeOrder, cost: 50, dl: 3 },
    { id: 8, itemId: PropId.duelTicket, cost: 30, dl: 5 },
    ...tailor(9, FashionGrade.C, 900),
    { id: 12, itemId: PropId.inspireItem, cost: 40, dl: 3 },
    { id: 13, itemId: PropId.freeSettleItem, cost: 80, dl: 1 },
  ],
  brotherContract: [
    { id: 1, itemId: MEDICINE, num: 3, cost: 20, dl: 10 },
    { id: 2, itemId: PropId.ArmIntensify, num: 25, cost: 20, dl: 10 },
    { id: 3, itemId: PropId.canjuan, cost: 20, dl: 5 },
    { id: 4, itemId: gemId('hp', 4), cost: 20, dl: 3 },
    { id: 5, itemId: PropId.tourItem, num: 2, cost: 20, dl: 3 },
    { id: 6, itemId: gemId('atk', 4), cost: 20, dl: 3 },
  ],
  rewardBar: [
    { id: 1, itemId: PropId.zhuibuLing, cost: 50, dl: -1 },
    { id: 2, itemId: PropId.fuchou, cost: 120, dl: 2 },
    { id: 3, itemId: MEDICINE, num: 3, cost: 60, dl: 5 },
    { id: 4, itemId: PropId.qianghuashi, num: 50, cost: 60, dl: 5 },
    { id: 5, itemId: PropId.ArmIntensify, num: 25, cost: 90, dl: 5 },
    { id: 6, itemId: DISGUISE, cost: 150, dl: 1 },
    ...tailor(7, FashionGrade.B, 900),
    { id: 10, itemId: PropId.rebornItem, cost: 30, dl: 3 },
    { id: 11, itemId: PropId.yirong, cost: 200, dl: 1 },
  ],
  npc: [
    { id: 1, itemId: GIFT, cost: 10, dl: 5 },
    { id: 2, itemId: PartnerGiftItemIds[0]!, cost: 10, dl: 5 },
    { id: 3, itemId: PartnerGiftItemIds[1]!, cost: 40, dl: 5 },
    { id: 4, itemId: PropId.inviteItem, cost: 10, dl: 5 },
    ...PARTNER_NOTES.map((itemId, at): Ware => ({ id: 5 + at, itemId, cost: 5, dl: 5 })),
    { id: 8, itemId: HAIRPIN, cost: 60, tl: 1 },
    { id: 9, itemId: HAIRPIN + 1, cost: 120, tl: 1 },
    { id: 10, itemId: LOOSE_HAIR, cost: 20, dl: 1 },
  ],
  booty: [
    { id: 1, itemId: PropId.treasure, cost: 20, dl: -1 },
    { id: 2, itemId: partnerInvitation(1001), cost: 200, tl: 1 },
    { id: 3, itemId: partnerInvitation(1002), cost: 200, tl: 1 },
    { id: 4, itemId: boxOf(140601), cost: 120, dl: 1 },
    { id: 5, itemId: boxOf(140602), cost: 120, dl: 1 },
    { id: 6, itemId: CHOICE_OF_GEMS, cost: 80, dl: 1 },
    ...tailor(7, FashionGrade.A, 800),
  ],
  furnace: [1, 2, 3].flatMap(smelted),
}

/** Where an item is sold. */
export function waysToBuy(itemId: number): number[] {
  const isSold = (wares: readonly Ware[]) => wares.some((ware) => 'itemId' in ware && ware.itemId === itemId)
  return Object.entries(shops).flatMap(([type, wares]) => (isSold(wares) && shopWays[type]) || [])
}

/** Goods for sworn brothers: the level of the guild that they need, and a price that rises with every purchase of the day. */
export interface ContractRow {
  id: number
  guildLv: number
  cost: number
  buyUp: number
}

declare module '../../framework/data/tables' {
  interface ConfigTables {
    brother_contract_store: ContractRow
  }
}

export const contracts: Record<number, ContractRow> = Object.fromEntries(
  [1, 1, 2, 3, 1, 3].map((guildLv, at) => [at + 1, { id: at + 1, guildLv, cost: 20, buyUp: 5 }]),
)

export function contractPrice({ cost, buyUp }: ContractRow, bought: number, count: number): number {
  return count * (cost + buyUp * (bought + (count - 1) / 2))
}

/** Coins for so many diamonds. */
export const COINS_OF_DIAMOND = 100_000
export const coinPacks = [10, 100, 1000] as const
