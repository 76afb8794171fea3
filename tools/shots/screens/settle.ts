import type { Page } from 'playwright'
import { openWindow } from '../inGame'
import { change, goGrown, tapPart } from '../player'
import type { Screen } from '../screen'

declare const ombrel: any

/** A member of a sect who has trained for some hours. */
const trained =
  (name: string, kind: string, ...args: unknown[]) =>
  async (page: Page): Promise<void> => {
    await goGrown(page, name, 42, { set: { group: 2, pos: 4, hangId: 4, kill: 90 } })
    const now = await page.evaluate(() => ombrel.cache.get('User.getInfo', 'i.nowTime'))
    await change(page, { set: { hangTs: now - 5 * 3600 } })
    await openWindow(page, 'openSettle', kind, ...args)
    await page.waitForTimeout(4000)
  }

/** On from the rewards to an hour of training at once. */
async function settleQuickly(page: Page): Promise<void> {
  await trained('jialei', 'reward')(page)
  await tapPart(page, 'btn_kuaisu', 2500)
}

export const screens: Screen[] = [
  { name: 'settle', shows: 'SettleRewardView', steps: trained('luzhenren', 'reward') },
  { name: 'settle-rooms', shows: 'SettleChangeView', steps: trained('chongyang', 'change', 2) },
  { name: 'settle-quick', shows: 'QuickSettleBox', steps: settleQuickly },
]
