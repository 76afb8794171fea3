import type { Image } from '../../../engine/ui/image'
import { Item } from '../../../framework/ui/widgets/item'

/** An attribute that buffs raise or lower. */
export class FightBuffItem extends Item {
  declare img: Image

  override onDataUpdate(row: { key: string; num: number } | null): void {
    // "atkper" is a share of "atk", while "perHit" is an attribute.
    if (row) this.img.source = `icon_${row.key.replace(/(?<=.)per.*$/, '')}_${row.num > 0 ? 1 : 2}_png`
  }
}
