/*
 * Shows the newest chat message in one line and beside it a button that leads back to a running
 * fight or to the map. Messages arrive as events or from the chat proxy, are turned into text
 * elements by channel and cut to the width the line has at that moment. Whether the menu lies
 * below decides that width, where the line ends and what the button does, so this state is worked
 * out before anything that reads it. A second class uses the same line inside views that cover the
 * screen, without the button.
 */
import type { TextElement } from '../../../engine/text/textElement'
import { pauseTweens, removeTweens, resumeTweens, tween } from '../../../engine/time/tween'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { display } from '../../../framework/runtime/display'
import type { Disposable } from '../../../framework/runtime/disposable'
import { pull, put } from '../../../framework/runtime/events'
import type { Label } from '../../../framework/ui/widgets/labels'
import { UIEvents } from '../../core/const/events'
import { OpenModule } from '../../core/openers/openModule'
import { isSelf } from '../../core/player/players'
import { isBlacklisted, prepareChat } from '../../core/player/relations'
import { stretchFullWidth } from '../../core/util/backgrounds'
import { registerGlobal } from '../../core/util/registerGlobal'
import { getSafeArea } from '../../core/util/safeArea'
import { disposeNull } from '../../core/view/delays'
import { keepFitted } from '../../core/view/layout'
import { setForeignText, setTruncatedHtml } from '../../core/view/richText'
import { ChatProxy } from '../../models/chat/chatProxy'
import { type ChatChannel, type ChatRecord, channelOf } from '../../models/chat/chatRecord'
import { formatSystemMessage, getSystemInfoConfig } from '../../models/chat/systemMessage'
import { FullScreenComponent } from '../../ui/views/fullScreenComponent'
import { ModuleBehavior } from '../../ui/views/moduleBehavior'
import { blink } from '../../ui/widgets/tweenEffects'
import { isMenuBelowChat } from './barRules'
import { wayBack } from './wayBack'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    get_friend_chat_red: true
    guide_can_back_fight: true
    ON_ENTER_GROUP_CHANNEL: true
  }
}

/** Pixels that a message may take; in fights the player's own head stands in the middle. */
const widest = { overMenu: 650, inFight: 225 }
/** Where the line ends then. */
const END_IN_FIGHT = 300
/**
 * Milliseconds before the button starts to sway.
 */
const SWAY_AFTER = 2000
const ABOVE_MENU = 111
/** Where the way back stands over the line; panels whose main buttons lie there give it a free place further up. */
const BACK_TOP = -98
/**
 * Distances by module; a module that is not listed uses BACK_TOP.
 */
const backTops: Record<string, number> = { equip: -426, skill: -270 }

/** The newest message of the chat in one line, and beside it the way back to a fight that goes on, or to the map. */
export class ChatView extends FullScreenComponent {
  declare lbl_chat: Label
  declare icon_chat: Image
  declare btn_mask: Group
  declare btn_back: Group
  declare img_back: Image

  protected isMenuShown = true
  /**
   * The last wish heard through show_hide_chatView; while it is false, nothing else can bring the
   * line up.
   */
  private isWanted = true
  /**
   * Channel of the last message that was let through; a tap on the line opens the chat there.
   */
  private channel: ChatChannel | undefined
  /**
   * The uncut message, kept so that it can be cut anew when the width changes.
   */
  private words: TextElement[] = []
  private blinking: Disposable | null = null

  constructor() {
    super()
    this.touchEnabled = false
    this.name = 'ChatView'
    this.skinName = 'CommonChatSkin'
  }

  override onResize(): void {
    super.onResize()
    this.bottom = getSafeArea().bottom + ABOVE_MENU * this.scaleX
    this.horizontalCenter = 0
    // The view is scaled, so the stage width is divided by the scale: 600 pixels at 0.75 make a
    // width of 800. In a fight the right margin is then 800 - 300 = 500, and the line ends at 300
    // at any scale.
    this.width = display.stageW / this.scaleX
    // A resize may come before the skin has filled in its parts.
    if (this.btn_mask) this.btn_mask.right = this.isNarrow ? this.width - END_IN_FIGHT : 0
  }

