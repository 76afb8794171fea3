/*
 * Shows the news of the player's escorts, and how many robberies he has left. The entries are
 * requested first and the box opens only if the answer carries a list, so an open box has its data
 * from the start. Each entry becomes one row, whose news type decides the face, the background and
 * the sentence.
 */
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { Item } from '../../../framework/ui/widgets/item'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { isReply, socketRequest } from '../../core/net/requests'
import { getUserField } from '../../core/player/userField'
import { DEEP_GREEN } from '../../core/view/colours'
import { colorHtml, paperColour, setStatusColor } from '../../core/view/format'
import { type HeadView, setHeadView } from '../../core/view/heads'
import { escapeMarkup, setForeignText, setHtmlText } from '../../core/view/richText'
import { type EscortEntry, EscortNews, ROBBERIES } from '../../shared/escort'
import { PaperPropItem } from '../../ui/items/propItem'
import { BGMoHuBehavior } from '../../ui/views/bgMoHuBehavior'
import { UIOpen } from '../../ui/views/uiOpen'
import { setListData } from '../../ui/widgets/listData'
import { orderOf, ownCart } from './escortCarList'

/** What has become of the player's carts, and of those that he has robbed. */
export class EscortRecordBox extends UIComponent {
  declare list: List
  declare lbl_jiebiao: Label
  declare grp_no: Group

  static async show(): Promise<void> {
    const reply = await socketRequest('m.m')
    if (isReply(reply) && reply.l) UIOpen.openBox(new EscortRecordBox(reply.l))
  }

  constructor(private readonly entries: EscortEntry[]) {
    super()
    this.skinName = 'EscortRecordSkin'
    this.addBehavior(new BGMoHuBehavior())
  }

  override onReady(): void {
    // A count above the limit would give a negative number, so it stops at 0, which also changes
    // the colour.
    const left = Math.max(0, ROBBERIES - (ownCart().snatchCount ?? 0))
    this.lbl_jiebiao.text = `${left}/${ROBBERIES}`
    setStatusColor(this.lbl_jiebiao, left > 0, true)
    this.grp_no.visible = !this.entries.length
    this.list.itemRenderer = EscortRecordItem
    // Reverse works in place, so a copy is turned round and the entries keep their order; the last
    // one comes out on top.
    setListData(this.list, [...this.entries].reverse())
  }
}

class EscortRecordItem extends Item {
  declare img_bg: Image
  declare comp_head: HeadView
  declare lbl_name: Label
  declare lbl_content: Label
  declare list_item: List

  override onDataUpdate(entry: EscortEntry | null): void {
    if (!entry) return
    const { type, carId, aname, num, award } = entry
    // Only when the player was robbed does the row show the other one's head and name. All other
    // news shows his own.
    const isLoss = type === EscortNews.wasRobbed
    this.img_bg.source = `box_row_${isLoss ? 2 : 1}_png`
    setHeadView(this.comp_head, isLoss ? entry : getUserField())
    setForeignText(this.lbl_name, isLoss ? aname : getUserField('uNa'))
    const { name = '', quality = 1 } = orderOf(carId) ?? {}
    // The name was chosen by another player and goes into markup, so it is escaped before the
    // colour is put around it; otherwise signs in it would be read as tags.
    const words = {
      name: colorHtml(escapeMarkup(aname), DEEP_GREEN),
      lvName: colorHtml(tr(name), paperColour(quality)),
      count: num,
      itemName: '',
    }
    // The news type is part of the text's key, so type 2 reads escort@record2, and a new type
    // needs a text of its own.
    setHtmlText(this.lbl_content, tr(`escort@record${type}`, words))
    this.list_item.itemRenderer = PaperPropItem
    setListData(this.list_item, award)
  }
}
