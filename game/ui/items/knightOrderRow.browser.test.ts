/*
 * Fills one row view with the first and then the last level of the chivalry order and checks the
 * bar, the mask and the reward cells. The order comes from a cached activity record, the cells are
 * real ones with their skin, and the parts of the bar are plain groups.
 */
import { beforeAll, expect, test } from 'vitest'
import '../registerViews'
import type { Stage } from '../../../engine/display/stage'
import { Group } from '../../../engine/ui/group'
import { assetAdapter } from '../../../engine/ui/image'
import { cache } from '../../../framework/data/cache'
import { ActivityManager } from '../../core/activity/activityManager'
import { KnightOrderModel } from '../../models/offers/knightOrderModel'
import { playTypical } from '../../models/testing'
import { openGameStage } from '../testing'
import { fillKnightOrderRow } from './knightOrderRow'
import { markOf } from './marks'
import { PropItemComp } from './propItemComp'
import type { ItemView } from './propItemData'

let stage: Stage
beforeAll(async () => {
  ;({ stage } = await openGameStage(
    ['main', 'item', 'base', 'gp'],
    ['item', 'equip', 'booty', 'knight_order'],
  ))
  assetAdapter.getAsset = () => {}
  playTypical(30)
})

/**
 * The amount is written in `runOnSkinLoad` and the test reads it right after the fill, so the skin
 * has to be there by then.
 */
function newCell(): PropItemComp & ItemView {
  const cell = new PropItemComp()
  cell.skinName = 'CommonItemIconSkin'
  return stage.root.addChild(cell)
}

test('a level of the chivalry order shows what it gives, what was taken and how far the player is', () => {
  const record = { id: 'knightOrder', idx: 1, cId: 1, start: 0, end: 9e9, exp: 200, isBuy: 0 }
  cache.set('Activity.getList', { l: [{ ...record, awardIndexes: { 1: ['awards1'] } }], v: 1 })
  ActivityManager.initActMap()
  const [mask, bar, fill, start] = [new Group(), new Group(), new Group(), new Group()]
  const [free, paid, second] = [newCell(), newCell(), newCell()]
  const cells = { cop_item_1: free, cop_item_2: paid, cop_item_3: second }
  const view = { ...cells, img_mask: mask, grp_thum: bar, thumb: fill, grp_thum_1: start }
  const rows = KnightOrderModel.Inst.XSLdata
  const parts = () => [mask, bar, fill, start].map(({ visible }) => visible)

  fillKnightOrderRow(view, rows[0]!)
  // The player is past level 1, so its mask is off and its fill on; only the first level shows
  // `grp_thum_1`.
  expect(parts()).toEqual([false, true, true, true])
  expect([free.lbl_num!.text, second.visible]).toEqual(['x25', false])
  // Asked without wanting it, `markOf` makes nothing, so the mark of the untaken reward may be
  // missing or hidden.
  expect([markOf(free, 'img_get')?.visible, !!markOf(paid, 'img_get')?.visible]).toEqual([true, false])
  fillKnightOrderRow(view, rows.at(-1)!)
  expect(parts()).toEqual([true, false, false, false])
})
