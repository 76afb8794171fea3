import type { DisplayObject } from '../../../../engine/display/displayObject'
import type { Image } from '../../../../engine/ui/image'
import { tr } from '../../../../framework/data/locale'
import { Item } from '../../../../framework/ui/widgets/item'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { getUserField } from '../../../core/player/userField'
import { colorHtml, getStatusColor, setQualityColor } from '../../../core/view/format'
import { setHtmlText } from '../../../core/view/richText'
import { getEquipMasterLv } from '../../../models/equipMaster'
import { EquipSlot } from '../../../models/equipSlot'
import type { EquipMasterRow } from '../../../shared/growth/rows/equipMaster'
import { parsePrizes } from '../../../shared/prizes'
import { PropertyRowItem } from '../../../ui/items/propertyRowItem'
import type { PropItemComp } from '../../../ui/items/propItemComp'
import { setListData } from '../../../ui/widgets/listData'
import { type MasterBar, showMasterBar } from './masterBar'
import { bonusRows } from './masterRows'

const brown = 0x573c3b
const green = 0x016b08

/** A tier: what it gives, and what it asks of those who have not reached it. */
export class EquipMasterPreviewItem extends Item {
  declare img_bg: Image
  declare icon_current: DisplayObject
  declare img_finsh: DisplayObject
  declare lbl_name: Label
  declare comp_hp: MasterBar
  declare list_shuxing: List
  declare g_jinsheng: DisplayObject
  declare lbl_tiaojian: Label
  declare lbl_level: Label
  declare g_normal: DisplayObject
  declare item_awd: PropItemComp
  declare g_sp: DisplayObject

  override onDataUpdate(tier: EquipMasterRow | null): void {
    if (!tier) return
    const reached = getEquipMasterLv()
    const isReached = reached >= tier.lv
    const isCurrent = reached === tier.lv
    this.lbl_name.text = tier.name
    setQualityColor(this.lbl_name, tier.lv, true)
    showMasterBar(this.comp_hp, tier.lv)
    this.img_finsh.visible = isReached
    this.icon_current.visible = isCurrent
    this.img_bg.source = `box_common_preview_${isCurrent ? 3 : 4}_png`
    this.list_shuxing.itemRenderer = PropertyRowItem
    setListData(this.list_shuxing, bonusRows(tier, isReached ? brown : green))
    this.g_jinsheng.visible = !isReached
    const [pieces, level] = tier.task
    showTask(this.lbl_tiaojian, pieces.desc, EquipSlot.masterCount, EquipSlot.MaxPos)
    showTask(this.lbl_level, level.desc, getUserField('lv'), Math.trunc(Number(level.value)))
    const [prize] = tier.award ? parsePrizes(tier.award) : []
    this.g_normal.visible = !!prize
    this.g_sp.visible = !prize
    if (prize) this.item_awd.setProp({ ...prize })
  }
}

/** How far the player has come with it. */
function showTask(label: Label, desc: string, done: number, need: number): void {
  const { text: colour } = getStatusColor(done >= need, true)
  label.text = ''
  setHtmlText(label, `${tr(desc)}${colorHtml(`(${done}/${need})`, colour)}`)
}
