/*
 * Draws one tier of the preview against the tier the player has now. The comparison of the two
 * levels sets the marks, the background and the colour of the bonuses; the rest comes from the
 * tier's own row, the player's fields and the progress kept by the shared mastery model. Null data
 * leaves the item as it was.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { singleton } from '../../../../framework/runtime/singleton'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { getUserField } from '../../../core/player/userField'
import { BROWN, DEEP_GREEN, DEEP_RED } from '../../../core/view/colours'
import { getQualityColor, ItemQuality, setPaperColor } from '../../../core/view/format'
import { type HeadView, setHeadView } from '../../../core/view/heads'
import { setHtmlText } from '../../../core/view/richText'
import { toChineseNumber } from '../../../core/view/wording'
import { WuxueMasterModel } from '../../../models/newWuxue/wuxueMasterModel'
import { tableRows } from '../../../models/tableRows'
import type { SkillMasterRow } from '../../../shared/growth/rows/skill'
import { parsePrizes } from '../../../shared/prizes'
import { bonusRows } from '../../../ui/growth/masterRows'
import { PropertyRowItem } from '../../../ui/items/propertyRowItem'
import type { PropItemComp } from '../../../ui/items/propItemComp'
import { setListData } from '../../../ui/widgets/listData'

/** A tier beside the others: what it gives, and what it asks of those who have not reached it. */
export class WuxueMasterPreviewItem extends Item {
  declare img_bg: Image
  declare icon_current: DisplayObject
  declare img_full: DisplayObject
  declare head: HeadView
  declare lbl_title: Label
  declare list_property: List
  declare grp_no: DisplayObject
  declare lbl_grade: Label
  declare lbl_progress: Label
  declare lbl_level: Label
  declare g_normal: DisplayObject
  declare item_awd: PropItemComp
  declare g_sp: DisplayObject

  override onDataUpdate(tier: SkillMasterRow | null): void {
    if (!tier) return
    const master = singleton(WuxueMasterModel)
    // With the player at 3, tier 3 is current and counts as reached, tier 2 is just reached, and
    // tier 4 is ahead and shows grp_no.
    const isCurrent = tier.lv === master.lv
    const isAhead = tier.lv > master.lv
    this.img_full.visible = !isAhead
    this.grp_no.visible = isAhead
    this.icon_current.visible = isCurrent
    this.img_bg.source = `box_common_preview_${isCurrent ? 3 : 4}_png`
    this.lbl_title.text = tr(tier.title)
    setPaperColor(this.lbl_title, tier.lv)
    // Here awards is the head frame, while award further down is the text of the prizes.
    const { awards: frame } = tier
    // The later fields win over the player's own, so the head wears this tier's frame with cardEso
    // and fashion at zero.
    setHeadView(this.head, { ...getUserField(), cShow: frame, cardEso: 0, fashion: [0, 0, 0] })
    this.list_property.itemRenderer = PropertyRowItem
    setListData(
      this.list_property,
      bonusRows(tier, isAhead ? getQualityColor(ItemQuality.GREEN, true) : BROWN),
    )
    this.showConditions(tier)
    // Only the first prize is shown; without one, g_sp takes the place of g_normal.
    const [prize] = parsePrizes(tier.award)
    this.g_normal.visible = !!prize
    this.g_sp.visible = !prize
    if (prize) this.item_awd.setProp({ ...prize })
  }

  private showConditions({ cardLv, lvLimit }: SkillMasterRow): void {
    const { has, need } = singleton(WuxueMasterModel).progress()
    // Levels count from 1 and the list from 0: a cardLv of 5 reads entry 4. A missing row or entry
    // gives quality 1.
    const grade = tableRows.row('skill', 1)?.[cardLv - 1]?.quality ?? 1
    this.lbl_grade.text = toChineseNumber(grade)
    setPaperColor(this.lbl_grade, grade)
    this.lbl_progress.text = `(${has}/${need})`
    const { lv } = getUserField()
    this.lbl_level.text = ''
    // Reaching the limit exactly is enough: 40 of 40 is green, 39 is red.
    const color = lv >= lvLimit ? DEEP_GREEN : DEEP_RED
    setHtmlText(this.lbl_level, tr('main@needLv3', { color, has: lv, need: lvLimit }))
  }
}
