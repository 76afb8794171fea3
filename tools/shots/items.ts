/*
 * Logs a player in, has the page itself import a module and call one of its exports, then waits;
 * `tapTip` taps afterwards.
 */
import type { Page } from 'playwright'
import { goHome } from './login'

/**
 * Only a type: Node loads nothing of the sheet, yet a misspelt export name fails to compile.
 */
type Sheet = typeof import('./itemSheet')

async function onSheet(page: Page, name: string, show: keyof Sheet, ms: number): Promise<void> {
  await goHome(page, name)
  await page.evaluate(async (show) => {
    const source = '/tools/shots/itemSheet.ts'
    const sheet: Sheet = await import(/* @vite-ignore */ source)
    // Its result is not awaited, so `ms` has to cover what it starts.
    sheet[show]()
  }, show)
  await page.waitForTimeout(ms)
}

/** Item cells with all that they can show. */
export const itemCells = (page: Page) => onSheet(page, 'lujunyi', 'showItemSheet', 2500)
export const flyingItems = (page: Page) => onSheet(page, 'chaogai', 'showFlyingLines', 1500)

export const tabs = (page: Page) => onSheet(page, 'ruanxiaoqi', 'showTabs', 1500)
export const clouds = (page: Page) => onSheet(page, 'huyanzhuo', 'showClouds', 300)

export async function tapTip(page: Page, name: string, x: number, y: number): Promise<void> {
  await onSheet(page, name, 'showTips', 500)
  // Plain viewport pixels, without the scaling for other heights that `tap` does.
  await page.mouse.click(x, y)
  await page.waitForTimeout(1000)
}
