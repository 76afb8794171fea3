/*
 * Lists the companions of both players, the highest quality first, with the fondness for them. For
 * either side fill joins the player's records with the table of characters, and the base class
 * adds the side to the rows, from which the renderer picks the background.
 */
import type { Image } from '../../../../engine/ui/image'
import { getConfig } from '../../../../framework/data/tables'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { formatBigNumber } from '../../../core/util/bigNumber'
import { setPaperColor } from '../../../core/view/format'
import { ContrastView, groundOf, type Shown, type Side } from './contrastView'

interface Companion {
  name: string
  quality: number
  af: number
}

/** Companions, and how fond they are of each. */
export class ContrastRelationView extends ContrastView {
  constructor() {
    super('GrpDataContrastRelationshipSkin')
  }

  protected override fill(side: Side, { role, powers }: Shown): void {
    const { fate } = powers
    this.showPower(side, formatBigNumber(typeof fate === 'object' ? fate.fp : 0))
    // An empty array adds nothing to the result, so a companion whose id is not in the table is
    // left out without a gap. A missing quality counts as 0 and sorts last.
    const companions = (role.npcFate ?? []).flatMap(({ cId, af }): Companion[] => {
      const row = getConfig('npc_json', cId)
      return row ? [{ name: row.name, quality: row.quality ?? 0, af }] : []
    })
    // The array was made just above, so sorting in place leaves the player's record alone.
    // Companions of equal quality stay in the order of the record.
    this.showRows(
      side,
      ContrastRelationRow,
      companions.sort((a, b) => b.quality - a.quality),
    )
  }
}

class ContrastRelationRow extends Item {
  declare img_bg: Image
  declare lbl_name: Label
  declare lbl_feeling: Label

  override onDataUpdate(row: (Companion & { side: Side }) | null): void {
    if (!row) return
    this.img_bg.source = groundOf(row.side)
    this.lbl_name.text = row.name
    setPaperColor(this.lbl_name, row.quality)
    this.lbl_feeling.text = String(row.af)
  }
}
