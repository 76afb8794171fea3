/*
 * Reads the pavilion's row for the player's present level and derives price, level range and draw
 * state from it and from the server's block. Nothing is kept here, so each call follows a change
 * of level or block.
 */
import { getConfig } from '../../../framework/data/tables'
import { singleton } from '../../../framework/runtime/singleton'
import { getBlock } from '../../core/net/getBlock'
import { getUserField } from '../../core/player/userField'
import { isOver } from '../../core/time/gameDay'
import type { DrawPrice, DrawSize } from '../../shared/draws'
import { type PavilionRow, pavilionPrice, pavilionRow } from '../../shared/hunts'
import type { AwardRow } from '../../shared/tables'
import { nextPayment } from '../../ui/draws/drawButtons'

/** What the pavilion has for a player of this level, and for how much. */
export class EquipTreasureService {
  static getInst(): EquipTreasureService {
    return singleton(EquipTreasureService)
  }

  getEquipDrawItem(): PavilionRow {
    const rows = Object.values(getConfig('equip_draw_json')!)
    return pavilionRow(rows, getUserField('lv'))!
  }

  getLvRange(): { min: number; max: number } {
    // "10~20" gives 10 and 20; a lone "50" has no second part, so max takes over min and both are
    // 50.
    const [min = 0, max = min] = this.getEquipDrawItem().showLv.split('~').map(Number)
    return { min, max }
  }

  get price(): DrawPrice {
    return pavilionPrice(this.getEquipDrawItem(), this.info.free)
  }

  /** Whether one is free doesn't matter here. */
  getCost(times: DrawSize): AwardRow {
    // With freeAt removed this is what a paid draw costs; the caller checks isFree itself.
    return nextPayment({ ...this.price, freeAt: undefined }, times) as AwardRow
  }

  get info(): { free: number; guaranteed: number } {
    // Stands in until the block is there, so readers needn't check for its absence.
    return getBlock('Equip.getDrawInfo') ?? { free: 0, guaranteed: 0 }
  }

  get isFree(): boolean {
    return isOver(this.info.free)
  }
}
