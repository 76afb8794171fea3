/*
 * Brings a player into a state where many offers run side by side, then opens one shop or offer
 * window for each screen. The steps built by `open` go through `enterMarket`, which starts the
 * rounds, fills in progress and clears away boxes, and only then open the window and wait. The
 * pass screens carry on from such a step with a tap or another command. The order matters: boxes
 * that open by themselves have to be gone before the wanted window comes.
 */
import type { Page } from 'playwright'
import { DailyWelfareType as Reward, RechargeTabType as Tab } from '../../../game/core/openers/viewTypes'
import { firstRecharges } from '../../../game/shared/offers/firstRecharge'
import { type Opener, openWindow } from '../inGame'
import { closeBoxes, command, goGrown, serverTime, tapPart, thenTap } from '../player'
import type { Screen } from '../screen'

/**
 * In seconds, the unit in which server time and the limits of all rounds are counted here.
 */
const DAY = 86_400

/** Everything that is ever sold, at once, for somebody who has paid a little. */
async function enterMarket(page: Page, name: string): Promise<void> {
  await goGrown(page, name, 30, { items: [[1000, 300]] })
  const now = await serverTime(page)
  // The round is in its fifth day: it began 388,800 seconds ago and ends 207,360 seconds from now,
  // 6.9 days in all. Both limits hang on the server's time, so the picture looks the same whenever
  // it is taken.
  const [start, end] = [now - 4.5 * DAY, now + 2.4 * DAY]
  const always = ['dailyGift', 'weeklyGift', 'monthlyGift', 'dailyWelfare', 'timePushGift']
  const rounds = [
    'giftShop',
    'knightOrder',
    'dailyRecharge',
    'rechargeDay',
    'totalRecharge',
    'rechargeMonth',
    'limitRecharge',
    'limitCost',
  ]
  // All ids share one period. Rounding down keeps the limits whole seconds, and `awardEnd` equals
  // `end`, so no time for claiming is left over after the round.
  const activities = [...always, ...rounds].map((id) => {
    const round = { id, idx: 1, cId: 1, start: Math.floor(start), end: Math.floor(end) }
    return { ...round, awardEnd: Math.floor(end) }
  })
  // These belong to the player and not to the server's activities. From 1 to 9e9 they enclose any
  // present time, so they need no `now`.
  const ownRounds = firstRecharges.map((id) => ({ id, idx: 1, cId: 1, start: 1, end: 9e9, awardEnd: 9e9 }))
  // Twenty days are left on `tq1`. Nothing is set for `tq2`, which is the one that the card-offer
  // screen asks for.
  const card = { time: now + 20 * DAY, awardTs: 0 }
  await command(page, { activities, player: { ownRounds, set: { vip: 2, vipExp: 36, tq1: card } } })
  const tiers = { vipExp: 36, awardExp: [6] }
  // Progress follows in a second command, once the rounds are there. The 36 in `totalRecharge` and
  // `limitRecharge` agrees with the `vipExp` given to the player above; change them together.
  await command(page, {
    player: {
      parts: {
        knightOrder: { exp: 1260, awardIndexes: { 1: ['awards1'], 2: ['awards1'] } },
        totalRecharge: tiers,
        rechargeDay: { vipExp: 4, awardExp: [1] },
        rechargeMonth: { vipExp: 120, awardExp: [6] },
        limitRecharge: { vipExp: 36, awardExp: [0] },
        limitCost: { num: 70, awards: [2] },
        firstRecharge: { vipExp: 6, ts: now, days: [1] },
      },
    },
  })
  // Offers need a moment to appear: boxes that open after `closeBoxes` would stay in the picture.
  await page.waitForTimeout(2000)
  // Some of it offers itself, and would keep all other offers away for half an hour.
  await closeBoxes(page)
  await page.evaluate(async () => {
    const source = '/game/core/util/stored.ts'
    const { store } = await import(/* @vite-ignore */ source)
    // Comes after the closing, so that it overwrites whatever the offers just shown have left in
    // the store.
    store('lastOffer', {})
  })
}

/**
 * Returns a step and runs nothing yet; the list below is built before there is a page. As `args`
 * are unknown, the compiler does not notice a tab that does not suit the opener.
 */
