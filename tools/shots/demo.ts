import type { Page } from 'playwright'

/** Throws the list of ten thousand, chooses what comes by, and looks at it. */
export async function showGood(page: Page): Promise<void> {
  await page.mouse.move(375, 1000)
  await page.mouse.down()
  await page.mouse.move(375, 600, { steps: 5 })
  await page.mouse.up()
  await page.waitForTimeout(3500)
  await page.mouse.click(375, 800)
  await page.waitForTimeout(300)
  await page.mouse.click(585, 1170)
  await page.waitForTimeout(1500)
}
