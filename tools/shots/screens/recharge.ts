import type { Page } from 'playwright'
import { RechargeTabType as Tab } from '../../../game/core/openers/viewTypes'
import { command, goGrown } from '../player'
import type { Screen } from '../screen'

const DAY = 86_400

/** A page of the shop, for somebody who has paid a little. */
const tab =
  (name: string, tab: Tab, level = 30) =>
  async (page: Page): Promise<void> => {
    await goGrown(page, name, level, { items: [[1000, 300]] })
    const end = Math.floor(Date.now() / 1000) + 20 * DAY
    await command(page, {
      calendar: true,
      player: { set: { vip: 2, vipExp: 36, tq1: { time: end, awardTs: 0 } } },
    })
    await page.waitForTimeout(2000)
    await page.evaluate((tab) => void (globalThis as any).OpenModule.openRecharge(tab), tab)
    await page.waitForTimeout(5000)
  }

const then =
  (open: (page: Page) => Promise<void>, x: number, y: number) =>
  async (page: Page): Promise<void> => {
    await open(page)
    await page.mouse.click(x, y)
    await page.waitForTimeout(2500)
  }

export const screens: Screen[] = [
  { name: 'recharge-gold', shows: 'RechargePanel', steps: tab('yuanbaopu', Tab.GC) },
  { name: 'recharge-cards', shows: 'RechargePanel', steps: tab('tequanka', Tab.tequan) },
  { name: 'vip', shows: 'VipView', steps: then(tab('guike', Tab.GC), 560, 300) },
]
