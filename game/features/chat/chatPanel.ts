/*
 * Shows one chat channel at a time, with its notices above, and lets the player write into it.
 * `show` fetches the data and opens the panel; the tabs then lead through `choose` to `refresh`,
 * which hands over to `showChannel` or, for friends, to `showTalk`. Both wait for the server and
 * touch the skin only while their round is the newest. `channel` changes as soon as a tab is
 * chosen, `lastShown` only when its content is drawn, and the composer takes its target from
 * `addressee`.
 */
import type { EditableText } from '../../../engine/text/editableText'
import type { Scroller } from '../../../engine/ui/scroller'
import type { UIElement } from '../../../engine/ui/uiElement'
import { tr } from '../../../framework/data/locale'
import { errorHandler } from '../../../framework/net/errorHandler'
import { put } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { tooltipTR } from '../../../framework/ui/tooltip'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { BitmapLabel, Label } from '../../../framework/ui/widgets/labels'
import type { List, TabBar } from '../../../framework/ui/widgets/lists'
import type { ToggleButton } from '../../../framework/ui/widgets/toggles'
import { resumeAllAudio } from '../../core/audio/music'
import { prepareChat } from '../../core/player/relations'
import { getUserField } from '../../core/player/userField'
import { addItemTapListener } from '../../core/util/disposables'
import { setForeignText } from '../../core/view/richText'
import { ChatProxy } from '../../models/chat/chatProxy'
import type { ChatChannel, ChatRecord } from '../../models/chat/chatRecord'
import type { Talk } from '../../models/chat/talks'
import { JinLanModel } from '../../models/guild/jinLanModel'
import { ViewState } from '../../ui/views/tabHost'
import { UIOpen } from '../../ui/views/uiOpen'
import { setListData } from '../../ui/widgets/listData'
import { ChannelTab, channels, TalkTab } from './chatTabs'
import { Composer } from './composer'
import { EndKeeper } from './endKeeper'
import { MessageRow, type ScrollerPlace } from './messageRow'
import { NoticeRow } from './noticeRow'
import { type LookView, PlayerMenu } from './playerMenu'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    ON_CHAT_SELECTD_THIS: true
  }
}

/** The strip with notices, folded up and unfolded. */
const TOP = 92
const BELOW_GUILD = 263
const FOLDED = 134
const UNFOLDED = 500
const TOGGLE = 44
/**
 * Delay before the state of unread talks is passed on.
 */
const READ_AFTER = 100

const titles: Partial<Record<ChatChannel, string>> = {
  WORLD: 'chat@worldc',
  CROSS: 'chat@crossc',
  GROUP: 'chat@jinlanc',
  FRIEND: 'chat@friendc',
}

/** All that is said: one channel at a time, and the notices that belong to it. */
export class ChatPanel extends UIComponent {
  declare tab: TabBar
  declare tab_2: TabBar
  declare lbl_title: BitmapLabel
  declare lbl_detail: Label
  declare lbl_master: Label
  declare lbl_none: UIElement
  declare lbl_chat: EditableText
  declare btn_yes: Button
  declare btn_chat: ToggleButton
  declare system: Scroller
  declare common: Scroller
  declare guild: Scroller
  declare friend_1: Scroller
  declare list1: List
  declare list2: List
  declare list4: List
  declare list5: List
  declare detail: LookView

  /**
   * Already the chosen channel while its messages are still being fetched.
   */
  private channel: ChatChannel = 'WORLD'
  /**
   * Where `refresh` goes back to when a channel cannot be loaded; undefined until the first one
   * has been drawn.
   */
  private lastShown: ChatChannel | undefined
  /** With whom the player talks: the tab, the history and the one who gets the next words follow from it. */
  private friend = 0
  /**
   * In the order of tab_2, so that the index of a tab finds its talk.
   */
  private talks: Talk[] = []
  /** Rises with every refresh: an older one whose answer comes late changes nothing. */
  private round = 0
  /**
   * Created near the end of `onReady`, hence the `?.` wherever it is used.
   */
  private tabs: ViewState | undefined
  private menu!: PlayerMenu
  private composer!: Composer
  private readonly ends = new Map<List, EndKeeper>()

