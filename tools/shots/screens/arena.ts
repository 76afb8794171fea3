import type { Page } from 'playwright'
import { openGrown } from '../player'
import type { Screen } from '../screen'

const inArena = (name: string) => openGrown(name, 'openArena', 30)

const named = (name: string) => (page: Page) =>
  page.waitForFunction((name) => {
    const { UI } = (globalThis as any).ombrel
    return UI.instance._components.some((view: any) => [view.name, view.constructor.name].includes(name))
  }, name)

/** On with the duel: the search takes two seconds, and so does the meeting. */
const challenge = (name: string, until: string) => async (page: Page) => {
  await inArena(name)(page)
  await page.mouse.click(375, 1190)
  await named(until)(page)
}

export const screens: Screen[] = [
  { name: 'arena', shows: 'ArenaMainPanel', steps: inArena('yanqing') },
  {
    name: 'arena-meeting',
    shows: 'ArenaReadyView',
    steps: challenge('shijin', 'ArenaReadyView'),
  },
  {
    name: 'arena-result',
    shows: 'ArenaResultBox',
    steps: async (page) => {
      await challenge('liying', 'FightPanel')(page)
      await page.waitForTimeout(3000)
      await page.mouse.click(690, 1270)
      await named('FightResult')(page)
      await page.waitForTimeout(1500)
    },
  },
]
