import type { Page } from 'playwright'
import { goHome } from './login'
import { closeBoxes, command } from './quests'

/** At home, as somebody who has played up to a level and got some things besides. */
export async function goGrown(page: Page, name: string, grow: number, change: object = {}): Promise<void> {
  await goHome(page, name)
  await command(page, { player: { grow, ...change } })
  // Boxes about new functions come one after the other.
  for (let i = 0; i < 2; i++) {
    await page.waitForTimeout(2000)
    await closeBoxes(page)
  }
}

/** A feature's window, for such a player. */
export const openGrown =
  (name: string, opener: string, grow = 42, args: unknown[] = [], change: object = {}) =>
  async (page: Page): Promise<void> => {
    await goGrown(page, name, grow, change)
    await page.evaluate(([opener, args]) => void (globalThis as any).OpenModule[opener as string](...args), [
      opener,
      args,
    ] as const)
    await page.waitForTimeout(5000)
  }
