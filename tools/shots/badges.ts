/*
 * Brings a player to a level, with the main task of the same number, and logs which red point
 * rules are visible there before the picture is taken.
 */
import type { Page } from 'playwright'
import { goGrown } from './grown'

/** What waits for somebody who has just come to that level. */
export const badgesAt =
  (name: string, lv: number) =>
  async (page: Page): Promise<void> => {
    await goGrown(page, name, lv, { set: { mainTask: { id: lv, do: 0, pg: 0 } } })
    const lit = await page.evaluate(() => {
      const { RedPointManager } = (globalThis as any).ombrel
      return RedPointManager.rules.filter((rule: any) => rule.visible).map((rule: any) => rule.name)
    })
    console.log(`level ${lv}: ${lit.join(' ')}`)
    await page.waitForTimeout(1500)
  }
