import type { Page } from 'playwright'
import { goHome } from './login'
import { closeBoxes, command } from './quests'

/** What waits for somebody who has just come to that level. */
export const badgesAt =
  (name: string, lv: number) =>
  async (page: Page): Promise<void> => {
    await goHome(page, name)
    await command(page, { player: { grow: lv, set: { mainTask: { id: lv, do: 0, pg: 0 } } } })
    await page.waitForTimeout(1500)
    await closeBoxes(page)
    const lit = await page.evaluate(() => {
      const { RedPointManager } = (globalThis as any).ombrel
      return RedPointManager.rules.filter((rule: any) => rule.visible).map((rule: any) => rule.name)
    })
    console.log(`level ${lv}: ${lit.join(' ')}`)
    await page.waitForTimeout(1500)
  }
