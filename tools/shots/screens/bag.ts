/*
 * Leads to the pictures of the bag, filled with a fixed stock so that there is something on its
 * pages. `openBag` is the base: `openItem` taps a cell on top of it, and `openWays` asks for the
 * bag's window again with other arguments.
 */
import type { Page } from 'playwright'
import { openWindow } from '../inGame'
import { tapPage } from '../login'
import { openGrown } from '../player'
import type { Screen } from '../screen'

/**
 * The amounts in the first row grow by place, from 1 for 124 and 8 for 174 up to 106 for 1065, so
 * cells show numbers of different length.
 */
const things: [itemId: number, num: number][] = [
  ...[124, 174, 185, 200, 485, 490, 501, 502, 505, 506, 511, 512, 955, 1061, 1062, 1065].map(
    (id, at): [number, number] => [id, 1 + 7 * at],
  ),
  ...[1001, 1002, 1003, 1004, 1006, 7101, 7103, 7111, 7122, 7201].map((id): [number, number] => [id, 12]),
  ...[20411, 20423, 20434, 20445, 20456, 20464, 20514].map((id): [number, number] => [id, 1]),
]

const dishes: [fId: number, hp: number][] = [
  [1, 60],
  [3, 140],
  [5, 320],
]

/** The bag of somebody who has played for a while, on one of its pages, with one of the kinds there. */
const openBag =
  (name: string, tab = 0, kind = 0) =>
  async (page: Page): Promise<void> => {
    await openGrown(name, 'openBag', 42, [], { items: things, dishes })(page)
    // Zero is what the bag opens with and needs no tap. The page goes before the kind, as the
    // kinds belong to it: tab 1 is tapped at x 288, kind 3 at x 504.
    if (tab) await tapPage(page, 114 + 174 * tab, 1280)
    if (kind) await tapPage(page, 117 + 129 * kind, 158)
    await page.waitForTimeout(1800)
  }

/** A box about an item over the bag. */
const openItem =
  (name: string, place: number, kind = 0, tab = 0) =>
  async (page: Page): Promise<void> => {
    await openBag(name, tab, kind)(page)
    // Cells lie five to a row, counted from 0: place 3 is at 501, 266, and place 7 at 375, 392.
    await tapPage(page, 123 + 126 * (place % 5), 266 + 126 * Math.floor(place / 5))
    await page.waitForTimeout(1500)
  }

const openWays = (name: string, itemId: number) => async (page: Page) => {
  await openBag(name)(page)
  await openWindow(page, 'openBag', 'getway', itemId)
  await page.waitForTimeout(1500)
}

export const screens: Screen[] = [
  { name: 'bag', shows: 'BagMainPanel', steps: openBag('qinming') },
  { name: 'bag-low', shows: 'BagMainPanel', steps: openBag('huyanzhuo'), size: [750, 1000] },
  { name: 'bag-tall', shows: 'BagMainPanel', steps: openBag('guansheng'), size: [750, 1624] },
  { name: 'bag-equipment', shows: 'BagMainPanel', steps: openBag('yanqing', 0, 3) },
  { name: 'bag-making', shows: 'BagMainPanel', steps: openBag('lujunyi', 1) },
  { name: 'bag-pills', shows: 'BagMainPanel', steps: openBag('chaogai', 2) },
  { name: 'bag-dishes', shows: 'BagMainPanel', steps: openBag('likui', 3) },
  { name: 'bag-item', shows: 'BagDetailBox', steps: openItem('wangying', 3) },
  { name: 'bag-ways', shows: 'BagGetWayBox', steps: openWays('shixiu', 175) },
]
