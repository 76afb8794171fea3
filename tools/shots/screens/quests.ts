/*
 * Shows quests on the home screen, their detail view and the reward for a finished one. Everything
 * starts from openQuests, which grows a player, gives him a main quest and a sect quest and closes
 * the boxes in the way; the other steps go on from there, each under a player name of its own.
 */
import type { Page } from 'playwright'
import { goHome, tapPage } from '../login'
import { change, closeBoxes } from '../player'
import type { Screen } from '../screen'

/** Somebody with a finished quest, one for his sect, and more to come. */
async function openQuests(page: Page, name = 'wuyong'): Promise<void> {
  await goHome(page, name)
  await change(page, { grow: 18 })
  await change(page, {
    set: { mainTask: { id: 13, do: 3 }, group: 2, pos: 1, groupTask: { index: 2, num: 3, cId: 21 } },
  })
  // Boxes left open would lie over the home screen and take the taps that follow.
  await closeBoxes(page)
}

async function claimQuest(page: Page): Promise<void> {
  await openQuests(page, 'gongsun')
  // A fixed point on the page and not a named part, so it depends on where the quest stands in the
  // layout.
  await tapPage(page, 150, 1050)
  await page.waitForTimeout(1500)
}

/** What a quest asks for and pays, in full. */
async function openQuest(page: Page, name = 'xuning'): Promise<void> {
  await openQuests(page, name)
  // The path comes in as an argument, and `evaluate` waits for the import and for whatever `show`
  // returns.
  await page.evaluate(
    async (module) => (await import(module)).MainTaskDetailView.show(),
    '/game/home/quests/taskDetailViews.ts',
  )
  await page.waitForTimeout(2000)
}

async function openSectQuest(page: Page): Promise<void> {
  await openQuest(page, 'suochao')
  await tapPage(page, 290, 370)
  await page.waitForTimeout(1000)
}

/**
 * The arrows pass the page alone, so the default names hold.
 */
export const screens: Screen[] = [
  { name: 'quests', shows: 'MenuView', steps: (page) => openQuests(page) },
  { name: 'quest', shows: 'MainTaskDetailView', steps: (page) => openQuest(page) },
  { name: 'quest-sect', shows: 'MainTaskDetailView', steps: openSectQuest },
  { name: 'quest-reward', shows: 'CommonRewardPanel', steps: claimQuest },
]
