import type { Page } from 'playwright'
import { crowd, jump } from '../maps'
import { closeBoxes, command, goGrown, serverTime } from '../player'
import type { Screen } from '../screen'

declare const ombrel: any

/** The teller of ranks has news of a boss. */
const openCity = (name: string) => async (page: Page) => {
  await goGrown(page, name, 60)
  await jump(page, 'city')
  await crowd(page)
  await page.evaluate(() => ombrel.put('scene_boss_revive', 137))
  await page.waitForTimeout(800)
}

/** Another server has taken the map over, and the player has gone there by himself. He takes the throne. */
async function crossMap(page: Page): Promise<void> {
  await goGrown(page, 'wusong', 60, { set: { mainTask: { id: 60, do: 0 } } })
  await jump(page, 'main_1401')
  const now = await serverTime(page)
  const round = { id: 'mission', idx: 1, cId: 1, start: now + 3, end: now + 3600, awardEnd: now + 3600 }
  await command(page, { activities: [{ ...round, range: [1, 99], mapType: [1, 2, 3, 4] }] })
  await page.waitForTimeout(11_000)
  await closeBoxes(page)
  await page.mouse.click(80, 495)
  await page.waitForTimeout(7000)
}

export const screens: Screen[] = [
  { name: 'city', shows: 'CityPanel', steps: openCity('songjiang') },
  { name: 'city-low', shows: 'CityPanel', steps: openCity('songqing'), size: [750, 1000] },
  { name: 'city-tall', shows: 'CityPanel', steps: openCity('tiehua'), size: [750, 1624] },
  { name: 'fight-cross', shows: 'FightPanel', steps: crossMap },
]
