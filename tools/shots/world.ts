import type { Page } from 'playwright'
import { goHome } from './login'

/** The first region that new players may enter. */
export async function openRegion(page: Page): Promise<void> {
  await goHome(page, 'yanshun')
  await page.evaluate(() => (globalThis as any).OpenModule.jumptoMap(2))
  await page.waitForTimeout(2500)
}
