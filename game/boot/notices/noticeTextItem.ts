import { HtmlTextParser } from '../../../engine/text/htmlTextParser'
import type { Label } from '../../../engine/text/label'
import { Item } from '../../../framework/ui/widgets/item'
import { listenToLinks } from './noticeLinks'

export interface NoticeText {
  title: string
  content: string
}

const markup = new HtmlTextParser()

/** An announcement: its title over its text, with links in both. */
export class NoticeTextItem extends Item {
  declare lbl_title: Label
  declare lbl_desc: Label

  override onReady(): void {
    listenToLinks(this, this.lbl_title)
    listenToLinks(this, this.lbl_desc)
  }

  override onDataUpdate(notice: NoticeText | null): void {
    if (!notice) return
    this.lbl_title.textFlow = markup.parser(notice.title)
    this.lbl_desc.textFlow = markup.parser(notice.content)
  }
}
