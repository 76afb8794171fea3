/*
 * Fills a cell from the model of a martial art: name, level, power, talent, icon and badges. Every
 * part of the view is optional, so one function serves different skins and a label or image that a
 * skin lacks is passed over. Nothing is remembered here, so a changed card shows only once the
 * cell is filled again.
 */
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import type { Label } from '../../../framework/ui/widgets/labels'
import { getItemIcon } from '../../core/items/itemIcons'
import { show } from '../../core/util/display'
import { setNightColor, setQualityColor } from '../../core/view/format'
import { setImageSource } from '../../core/view/layout'
import type { EquipSlotView, Part } from '../role/equipSlotView'
import type { NewWuxueModel } from './newWuxueModel'

/** A cell for the card of a martial art; each skin has the parts that it needs. */
export interface WuxueCardView extends Partial<EquipSlotView> {
  lbl_name?: Label
  lbl_name1?: Label
  lbl_tianfu?: Label
  lbl_zhanli?: Label
  lbl_zhanli1?: Label
  img_tip?: Part
  lbl_lv?: Label
  lbl_full?: Part
  lbl_total_lv?: Label
  icon_tianfu?: Image
}

/**
 * Takes a function so that the text is worked out only for a label that exists: without
 * `lbl_tianfu`, `card.talent()` is not called.
 */
function write(label: Label | undefined, text: () => string): void {
  if (label) label.text = text()
}

export function fillWuxueCard(view: WuxueCardView, card: NewWuxueModel): void {
  const { pos, lv, quality } = card
  for (const label of [view.lbl_name, view.lbl_name1]) {
    write(label, () => tr(card.c.info?.name ?? ''))
    // Lists are dark, and boxes with a single book of paper.
    if (label) (label === view.lbl_name1 ? setNightColor : setQualityColor)(label, quality)
  }
  write(view.lbl_tianfu, () => {
    const { c: talent, p } = card.talent()
    return `${tr(talent?.name ?? '')}:${p.val}`
  })
  write(view.lbl_zhanli, () => tr('main@fp', { num: card.fp }))
  write(view.lbl_zhanli1, () => String(card.fp))
  write(view.lbl_lv, () => tr('main@lv2', { lv }))
  write(view.lbl_total_lv, () => `(${tr('main@lv', { lv })})`)
  if (view.quality) view.quality.source = `box_bg_${quality}_png`
  if (view.img) setImageSource(view.img, getItemIcon(card.propId()), true)
  if (view.icon_tianfu) view.icon_tianfu.source = `icon_wuxue_tianfu_${pos}_png`
  if (view.img_tip) view.img_tip.visible = card.canLvUp()
  // Reaching the present maximum is enough: with a maximum of 20, level 20 shows the mark and 19
  // does not.
  show(view.lbl_full, lv >= card.curMaxLv)
  // These three do not depend on the card. They are set on every call, so that an earlier use of
  // the cell does not decide them.
  show(view.g_wuxue, true)
  show(view.g_strengthen_level, false)
  show(view.grp_condition, false)
}
