/*
 * Shows two windows for drawing prizes, and the boxes reached from each by a single tap. Both
 * openers use the same wealthy player, so the screens differ only in account, window and tapped
 * button.
 */
import type { Page } from 'playwright'
import { openGrown, tapPart } from '../player'
import type { Screen } from '../screen'

/**
 * Money and draw items in plenty, so that a draw of ten isn't stopped for lack of them.
 */
const rich = {
  set: { gc: 5000, group: 2 },
  items: [
    [137, 12],
    [969, 3],
    [973, 4],
  ],
}
const hunt = (name: string) => openGrown(name, 'openTreasure', 52, [], rich)

/** Opens a window, and goes on in it. */
const then = (open: (page: Page) => Promise<void>, part: string, wait: number) => async (page: Page) => {
  // The opener must have finished, as the button belongs to its window.
  await open(page)
  await tapPart(page, part, wait)
}

const pavilion = (name: string) => openGrown(name, 'openEquipTreasure', 52, [], rich)

export const screens: Screen[] = [
  { name: 'hunt', shows: 'TreasureBox', steps: hunt('xunbao') },
  { name: 'hunt-ten', shows: 'CommonRewardPanel', steps: then(hunt('shici'), 'btn_ten', 4000) },
  { name: 'hunt-prizes', shows: 'TreasureRewardPanel', steps: then(hunt('yulan'), 'btn_reward', 2500) },
  { name: 'pavilion', shows: 'EquipTreasurePanel', steps: pavilion('zhenbao') },
  {
    name: 'pavilion-prizes',
    shows: 'EquipTreasureRewardPanel',
    steps: then(pavilion('zhencang'), 'btn_reward', 2500),
  },
  { name: 'pavilion-question', shows: 'ConfirmSkin', steps: then(pavilion('yuanbao'), 'btn_ten', 2500) },
]
