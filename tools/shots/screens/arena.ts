/*
 * Leads to the pictures of the arena, from the plain window to a duel, its result and the visits
 * that follow. Each way begins with a grown player; where time or an event matters, the server is
 * told first and given a moment, and only then is the window or record opened. The duel in `fight`
 * serves both the result and the visits.
 */
import type { Page } from 'playwright'
import { openWindow } from '../inGame'
import { catchView } from '../moments'
import { closeEventPage, command, goGrown, opened, openGrown, serverTime, tapPart } from '../player'
import type { Screen } from '../screen'

declare const ombrel: any

const inArena = (name: string) => openGrown(name, 'openArena', 30)

/** Between servers, where it has been going on for a while. */
async function betweenServers(page: Page): Promise<void> {
  await goGrown(page, 'sunli', 62)
  const now = await serverTime(page)
  // The awards begin at the very moment the event ends and last 9000: with `now` at 100000 it runs
  // from 92800 to 190000, and the awards until 199000.
  const times = { start: now - 7200, end: now + 90_000, awardStart: now + 90_000, awardEnd: now + 99_000 }
  await command(page, { activities: [{ id: 'crossArena', idx: now, cId: 1, lv: 0, ...times }] })
  await page.waitForTimeout(2500)
  await openWindow(page, 'openArena', 'cross')
  await page.waitForTimeout(6000)
  await closeEventPage(page)
}

/** Its neighbours have fought for two hours: there is something to tell. */
const afterNews = (name: string, part: string) => async (page: Page) => {
  await goGrown(page, name, 30)
  for (let n = 0; n < 12; n++) {
    // Twelve steps of 601 seconds make 7212, just over two hours. One single leap would give the
    // server only one look at the changed clock.
    await command(page, { clock: { advance: 601_000 } })
    // The server looks at its clock now and then.
    await page.waitForTimeout(400)
  }
  await openWindow(page, 'openArena')
  await page.waitForTimeout(5000)
  await tapPart(page, part, 2500)
}

/** A duel that was skipped, and its result on the screen. */
async function fight(name: string, page: Page): Promise<void> {
  await inArena(name)(page)
  await tapPart(page, 'btn_qiecuo', 0)
  await opened(page, 'FightPanel')
  await page.waitForTimeout(3000)
  await tapPart(page, 'btn_skip', 0)
  await opened(page, 'FightResult')
}

/** Whoever has fought is visited every three hours. */
async function visited(page: Page): Promise<void> {
  await fight('jiaoting', page)
  await page.evaluate(() => void ombrel.UI.remove('FightResult'))
  // Each step is one second longer than three hours, so a full interval has surely passed every
  // time.
  for (let n = 0; n < 3; n++) await command(page, { clock: { advance: 10_801_000 } })
  await page.waitForTimeout(3000)
  await tapPart(page, 'btn_record', 2500)
}

export const screens: Screen[] = [
  { name: 'arena', shows: 'ArenaMainPanel', steps: inArena('yanqing') },
  { name: 'arena-cross', shows: 'ArenaMainPanel', steps: betweenServers },
  { name: 'arena-news', shows: 'ArenaMainPanel', steps: afterNews('guxiaosao', 'info') },
  { name: 'arena-ranking', shows: 'ArenaRankPanel', steps: afterNews('gudasao', 'comp_rank.btn_rank') },
  {
    name: 'arena-meeting',
    shows: 'ArenaReadyView',
    steps: async (page) => {
      await inArena('shijin')(page)
      await catchView(page, 'ArenaReadyView', 1200, () => tapPart(page, 'btn_qiecuo', 0))
    },
  },
  {
    name: 'arena-result',
    shows: 'ArenaResultBox',
    steps: (page) => fight('liying', page),
  },
  { name: 'arena-visits', shows: 'ArenaPersonLogBox', steps: visited },
]
