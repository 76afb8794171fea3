/*
 * Takes a grown player into the city and announces a boss there. The event comes last, when the
 * map stands and the boxes are closed.
 */
import type { Page } from 'playwright'
import { jump } from './fights'
import { goHome } from './login'
import { closeBoxes, command } from './quests'

/** The teller of ranks has news of a boss. */
export async function openCity(page: Page): Promise<void> {
  await goHome(page, 'songjiang')
  await command(page, { player: { grow: 60 } })
  await page.waitForTimeout(1500)
  await closeBoxes(page)
  await jump(page, 'city')
  await closeBoxes(page)
  await page.evaluate(() => (globalThis as any).ombrel.put('scene_boss_revive', 137))
  await page.waitForTimeout(800)
}
