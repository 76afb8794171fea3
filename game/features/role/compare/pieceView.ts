/*
 * Fills the four parts that views of a piece share. A view can pass itself, as only the named
 * parts are taken from it.
 */
import type { Label } from '../../../../framework/ui/widgets/labels'
import { setPaperColor } from '../../../core/view/format'
import { getQualityGradeName } from '../../../core/view/wording'
import type { EquipPropModel } from '../../../models/role/equipPropModel'
import type { PropItemComp } from '../../../ui/items/propItemComp'

/** What every view of a piece begins with. */
export interface PieceParts {
  zb: PropItemComp
  lbl_name: Label
  lbl_quality: Label
  lbl_pingfen: Label
}

export function showPiece(
  { zb, lbl_name, lbl_quality, lbl_pingfen }: PieceParts,
  piece: EquipPropModel,
): void {
  zb.setProp(piece)
  // A piece without a config row gets an empty name; its quality and power are still written.
  lbl_name.text = piece.c?.name ?? ''
  lbl_quality.text = getQualityGradeName(piece.quality)
  lbl_pingfen.text = String(piece.wearFp)
  for (const label of [lbl_name, lbl_quality]) setPaperColor(label, piece.quality)
}
