/*
 * Compares the costumes that two players own. For each side the ids of the role are turned into
 * costumes with a power that includes the mastery tier; their sum is shown, and the sorted list
 * goes to rows that mark the worn ones.
 */
import type { DisplayObject } from '../../../../../engine/display/displayObject'
import { tr } from '../../../../../framework/data/locale'
import { getItemIcon } from '../../../../core/items/itemIcons'
import { getItemRow } from '../../../../core/items/itemTables'
import { FashionModel } from '../../../../models/role/fashionModel'
import { equipMasterOf } from '../../../../shared/growth/equipment'
import { FashionType } from '../../../../shared/growth/kinds'
import { ContrastView, type Shown, type Side } from '../contrastView'
import { ThingRow } from '../thingRow'

interface Costume {
  propId: number
  place: number
  power: number
  isWorn: boolean
}

/**
 * The index in this array is the sorting rank: hair 0, face 1, clothes 2. A type not listed here
 * gets -1 from indexOf and sorts before them.
 */
const order: number[] = [FashionType.HAIR, FashionType.FACE, FashionType.CLOTHES]

/** Owned costumes, worn or not. */
export class ContrastFashionView extends ContrastView {
  constructor() {
    super('GrpDataContrastFashionSkin')
  }

  protected override fill(side: Side, { role }: Shown): void {
    const tier = equipMasterOf(role)
    const costumes = (role.fashions ?? []).flatMap((id): Costume[] => {
      const row = FashionModel.getConf(id)
      // An id without configuration adds neither a row nor any power.
      if (!row) return []
      const { normalPower, masterPower } = FashionModel.getPower(id, tier)
      return [
        {
          propId: row.propId,
          place: order.indexOf(row.type),
          power: normalPower + masterPower,
          isWorn: !!role.fashion?.includes(id),
        },
      ]
    })
    // The sum takes in costumes that are owned but not worn.
    this.showPower(
      side,
      costumes.reduce((sum, { power }) => sum + power, 0),
    )
    // Place decides first, then the higher power: power 50 at place 0, 90 at place 1 and 80 at
    // place 0 come out as 80, 50, 90.
    this.showRows(
      side,
      ContrastFashionItem,
      costumes.sort((a, b) => a.place - b.place || b.power - a.power),
    )
  }
}

class ContrastFashionItem extends ThingRow {
  declare grp_box: DisplayObject

  override onDataUpdate(row: (Costume & { side: Side }) | null): void {
    if (!row) return
    const { side, propId, power, isWorn } = row
    const { name = '', quality = 1 } = getItemRow(propId) ?? {}
    this.grp_box.visible = isWorn
    this.show({ side, picture: getItemIcon(propId), quality, name, text: tr('main@fp', { num: power }) })
  }
}