  override onReady(): void {
    this.hear()
    this.on('android_back_scene', () => this.btn_back.visible && this.onFight())
    this.on('on_update_blacklist', this.onUpDateChat, this)
    this.on('get_comp_by_name', (name: unknown) =>
      name === this.backName && this.btn_back.visible ? this.btn_back : name,
    )
    this.on('get_is_Menu_Show', () => this.isMenuShown)
    this.on('guide_can_back_fight', () => this.btn_back.visible)
    // This comes before btnVisible, which reads isMenuShown to choose between the fight and the
    // map.
    this.onChangeMenuVisible()
    this.btnVisible()
    this.onVisible(true)
    ChatProxy.INSTANCE.resetHelpTick()
    this.onUpDateChat()
    // Whom the player does not want to read is known a little later, and then this line hears of it.
    void prepareChat()
    this.delayFun(() => this.backTween(), SWAY_AFTER)
  }

  override onExit(): void {
    this.release()
    removeTweens(this.btn_back)
    ChatProxy.INSTANCE.disposeGame()
    super.onExit()
  }

  /** What the line does wherever it stands. */
  protected hear(): void {
    this.on('UPDATE_CHAT_VIEW', (channel: ChatChannel | undefined, record: ChatRecord) =>
      // Somebody's words were withdrawn, and this line may show them.
      record.forbidChat ? this.onUpDateChat() : this.updateChat(channel, record),
    )
    // One event sets the layout, another the button alone; fight_btn_visible leaves width and text
    // as they are.
    this.on('show_hide_top_bottom', this.onChangeMenuVisible, this)
    this.on('show_hide_chatView', (shown: unknown) => {
      this.isWanted = !!shown
      this.onVisible(this.isWanted)
    })
    this.on('fight_btn_visible', this.btnVisible, this)
    this.on('ON_ENTER_GROUP_CHANNEL', this.release, this)
    this.tap(this.btn_mask, this.boxChat, this)
    this.tap(this.btn_back, this.onFight, this)
  }

  onVisible(shown: boolean): void {
    this.visible = this.isWanted && shown
  }

  protected get isNarrow(): boolean {
    return !this.isMenuShown
  }

  // The message

  onUpDateChat(): void {
    const { newestChat: record } = ChatProxy.INSTANCE
    // The newest message takes the same path as one that has just arrived. If its type belongs to
    // none of the three channels, the line stays as it is.
    this.updateChat(channelOf(record.type), record as ChatRecord)
  }

  updateChat(channel: ChatChannel | undefined, record: ChatRecord): void {
    // Other channels return before anything is touched, so neither the text nor the blinking
    // changes.
    if (channel !== 'WORLD' && channel !== 'CROSS' && channel !== 'GROUP') return
    this.channel = channel
    // Ends the blinking of the message before; showGuild would otherwise overwrite its handle and
    // nobody could stop it.
    this.release()
    // Guild messages do not go through the blacklist. For the rest, a blocked sender or a record
    // without a name empties the line instead of leaving the old message.
    if (channel === 'GROUP') this.showGuild(record)
    else if (isBlacklisted(record.uId) || !record.name) this.cut([])
    else this.say(channel === 'CROSS' ? tr('chat@kuafu') : '', record)
  }

  private showGuild(record: ChatRecord): void {
    const head = tr('chat@banghui')
    // A record with a system configuration is formatted from that and has no sender in front;
    // anything else is shown as somebody's words.
    if (getSystemInfoConfig(record)) this.cut([{ text: head }, ...formatSystemMessage(record)])
    else this.say(head, record)
    if (!isSelf(record)) this.blinking = blink(this.icon_chat)
  }

  /** Names and words of others are no markup. */
  private say(head: string, { name, msg }: ChatRecord): void {
    // The parts go in as text elements, so "<b>" stays visible as typed. Runs of white space, line
    // breaks included, become one blank to keep the message in a single line.
    this.cut([
      { text: `${head}${name}：`, style: { textColor: 0xecd08a } },
      { text: String(msg).replace(/\s+/g, ' ') },
    ])
  }

