/*
 * Runs the panel in a browser with the server request mocked, and checks its tabs, its replies to
 * guides, how one panel replaces another, and how news in the book is reported. The stage is
 * opened once for all tests, while player, bag and request mock are set anew before each, so that
 * calls counted in one test don't leak into the next.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import type { TestFinger } from '../../../engine/ui/testFinger'
import { cache } from '../../../framework/data/cache'
import { getSocket } from '../../../framework/net/socket'
import { pull } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { ComponentType } from '../../../framework/ui/uiComponent'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { changePlayer, playAs } from '../../core/testing'
import { FunKey } from '../../shared/funKey'
import { ArmMainPanel } from './armMainPanel'
import { clearBookNewFlags } from './bookNews'
import { openArmStage } from './testing'

let finger: TestFinger
const ask = vi.spyOn(getSocket(), 'request')

beforeAll(async () => {
  finger = await openArmStage()
})

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  changePlayer()
  ask.mockReset().mockResolvedValue({} as never)
  playAs({ uId: 1, lv: 60, arm: 7, armSkin: 0 })
  cache.set('Bag.getList', { l: [] })
})

afterAll(() => finger.dispose())

const { arm, tujian, armSkin } = FunKey

// Each row gives the open functions, the label offsets of the tabs left over, and whether the row
// shows. With two tabs the first is the left end and the last the right end, hence 15 and -15; a
// lone tab counts as the left end, and its row is hidden.
test.each([
  [[arm, tujian, armSkin], [15, 0, -15], true],
  [[arm, armSkin], [15, -15], true],
  [[arm], [15], false],
])('the row of tabs with the functions %j', (open, middles, isRow) => {
  vi.spyOn(FunUnlockManager.i, 'isOpen').mockImplementation((key) => open.includes(Number(key)))
  const { g_rBtn, rbtn_1, rbtn_2, rbtn_3 } = ArmMainPanel.show()
  const shown = [rbtn_1, rbtn_2, rbtn_3].filter(({ visible }) => visible)
  expect(shown.map(({ labelDisplay }) => labelDisplay.horizontalCenter)).toEqual(middles)
  expect(g_rBtn.visible).toBe(isRow)
})

test('guides find the tabs by their functions', () => {
  const panel = ArmMainPanel.show()
  expect(pull('get_comp_by_name', 'guide_tab_bingqi|55')).toBe(panel.rbtn_3)
  // No tab belongs to function 7, so the name comes back unchanged.
  expect(pull('get_comp_by_name', 'guide_tab_bingqi|7')).toBe('guide_tab_bingqi|7')
})

test('a second panel takes the place of the first, and the last one leaves the layer as it was', () => {
  ArmMainPanel.show()
  const panel = ArmMainPanel.show()
  expect(UI.getUIComponentAll(ComponentType.Panel)).toEqual([panel])
  // Hides the whole layer first, so that the last line proves that closing the panel shows it
  // again.
  panel.onVisible1(false)
  UI.remove(panel)
  expect(UI.instance._panelLayer.visible).toBe(true)
})

test('what is new in the book is seen once, and the server is told only of that', () => {
  const entry = (id: number, isNew: number) => ({
    id,
    lv: 1,
    num: 0,
    special: 0,
    skip: 0,
    todayNum: 0,
    isNew,
  })
  cache.set('Booty.getList', { l: [entry(140401, 1), entry(140402, 0), entry(140403, 1)] })
  clearBookNewFlags()
  expect(ask.mock.calls).toMatchObject([[{ route: 'bt.b', p: { id: [140401, 140403] } }, { mask: false }]])
  // With nothing new left no second request may go out, so the count stays at 1.
  cache.set('Booty.getList', { l: [entry(140401, 0)] })
  clearBookNewFlags()
  expect(ask).toHaveBeenCalledTimes(1)
})
