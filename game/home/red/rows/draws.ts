/*
 * Lights the badges of draws, either because a free one is due or because the bag holds enough of
 * the item they cost. Free draws are read from the blocks of draw info as times, and costs from
 * tables. The items a row depends on are listed in its counts, and the badge for treasures as a
 * whole builds on those of the two kinds.
 */
import { cache } from '../../../../framework/data/cache'
import { getConfig } from '../../../../framework/data/tables'
import { FunUnlockManager } from '../../../core/gates/funUnlock'
import { PropModel } from '../../../core/items/propModel'
import { getBlock } from '../../../core/net/getBlock'
import { serverBadge } from '../../../core/net/serverBadge'
import { getUserField } from '../../../core/player/userField'
import { isRed } from '../../../core/scenes/redTips'
import { paramNumber } from '../../../core/util/param'
import { FunKey } from '../../../shared/funKey'
import { pavilionRow } from '../../../shared/hunts'
import { parsePrizes } from '../../../shared/prizes'
import { PropId } from '../../../shared/propIds'
import { type RedRow, returns } from '../redRow'

/** Draws that are free, or for which the player has enough. */

/** At once. */
const TEN = 10

// Equipment

export const EquipTreasureRed: RedRow = {
  feature: 'equipTreasure',
  fun: FunKey.equipTreasure,
  hears: ['Equip.getDrawInfo', 'RedDot.getInfo'],
  test: (red) => {
    // `??` passes over only null and undefined, so a 0 from the first block is kept and the second
    // is not consulted.
    const free = getBlock('Equip.getDrawInfo')?.free ?? getBlock('RedDot.getInfo')?.equipDraw?.state
    // 0 is now.
    return free !== undefined && returns(free, red)
  },
}

const drawRows = () => Object.values(getConfig('equip_draw_json') ?? {})
const priceOf = ({ costProp }: { costProp: string }) => parsePrizes(costProp)[0]

export const EquipTreasureLevelRed: RedRow = {
  feature: 'equipTreasure',
  fun: FunKey.equipTreasure,
  hears: ['user_lv_change'],
  // The row that applies changes with the player's level, so the price items of all rows are
  // named. Rows without a price add nothing.
  counts: () => drawRows().flatMap((row) => priceOf(row)?.propId ?? []),
  test: () => {
    const row = pavilionRow(drawRows(), getUserField('lv'))
    const price = row && priceOf(row)
    // A price of 3 a draw needs 30 in the bag.
    return !!price && PropModel.getNum(price.propId) >= TEN * price.num
  },
}

// Treasures

const info = 'Booty.getDrawInfo'

const hunt = (fun: FunKey, item: number, free: 'free' | 'sFree'): RedRow => ({
  feature: 'firstRecharge',
  fun,
  hears: [info],
  counts: [item],
  test: (red) => {
    // Unlike with equipment, 0 does not mean now: it also stands for a block not yet loaded, and
    // gives no free draw.
    const time = getBlock(info)?.[free] ?? 0
    return PropModel.getNum(item) >= TEN || (time > 0 && returns(time, red))
  },
})

export const TreasureNormalRed = hunt(FunKey.xunbao, PropId.treasure, 'free')
export const TreasureSpecialRed = hunt(FunKey.gaojixunbao, PropId.treasure2, 'sFree')

/** Before the player has opened it, the server says whether something is free. */
export const TreasureRed: RedRow = {
  feature: 'firstRecharge',
  hears: ['RedDot.getInfo', info, 'module_unlock'],
  follows: ['普通寻宝', '高级寻宝'],
  test: () => {
    // These are the names of two other badges, which must match those in follows.
    if (isRed('普通寻宝') || isRed('高级寻宝')) return true
    const isOpen = [FunKey.xunbao, FunKey.gaojixunbao].some((key) => FunUnlockManager.i.isOpen(key))
    return isOpen && !cache.has(info) && serverBadge('bootyDraw.state')
  },
}

export const DiceDrawRed = (coin: number): RedRow => ({
  feature: 'diceDraw',
  fun: FunKey.diceDraw,
  open: ['dice', 'dice1'],
  counts: [coin],
  test: () => PropModel.getNum(coin) >= paramNumber('diceCost'),
})
