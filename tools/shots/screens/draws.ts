import type { Page } from 'playwright'
import { openGrown } from '../player'
import type { Screen } from '../screen'

const rich = {
  set: { gc: 5000, group: 2 },
  items: [
    [137, 12],
    [969, 3],
    [973, 4],
  ],
}
const hunt = (name: string) => openGrown(name, 'openTreasure', 52, [], rich)

/** Opens a window, and goes on in it. */
const then =
  (open: (page: Page) => Promise<void>, x: number, fromBottom: number, wait: number) =>
  async (page: Page) => {
    await open(page)
    await page.mouse.click(x, page.viewportSize()!.height - fromBottom)
    await page.waitForTimeout(wait)
  }

const pavilion = (name: string) => openGrown(name, 'openEquipTreasure', 52, [], rich)

export const screens: Screen[] = [
  { name: 'hunt', shows: 'TreasureBox', steps: hunt('xunbao') },
  { name: 'hunt-ten', shows: 'CommonRewardPanel', steps: then(hunt('shici'), 535, 110, 4000) },
  { name: 'hunt-prizes', shows: 'TreasureRewardPanel', steps: then(hunt('yulan'), 83, 1070, 2500) },
  { name: 'pavilion', shows: 'EquipTreasurePanel', steps: pavilion('zhenbao') },
]
