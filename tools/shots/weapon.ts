/*
 * Lists the screens of the weapon's panel as steps that bring a page there. Each one opens the
 * panel at a tab through openGrown and clears the boxes lying over it; some then tap a spot to go
 * one step further.
 */
import type { Page } from 'playwright'
import { openGrown } from './grown'
import { closeBoxes } from './quests'
import type { Screen } from './screens'

/** A page of the weapon's panel, when all news of functions have been read. */
const openWeapon =
  (name: string, tab: number, change: object = {}) =>
  async (page: Page): Promise<void> => {
    await openGrown(name, 'openArm', 60, ['main', tab], change)(page)
    // Three rounds with a pause after each, so that boxes which turn up late are closed too.
    for (let i = 0; i < 3; i++) {
      await closeBoxes(page)
      await page.waitForTimeout(1500)
    }
  }

/**
 * Wraps an opener and clicks once it is done. The spot is in pixels of the page, so the screens
 * that use it keep the default size.
 */
const tap =
  (open: (page: Page) => Promise<void>, x: number, y: number) =>
  async (page: Page): Promise<void> => {
    await open(page)
    await page.mouse.click(x, y)
    await page.waitForTimeout(3000)
  }

export const weaponScreens: Screen[] = [
  { name: 'weapon', steps: openWeapon('guansheng', 0, { set: { arm: 13 }, items: [[172, 40]] }) },
  { name: 'weapon-mastery', steps: tap(openWeapon('luzhishen', 0), 660, 160) },
  { name: 'weapon-low', steps: openWeapon('yangchun', 0), size: [750, 1000] },
  { name: 'weapon-tall', steps: openWeapon('chenda', 0), size: [750, 1624] },
  { name: 'treasures-low', steps: openWeapon('shixiu2', 1), size: [750, 1000] },
  { name: 'treasures-tall', steps: openWeapon('ouyi', 1), size: [750, 1624] },
  { name: 'weapon-skins', steps: openWeapon('huyanzhuo', 2, { items: [[80112, 1]] }) },
  { name: 'weapon-skin', steps: tap(openWeapon('yangzhi', 2), 120, 400) },
]
