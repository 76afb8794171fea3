import type { Page } from 'playwright'
import { goHome } from '../login'
import type { Screen } from '../screen'

/** Players and others as views show them: whole, speaking, hurt, dead, and as heads. */
async function openPeople(page: Page): Promise<void> {
  await goHome(page, 'huyanzhuo')
  await page.evaluate(async () => {
    const source = '/tools/shots/sheets/people.ts'
    const { showPeople } = await import(/* @vite-ignore */ source)
    showPeople()
  })
  await page.waitForTimeout(4000)
}

export const screens: Screen[] = [
  { name: 'people', shows: 'CommonRoleComp', steps: openPeople, isLast: true },
]
