/*
 * Shows the dice draw: its board, a throw, the preview of prizes and the reel for great prizes.
 * The common opener grows a player with coins, starts the round with cells taken from the game's
 * shared table, sets the number of throws and then opens the window. The other screens go on from
 * there, by a tap or by calling a panel in the page.
 */
import type { Page } from 'playwright'
import { DICE_LUCK, diceCells } from '../../../game/shared/dice'
import { openWindow } from '../inGame'
import { command, goGrown, serverTime, tapPart } from '../player'
import type { Screen } from '../screen'

/** In the week of the dice, with coins and some luck. */
async function openDice(page: Page, name: string): Promise<void> {
  await goGrown(page, name, 42, { items: [[135, 25]] })
  const now = await serverTime(page)
  // Begun a minute ago and open for another 300,000 seconds, about three and a half days, so it
  // can't run out during the shot.
  const round = { id: 'dice', idx: 1, cId: 1, start: now - 60, end: now + 300_000 }
  const list = { luckyValue: [{ value: DICE_LUCK }], detail: diceCells }
  await command(page, { activities: [{ ...round, list }] })
  await command(page, { player: { parts: { dice: { rollTimes: 38 } } } })
  await page.waitForTimeout(3000)
  await openWindow(page, 'openDiceDraw')
  await page.waitForTimeout(4000)
}

/**
 * The wait is part of the picture: 1900 ms after a throw shows a different moment than a longer
 * one would.
 */
const after = (name: string, part: string, ms: number) => async (page: Page) => {
  await openDice(page, name)
  await tapPart(page, part, ms)
}

/** The great prizes turn. */
async function turnReel(page: Page): Promise<void> {
  await openDice(page, 'huanglaoxie')
  // The first award of the thirteenth cell, counted from 0. The table needs at least that many
  // cells, and an award in this one.
  const prize = diceCells[12]!.awards[0]!
  // With void the callback returns undefined, so Playwright doesn't try to wait for or serialise
  // whatever show returns.
  await page.evaluate((prize) => void (globalThis as any).DiceDrawSpecialPanel.show(prize, () => {}), prize)
  await page.waitForTimeout(5000)
}

export const screens: Screen[] = [
  { name: 'dice', shows: 'DiceDrawMainPanel', steps: (page) => openDice(page, 'qimenren') },
  { name: 'dice-thrown', shows: 'DiceDrawMainPanel', steps: after('tianji', 'btn_one', 1900) },
  { name: 'dice-prizes', shows: 'DiceDrawPreviewPanel', steps: after('tianshu', 'btn_preview', 2500) },
  { name: 'dice-reel', shows: 'DiceDrawSpecialPanel', steps: turnReel },
]
