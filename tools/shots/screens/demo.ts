import type { Page } from 'playwright'
import { tapPart } from '../player'
import type { Screen } from '../screen'

/** Title, hero and icons arrive one after the other. */
const showGoods = (page: Page) => page.waitForTimeout(2500)

/** Goes far down the list of ten thousand, chooses what stands there, and looks at it. */
async function showGood(page: Page): Promise<void> {
  await tapPart(page, 'scroller', 300)
  await page.mouse.wheel(0, 400_000)
  await page.waitForTimeout(1000)
  await tapPart(page, 'scroller', 300)
  await tapPart(page, 'btn_show')
}

export const screens: Screen[] = [
  { name: 'demo', shows: 'DemoScene', options: 'demo=1', steps: showGoods },
  { name: 'demo-box', shows: 'DemoBox', options: 'demo=1', steps: showGood },
]
