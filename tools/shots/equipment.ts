import type { Page } from 'playwright'
import { goHome } from './login'
import { closeBoxes, command } from './quests'

/** A page of the equipment panel, of somebody with what is usual at a level; at the first, with things still to be worn. */
export const openEquipment =
  (name: string, level: number, tab = 1) =>
  async (page: Page): Promise<void> => {
    await goHome(page, name)
    await command(page, { player: { grow: level, items: found } })
    await page.waitForTimeout(2500)
    await closeBoxes(page)
    await page.evaluate((tab) => void (globalThis as any).OpenModule.openEquip(0, tab), tab)
    await page.waitForTimeout(4500)
  }

const found: [itemId: number, num: number][] = [
  [20112, 1],
  [20121, 1],
  [175, 60],
]
