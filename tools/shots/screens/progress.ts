import type { Page } from 'playwright'
import { goHome } from '../login'
import type { Screen } from '../screen'

declare const ombrel: any

/** A player who has just come from the ninth level to the tenth. */
async function gainLevel(page: Page, name = 'huarong'): Promise<void> {
  await goHome(page, name)
  await page.evaluate(() => {
    const { cache } = ombrel
    cache.update({ 'User.getInfo': { i: { '@s.lv': 10, '@s.mlv': 10 } } })
  })
  await page.waitForTimeout(2500)
}

/** Closes the box about the level, behind which the one about a function waits. */
async function openFunction(page: Page): Promise<void> {
  await gainLevel(page, 'chaijin')
  await page.mouse.click(375, page.viewportSize()!.height - 20)
  await page.waitForTimeout(3000)
}

export const screens: Screen[] = [
  { name: 'level-up', shows: 'LevelUpPanel', steps: (page) => gainLevel(page) },
  { name: 'new-function', shows: 'FunUnlockPanel', steps: openFunction },
]
