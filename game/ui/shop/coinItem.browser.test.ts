/*
 * Runs currency cells on a real stage: what they show, how they follow the player's data, and what
 * a tap or a search by name brings. No test calls for an update after changing an amount, so the
 * texts also prove that the cells watch the right sources.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { PropId } from '../../shared/propIds'
import '../registerViews'
import type { Stage } from '../../../engine/display/stage'
import { assetAdapter } from '../../../engine/ui/image'
import type { TestFinger } from '../../../engine/ui/testFinger'
import { cache } from '../../../framework/data/cache'
import { pull } from '../../../framework/runtime/events'
import { OpenModule } from '../../core/openers/openModule'
import { getUserField } from '../../core/player/userField'
import { playTypical } from '../../models/testing'
import { openGameStage } from '../testing'
import { CoinItem } from './coinItem'

let stage: Stage
let finger: TestFinger

beforeAll(async () => {
  const tables = ['item', 'level', 'group_position', 'kill_title']
  ;({ stage, finger } = await openGameStage(['main', 'item', 'base'], tables))
  // Pictures are of no interest here, so none are loaded.
  assetAdapter.getAsset = () => {}
})
beforeEach(() => {
  stage.root.removeChildren()
  // Stamina starts one below its limit of 110, so that a single point makes it full.
  playTypical(10, { gc: 12_345_678, phyInfo: { phy: 109, nextTime: 0, phyCd: 300, payPhy: 0 } })
})
afterAll(() => finger.dispose())

function newCell(propId: number): CoinItem {
  const cell = new CoinItem()
  cell.skinName = 'CashSkin'
  // Set before the cell is on the stage, so this also shows that early values are caught up on.
  cell.propId = propId
  return stage.root.addChild(cell)
}

test('a cell shows what the player has by now, and what is full', () => {
  const diamonds = newCell(PropId.gc)
  const stamina = newCell(PropId.tili)
  const guildCoins = newCell(PropId.guildCoin)
  // 12,345,678 is 1234.5678 times ten thousand; the rest is cut off, not rounded up to 1234.57.
  expect(diamonds.lbl_cash?.text).toBe('1234.56万')
  expect([stamina.lbl_cash?.text, stamina.g_full?.visible]).toEqual(['109/110', false])
  expect(guildCoins.lbl_cash?.text).toBe('0')

  getUserField().phyInfo.phy = 110
  cache.set('guild_member.home', { wealth: 70 })
  expect([stamina.lbl_cash?.text, stamina.g_full?.visible]).toEqual(['110/110', true])
  expect(guildCoins.lbl_cash?.text).toBe('70')

  // A cell off the stage must no longer follow, not even the currency it was given last.
  diamonds.propId = PropId.sc
  stage.root.removeChild(diamonds)
  const shown = diamonds.lbl_cash?.text
  getUserField().sc += 1_000_000
  expect(diamonds.lbl_cash?.text).toBe(shown)
})

test('a tap leads to more, or says what it is', () => {
  const recharge = vi.spyOn(OpenModule, 'openRecharge').mockResolvedValue()
  const cell = newCell(PropId.gc)
  finger.frames(1).tap(60, 20)
  expect(recharge).toHaveBeenCalledOnce()

  // Flags may come as text or numbers, as a skin would write them.
  cell.showPlus = 'false'
  cell.showTip = 1
  finger.frames(1).tap(60, 20)
  // The tip is made at the first tap and added last, hence the last child.
  const tip = cell.getChildAt(cell.numChildren - 1)!
  expect([recharge.mock.calls.length, tip.visible, tip]).toMatchObject([
    1,
    true,
    { lbl_kind: { text: '元宝' } },
  ])
  cell.propId = PropId.anc
  expect(tip).toMatchObject({ lbl_kind: { text: '论剑积分' } })
  finger.frames(1).tap(60, 20)
  expect(tip.visible).toBe(false)
})

test('pointers find a cell that shows by its currency', () => {
  const cell = newCell(PropId.gc)
  expect(pull('get_comp_by_name', 'guide_gc_c')).toBe(cell)
  // A name that is not meant for this cell comes back unchanged.
  expect(pull('get_comp_by_name', 'guide_sc_c')).toBe('guide_sc_c')
  stage.root.visible = false
  expect(pull('get_comp_by_name', 'guide_gc_c')).toBe('guide_gc_c')
  // The search by item id finds the cell even while the stage is hidden, unlike the search by
  // guide name.
  expect(pull('get_comp_by_name', 'guide_item_c|102')).toBe(cell)
  stage.root.visible = true
})