  static async show(wanted: ChatChannel, { reqFriend = false } = {}): Promise<void> {
    const proxy = ChatProxy.INSTANCE
    // The guild's tab can be on the list without a guild, so that is asked separately; whoever
    // lacks the wanted channel lands in WORLD.
    const isThere = channels().some(({ name }) => name === wanted) && (wanted !== 'GROUP' || hasGuild())
    const channel = isThere ? wanted : 'WORLD'
    // The fetching comes before an open panel is removed: if one of these steps fails, the old
    // panel stays.
    await proxy.getProxy(channel)
    await proxy.getMyFriend(reqFriend)
    await proxy.getEnemylist()
    await prepareChat()
    // Whoever asks for a talk may come from somewhere above the open chat.
    if (UI.hasUIComponent(ChatPanel)) UI.remove(ChatPanel)
    UIOpen.openBox(new ChatPanel(), channel)
  }

  constructor() {
    super()
    this.skinName = 'ChatMainSkin'
  }

  override onReady(channel: ChatChannel): void {
    this.lbl_chat.prompt = tr('chat@prompt')
    this.tab.itemRenderer = ChannelTab
    this.tab_2.itemRenderer = TalkTab
    this.list1.itemRenderer = NoticeRow
    for (const [scroller, list] of this.messages()) {
      list.itemRenderer = MessageRow
      this.ends.set(list, new EndKeeper(scroller, list, this.disposeArr))
    }
    this.ends.set(this.list1, new EndKeeper(this.system, this.list1, this.disposeArr))
    this.menu = new PlayerMenu(this.detail, this, (part, act) => this.tap(part, act))
    // Needed for both bars: choosing another friend goes to `chooseTalk`, which does not close the
    // menu as `choose` does.
    for (const tabs of [this.tab, this.tab_2])
      this.disposeArr.push(addItemTapListener(tabs, () => this.menu.close()))
    this.composer = new Composer(this)
    this.tap(this.btn_yes, () => this.composer.send())
    this.tap(this.btn_chat, this.fold, this)
    this.change(this.tab_2, this.chooseTalk, this)
    this.hear()
    // Comes after the menu, the composer and the end keepers, because `choose` uses all three as
    // soon as a tab is selected.
    this.tabs = new ViewState({
      tab: this.tab,
      array: channels(),
      defaultSelectName: channel,
      onSelect: (name) => this.choose(name as ChatChannel),
    })
    this.disposeArr.push(this.tabs, this.composer)
  }

  override onExit(): void {
    // Makes refreshes that are still waiting late, so they change nothing in a closed panel.
    this.round++
    resumeAllAudio()
    super.onExit()
  }

  private hear(): void {
    this.on('GET_CHAT_PANEL_STATE', () => this.channel)
    this.on('GET_CHAT_SCRL_INFO', () => this.place)
    // Without a channel the message concerns whichever is open; one for another channel is left to
    // be read when its tab is chosen.
    this.on('CHAT_MSG_IN', (channel?: ChatChannel) => {
      if (!channel || channel === this.channel) this.refresh()
    })
    this.on('ON_TAP_CHAT_HEAD', (record: ChatRecord, y: number, isAbove: boolean) =>
      this.menu.open(record, y, isAbove),
    )
    this.on('ON_REMOVE_FRIEND_CHAT', () => {
      // No talk is found under 0, so `showTalk` takes the first one.
      this.friend = 0
      this.refresh()
    })
    this.on('REMOVE_CHAT_PANEL', () => UI.remove(this))
    // `choose` raises this same event without an argument on entering; with an object it is a sign
    // that the guild may be gone.
    this.on('ON_ENTER_GROUP_CHANNEL', (left?: object) => left && this.leaveGuild())
    this.on('user_guild_change', this.leaveGuild, this)
    this.on('on_update_blacklist', this.refresh, this)
  }

  get isPrivate(): boolean {
    return this.channel === 'FRIEND'
  }

