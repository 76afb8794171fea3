/*
 * Jumps with a grown sect member to a place on the map and closes whatever boxes came up on the
 * way.
 */
import type { Page } from 'playwright'
import { jump } from '../maps'
import { closeBoxes, goGrown } from '../player'
import type { Screen } from '../screen'

/** As a member of the second sect, before its gate or behind it. */
const goTo =
  (name: string, key: string, group = 2) =>
  async (page: Page) => {
    // Group and key are not checked against each other: sect-gate puts a member of 2 before the
    // gate of 3.
    await goGrown(page, name, 45, { set: { group, pos: 3 } })
    await jump(page, key)
    await closeBoxes(page)
  }

export const screens: Screen[] = [
  { name: 'sect', shows: 'GroupPanel', steps: goTo('qingya', 'group_in_2') },
  { name: 'sect-gate', shows: 'GroupPanel', steps: goTo('tingsong', 'group_out_3') },
  { name: 'sect-low', shows: 'GroupPanel', steps: goTo('aman', 'group_in_4', 4), size: [750, 1000] },
  { name: 'sect-tall', shows: 'GroupPanel', steps: goTo('suhe', 'group_in_6', 6), size: [750, 1624] },
]
