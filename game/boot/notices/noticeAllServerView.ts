/*
 * Shows the announcements held in `SessionManager.gonggao.l` in a top box, grouped by `noticeTabs`
 * into one tab per kind. Picking a tab hands that tab's record to the private `show`, which swaps
 * the background picture and the list's rows. Loading the module also fills
 * `sessionPorts.showNotices`, so session code can open the box without importing it.
 */
import { ArrayCollection } from '../../../engine/data/arrayCollection'
import { Event } from '../../../engine/events/event'
import type { Image } from '../../../engine/ui/image'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { List, TabBar } from '../../../framework/ui/widgets/lists'
import { addDisposableListener } from '../../core/util/disposables'
import { registerGlobal } from '../../core/util/registerGlobal'
import { TextTabItem } from '../../ui/widgets/textTabItem'
import { fetchNotices } from '../session/notices'
import { SessionManager } from '../session/sessionManager'
import { sessionPorts } from '../session/sessionPorts'
import { type Notice, type NoticeTab, noticeTabs } from './noticeTabs'
import { NoticeTextItem } from './noticeTextItem'

/** The announcements that stand before the login, sorted into tabs. */
export class NoticeAllServerView extends UIComponent {
  declare tab: TabBar
  declare list: List
  declare img_bg: Image

  /** With `refresh` the announcements are asked for once more. */
  static async show(refresh: boolean): Promise<void> {
    if (refresh) await fetchNotices(false)
    // The in-game board names itself `NoticeView` as well, so whichever of the two is open makes
    // way for this one.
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
    // The first tab was selected before the listener existed, so its content is put up by hand.
    // Without announcements the list simply stays empty.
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
