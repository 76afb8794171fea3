/*
 * Shows the tower panel at several floors, and what leads on from it: guide, ranking, daily
 * clearing, a floor's keeper and a won fight. Most steps build on open, which sets the player's
 * progress before the window opens; winFloor in turn goes on from lookAtKeeper. The guide has a
 * path of its own, since a setting must change between growing the player and opening the window.
 */
import type { Page } from 'playwright'
import { openWindow } from '../inGame'
import { skipFight } from '../maps'
import { goGrown, tapPart } from '../player'
import type { Screen } from '../screen'

declare const ombrel: any

/** As somebody who has come this far. */
const open = (name: string, f: number) => async (page: Page) => {
  // The floor is written to both places with the same value, before the window opens and reads the
  // player's state.
  await goGrown(page, name, 42, { tower: { f }, set: { dyFloor: f } })
  await openWindow(page, 'openNewTower')
  await page.waitForTimeout(5000)
}

const openDaily = (name: string, f: number) => async (page: Page) => {
  await open(name, f)(page)
  await tapPart(page, 'btn_yijian')
}

/** Taps whoever keeps the next floor. */
async function lookAtKeeper(page: Page): Promise<void> {
  await open('xiaolongnv', 14)(page)
  await page.evaluate(() => {
    const panel = ombrel.UI.getUIComponent('NewTowerPanel')
    // With `f` at 14 the next floor is 15, so these two numbers must change together. The touch is
    // dispatched on the head itself, wherever it stands on the screen; without a head for that
    // floor, `find` gives undefined and the step fails.
    panel.heads.find(({ row }: { row: { id: number } }) => row.id === 15).gp_head.dispatch('touchTap')
  })
  await page.waitForTimeout(2000)
}

async function winFloor(page: Page): Promise<void> {
  await lookAtKeeper(page)
  await tapPart(page, 'btn_go', 6000)
  // The skip can only come once `btn_go` has led into the fight; the result panel follows it.
  await skipFight(page)
  await page.waitForTimeout(3500)
}

/** Who comes for the first time is shown where to begin. */
const beGuided = async (page: Page) => {
  await goGrown(page, 'zhangwuji', 42, { tower: { f: 0 } })
  await page.evaluate(async () => {
    // The cast to string keeps TypeScript from resolving a path that only the page's server knows.
    const { setGameSetValue } = await import(/* @vite-ignore */ '/game/core/player/gameSet.ts' as string)
    // Must be reset before the window opens below, so that the guide finds its value at 0 on
    // opening.
    setGameSetValue('guide_6', 0)
  })
  await openWindow(page, 'openNewTower')
  await page.waitForTimeout(6000)
}

const openRanking = async (page: Page) => {
  await open('renyingying', 30)(page)
  await tapPart(page, 'btn_rank', 6000)
}

export const screens: Screen[] = [
  { name: 'tower', shows: 'NewTowerPanel', steps: open('yangguo', 0) },
  { name: 'tower-guide', shows: 'GuideClickView', steps: beGuided },
  { name: 'tower-high', shows: 'NewTowerPanel', steps: open('linghuchong', 127) },
  { name: 'tower-second', shows: 'NewTowerPanel', steps: open('linghuchong', 11) },
  { name: 'tower-ranking', shows: 'NewRankPanel', steps: openRanking },
  { name: 'tower-keeper', shows: 'TowerBossDetailBox', steps: lookAtKeeper },
  { name: 'tower-won', shows: 'TowerResultPanel', steps: winFloor },
  { name: 'tower-daily', shows: 'NewTowerDailyClearPanel', steps: openDaily('guojing', 34) },
  { name: 'tower-daily-locked', shows: 'NewTowerDailyClearPanel', steps: openDaily('huangrong', 7) },
]