  private cut(flow: TextElement[]): void {
    // Stored before cutting, so a line shortened to 225 in a fight can fill 650 again once the
    // menu is back.
    this.words = flow
    const width = this.isNarrow ? widest.inFight : widest.overMenu
    setForeignText(this.lbl_chat, '')
    setTruncatedHtml(this.lbl_chat, '', width, { ITextArray: flow })
  }

  release(): void {
    // May be called when nothing blinks; the field is null again afterwards.
    this.blinking = disposeNull(this.blinking)
  }

  private boxChat(): void {
    // A friend's red dot goes first, then the channel of the last message, and the world channel
    // if there was none yet.
    const channel = pull('get_friend_chat_red', false) ? 'FRIEND' : (this.channel ?? 'WORLD')
    void OpenModule.openChat(channel, { reqFriend: true })
  }

  // The way back

  onChangeMenuVisible(): void {
    // Set first, because onResize and cut both take their width from it. With the menu shown the
    // button is not touched here; btnVisible decides on it.
    this.isMenuShown = isMenuBelowChat()
    this.onResize()
    this.cut(this.words)
    if (!this.isMenuShown) this.showBack('btn_map_back_png')
  }

  btnVisible(): void {
    // wayBack may give no picture, and then the button is hidden. Without a menu the map is always
    // offered.
    this.showBack(this.isMenuShown ? wayBack() : 'btn_map_back_png')
  }

  private showBack(picture: string | undefined): void {
    this.backBtnVisible(!!picture)
    if (picture) this.img_back.source = picture
  }

  backBtnVisible(shown: boolean): void {
    this.btn_back.visible = shown
    // Looked up each time, since the module may have changed: "equip" gives -426, one that is not
    // listed -98.
    this.btn_back.top = backTops[ModuleBehavior.getCurModule()] ?? BACK_TOP
    this.swayIfSeen()
  }

  /**
   * Needed after each change of visibility and after the tween is made, so that a hidden button
   * does not go on swaying.
   */
  private swayIfSeen(): void {
    if (this.btn_back.visible) resumeTweens(this.btn_back)
    else pauseTweens(this.btn_back)
  }

  /** As guides know the button. */
  private get backName(): string {
    return this.isMenuShown ? 'guide_btn_back_fight' : 'guide_menu_world_c'
  }

  onFight(): void {
    // The name is taken before any event goes out, because those events may change isMenuShown and
    // with it the name that guides wait for.
    const click = { name: this.backName }
    if (this.isMenuShown) {
      put(UIEvents.unselect_menu_enter_fight, true)
      put('btn_click', click)
      return
    }
    // Without a menu there is no fight to go back to from here, so the way leads to the world
    // module.
    put('goto_module', 'world', true)
    put('btn_click', click)
    put(UIEvents.user_scene_change)
  }

  backTween(): void {
    const swing = tween(this.btn_back, { loop: true })
    // Four moves of 500 ms and a pause of 1000 make a round of three seconds. It ends at 0, where
    // the next one begins, so there is no jump.
    for (const right of [20, 0, 20, 0]) swing.to({ right }, 500)
    swing.wait(1000)
    this.swayIfSeen()
  }
}

/** The same line inside of a view that covers the screen; that one has its own way back. */
class BoxChatView extends ChatView {
  /**
   * Size and place come from keepFitted, and the rules for standing above the menu must not
   * overwrite them.
   */
  override onResize(): void {}

  /**
   * Always the full 650, even if the module behind the view is a fight.
   */
  protected override get isNarrow(): boolean {
    return false
  }

  override onReady(): void {
    // On low screens that view is narrower than they are.
    keepFitted(this, () => stretchFullWidth(this))
    this.hear()
    // Only taken off the display: the handlers from hear() still set its picture and visibility,
    // so the object has to remain.
    display.removeFromParent(this.btn_back)
    this.onVisible()
    ChatProxy.INSTANCE.resetHelpTick()
    this.onUpDateChat()
  }

  /** The chat itself goes on. */
  override onExit(): void {
    this.release()
  }

  override onVisible(): void {
    // Neither show_hide_chatView nor the argument can hide the line here; it comes and goes with
    // the view around it.
    this.visible = true
  }
}

registerGlobal('ChatView', ChatView)
registerGlobal('BoxChatView', BoxChatView)
