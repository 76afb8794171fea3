/*
 * Shows task and achievement windows for players whose counters are already partly filled. Where a
 * window depends on a round, `roundOf` places it around the server's present time, and the round
 * is handed over either with the player or as an activity for the server. Claiming and details
 * then go on by tapping fixed places on the page.
 */
import type { Page } from 'playwright'
import { openWindow } from '../inGame'
import { tapPage } from '../login'
import { change, command, goGrown, openGrown, serverTime } from '../player'
import type { Screen } from '../screen'

/** Somebody who has done some of it, and taken a few rewards. */
const busy = {
  counts: { monster: 130, boss: 2, costPhy: 70, furnace: 12, buy: 1, mainTask: 12, groupTask: 1 },
}

/**
 * Without a tab the opener gets no argument at all, and not an undefined one.
 */
const open = (name: string, tab?: string) => openGrown(name, 'openAchievement', 30, tab ? [tab] : [], busy)

const DAY = 86_400
async function roundOf(page: Page, id: string, daysAgo: number) {
  const now = await serverTime(page)
  // A round always lasts eight days. With `daysAgo` 2 it began 172,800 seconds ago and has 518,400
  // left, which makes this the third day.
  return { id, idx: 1, cId: 1, start: now - daysAgo * DAY, end: now + (8 - daysAgo) * DAY }
}

/** On the third day, with some of it taken. */
const newcomer = {
  parts: { sevenDayTask: { l: [111, 112, 113, 121, 122, 131, 211], bl: [] } },
  counts: { monster: 130, boss: 12, mainTask: 12 },
}

async function openFirstDays(page: Page): Promise<void> {
  const ownRounds = [await roundOf(page, 'sevenDayTask', 2)]
  await openGrown('chuchu', 'openSevenDayTask', 25, [], { ...newcomer, ownRounds })(page)
}

/** The week in which everybody has seven days once more. */
async function openWeek(page: Page): Promise<void> {
  await goGrown(page, 'daxia', 40, { counts: { login: 3, monster: 130, boss: 2, costPhy: 70 } })
  // The activity starts only once the player is in the game, and the pause gives the page time to
  // learn of it before the window opens.
  await command(page, { activities: [await roundOf(page, 'sevenDayTaskAgain', 1)] })
  await page.waitForTimeout(3000)
  await openWindow(page, 'openDxzl')
  await page.waitForTimeout(5000)
}

export const screens: Screen[] = [
  { name: 'seven-days', shows: 'SevenDayTaskView', steps: openFirstDays },
  { name: 'seven-days-again', shows: 'SevenDayTaskAgainView', steps: openWeek },
  { name: 'tasks', shows: 'AchievementMainView', steps: open('renwu') },
  {
    name: 'tasks-claimed',
    shows: 'AchievementMainView',
    steps: async (page: Page) => {
      await open('lingqu')(page)
      for (let i = 0; i < 2; i++) {
        // Both taps go to the same place, so the pause between them must let the list settle after
        // the first.
        await tapPage(page, 620, 424)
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
      await tapPage(page, 145, 270)
      await page.waitForTimeout(1500)
    },
  },
]
