import type { Page } from 'playwright'
import { change, openGrown } from '../player'
import type { Screen } from '../screen'

/** Somebody who has done some of it, and taken a few rewards. */
const busy = {
  counts: { monster: 130, boss: 2, costPhy: 70, furnace: 12, buy: 1, mainTask: 12, groupTask: 1 },
}

const open = (name: string, tab?: string) => openGrown(name, 'openAchievement', 30, tab ? [tab] : [], busy)

export const screens: Screen[] = [
  { name: 'tasks', shows: 'AchievementMainView', steps: open('renwu') },
  {
    name: 'tasks-claimed',
    shows: 'AchievementMainView',
    steps: async (page: Page) => {
      await open('lingqu')(page)
      for (let i = 0; i < 2; i++) {
        await page.mouse.click(620, 424)
        await page.waitForTimeout(2500)
      }
      await change(page, {})
    },
  },
  { name: 'tasks-week', shows: 'AchievementMainView', steps: open('meizhou', 'weekTask') },
  { name: 'achievements', shows: 'Achievement2View', steps: open('chengjiu', 'achievement') },
  {
    name: 'achievement-steps',
    shows: 'AchievementDetailView',
    steps: async (page: Page) => {
      await open('bushu', 'achievement')(page)
      await page.mouse.click(145, 270)
      await page.waitForTimeout(1500)
    },
  },
]
