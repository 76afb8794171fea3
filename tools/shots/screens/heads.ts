import type { Page } from 'playwright'
import { goHome } from '../login'
import type { Screen } from '../screen'

/** One head in each of its states: with its parts in the layers of a scene, or whole. */
const headStates = (isSplit: boolean) => async (page: Page) => {
  await goHome(page, isSplit ? 'shijin' : 'luda')
  await page.evaluate(async (isSplit) => {
    const source = '/tools/shots/sheets/heads.ts'
    const { showHeadSheet } = await import(/* @vite-ignore */ source)
    showHeadSheet(isSplit)
  }, isSplit)
  await page.waitForTimeout(2500)
}

export const screens: Screen[] = [
  { name: 'heads', shows: 'BareScene', steps: headStates(true), isLast: true },
  { name: 'heads-whole', shows: 'BareScene', steps: headStates(false), isLast: true },
]
