import { tr } from '../../../framework/data/locale'
import { getItemIcon } from '../../core/items/itemIcons'
import { getItemRow } from '../../core/items/itemTables'
import { getUserField } from '../../core/player/userField'
import { qualityHtml } from '../../core/view/format'
import { parseLabelHtml } from '../../core/view/richText'
import { FilledExpBox } from '../../ui/growth/filledExpBox'
import { UIOpen } from '../../ui/views/uiOpen'
import { bathRow, fullExp } from './bath'

/** Experience of bathing that became salt. */
export class TeachExpBox extends FilledExpBox {
  static show(num: number): TeachExpBox {
    return UIOpen.openBox(new TeachExpBox(), num)
  }

  override onReady(num: number): void {
    const id = bathRow(1)?.costPropId ?? 0
    const item = getItemRow(id)
    this.lbl_des.text = tr('teach@info1')
    this.lbl_desc.text = qualityHtml(`${item?.name}x${num}`, item?.quality ?? 1)
    parseLabelHtml(this.lbl_desc)
    this.img_icon.source = getItemIcon(id)
    this.pro.lbl_type.text = tr('teach@info2')
    const run = { full: fullExp, from: 0, times: num, rest: getUserField('teachExp') }
    void this.delayFun(() => this.fill({ ...run, gained: { propId: id, num } }), 50)
  }
}
