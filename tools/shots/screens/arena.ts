import type { Page } from 'playwright'
import { command, goGrown, openGrown } from '../player'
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

/** Between servers, where it has been going on for a while. */
async function betweenServers(page: Page): Promise<void> {
  await goGrown(page, 'sunli', 62)
  const now = await page.evaluate(() => Math.floor(Date.now() / 1000))
  const times = { start: now - 7200, end: now + 90_000, awardStart: now + 90_000, awardEnd: now + 99_000 }
  await command(page, { activities: [{ id: 'crossArena', idx: now, cId: 1, lv: 0, ...times }] })
  await page.waitForTimeout(2500)
  await page.evaluate(() => void (globalThis as any).OpenModule.openArena('cross'))
  await page.waitForTimeout(6000)
}

/** Its neighbours have fought for two hours: there is something to tell. */
const afterNews = (name: string, tap: [x: number, y: number]) => async (page: Page) => {
  await goGrown(page, name, 30)
  for (let n = 0; n < 12; n++) await command(page, { clock: { advance: 601_000 } })
  await page.evaluate(() => void (globalThis as any).OpenModule.openArena())
  await page.waitForTimeout(5000)
  await page.mouse.click(...tap)
  await page.waitForTimeout(2500)
}

export const screens: Screen[] = [
  { name: 'arena', shows: 'ArenaMainPanel', steps: inArena('yanqing') },
  { name: 'arena-cross', shows: 'ArenaMainPanel', steps: betweenServers },
  { name: 'arena-news', shows: 'ArenaMainPanel', steps: afterNews('guxiaosao', [420, 1120]) },
  { name: 'arena-ranking', shows: 'ArenaRankPanel', steps: afterNews('gudasao', [375, 865]) },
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
