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

/** Further buttons and the explanation of the place's experience. */
export async function openDrawer(page: Page): Promise<void> {
  await enterMap(page, 'zhutong')
  await page.mouse.click(698, 1560)
  await page.mouse.click(260, 96)
  await page.waitForTimeout(800)
}
