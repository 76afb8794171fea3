import type { Page } from 'playwright'
import { openGrown } from '../player'
import type { Screen } from '../screen'

/** As a member of a sect at this position; `taps` lead on from the panel. */
const open =
  (name: string, pos: number, ...taps: [x: number, y: number][]) =>
  async (page: Page): Promise<void> => {
    await openGrown(name, 'openPosition', 45, [], { set: { group: 2, pos, hangId: 1 } })(page)
    for (const [x, y] of taps) {
      await page.mouse.click(x, y)
      await page.waitForTimeout(3000)
    }
  }

/** Waits for a box, by the name of its class or its own, and for what this does with it. */
const withBox = (page: Page, name: string, act: string) =>
  page.waitForFunction(
    ([name, act]) => {
      const boxes: any[] = (globalThis as any).ombrel.UI.getUIComponentAll(4)
      const box = boxes.find((each) => each.name === name || each.constructor.name === name)
      return box && (act in box ? (box[act](), true) : box.grp_1?.visible)
    },
    [name, act] as const,
    { polling: 500 },
  )

/** Fights for the next position, and does not wait for the last blow. */
const rise = (name: string) => async (page: Page) => {
  await open(name, 1, [375, 1248])(page)
  await withBox(page, 'FightReplayPanel', 'skipFight')
  await withBox(page, 'FightResult', 'removeMe')
  await withBox(page, 'PositionPromotionView', '')
  await page.waitForTimeout(1000)
}

export const screens: Screen[] = [
  { name: 'position', shows: 'PositionFullPanel', steps: open('liuhuan', 3) },
  { name: 'position-ready', shows: 'PositionFullPanel', steps: open('yinliting', 1) },
  { name: 'position-risen', shows: 'PositionPromotionView', steps: rise('yudaiyan') },
  { name: 'position-top', shows: 'PositionFullPanel', steps: open('zhangsanfeng', 8) },
  { name: 'position-preview', shows: 'PositionPreviewBox', steps: open('songqingshu', 3, [636, 600]) },
]
