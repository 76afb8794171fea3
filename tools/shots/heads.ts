import type { Page } from 'playwright'
import { goHome } from './login'

/** One head in each of its states, as a scene would show them. */
export async function headStates(page: Page): Promise<void> {
  await goHome(page, 'shijin')
  await page.evaluate(async () => {
    const source = '/tools/shots/headSheet.ts'
    const { showHeadSheet } = await import(/* @vite-ignore */ source)
    showHeadSheet()
  })
  await page.waitForTimeout(2500)
}
