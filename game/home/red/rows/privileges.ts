/*
 * Decides when offers tied to payment show a mark: cards, patron levels, their gifts, the order,
 * free purchases and funds. A row names the events it hears, and its test then reads player
 * fields, cached replies and activity models afresh. Tests that depend on a moment also book it
 * with red.at, since no event need come then. Several rows compare a stored tap time with today,
 * so a page that was opened stays quiet until the next day.
 */
import { cache } from '../../../../framework/data/cache'
import { getConfig } from '../../../../framework/data/tables'
import { getOption } from '../../../../framework/runtime/options'
import { checkRes } from '../../../core/activity/activityConfigs'
import { ActivityManager } from '../../../core/activity/activityManager'
import { serverBadge } from '../../../core/net/serverBadge'
import { getGameSetValue } from '../../../core/player/gameSet'
import { getUserField } from '../../../core/player/userField'
import { isOver, isToday } from '../../../core/time/gameDay'
import { FreeBuyRedHelper } from '../../../models/offers/freeBuyRed'
import { hasFundReward, ownFunds } from '../../../models/offers/fund'
import { KnightOrderModel } from '../../../models/offers/knightOrderModel'
import type { RedRow } from '../redRow'

/** What is paid for already: cards, levels of patrons, the chivalry order, funds, and prices that come back. */

declare module '../../../../framework/runtime/events' {
  /** Put by the pages of these things. */
  interface BusEvents {
    freebuy_red_change: true
    VIP_OPEN_CHANGE: true
    vip_gift_click: true
    vip_gift_tab_click: true
  }
}

export const PrivilegeCardRed = (card: 'tq1' | 'tq2'): RedRow => ({
  feature: 'recharge',
  open: 'privilegeCard',
  hears: ['User.getInfo', 'next_day_change'],
  later: true,
  // A missing card reads as time 0 and awardTs 0. The mark needs a card that still runs and no
  // award taken today, and the booked time puts it out when the card ends.
  test: (red) => {
    const { time = 0, awardTs = 0 } = getUserField(card) ?? {}
    red.at(time)
    return !isOver(time) && !isToday(awardTs)
  },
})

// Levels of patrons

const vipRows = () => Object.entries(getConfig('vip_json') ?? {})

export const VipRed: RedRow = {
  feature: 'recharge',
  open: ['vipInfo', 'yuanbaopu'],
  hears: ['user_vipAward_change', 'user_vipExp_change', 'user_vip_change', 'VIP_OPEN_CHANGE'],
  // vipAward is a bit set with one bit for a level. With taken = 6 (levels 1 and 2) and vip 3,
  // level 3 tests 6 & 8 = 0, so its award is still due.
  test: () => {
    if (getOption('pf') === 'nuvahk') return false
    const taken = getUserField('vipAward')
    const levels = vipRows().map(([lv]) => Number(lv))
    return levels.some((lv) => lv > 0 && lv <= getUserField('vip') && !(taken & (1 << lv)))
  },
}

/**
 * Unlike vipAward, vipGift is a list of level numbers. Level 0 passes here too if it is not in the
 * list.
 */
const hasGift = (lv: number) => lv <= getUserField('vip') && !getUserField('vipGift').includes(lv)

export const VipGiftTabRed = (lv: number): RedRow => ({
  feature: 'vip',
  hears: ['user_vip_change', 'next_day_change', 'vip_gift_tab_click'],
  test: () => hasGift(lv) && !isToday(getGameSetValue(`vip_gift_tab_click_time_${lv}`)),
})

export const VipGiftRed: RedRow = {
  feature: 'vip',
  hears: ['user_vip_change', 'next_day_change', 'vip_gift_click'],
  test: () =>
    !isToday(getGameSetValue('vip_gift_click_time')) &&
    vipRows().some(([lv, { vipGift }]) => vipGift.length > 0 && hasGift(Number(lv))),
}

// Events

export const XSLnewRed: RedRow = {
  feature: 'recharge',
  open: 'knightOrder',
  act: 'knightOrder',
  later: true,
  // The table must have arrived before XSLdata is walked, hence the await first. Without an 'exp'
  // value there is no mark. A buyer may also have the big reward waiting. With exp 300 reached and
  // ['awards1'] taken, a row is finished for others but still owes a buyer 'awards2'.
  test: async () => {
    await checkRes('knight_order_json')
    const order = KnightOrderModel.Inst
    const own = order.getProxy('exp')
    if (own === undefined) return false
    const isBought = order.getProxy('isBuy') === 1
    const { specialData: big } = order
    if (isBought && !order.getProxy('big') && big && big.level <= order.getLv()) return true
    const lines = isBought ? (['awards1', 'awards2'] as const) : (['awards1'] as const)
    return order.XSLdata.some(({ id, exp, awards1 }) => {
      const taken = order.getAwds()[id] ?? []
      return exp > 0 && own >= exp && awards1.length > 0 && lines.some((line) => !taken.includes(line))
    })
  },
}

export const FreeBuyRed: RedRow = {
  feature: 'welfare',
  open: 'freeBuy',
  act: 'freeBuy',
  hears: ['next_day_change', 'freebuy_red_change'],
  test: (red) => {
    const rows = ActivityManager.isInActivity('freeBuy')?.l ?? []
    for (const { status, rebate } of rows) if (status === 1 && rebate) red.at(rebate)
    return rows.some((row) => FreeBuyRedHelper.tabRed(row))
  },
}

// Funds

export const FundRed: RedRow = {
  feature: 'recharge',
  open: 'fund',
  later: true,
  hears: [
    ...(['fund_open', 'next_day_change', 'Fund.getList', 'RedDot.getInfo'] as const),
    ...(['client_task_change', 'main_task_change', 'user_lv_change'] as const),
  ],
  // The first look of the day is asked for whether or not a reward waits. After that the server's
  // flag stands in until Fund.getList is cached, and from then on the funds themselves decide.
  test: () => {
    if (!isToday(getGameSetValue('fundtaptime'))) return true
    if (!cache.has('Fund.getList')) return serverBadge('fund.state')
    return ownFunds().some(([, fund]) => hasFundReward(fund))
  },
}
