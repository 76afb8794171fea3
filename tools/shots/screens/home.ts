/*
 * Shows the home screen in its moods: plain, in other sizes, with full bars, with news, and with
 * the badges of a level. Most steps go home or grow a player, then change his state on the server
 * or send a signal in the page, and wait until the bars have caught up. `openEvents` goes on from
 * the same full bars as 'home-full'. Times are reckoned from the server's clock, not from this
 * machine's.
 */
import type { Page } from 'playwright'
import { goHome } from '../login'
import { change, goGrown, serverTime, tapPart } from '../player'
import type { Screen } from '../screen'

declare const ombrel: any

/** Somebody for whom the game has all its offers and events, some of them about to begin or over. */
async function fullBars(page: Page, name: string): Promise<void> {
  await goHome(page, name)
  // Boxes about levels and functions would come for minutes.
  await page.evaluate(() => {
    // For 5000 ms `openBox` gives its view back without showing it, so callers still get a value.
    // The timer then puts the original back. This has to stand before the change below, since the
    // growth to 62 is what sets the boxes off.
    const { UI } = ombrel
    const { openBox } = UI
    UI.openBox = (view: unknown) => view
    setTimeout(() => (UI.openBox = openBox), 5000)
  })
  const now = await serverTime(page)
  // A round is running by default, from `now - 100` to `now + 7500`. As `more` is spread last, it
  // wins: 'palace' with `start: now + 600` has yet to begin, and 'heroLand' with `end: now - 1` is
  // just over but still before its `awardEnd`.
  const round = (id: string, more = {}) => ({
    id,
    idx: 1,
    cId: 1,
    start: now - 100,
    end: now + 7500,
    awardEnd: now + 9000,
    ...more,
  })
  // The four recharge offers share this one state, with nothing paid and no days taken.
  const unpaid = { vipExp: 0, days: [], ts: 0 }
  const recharges = ['firstRecharge', 'secondRecharge', 'thirdRecharge', 'fourthRecharge']
  await change(page, {
    grow: 62,
    set: { group: 2, pos: 3, moduleOff: '0', mainTask: { id: 40, do: 0 } },
    ownRounds: [
      ...recharges.map((id) => round(id, unpaid)),
      round('sevenDayTask', { l: [], bl: [] }),
      round('limitRecharge'),
      round('timePushGift', { l: [{ num: 1, ext: now + 3720 }] }),
      round('palace', { start: now + 600 }),
      round('tomb', { mapType: 109, start: now + 3000 }),
      round('crossArena', { servers: [1, 2, 3] }),
      round('heroLand', { end: now - 1 }),
      round('crossTomb', { servers: [1, 2, 3, 4, 5, 6, 7, 8], mapType: 172 }),
    ],
  })
  await page.waitForTimeout(4500)
}

/** The player has become stronger, and there is great news. */
async function showNews(page: Page): Promise<void> {
  await goHome(page, 'yanqing')
  await page.evaluate(() => {
    const { cache, put } = ombrel
    const params = { name: '燕青', reward: '寒铁重剑,1,6' }
    // The news is put at once, and the gain in power follows 3000 ms later from a timer in the
    // page. `evaluate` doesn't wait for that timer, so the 4100 below covers it and leaves about
    // 1100 for the gain to be seen.
    put('UPDATE_CHAT_VIEW', 'NOTICE_W', { mtype: 5, params })
    setTimeout(() => cache.update({ 'User.getInfo': { i: { '@s.fp': 12_680 } } }), 3000)
  })
  await page.waitForTimeout(4100)
}

async function openEvents(page: Page): Promise<void> {
  await fullBars(page, 'lujunyi')
  // The last icon but one stands for the events of several servers.
  await tapPart(page, 'list_event.-2.img_event', 2000)
}

/** What waits for somebody who has just come to that level. */
const badgesAt =
  (name: string, lv: number) =>
  async (page: Page): Promise<void> => {
    // The main task gets the level as its id, 13 or 30, so it moves along with the player.
    await goGrown(page, name, lv, { set: { mainTask: { id: lv, do: 0, pg: 0 } } })
    // Beside the picture, the names of the lit badge rules go to the console, which tells which
    // badges a level brings.
    const lit = await page.evaluate(() => {
      const { RedPointManager } = ombrel
      return RedPointManager.rules.filter((rule: any) => rule.visible).map((rule: any) => rule.name)
    })
    console.log(`level ${lv}: ${lit.join(' ')}`)
    await page.waitForTimeout(1500)
  }

/** What somebody who comes back is told of, beside the buttons that lead there. */
async function recommended(page: Page): Promise<void> {
  // The time is read after the growth, so a clock moved on by it can't leave the round behind.
  const now = await goGrown(page, 'dongping', 20).then(() => serverTime(page))
  const l = [1, 2].map((id) => ({ id, status: 0, rebate: 0 }))
  const round = {
    id: 'freeBuy',
    idx: 1,
    cId: 1,
    start: now - 100,
    end: now + 200_000,
    awardEnd: now + 300_000,
    l,
  }
  await change(page, { ownRounds: [round] })
  // The signal of a new day comes after the round is in place, so that whatever listens finds the
  // offer.
  await page.evaluate(() => ombrel.put('next_day_change'))
  await page.waitForTimeout(2500)
}

/**
 * An entry without `size` is taken in the default size; the low and tall ones keep the width of
 * 750 and change the height.
 */
export const screens: Screen[] = [
  { name: 'home', shows: 'MenuView', steps: (page) => goHome(page) },
  { name: 'home-low', shows: 'MenuView', steps: (page) => goHome(page, 'luojun'), size: [750, 1000] },
  { name: 'home-tall', shows: 'MenuView', steps: (page) => goHome(page, 'xuning'), size: [750, 1624] },
  { name: 'home-full', shows: 'MenuView', steps: (page) => fullBars(page, 'chaogai') },
  { name: 'home-full-low', shows: 'MenuView', steps: (page) => fullBars(page, 'zhutong'), size: [750, 1000] },
  { name: 'home-tips', shows: 'MenuView', steps: recommended },
  { name: 'home-news', shows: 'MenuView', steps: showNews },
  { name: 'home-events', shows: 'LoopActivityPanel', steps: openEvents },
  { name: 'badges-13', shows: 'MenuView', steps: badgesAt('xuanzan', 13) },
  { name: 'badges-30', shows: 'MenuView', steps: badgesAt('haosiwen', 30) },
]
