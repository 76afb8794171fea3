import type { Page } from 'playwright'
import { WelfareType as Tab } from '../../../game/core/openers/viewTypes'
import { command, goGrown } from '../player'
import type { Screen } from '../screen'

const DAY = 86_400

/** All that is ever given away, at once, for somebody who has had some of it. */
async function enterWelfare(page: Page, name: string): Promise<void> {
  await goGrown(page, name, 30)
  const now = Math.floor(Date.now() / 1000)
  const times = { idx: 1, cId: 1, start: now - DAY, end: now + 3 * DAY, awardEnd: now + 9 * DAY }
  const activities = ['sign', 'freeBuy'].map((id) => ({ id, ...times }))
  const signIn = { data: '11011010', initTime: now - 9.5 * DAY }
  await command(page, {
    activities,
    player: { ownRounds: [{ id: 'sevenDayLogin', ...times }], set: { signIn } },
  })
  const bought = { id: 1, status: 1, rebate: now + 2.3 * DAY }
  await command(page, { player: { parts: { freeBuy: { l: [bought, { id: 2, status: 0, rebate: 0 }] } } } })
  await page.waitForTimeout(2000)
}

const open =
  (name: string, tab: Tab) =>
  async (page: Page): Promise<void> => {
    await enterWelfare(page, name)
    await page.evaluate((tab) => void (globalThis as any).OpenModule.openWelfare(tab), tab)
    await page.waitForTimeout(5000)
  }

const then =
  (steps: (page: Page) => Promise<void>, x: number, y: number) =>
  async (page: Page): Promise<void> => {
    await steps(page)
    await page.mouse.click(x, y)
    await page.waitForTimeout(2500)
  }

export const screens: Screen[] = [
  { name: 'welfare-seven-days', shows: 'WelfareMainPanel', steps: open('qiri', Tab.sunView2) },
  {
    name: 'welfare-signs',
    shows: 'WelfareMainPanel',
    steps: then(open('leijiqian', Tab.sunView2), 236, 110),
  },
  { name: 'welfare-free-buy', shows: 'WelfareMainPanel', steps: open('lingyuan', Tab.freeBuy) },
]
