import { ArrayCollection } from '../../../engine/data/arrayCollection'
import { Event } from '../../../engine/events/event'
import { HtmlTextParser } from '../../../engine/text/htmlTextParser'
import type { Label } from '../../../engine/text/label'
import type { Image } from '../../../engine/ui/image'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { Item } from '../../../framework/ui/widgets/item'
import type { List, TabBar } from '../../../framework/ui/widgets/lists'
import { addDisposableListener } from '../../core/util/disposables'
import { registerGlobal } from '../../core/util/registerGlobal'
import { fetchNotices } from '../session/notices'
import { sessionPorts } from '../session/ports'
import { SessionManager } from '../session/sessionManager'
import { listenToLinks } from './noticeLinks'
import { type Notice, type NoticeTab, noticeTabs } from './noticeTabs'
import { TextTabItem } from './textTabItem'

const markup = new HtmlTextParser()

class NoticeTextItem extends Item {
  declare lbl_title: Label
  declare lbl_desc: Label

  override onReady(): void {
    listenToLinks(this, this.lbl_title)
    listenToLinks(this, this.lbl_desc)
  }

  override onDataUpdate(notice: Notice | null): void {
    if (!notice) return
    this.lbl_title.textFlow = markup.parser(notice.title)
    this.lbl_desc.textFlow = markup.parser(notice.content)
  }
}

/** The announcements that stand before the login, sorted into tabs. */
export class NoticeAllServerView extends UIComponent {
  declare tab: TabBar
  declare list: List
  declare img_bg: Image

  /** With `refresh` the announcements are asked for once more. */
  static async show(refresh: boolean): Promise<void> {
    if (refresh) await fetchNotices(false)
    UI.remove('NoticeView')
    UI.openTopBox(NoticeAllServerView)
  }

  constructor() {
    super()
    this.skinName = 'NoticeAllServerViewSkin'
  }

  override onReady(): void {
    this.setName('NoticeView')
    const { tab, list } = this
    const tabs = noticeTabs(SessionManager.gonggao.l as Notice[])
    list.itemRenderer = NoticeTextItem
    tab.itemRenderer = TextTabItem
    tab.dataProvider = new ArrayCollection(tabs)
    tab.selectedIndex = 0
    this.disposeArr.push(addDisposableListener(tab, Event.CHANGE, () => this.show(tab.selectedItem)))
    if (tabs.length) this.show(tabs[0])
  }

  private show({ icon, content }: NoticeTab): void {
    this.img_bg.source = icon
    this.list.dataProvider = new ArrayCollection(content)
    this.list.scrollV = 0
  }
}

registerGlobal('NoticeAllServerView', NoticeAllServerView)
sessionPorts.showNotices = () => void NoticeAllServerView.show(false)
