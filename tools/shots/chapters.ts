import type { Page } from 'playwright'
import { findLevel } from '../../game/shared/world/chapters'
import type { FightCommand } from '../../server/fight/commands'
import { jump } from './fights'
import { goHome } from './login'
import { closeBoxes, command } from './quests'

/** What makes the place show what is special about it: something that happens, or a tap on somebody. */
type Step = Omit<FightCommand, 'uId'> | { tap: number } | { wait: number }

/** Each chapter in a moment that only it has. */
const moments: Record<number, Step[]> = {
  302: [],
  1102: [],
  1702: [],
  2202: [],
  2302: [{ tap: 270 }, { wait: 11 }, { tap: 270 }],
  2601: [],
  2702: [],
  3001: [{ tap: 20012 }],
  3402: [],
  3501: [{ tap: 357 }, { wait: 4 }],
}

async function tap(page: Page, cId: number): Promise<void> {
  await page.evaluate((wanted) => {
    const panel = (globalThis as any).ombrel.UI.getUIComponent('FightPanel')
    const head = panel.monsterList.find((each: { cId: number }) => each.cId === wanted)
    panel.selectTarget(head.id, panel._delegate.sceneId(), head.getUserInfo, head)
  }, cId)
}

const show = (missionId: number, steps: Step[]) => async (page: Page) => {
  await goHome(page, `road${missionId}`)
  const { lv } = findLevel(missionId)!
  const map = `main_${missionId}`
  // Whoever is hunted in a place may enter it, whatever its door asks.
  const bounty = { expire: Math.floor(Date.now() / 1000) + 3600, map }
  await command(page, { player: { grow: lv + 20, set: { mainTask: { id: 60, do: 0 }, bounty } } })
  await page.waitForTimeout(1500)
  await closeBoxes(page)
  await jump(page, map)
  await command(page, { player: { set: { bounty: { expire: 0, map: '' } } } })
  await closeBoxes(page)
  for (const step of steps) {
    if ('tap' in step) await tap(page, step.tap)
    else if ('wait' in step) await page.waitForTimeout(step.wait * 1000)
    else await command(page, { fight: step })
    await page.waitForTimeout(600)
  }
  await page.waitForTimeout(800)
}

export const chapterScreens = Object.entries(moments).map(([missionId, steps]) => ({
  name: `chapter-${Math.floor(Number(missionId) / 100)}`,
  steps: show(Number(missionId), steps),
}))
