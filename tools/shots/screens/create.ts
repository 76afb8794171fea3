import type { Page } from 'playwright'
import { goHome, logInAgain, tap } from '../login'
import { command } from '../player'
import type { Screen } from '../screen'

/** Back to where a new account begins: at its face (0) or at its past (1). */
const unborn =
  (name: string, born: 0 | 1, taps = 0) =>
  async (page: Page) => {
    await goHome(page, name)
    await command(page, { player: { born } })
    await page.reload()
    await logInAgain(page)
    // The way in stands at a distance from the lower edge.
    const { height } = page.viewportSize()!
    await page.mouse.click(375, height - 263 * Math.min(1, height / 1334))
    await page.waitForTimeout(5000)
    // Through the tale before the first question.
    for (let at = 0; at < taps; at++) await tap(page, 375, 660, 1200)
  }

export const screens: Screen[] = [
  { name: 'create-face', shows: 'AvatarScene', steps: unborn('wusong', 0) },
  { name: 'create-question', shows: 'BornScene', steps: unborn('linchong', 1, 4) },
]
