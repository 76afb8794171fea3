import type { Page } from 'playwright'
import { goGrown } from '../player'
import type { Screen } from '../screen'

/** The player's own house, moved so that this place of the picture lies in the middle. */
const atHome =
  (name: string, grow: number, x?: number) =>
  async (page: Page): Promise<void> => {
    await goGrown(page, name, grow)
    await page.evaluate(() => void (globalThis as any).OpenModule.openMyHome())
    await page.waitForTimeout(4000)
    if (x) await page.evaluate((x) => (globalThis as any).ombrel.put('myHomeScrollTo', x), x)
    await page.waitForTimeout(1000)
  }

export const screens: Screen[] = [
  { name: 'house', shows: 'HomePanel', steps: atHome('yangguo', 60) },
  { name: 'house-left', shows: 'HomePanel', steps: atHome('xiaolongnv', 46, 375) },
  { name: 'house-right', shows: 'HomePanel', steps: atHome('guojing', 9, 1700) },
]
