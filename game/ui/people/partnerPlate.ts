import type { Image } from '../../../engine/ui/image'
import type { SkinComponent } from '../../../engine/ui/skinComponent'
import { tr } from '../../../framework/data/locale'
import type { Label } from '../../../framework/ui/widgets/labels'
import { ItemQuality, qualityHtml } from '../../core/view/format'
import { getQualityGradeName } from '../../core/view/wording'
import type { NpcRow } from '../../shared/world/rows'
import type { MovieView } from '../widgets/movieView'

/** A partner's name on silk in the colour of how rare she is, with the skin "PartnerPlateSkin". */
export type PartnerPlate = SkinComponent & { img_name: Image; lbl_name: Label; mv_quality: MovieView }

export function fillPartnerPlate(plate: PartnerPlate, { name, quality = 0 }: NpcRow): void {
  plate.img_name.source = `box_partner_name_detail_${quality}_png`
  plate.lbl_name.text = name
  showPartnerQuality(plate.mv_quality, quality)
}

/** Light around the best of them. */
export function showPartnerQuality(movie: MovieView, quality: number): void {
  if (quality < ItemQuality.GOLD) movie.dispose()
  else movie.changeMv('partner_quality_ske_json', quality > ItemQuality.GOLD ? '2' : '1', 0)
}

/** How texts speak of her: how rare she is, and her name, both coloured. */
export function partnerWords({ name, quality = 1 }: NpcRow): { qlty: string; name: string } {
  const coloured = (text: string) => qualityHtml(text, quality)
  return { qlty: coloured(getQualityGradeName(quality)), name: coloured(tr(name)) }
}
