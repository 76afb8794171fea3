/*
 * Shows interface pieces that are laid out by a sheet module inside the running page. Steps first
 * go to the home screen as some player, then lay has the page import the sheet and call one of its
 * functions, and a wait gives the result time to appear. The tips need a mouse click on top of
 * that, and the flying items a stopped clock.
 */
import type { Page } from 'playwright'
import { goHome } from '../login'
import { letPass, stopTime } from '../moments'
import type { Screen } from '../screen'

/**
 * A type alone, gone at run time: it checks the function names given to lay without loading the
 * sheet on the test's side.
 */
type Sheet = typeof import('../sheets/items')

const lay = (page: Page, show: keyof Sheet): Promise<void> =>
  page.evaluate(async (show) => {
    // Held in a variable, so that TypeScript leaves the import alone and the browser loads the
    // path from the page's own server.
    const source = '/tools/shots/sheets/items.ts'
    const sheet: Sheet = await import(/* @vite-ignore */ source)
    sheet[show]()
  }, show)

async function onSheet(page: Page, name: string, show: keyof Sheet, ms: number): Promise<void> {
  await goHome(page, name)
  await lay(page, show)
  await page.waitForTimeout(ms)
}

/** Item cells with all that they can show. */
const itemCells = (page: Page) => onSheet(page, 'lujunyi', 'showItemSheet', 2500)

/** They are gone within moments. */
async function flyingItems(page: Page): Promise<void> {
  await goHome(page, 'chaogai')
  // Time stops before the lines start, so the 900 of letPass decides how far they have flown, not
  // the speed of the machine.
  await stopTime(page)
  await lay(page, 'showFlyingLines')
  await letPass(page, 900)
}

const tabs = (page: Page) => onSheet(page, 'ruanxiaoqi', 'showTabs', 1500)
const clouds = (page: Page) => onSheet(page, 'huyanzhuo', 'showClouds', 300)

/** `y` counts from the lower edge where it is negative. */
async function tapTip(page: Page, name: string, x: number, y: number): Promise<void> {
  await onSheet(page, name, 'showTips', 500)
  // In a viewport 1624 high, -114 becomes 1510; in one 1000 high, -110 becomes 890. A `y` of 0 is
  // still the upper edge.
  await page.mouse.click(x, y < 0 ? page.viewportSize()!.height + y : y)
  await page.waitForTimeout(1000)
}

export const screens: Screen[] = [
  { name: 'item-cells', shows: 'PropItemComp', steps: itemCells, isLast: true },
  { name: 'flying-items', shows: 'FlyPropItem', steps: flyingItems, isLast: true },
  {
    name: 'tip-words',
    shows: 'RewardTipView',
    steps: (page) => tapTip(page, 'guansheng', 690, 230),
    isLast: true,
  },
  {
    name: 'tip-rewards',
    shows: 'RewardTipView',
    steps: (page) => tapTip(page, 'qinming', 70, -114),
    size: [750, 1624],
  },
  {
    name: 'tip-rewards-low',
    shows: 'RewardTipView',
    steps: (page) => tapTip(page, 'huarong2', 70, -110),
    size: [750, 1000],
  },
  { name: 'tabs', shows: 'Shelf', steps: tabs, isLast: true },
  { name: 'clouds', shows: 'CloudLoadingView', steps: clouds, size: [750, 1624] },
]
