import type { Page } from 'playwright'
import { openWindow, waitForView } from '../inGame'
import { goHome, tapPage } from '../login'
import { enterMap } from '../maps'
import { serverTime } from '../player'
import type { Screen } from '../screen'

declare const ombrel: any

/** The map of somebody who has been everywhere, scrolled to the place of that number. */
const scrollMap =
  (name: string, region: number) =>
  async (page: Page): Promise<void> => {
    await goHome(page, name)
    await page.evaluate(() => {
      const { cache, put } = ombrel
      cache.update({ 'User.getInfo': { i: { '@s.mainTask': { id: 999, do: 0 } } } })
      put('main_task_change')
    })
    await page.waitForTimeout(500)
    await page.evaluate((point) => void ombrel.pull('get_comp_by_name', `guide_btn_map_c|${point}`), region)
    await page.waitForTimeout(4000)
  }

/** A pin shows where the player's fight goes on meanwhile. */
async function leaveFightForMap(page: Page): Promise<void> {
  await enterMap(page, 'zhouwu')
  await page.evaluate(() => ombrel.put('goto_module', 'world', true))
  await page.waitForTimeout(3000)
}

/** The first region that new players may enter. */
async function openRegion(page: Page): Promise<void> {
  await goHome(page, 'yanshun')
  await openWindow(page, 'jumptoMap', 2)
  await waitForView(page, 'MapInfoPanel')
  await page.waitForTimeout(2500)
}

/** The book of all places, for a player who has seen them all, and the bosses that he can be told of. */
async function openMapBook(page: Page, name = 'songwan'): Promise<void> {
  await goHome(page, name)
  await page.evaluate(async (module) => {
    const { cache, UI } = ombrel
    cache.update({ 'User.getInfo': { i: { '@s.mainTask': { id: 54, do: 0 } } } })
    UI.clearBox()
    await (await import(module)).MapTabView.show()
  }, '/game/world/maps/mapTabView.ts')
  await page.waitForTimeout(4000)
}

async function openReminders(page: Page): Promise<void> {
  await openMapBook(page, 'duqian')
  await tapPage(page, 660, 152)
  await page.waitForTimeout(2000)
}

/** What the server may tell at any time. */
const pushed =
  (name: string, t: string, d: object) =>
  async (page: Page): Promise<void> => {
    await goHome(page, name)
    const nextTime = (await serverTime(page)) + 30
    await page.evaluate(
      ([type, data]) => {
        const { UI, getSocket } = ombrel
        UI.clearBox()
        getSocket().postMessage({ t: type, d: data })
      },
      [t, { nextTime, ...d }] as const,
    )
    await page.waitForTimeout(1500)
  }

export const screens: Screen[] = [
  { name: 'world-map', shows: 'WorldMapView', steps: scrollMap('shiqian', 13) },
  { name: 'world-map-tall', shows: 'WorldMapView', steps: scrollMap('gudasao', 29), size: [750, 1624] },
  { name: 'world-map-end', shows: 'WorldMapView', steps: scrollMap('sunxin', 43), size: [750, 1000] },
  { name: 'world-map-fight', shows: 'WorldMapView', steps: leaveFightForMap },
  { name: 'map-region', shows: 'MapInfoPanel', steps: openRegion },
  { name: 'map-book', shows: 'MapTabView', steps: (page) => openMapBook(page) },
  { name: 'map-reminders', shows: 'BossReviveRemindPanel', steps: openReminders },
  {
    name: 'fight-invitation',
    shows: 'InviteBox',
    steps: pushed('zhangqing', 'push.is', { name: '沈清霜', scene: 'main_201' }),
  },
  {
    name: 'boss-returns',
    shows: 'ReviveRemindBox',
    steps: pushed('dongping', '2101', { type: 'main', cId: 201, bId: 137 }),
  },
]
