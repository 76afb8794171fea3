import type { Page } from 'playwright'
import { goHome } from './login'

/** On the first map, as a player finds it. */
export async function enterMap(page: Page, name: string, key = 'main_201'): Promise<void> {
  await goHome(page, name)
  const path = '/game/world/router/jumpTo.ts'
  await page.evaluate(
    async ([module, scene]) => {
      const { jumpTo } = await import(module!)
      jumpTo(scene)
    },
    [path, key],
  )
  await page.waitForTimeout(12_000)
}
