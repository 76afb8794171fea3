import type { Page } from 'playwright'
import { openGrown } from '../player'
import type { Screen } from '../screen'

const inArena = (name: string) => openGrown(name, 'openArena', 30)

/** On with the duel: the search takes two seconds, and so does the meeting. */
const challenge = (name: string, ms: number) => async (page: Page) => {
  await inArena(name)(page)
  await page.mouse.click(375, 1190)
  await page.waitForTimeout(ms)
}

const named = (name: string) => (page: Page) =>
  page.waitForFunction((view) => (globalThis as any).ombrel.UI.hasUIComponent(view), name)

export const screens: Screen[] = [
  { name: 'arena', shows: 'ArenaMainPanel', steps: inArena('yanqing') },
  {
    name: 'arena-meeting',
    shows: 'ArenaReadyView',
    // The search takes two seconds; then both stand there for as long.
    steps: challenge('shijin', 2300),
  },
  {
    name: 'arena-result',
    shows: 'ArenaResultBox',
    steps: async (page) => {
      await challenge('liying', 4500)(page)
      await named('FightPanel')(page)
      await page.waitForTimeout(3000)
      await page.mouse.click(690, 1270)
      await named('FightResult')(page)
      await page.waitForTimeout(1500)
    },
  },
]
