/*
 * Opens two reward windows over a player's home by calling their panels inside the page with
 * invented contents, so the pictures do not depend on anything being earned.
 */
import type { Page } from 'playwright'
import { goHome } from '../login'
import type { Screen } from '../screen'

/** More than the screen holds, some of it changed into something else. */
async function showRewards(page: Page): Promise<void> {
  await goHome(page, 'daizong')
  await page.evaluate(() => {
    const ids = [80001, 101, 102, 172, 175, 109, 20414, 7102, 1001, 1002, 140601, 90011, 501, 7201]
    // Amounts rise by seven, from 1 for the first item to 92 for the fourteenth, so they have one
    // or two digits.
    const rewards = ids.map((propId, at) => ({ propId, num: 7 * at + 1 }))
    const changed = { propId: 1102, num: 3, toId: 109, toNum: 60, tranNum: 2 }
    ;(globalThis as any).CommonRewardPanel.show([...rewards, changed], '大侠威武')
  })
  await page.waitForTimeout(5000)
}

/** Somebody who was away for hours. */
async function showIdleRewards(page: Page): Promise<void> {
  await goHome(page, 'lidashi')
  await page.evaluate(async (module) => {
    const income = [
      { propId: 105, num: 12 },
      { propId: 107, spNum: 0.2 },
      { propId: 109, spNum: 0.3 },
    ]
    const minutes = 453
    // Income is per minute and either part may be absent. Over 453 minutes, 12 gives 5436, while
    // 0.2 gives 90.6, cut to 90. The panel itself is told seconds, 27,180.
    const rewards = income.map(({ propId, num = 0, spNum = 0 }) => ({
      propId,
      num: Math.floor(minutes * (num + spNum)),
    }))
    ;(await import(module)).IdleRewardPanel.show(rewards, minutes * 60, income)
  }, '/game/ui/rewards/idleRewardPanel.ts')
  await page.waitForTimeout(3000)
}

export const screens: Screen[] = [
  { name: 'rewards', shows: 'CommonRewardPanel', steps: showRewards },
  { name: 'rewards-idle', shows: 'IdleRewardPanel', steps: showIdleRewards },
]
