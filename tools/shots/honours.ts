import type { Page } from 'playwright'
import { goHome } from './login'
import { closeBoxes, command } from './quests'

/** A feature's window, for somebody who has played up to a level and got some things besides. */
export const openGrown =
  (name: string, opener: string, grow = 42, args: unknown[] = [], change: object = {}) =>
  async (page: Page): Promise<void> => {
    await goHome(page, name)
    await command(page, { player: { grow, ...change } })
    await page.waitForTimeout(1500)
    await closeBoxes(page)
    await page.evaluate(([opener, args]) => void (globalThis as any).OpenModule[opener as string](...args), [
      opener,
      args,
    ] as const)
    await page.waitForTimeout(5000)
  }