const open =
  (name: string, opener: Opener, ...args: unknown[]) =>
  async (page: Page): Promise<void> => {
    await enterMarket(page, name)
    await openWindow(page, opener, ...args)
    await page.waitForTimeout(5000)
  }

/**
 * The window is opened first and the purchase set afterwards, so that the open shop sees the pass
 * change from unbought to bought.
 */
async function buyPass(page: Page): Promise<void> {
  await open('jinjie', 'openRecharge', Tab.xsl)(page)
  await command(page, { player: { parts: { knightOrder: { isBuy: 1 } } } })
  await page.waitForTimeout(4000)
}

async function buyPassLevels(page: Page): Promise<void> {
  await buyPass(page)
  // With the celebration and what it brought goes the shop too.
  await closeBoxes(page)
  // Uses `openWindow` and not `open`, which would prepare the market anew instead of going on with
  // the pass just bought.
  await openWindow(page, 'openRecharge', Tab.xsl)
  await page.waitForTimeout(4000)
  await tapPart(page, 'btn_level', 2500)
}

export const screens: Screen[] = [
  { name: 'recharge-gold', shows: 'RechargePanel', steps: open('yuanbaopu', 'openRecharge', Tab.GC) },
  { name: 'recharge-packs', shows: 'RechargePanel', steps: open('libao', 'openRecharge', Tab.giftPack) },
  { name: 'recharge-cards', shows: 'RechargePanel', steps: open('tequanka', 'openRecharge', Tab.tequan) },
  {
    name: 'recharge-card-gifts',
    shows: 'PrivilegeRewardBox',
    steps: thenTap(open('yulan', 'openRecharge', Tab.tequan), 'list_card.0.btn_help'),
  },
  { name: 'recharge-pass', shows: 'RechargePanel', steps: open('xiashiling', 'openRecharge', Tab.xsl) },
  {
    name: 'recharge-pass-buy',
    shows: 'KnightOrderUnlockBox',
    steps: thenTap(open('xiashi', 'openRecharge', Tab.xsl), 'btn_unlock'),
  },
  { name: 'recharge-pass-bought', shows: 'XSLUnlockPanel', steps: buyPass },
  { name: 'recharge-pass-levels', shows: 'KnightOrderLevelBuyBox', steps: buyPassLevels },
  { name: 'recharge-shop', shows: 'RechargePanel', steps: open('zhenpin', 'openRecharge', Tab.giftShop) },
  {
    name: 'recharge-fund',
    shows: 'RechargePanel',
    steps: open('jijin', 'openRecharge', Tab.fund),
  },
  { name: 'fund-tip', shows: 'FundTipPanel', steps: open('jijintip', 'openFundTip', 'skillFund') },
  { name: 'card-offer', shows: 'TequanPushView', steps: open('nianka', 'openTequanPush', 'tq2') },
  { name: 'timed-gifts', shows: 'TimePushGiftView', steps: open('xianshi', 'openTimePushGift') },
  { name: 'vip', shows: 'VipView', steps: open('guike', 'openVIP') },
  { name: 'first-recharge', shows: 'FirstRechargePanel', steps: open('shouchong', 'openFirstRecharge') },
  {
    name: 'recharge-first-days',
    shows: 'DailyWelfareMainPanel',
    steps: open('meiri', 'openDailyWelfare', Reward.welfare),
  },
  {
    name: 'recharge-today',
    shows: 'DailyWelfareMainPanel',
    steps: open('leiji', 'openDailyWelfare', Reward.leijiRecharge),
  },
  {
    name: 'recharge-days',
    shows: 'DailyWelfareMainPanel',
    steps: open('leitian', 'openDailyWelfare', Reward.leitianRecharge),
  },
  {
    name: 'recharge-month',
    shows: 'DailyWelfareMainPanel',
    steps: open('yuechong', 'openDailyWelfare', Reward.rechargeMonth),
  },
  { name: 'limit-recharge', shows: 'LimitRechargePanel', steps: open('leichong', 'openLimitActivity') },
  { name: 'limit-cost', shows: 'LimitCostPanel', steps: open('xiaohao', 'openLimitActivity', 'cost') },
]
