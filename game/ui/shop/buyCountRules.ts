/*
 * Works out, for each kind of thing that runs out, how much the player has, what more would cost
 * and which request buys it. A factory from the table at the end takes the value its kind needs
 * and returns a rule. Its read() gathers everything afresh from the player's data, so it has to be
 * called again after a purchase to see new counts and prices. What must happen after buying is
 * left to the optional hooks, and only the rule for courage keeps a count of its own between
 * calls.
 */
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { put } from '../../../framework/runtime/events'
import { activityPorts } from '../../core/activity/activityPorts'
import { cheerRows, getCheerAtkPer } from '../../core/fight/cheer'
import { openScene } from '../../core/fight/fightScene'
import { PropModel } from '../../core/items/propModel'
import { getUserField } from '../../core/player/userField'
import { statusHtml } from '../../core/view/format'
import { getVipValue } from '../../models/offers/vip'
import { FULL_STAMINA } from '../../shared/counts'
import { FightType } from '../../shared/fight'
import { PropId } from '../../shared/propIds'
import type { AwardRow } from '../../shared/tables'
import { advertsLeft, staminaOfAdvert } from './staminaAdverts'
import { countRows, nextStep, type Stock, searchParams, staminaStock, tombSearches } from './stock'

export type BuyKind = 'power' | 'escort' | 'dailyboss' | 'inspire' | 'search'

/** One of the two ways to more. */
interface Way {
  /**
   * Text for what one purchase brings, ready to show.
   */
  gain: string
  /** Purchases left; without it nobody counts. */
  left?: number
  /** Nothing where the fight itself asks the server. */
  route?: 'u.w' | 'm.o' | 'md.b' | 'ac.tbby' | 'b.c'
  p?: object
}

/** What the player has of something by now, and how to get more. */
export interface Allowance {
  /**
   * Left out by the boss and courage rules, which count something that is no item; an escort
   * without an award has none either.
   */
  itemId?: number
  /** What grows when it is bought. */
  has: number
  stock?: Stock
  /** In place of the stock, as markup. */
  about?: string
  /** Of courage: an arrow leads on to what it would be. */
  canRise?: boolean
  info?: string
  note?: string
  diamonds: Way & { cost: number }
  /** For an item, or without one for an advert. */
  other: Way & { itemId?: number }
}

export interface BuyCountRule {
  read(): Allowance
  /** No more of it can be had. */
  isFull?(allowance: Allowance): boolean
  /**
   * The flag is true for the way with diamonds and false for the other one.
   */
  bought?(withDiamonds: boolean): void
  cheered?(count: number): void
}

const SEARCH_TICKET = PropId.tombTicket
/**
 * Given as the purchases left for the search ticket, where other ways without a count leave that
 * field out.
 */
export const UNCOUNTED = 999_999
const dark = true

const power = (): BuyCountRule => ({
  read() {
    // How many times stamina was bought so far. It picks the price step, is taken off the VIP
    // allowance, and plus one is the number of the purchase asked for: after 2 purchases the
    // request carries 3.
    const { payPhy } = getUserField('phyInfo')
    const stock = staminaStock()
    const { cost, value } = nextStep(PropId.tili, payPhy)
    return {
      itemId: PropId.tili,
      has: stock.has,
      stock,
      info: tr('main@commBuyCountInfo1'),
      diamonds: {
        cost,
        gain: `x${value}`,
        left: getVipValue('powerTimes') - payPhy,
        route: 'u.w',
        p: { num: payPhy + 1 },
      },
      other: { gain: `x${staminaOfAdvert()}`, left: advertsLeft() },
    }
  },
  // Both bounds must be reached, so stamina at its own limit is not yet full while FULL_STAMINA
  // lies higher. The stock is there because read() above fills it in.
  isFull: ({ has, stock }) => has >= stock!.most && has >= FULL_STAMINA,
})

interface EscortRow {
  awards: AwardRow[]
  gcCost: number
}

const escort = (id: number): BuyCountRule => ({
  read() {
    // An unknown id gives no award and a cost of 0 instead of failing. Only the first award of a
    // row is shown.
    const { awards: [award] = [], gcCost: cost = 0 } = getConfig<EscortRow | null>('escort_json', id) ?? {}
    const gain = tr('main@commBuyCountInfo4')
    return {
      itemId: award?.propId,
      has: award ? PropModel.getNum(award.propId) : 0,
      about: award && PropModel.getQualityName(award.propId, award.num, dark),
      diamonds: { cost, gain, route: 'm.o', p: { useGc: 1 } },
      other: { itemId: PropId.escortFast, gain, route: 'm.o', p: { useGc: 0 } },
    }
  },
})