  /** To whom the player's words go. */
  get addressee(): { channel: ChatChannel; friend: number } {
    // Outside the friends' channel the friend is 0, even though the field remembers the last one.
    return { channel: this.channel, friend: this.isPrivate ? this.friend : 0 }
  }

  /** Of the list with what players say. */
  private get place(): ScrollerPlace {
    const { y, height, viewport } = this.scroller
    return { y, height, scrollV: viewport?.scrollV ?? 0 }
  }

  private get scroller(): Scroller {
    if (this.isPrivate) return this.friend_1
    return this.channel === 'GROUP' ? this.guild : this.common
  }

  private messages(): [Scroller, List][] {
    return [
      [this.common, this.list2],
      [this.guild, this.list4],
      [this.friend_1, this.list5],
    ]
  }

  // Channels

  private choose(channel: ChatChannel): boolean {
    // Returning false before `channel` is set leaves the panel where it was. The event goes out
    // even when there is no guild.
    if (channel === 'GROUP') {
      put('ON_ENTER_GROUP_CHANNEL')
      if (!hasGuild()) {
        tooltipTR('chat@noGuildYet')
        return false
      }
    }
    this.channel = channel
    this.menu.close()
    this.goToEnd()
    this.composer.update()
    this.refresh()
    return true
  }

  /** What was said there is no longer the player's business. */
  private leaveGuild(): void {
    if (this.channel !== 'GROUP') return
    // A change of guild also leads here with a new guild in place, and then its channel is just
    // read again.
    if (hasGuild()) this.refresh()
    else this.tabs?.selectByName('WORLD')
  }

  /** The newest of every list is to be seen again. */
  goToEnd(): void {
    for (const end of this.ends.values()) end.goToEnd()
  }

  refresh(): void {
    const round = ++this.round
    // If round 4 is still waiting when another refresh makes it 5, its answer finds 4 !== 5 and is
    // dropped.
    const isLate = () => round !== this.round
    const { channel } = this
    const step = channel === 'FRIEND' ? this.showTalk(isLate) : this.showChannel(channel, isLate)
    // A failure goes back to the channel drawn last, but not when that is the one that failed,
    // which would load it again and again.
    step.catch((error) => {
      errorHandler(error)
      // The tab must not stand over another channel's words.
      if (!isLate() && this.lastShown && this.lastShown !== channel) this.tabs?.selectByName(this.lastShown)
    })
  }

  private async showChannel(channel: ChatChannel, isLate: () => boolean): Promise<void> {
    const proxy = ChatProxy.INSTANCE
    await proxy.getProxy(channel)
    const guild = channel === 'GROUP' && singleton(JinLanModel)
    // Other channels have neither text, and both names are then undefined.
    const [announcement, contact] = guild ? [await guild.getAnnounce(), await guild.getPhone()] : []
    // Stands after the last await and before the first change to the skin, so that a channel left
    // meanwhile draws nothing.
    if (isLate()) return
    this.open(channel, guild ? 'guild' : 'common')
    if (guild) {
      setForeignText(this.lbl_detail, announcement)
      setForeignText(this.lbl_master, contact)
      setListData(this.list4, proxy.groupList, { donotReset: true })
    } else
      setListData(this.list2, channel === 'WORLD' ? proxy.worldList : proxy.crossList, { donotReset: true })
    this.layOut()
  }

  private open(channel: ChatChannel, state: 'common' | 'guild' | 'friend'): void {
    this.lastShown = channel
    this.currentState = state
    this.lbl_title.text = tr(titles[channel]!)
  }

  // Notices

  private get notices(): ChatRecord[] {
    const proxy = ChatProxy.INSTANCE
    if (this.channel === 'GROUP') return proxy.groupNoticeList
    return this.channel === 'WORLD' ? proxy.noticeWorldList : proxy.noticeCrossList
  }

