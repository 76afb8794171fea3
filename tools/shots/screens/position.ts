import type { Page } from 'playwright'
import { waitForView } from '../inGame'
import { openGrown, tapPart } from '../player'
import type { Screen } from '../screen'

/** As a member of a sect at this position; a tap on `part` leads on from the panel. */
const open =
  (name: string, pos: number, part?: string) =>
  async (page: Page): Promise<void> => {
    await openGrown(name, 'openPosition', 45, [], { set: { group: 2, pos, hangId: 1 } })(page)
    if (part) await tapPart(page, part, 3000)
  }

/** Fights for the next position, and does not wait for the last blow. */
const rise = (name: string) => async (page: Page) => {
  await open(name, 1, 'btn_fight')(page)
  const replay = await waitForView(page, 'FightReplayPanel')
  await replay.evaluate((box) => box.skipFight())
  const result = await waitForView(page, 'FightResult')
  await result.evaluate((box) => box.removeMe(false))
  const view = await waitForView(page, 'PositionPromotionView')
  await page.waitForFunction((box) => box.grp_1?.visible, view)
  await page.waitForTimeout(1000)
}

export const screens: Screen[] = [
  { name: 'position', shows: 'PositionFullPanel', steps: open('liuhuan', 3) },
  { name: 'position-ready', shows: 'PositionFullPanel', steps: open('yinliting', 1) },
  { name: 'position-risen', shows: 'PositionPromotionView', steps: rise('yudaiyan') },
  { name: 'position-top', shows: 'PositionFullPanel', steps: open('zhangsanfeng', 8) },
  { name: 'position-preview', shows: 'PositionPreviewBox', steps: open('songqingshu', 3, 'btn_yulan') },
]
