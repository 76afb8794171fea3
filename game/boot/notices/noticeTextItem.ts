/*
 * Renders one announcement as a list row, passing title and text through `setHtmlText` and
 * following links in either label through `listenToLinks`.
 */
import type { Label } from '../../../engine/text/label'
import { Item } from '../../../framework/ui/widgets/item'
import { setHtmlText } from '../../core/view/richText'
import { listenToLinks } from './noticeLinks'

export interface NoticeText {
  title: string
  content: string
}

/** An announcement: its title over its text, with links in both. */
export class NoticeTextItem extends Item {
  declare lbl_title: Label
  declare lbl_desc: Label

  override onReady(): void {
    listenToLinks(this, this.lbl_title)
    listenToLinks(this, this.lbl_desc)
  }

  override onDataUpdate(notice: NoticeText | null): void {
    // A row without data keeps its former texts.
    if (!notice) return
    setHtmlText(this.lbl_title, notice.title)
    setHtmlText(this.lbl_desc, notice.content)
  }
}
