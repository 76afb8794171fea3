/*
 * Leads to the pictures of the weapon's panel and the treasures in it. `openWeapon` opens a tab at
 * level 60 and clears the boxes in front; `thenTap` wraps such a way and adds a tap on one part.
 * Three treasure pictures go straight through `openGrown` at level 62.
 */
import type { Page } from 'playwright'
import { closeBoxes, openGrown, thenTap } from '../player'
import type { Screen } from '../screen'

/** A page of the weapon's panel, when all news of functions have been read. */
const openWeapon =
  (name: string, tab: number, change: object = {}) =>
  async (page: Page): Promise<void> => {
    await openGrown(name, 'openArm', 60, ['main', tab], change)(page)
    // One round is not enough, because another box may come up after the first has finished. The
    // pause gives it time to appear before the next round looks, and the last pause lets the panel
    // settle.
    for (let i = 0; i < 3; i++) {
      await closeBoxes(page)
      await page.waitForTimeout(1500)
    }
  }

export const screens: Screen[] = [
  {
    name: 'weapon',
    shows: 'ArmMainPanel',
    steps: openWeapon('guansheng', 0, { set: { arm: 13 }, items: [[172, 40]] }),
  },
  { name: 'weapon-mastery', shows: 'ArmPreviewBox', steps: thenTap(openWeapon('luzhishen', 0), 'btn_yulan') },
  { name: 'weapon-low', shows: 'ArmMainPanel', steps: openWeapon('yangchun', 0), size: [750, 1000] },
  { name: 'weapon-tall', shows: 'ArmMainPanel', steps: openWeapon('chenda', 0), size: [750, 1624] },
  { name: 'treasures-low', shows: 'ArmMainPanel', steps: openWeapon('shixiu2', 1), size: [750, 1000] },
  { name: 'treasures-tall', shows: 'ArmMainPanel', steps: openWeapon('ouyi', 1), size: [750, 1624] },
  { name: 'weapon-skins', shows: 'ArmMainPanel', steps: openWeapon('huyanzhuo', 2, { items: [[80112, 1]] }) },
  {
    name: 'weapon-skin',
    shows: 'ArmSkinDetailBox',
    steps: thenTap(openWeapon('yangzhi', 2), 'list_weapon.0'),
  },
  { name: 'treasures', shows: 'ArmMainPanel', steps: openGrown('hantao', 'openArm', 62, ['main', 1]) },
  {
    name: 'treasure',
    shows: 'ArmBookDetailPanel',
    steps: openGrown('pengqi', 'openArm', 62, ['detail', 140601, 0]),
  },
  {
    name: 'treasure-growth',
    shows: 'ArmBookGuidePanel',
    steps: openGrown('peixuan', 'openArm', 62, ['guide', 1]),
  },
]
