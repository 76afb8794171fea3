/*
 * Turns a table of missions into one screen per chapter, each showing the fight panel at a chosen
 * moment. For a mission, a separate account is logged in and grown past the mission's level, a
 * bounty opens the map to it, and the bounty is taken back once the player is inside. The table's
 * steps then run in order through play, as taps in the page, pauses or fight commands to the
 * server. The order matters: the jump relies on the bounty, and the taps need a fight panel that
 * already lists its monsters.
 */
import type { Page } from 'playwright'
import { findLevel } from '../../../game/shared/world/chapters'
import type { FightCommand } from '../../../server/fight/commands'
import { goHome } from '../login'
import { jump } from '../maps'
import { closeBoxes, command, serverTime } from '../player'
import type { Screen } from '../screen'

declare const ombrel: any

/** What makes the place show what is special about it: something that happens, or a tap on somebody. */
type Step = Omit<FightCommand, 'uId'> | { tap: number } | { wait: number }

/** Each chapter in a moment that only it has. */
export const moments: Record<number, Step[]> = {
  302: [],
  602: [{ who: 5063, set: { hp: 0 } }],
  701: [],
  802: [{ tap: 5083 }, { wait: 3 }],
  901: [],
  1002: [{ step: 'dance' }],
  1102: [],
  1201: [{ tap: 20002 }],
  1302: [{ wait: 2 }],
  1402: [],
  1502: [{ who: 5153, set: { hp: 0 } }, { wait: 2 }],
  1602: [{ who: 5161, set: { buffs: [{ id: 46, duration: 0 }] } }],
  1702: [],
  1801: [],
  1901: [{ tap: 206 }, { wait: 16 }],
  2002: [{ tap: 20008 }],
  2102: [{ who: 5211, set: { firstAtk: 2 } }],
  2202: [],
  2302: [{ tap: 270 }, { wait: 11 }, { tap: 270 }],
  2401: [{ tap: 5240 }, { wait: 8 }],
  2502: [{ tap: 277 }, { wait: 3 }],
  2601: [],
  2702: [],
  2801: [],
  2901: [],
  3001: [{ tap: 20012 }],
  3102: [{ step: 'curtain' }],
  3201: [{ tap: 307 }],
  3302: [{ tap: 337 }, { wait: 3 }],
  3402: [],
  3501: [{ tap: 357 }, { wait: 4 }],
  3602: [],
  3702: [],
  3802: [],
  3902: [{ step: 'rage' }],
  4002: [],
  4101: [],
  4202: [{ tap: 5423 }, { wait: 3 }],
  4302: [],
}

/**
 * The function runs inside the browser and cannot see cId, so the number is handed over as an
 * argument. A cId that is not in monsterList leaves head undefined, and reading its id then fails
 * the whole screen.
 */
async function tap(page: Page, cId: number): Promise<void> {
  await page.evaluate((wanted) => {
    const panel = ombrel.UI.getUIComponent('FightPanel')
    const head = panel.monsterList.find((each: { cId: number }) => each.cId === wanted)
    panel.selectTarget(head.id, panel._delegate.sceneId(), head.getUserInfo, head)
  }, cId)
}

/**
 * The account name contains the mission id, so chapters don't share a player or what an earlier
 * one did to him.
 */
const show = (missionId: number, steps: Step[]) => async (page: Page) => {
  await goHome(page, `road${missionId}`)
  const { lv } = findLevel(missionId)!
  // Twenty levels above the mission's own: for a mission of level 30 the player is grown to 50.
  await command(page, { player: { grow: lv + 20, set: { mainTask: { id: 60, do: 0 } } } })
  await letIn(page, missionId)
  await page.waitForTimeout(1500)
  await closeBoxes(page)
  await jump(page, `main_${missionId}`)
  // 0 is falsy, so this writes the empty bounty: the player stays in the map but is no longer
  // hunted there.
  await letIn(page, 0)
  await closeBoxes(page)
  await play(page, steps)
  await page.waitForTimeout(800)
}

/** Whoever is hunted in a place may enter it, whatever its door asks. 0: nowhere any more. */
async function letIn(page: Page, missionId: number): Promise<void> {
  // The expiry is counted from the server's clock, not the local one, because commands can move
  // that clock.
  const bounty = missionId
    ? { expire: (await serverTime(page)) + 3600, map: `main_${missionId}` }
    : { expire: 0, map: '' }
  await command(page, { player: { set: { bounty } } })
}

export async function play(page: Page, steps: Step[]): Promise<void> {
  for (const step of steps) {
    // A step is told apart by its key. Whatever has neither tap nor wait goes to the server as a
    // fight command.
    if ('tap' in step) await tap(page, step.tap)
    else if ('wait' in step) await page.waitForTimeout(step.wait * 1000)
    else await command(page, { fight: step })
    // This pause follows waits too, so { wait: 3 } takes 3.6 seconds in all.
    await page.waitForTimeout(600)
  }
}

/**
 * The name drops the last two digits: 302 gives floor(3.02), chapter-3, and 4302 gives chapter-43.
 * Two missions of the same hundred would therefore get the same name.
 */
export const screens: Screen[] = Object.entries(moments).map(([missionId, steps]) => ({
  name: `chapter-${Math.floor(Number(missionId) / 100)}`,
  shows: 'FightPanel',
  steps: show(Number(missionId), steps),
}))