const dailyboss = (type: number): BuyCountRule => ({
  // While there is no record for this boss type, all counts read as 0.
  read() {
    const {
      limitFreeNum: has,
      freeNum,
      limitPayNum: left,
      curBuyCost: cost,
    } = activityPorts.bossFights(type) ?? {
      limitFreeNum: 0,
      freeNum: 0,
      limitPayNum: 0,
      curBuyCost: 0,
    }
    const name = tr(`main@dailyboss_info_${type}`)
    const gain = tr('main@commBuyCountInfo5', { name })
    // Counts the one purchase there can be: with 1 left it reads 0 of 1, with none left 1 of 1.
    const counts = { v1: statusHtml(String(1 - left), true, dark), v2: statusHtml(1, true, dark) }
    // Both ways draw on the same number of purchases left. The cost inside the request is no price
    // but tells the ways apart, 2 for diamonds and 1 for the item.
    return {
      has,
      about: `(${name})：${has}/${freeNum}`,
      info: tr('main@cbdCount', counts),
      diamonds: { cost, gain, left, route: 'md.b', p: { type, cost: 2 } },
      other: { itemId: PropId.dailyBossItem, gain, left, route: 'md.b', p: { type, cost: 1 } },
    }
  },
  bought() {
    // The fight panel is refreshed only if the open scene is such a fight; the boss information is
    // refreshed in either case.
    if (openScene()?.fightType() === FightType.dailyBoss) put('refresh_fight_panel')
    put('refresh_dailybossinfo')
  },
})

/** Courage before a boss: how often so far, of which kind, and in which fight. */
const inspire = ([count, kind, fight]: [number, number, FightType]): BuyCountRule => {
  // Starts from the count given and is replaced through cheered(), so that the next read() shows
  // the new courage and price.
  let cheers = count
  return {
    read() {
      const rows = cheerRows(kind)
      // At the highest step both values are equal, which is how the end is recognised.
      const [has, next] = [getCheerAtkPer(kind, cheers), getCheerAtkPer(kind, cheers + 1)]
      const counts = { v1: statusHtml(String(cheers), true, dark), v2: statusHtml(rows.length, true, dark) }
      const gain = tr('main@commBuyCountInfo6')
      // Past the last row the price stays that of the last one: with 5 rows and 5 cheers, index 5
      // becomes 4. With no rows at all the cost is 0.
      return {
        has,
        canRise: has < next,
        about: has < next ? statusHtml(`${next}%`, true, dark) : tr('main@inspire_max_confirm'),
        info: tr('main@cbiCount', counts),
        note: tr(fight === FightType.lunjian ? 'main@commBuyCountInfo8' : 'main@commBuyCountInfo9'),
        diamonds: { cost: rows[Math.min(cheers, rows.length - 1)]?.cost ?? 0, gain },
        other: { itemId: PropId.inspireItem, gain },
      }
    },
    bought: (withDiamonds) => put('fight_inspore', withDiamonds ? 'gc' : 'prop'),
    cheered(now) {
      cheers = now
    },
  }
}

const search = (): BuyCountRule => ({
  read() {
    // The count of purchases is split off; what remains is the stock to show. Each row of the
    // count table stands for one purchase, so 10 rows with 3 bought leave 7.
    const { bought, ...stock } = tombSearches()
    const gain = tr('main@commBuyCountInfo7')
    return {
      itemId: PropId.tombNum,
      has: stock.has,
      stock,
      info: tr('main@cbsCount'),
      diamonds: {
        cost: nextStep(PropId.tombNum, bought).cost,
        gain,
        left: countRows(PropId.tombNum).length - bought,
        route: 'ac.tbby',
        p: searchParams(bought),
      },
      other: {
        itemId: SEARCH_TICKET,
        gain,
        left: UNCOUNTED,
        route: 'b.c',
        p: { cId: SEARCH_TICKET, num: 1 },
      },
    }
  },
  bought: () => put('tili_buy_done'),
})

/**
 * The argument differs by kind: an escort id, a boss type, or for courage the count, kind and
 * fight together. Stamina and searches take none.
 */
export const buyCountRules: Record<BuyKind, (val: any) => BuyCountRule> = {
  power,
  escort,
  dailyboss,
  inspire,
  search,
}
