/*
 * Shows the in-game board with two lists, one for announcements and one for activities, of which
 * one is visible at a time. `refreshView` gathers both sets of rows once the skin has loaded, and
 * `tempNoticeLogic` decides whether a tab bar is needed to switch between them. Texts written in
 * the ## form become links on their way into a row.
 */
import { ArrayCollection } from '../../../engine/data/arrayCollection'
import { Event } from '../../../engine/events/event'
import type { Label } from '../../../engine/text/label'
import type { Image } from '../../../engine/ui/image'
import type { Scroller } from '../../../engine/ui/scroller'
import { getCache } from '../../../framework/data/cache'
import { getConfig } from '../../../framework/data/tables'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { Item } from '../../../framework/ui/widgets/item'
import type { List, TabBar } from '../../../framework/ui/widgets/lists'
import { addDisposableListener } from '../../core/util/disposables'
import { registerGlobal } from '../../core/util/registerGlobal'
import { setHtmlText } from '../../core/view/richText'
import { closeOnSwitchOff } from '../../ui/views/closeOnSwitchOff'
import { UIOpen } from '../../ui/views/uiOpen'
import { TextTabItem } from '../../ui/widgets/textTabItem'
import { openPage } from '../platforms/openPage'
import { fetchNotices } from '../session/notices'
import { SessionManager } from '../session/sessionManager'
import { listenToLinks } from './noticeLinks'
import { type NoticeText, NoticeTextItem } from './noticeTextItem'

interface ActivityNotice {
  title: string
  desc: string
  time: string
  icon: string
}

/** "before##address##label" is a text that ends in a link. */
function withLink(text: string, target = ''): string {
  // With "Visit##example##here" the word "here" becomes the link and "example" its address. Fewer
  // than three parts leave the text as it is; parts after the third are dropped.
  const [before, address, label] = text.split('##')
  if (label === undefined) return text
  return `${before} <u><a href="${target}${address}"><font color="#0000FF">${label}</font></a></u> `
}

class AnnouncementItem extends NoticeTextItem {
  override onDataUpdate(row: NoticeText | null): void {
    // The `openURL_` mark is what the default link handler looks for before it opens a page. The
    // row is copied, so the shared notice keeps its raw text and is not converted twice.
    super.onDataUpdate(row && { ...row, content: withLink(row.content, 'event:openURL_') })
  }
}

class ActivityItem extends Item {
  declare lbl_title: Label
  declare lbl_desc: Label
  declare lbl_time: Label
  declare img_bg: Image

  override onReady(): void {
    // These links carry the bare address without a mark, so `openPage` replaces the default
    // handler.
    listenToLinks(this, this.lbl_desc, openPage)
  }

  override onDataUpdate(row: ActivityNotice | null): void {
    if (!row) return
    setHtmlText(this.lbl_title, row.title)
    setHtmlText(this.lbl_desc, withLink(row.desc))
    this.lbl_time.text = row.time
    this.img_bg.source = row.icon
  }
}

const tabs = [
  { name: 'gaoshi', text: 'main@gaoshi' },
  { name: 'huodong', text: 'main@huodong' },
]

/** The notice board inside the game: what is announced, and what is going on. */
export class NoticeView extends UIComponent {
  declare rect: Image
  declare tab: TabBar
  declare scrl_gg: Scroller
  declare scrl_act: Scroller
  declare list: List
  declare list0: List

  static async show(refresh: boolean): Promise<void> {
    if (refresh) await fetchNotices(false)
    UIOpen.openTopBox(new NoticeView())
  }

  constructor() {
    super()
    this.skinName = 'NoticeViewSkin'
  }

  override onReady(): void {
    this.setName('NoticeView')
    this.list.itemRenderer = AnnouncementItem
    this.list0.itemRenderer = ActivityItem
    this.tab.itemRenderer = TextTabItem
    this.refreshView()
    this.disposeArr.push(closeOnSwitchOff('notice1', this))
  }

  refreshView(): void {
    this.runOnSkinLoad(() => this.tempNoticeLogic())
  }

  tempNoticeLogic(): void {
    // Announcements from before the login come first, then those the game server's cache holds, if
    // any.
    const announcements = [
      ...SessionManager.gonggao.l,
      ...getCache<NoticeText[]>('Notice.inGame', 'l', []),
    ] as NoticeText[]
    const activities = Object.values(getConfig<Record<string, ActivityNotice> | null>('notice_json') ?? {})
    // The hidden list is emptied as well, so only the visible one holds rows.
    const show = (isActivity: boolean) => {
      this.scrl_gg.visible = !isActivity
      this.scrl_act.visible = isActivity
      this.list.dataProvider = new ArrayCollection(isActivity ? [] : announcements)
      this.list0.dataProvider = new ArrayCollection(isActivity ? activities : [])
    }
    // A refresh may find only one kind left, so tabs from an earlier run are cleared first.
    this.tab.dataProvider = null
    // Tabs appear only when there is something on both sides. With one kind, that kind is shown
    // directly; with neither, the empty announcement list is.
    if (announcements.length && activities.length) this.instanceTabs(show)
    else show(activities.length > 0)
    // Before the login something else darkens the screen already.
    if (!SessionManager.inst?.isConnected) this.rect.source = null
  }

  instanceTabs(show: (isActivity: boolean) => void): void {
    const { tab } = this
    tab.dataProvider = new ArrayCollection(tabs)
    // Index 1 is `huodong`, so the board opens on the activities. The listener is added only
    // afterwards, hence the direct call of `follow` below.
    tab.selectedIndex = 1
    const follow = () => show(tab.selectedItem.name === 'huodong')
    this.disposeArr.push(addDisposableListener(tab, Event.CHANGE, follow))
    follow()
  }
}

registerGlobal('NoticeView', NoticeView)