  private fold(): void {
    const { chatItemOpen } = ChatProxy.INSTANCE
    // Kept in the proxy for each channel, so a panel opened later finds the strip as it was left.
    const isOpen = !chatItemOpen[this.channel]
    chatItemOpen[this.channel] = isOpen
    const { viewport } = this.scroller
    // The top of the messages moves by 500 - 134 = 366, and the scroll position moves along, so
    // the same lines stay under the eye. Folding at 100 would give -266 and stops at 0.
    if (viewport) viewport.scrollV = Math.max(0, viewport.scrollV + (isOpen ? 1 : -1) * (UNFOLDED - FOLDED))
    this.layOut()
  }

  /** The strip with notices, the button below it, and what players say in the rest; without notices in all of it. */
  private layOut(): void {
    const { notices } = this
    const isOpen = !!ChatProxy.INSTANCE.chatItemOpen[this.channel]
    const top = this.channel === 'GROUP' ? BELOW_GUILD : TOP
    const height = isOpen ? UNFOLDED : FOLDED
    Object.assign(this.system, { top, height })
    this.btn_chat.top = top + height
    this.btn_chat.selected = !isOpen
    this.btn_chat.visible = notices.length > 0
    // In the world, folded: 92 + 134 + 44 = 270. In the guild, unfolded: 263 + 500 + 44 = 807.
    // Without notices the messages begin at 92 or 263.
    this.scroller.top = notices.length ? top + height + TOGGLE : top
    setListData(this.list1, notices, { donotReset: true })
  }

  // Friends

  private chooseTalk(): void {
    // An index without a talk, such as -1, gives 0.
    this.friend = this.talks[this.tab_2.selectedIndex]?.uId ?? 0
    this.ends.get(this.list5)!.goToEnd()
    this.refresh()
  }

  /** The talk is begun when there is none yet. */
  async talkTo({ uId, name }: ChatRecord): Promise<void> {
    // The panel may have been closed during the wait, and then nothing more is chosen.
    if (!(await ChatProxy.INSTANCE.setAsCurrentTalk({ uId, name })) || !this.isEnter) return
    // Set before the tab is selected, since the refresh that follows looks for this friend.
    this.friend = uId
    this.tabs?.selectByName('FRIEND')
  }

  private async showTalk(isLate: () => boolean): Promise<void> {
    const proxy = ChatProxy.INSTANCE
    const talks = (await proxy.getTalking({ sort: true })) ?? []
    if (isLate()) return
    // With talks of 1 and 2, friend 2 gives index 1. A friend who is no longer there gives -1,
    // which becomes 0, the first talk; with no talks at all `talk` is undefined, `friend` 0 and no
    // tab is selected.
    const at = Math.max(
      0,
      talks.findIndex(({ uId }) => uId === this.friend),
    )
    const talk: Talk | undefined = talks[at]
    this.talks = talks
    this.friend = talk?.uId ?? 0
    // While the history is on its way the name above it is already that of whoever gets the next words.
    setListData(this.tab_2, talks, { donotReset: true })
    this.tab_2.selectedIndex = talk ? at : -1
    void proxy.setAsCurrentTalk(talk)
    this.composer.update()
    await proxy.getProxy('FRIEND', this.friend)
    // Asked again, because another talk or channel may have been chosen while the history was
    // loading.
    if (isLate()) return
    this.open('FRIEND', 'friend')
    this.lbl_none.visible = !talk
    // Rows that are out of view are read as well.
    proxy.markRead(this.friend)
    setListData(this.list5, proxy.friendList, { donotReset: true })
    // Waits a moment and checks the round once more, so a talk that was passed over quickly
    // reports nothing.
    void this.delayFun(() => {
      if (isLate()) return
      put('ON_CHAT_SELECTD_THIS', at)
      // One unread talk among the others is enough to keep the sign for new messages.
      const isAnyUnread = proxy.hasUnread() || talks.some(({ unread }) => unread)
      put(isAnyUnread ? 'ON_NEW_FRIEND_MESSAGE_IN' : 'ALL_FRIEND_MESSAGE_READ')
    }, READ_AFTER)
  }
}

/**
 * An id of 0 means no guild.
 */
const hasGuild = () => getUserField('guildId') >= 1
