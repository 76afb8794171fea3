import type { Page } from 'playwright'
import { change, goGrown } from '../player'
import type { Screen } from '../screen'

const KITCHEN = 0

/** Who cooks for somebody with three places, and how many seconds are left. */
type Cooking = [partner: number, seconds: number][]

const kitchen =
  (name: string, dishes: Cooking, steps?: (page: Page) => Promise<void>) =>
  async (page: Page): Promise<void> => {
    await goGrown(page, name, 60, { set: { cookNum: 3 }, items: [[940, 8]] })
    for (const cooking of dishes) await change(page, { cooking })
    await page.evaluate((tab) => void (globalThis as any).OpenModule.openCook(tab), KITCHEN)
    await page.waitForTimeout(5000)
    await steps?.(page)
  }

/** A box of the feature about the first dish. */
const box = (file: string, view: string) => async (page: Page) => {
  await page.evaluate(
    async ([file, view]) => {
      const load = (from: string) => import(/* @vite-ignore */ from)
      const { [view!]: View } = await load(`/game/features/cook/kitchen/${file}.ts`)
      const { getFoodList } = await load('/game/models/food.ts')
      View.show(getFoodList()[0], 940)
    },
    [file, view],
  )
  await page.waitForTimeout(1500)
}

export const screens: Screen[] = [
  {
    name: 'cook',
    shows: 'CookMainPanel',
    steps: kitchen('huangrong', [
      [1001, 9000],
      [1002, 0],
    ]),
  },
  { name: 'cook-done', shows: 'CookMainPanel', steps: kitchen('hongqigong', [[1002, 0]]) },
  { name: 'cook-idle', shows: 'CookMainPanel', steps: kitchen('ouyangke', []) },
  {
    name: 'cook-faster',
    shows: 'CookingSpeedUpPanel',
    steps: kitchen('munianci', [[1001, 9000]], box('cookingSpeedUpPanel', 'CookingSpeedUpPanel')),
  },
  {
    name: 'cook-served',
    shows: 'CookFinishView',
    steps: kitchen('yangkang', [[1001, 0]], box('cookFinishView', 'CookFinishView')),
  },
]
