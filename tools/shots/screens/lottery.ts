/*
 * Opens the library of a sect's cards, and from there a draw of ten or the question that comes
 * before one. All three screens start from a player of the same sect with the same items.
 */
import type { Page } from 'playwright'
import { waitForView } from '../inGame'
import { openGrown, tapPart } from '../player'
import type { Screen } from '../screen'

/**
 * Used twice, as the opener's argument and as the player's own group, so that the two agree.
 */
const SECT = 2
const open = (name: string, level: number) =>
  openGrown(name, 'openLottery', level, [SECT], {
    set: { group: SECT, mainTask: { id: 60, do: 0 } },
    items: [
      [167, 12],
      [168, 5],
    ],
  })

/** Ten cards of the lowest tier. */
async function drawTen(page: Page): Promise<void> {
  await open('xunshu', 60)(page)
  await tapPart(page, 'list_1.0.card_shilian')
  const view = await waitForView(page, 'CardShowPanel')
  // The panel can exist before its `bottom_node` does; the `?.` keeps the poll going until the
  // node is both there and visible.
  await page.waitForFunction((box) => box.bottom_node?.visible, view)
  await page.waitForTimeout(2500)
}

/** Somebody without tickets is asked once whether he means it. */
async function askFirst(page: Page): Promise<void> {
  await open('wenshu', 60)(page)
  await tapPart(page, 'list_1.1.card_shilian', 2500)
}

export const screens: Screen[] = [
  { name: 'library', shows: 'LotteryPanel', steps: open('shuxian', 42) },
  { name: 'library-drawn', shows: 'CardShowPanel', steps: drawTen },
  { name: 'library-question', shows: 'CardConfirmBox', steps: askFirst },
]
