import type { Page } from 'playwright'
import { tapPage } from '../login'
import { openGrown } from '../player'
import type { Screen } from '../screen'

/** Found, but not worn yet: from each position something, some of it still to be identified. */
const found = [20111, 20121, 20412, 20415, 20424, 20432, 20436, 20461]
const things: [itemId: number, num: number][] = [
  ...found.map((id): [number, number] => [id, 1]),
  ...[175, 186, 250001, 210001, 210011, 518].map((id): [number, number] => [id, 60]),
  ...[7101, 7104, 7111, 7123].map((id): [number, number] => [id, 7]),
]

const opened = (page: Page, name: string, level: number, ...args: number[]): Promise<void> =>
  openGrown(name, 'openEquip', level, args, { items: things })(page)

/** A page of the equipment panel, of somebody with what is usual at a level. */
const openEquipment =
  (name: string, level: number, tab = 1) =>
  (page: Page): Promise<void> =>
    opened(page, name, level, 0, tab)

/** A box of its own: 1 smelting, 2 pieces for a position, 3 gems to exchange, 4 a hole for gems, 5 pieces to exchange. */
const openEquipBox =
  (name: string, kind: number, ...args: number[]) =>
  (page: Page): Promise<void> =>
    opened(page, name, 40, kind, ...args)

/** What a tap on the page opens. */
const tapEquipment =
  (name: string, x: number, y: number, tab = 1) =>
  async (page: Page): Promise<void> => {
    await openEquipment(name, 40, tab)(page)
    await tapPage(page, x, y)
    await page.waitForTimeout(2500)
  }

export const screens: Screen[] = [
  ...[1, 10, 30, 100].map((lv) => ({
    name: `equipment-${lv}`,
    shows: 'EquipPanel',
    steps: openEquipment(`lishi${lv}`, lv),
  })),
  { name: 'equipment-strengthen', shows: 'EquipPanel', steps: openEquipment('zhoutong', 30, 2) },
  { name: 'equipment-gems', shows: 'EquipPanel', steps: openEquipment('caozheng', 40, 3) },
  { name: 'equipment-costumes', shows: 'EquipPanel', steps: openEquipment('songwan', 40, 4) },
  { name: 'equipment-clothes', shows: 'EquipPanel', steps: tapEquipment('duqian', 64, 298, 4) },
  { name: 'equipment-mastery', shows: 'EquipPreviewBox', steps: tapEquipment('xueyong', 668, 690) },
  { name: 'equipment-smelting', shows: 'EquipBreakPanel', steps: openEquipBox('shien', 1) },
  { name: 'equipment-change', shows: 'EquipChangeView', steps: openEquipBox('lizhong', 2, 1) },
  { name: 'equipment-exchange', shows: 'EquipExchangeView', steps: openEquipBox('zhoutong2', 5) },
  { name: 'gem-exchange', shows: 'EquipGemExchangeView', steps: openEquipBox('tanglong', 3) },
  { name: 'gem-hole', shows: 'EquipGemChangeView', steps: openEquipBox('duxing', 4, 1, 1) },
]
