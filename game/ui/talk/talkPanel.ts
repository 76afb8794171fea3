/*
 * Shows dialogue pages in a single shared panel and hands the player's answers to the page's
 * callback. `talk` opens the panel and lays the new page over the one still standing, and
 * `refresh` draws the merged result; before the skin is ready the page is only kept, and `onReady`
 * draws it. Taps on buttons, options, figure or background all end in `answer`. Leaving the panel
 * forgets the page, so the next dialogue starts from `emptyPage`. `given` holds the options object
 * itself, by which `closeTalk` tells whether an owner's page still stands.
 */
import { ArrayCollection } from '../../../engine/data/arrayCollection'
import type { DisplayObject } from '../../../engine/display/displayObject'
import { TouchEvent } from '../../../engine/display/touch'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { ItemTapEvent } from '../../../engine/ui/lists'
import { audio } from '../../../framework/audio/audio'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import type { Disposable } from '../../../framework/runtime/disposable'
import { put } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import type { Component } from '../../../framework/ui/component'
import type { RedPointView } from '../../../framework/ui/redPointView'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import type { Button } from '../../../framework/ui/widgets/button'
import type { Label } from '../../../framework/ui/widgets/labels'
import type { List } from '../../../framework/ui/widgets/lists'
import { TalkAction, type TalkAnswer, type TalkButton, type TalkOptions } from '../../core/flow/talks'
import { isNpcId } from '../../core/player/players'
import { stretchFullWidth } from '../../core/util/backgrounds'
import { addDisposableListener } from '../../core/util/disposables'
import { registerGlobal } from '../../core/util/registerGlobal'
import { applySafeArea } from '../../core/util/safeArea'
import { callLaterTwice, disposeNull } from '../../core/view/delays'
import { setForeignText, setHtmlText } from '../../core/view/richText'
import type { SectRow } from '../../shared/tables'
import { PropItem } from '../items/propItem'
import { refreshImageSources } from '../items/refreshImageSources'
import { clearAvatar } from '../people/avatarFigure'
import type { CommonRoleComp } from '../people/commonRoleComp'
import type { RoleFigureData } from '../people/roleFigure'
import { BGMoHuBehavior, setMohuEnabled } from '../views/bgMoHuBehavior'
import { UIOpen } from '../views/uiOpen'
import { setEnabled } from '../widgets/greyed'
import type { MovieView } from '../widgets/movieView'
import { ListChooseItem } from './listChooseItem'
import { freeSectGrounds } from './sectGrounds'

type TalkButtonView = Button & { img_icon: Image; mv_addGroup: MovieView; img_red: RedPointView }

/** What a page may know of who speaks. */
interface Speaker extends RoleFigureData {
  /** Players have one. */
  uId?: number
  name?: string
  uNa?: string
  /** The name of anybody else, as it is shown. */
  groupIcon?: string
}

const MOST_BUTTONS = 5
const WIDEST_LINE = 384
/** After which no more is left than fits a line. */
const PAUSE = /[，；！？](?=.{2,12}$)/
const GUIDED = 'talk_action|'

/** What lights a button's badge. */
const badges: { readonly [Action in TalkAction]?: string } = {
  [TalkAction.show_group_task]: '接受门派任务',
  [TalkAction.teach]: '门派传功',
  [TalkAction.arena]: '华山论剑',
  [TalkAction.bxs_rank]: '江湖排行',
  [TalkAction.shou_tu]: '门派膜拜',
  [TalkAction.escort]: '镖局',
  [TalkAction.gua_ji]: '挂机',
}

/**
 * The ground under each merged page: what neither the new page nor the one before says comes from
 * here. `refresh` also takes its empty button lists when nobody speaks.
 */
const emptyPage: TalkOptions = { isLeft: true, talk: '', greenBtns: [], redBtns: [], isShowProperty: false }

/** The one panel in which people speak; it shows a page at a time. */
export class TalkPanel extends UIComponent {
  declare rect1: Image
  declare img_rect2: Component
  declare img_rect3: Image
  declare rect_groupTaskLottery: Image
  declare commonBg: Image
  declare grp_role: Group
  declare role_left: CommonRoleComp
  declare role_right: CommonRoleComp
  declare lbl_talk: Label
  declare lbl_talk2: Label
  declare lbl_tip: Label
  declare grp_npcName: Group
  declare lbl_npcName: Label
  declare grp_playername: Group
  declare lbl_playername: Label
  declare grp_choose: Group
  declare list_choose: List
  declare info: Component
  declare img_introduce: Image
  declare img_1: Image
  declare img_2: Image
  declare lbl_type: Label
  declare list_1: List
  declare btn_1: TalkButtonView
  declare btn_2: TalkButtonView
  declare btn_3: TalkButtonView
  declare btn_4: TalkButtonView
  declare btn_5: TalkButtonView

  readonly noAndroidBack = true
  /** The page as it was given, by which its owner knows it, and with all that it keeps of the one before. */
  given: TalkOptions | null = null
  private page: TalkOptions | null = null
  /**
   * The buttons on show, at most five; the place in this list is the place in `buttonViews`.
   */
  private buttons: TalkButton[] = []
  private settling: Disposable | null = null

  constructor(skin = 'CommonTalkSkin') {
    super()
    this.name = 'TalkPanel'
    this.skinName = skin
  }

  /** It blurs what it covers this time: a behaviour ends with the visit that it came for. */
  override onEnter(): void {
    this.addBehavior(new BGMoHuBehavior())
  }

  /**
   * The skin's parts are used from here on, so they are set up and listened to before `refresh`
   * draws a page that came too early.
   */
  override onReady(): void {
    this.list_1.itemRenderer = PropItem
    this.list_choose.itemRenderer = ListChooseItem
    for (const part of [this.commonBg, this.rect1, this.img_rect3, this.rect_groupTaskLottery])
      stretchFullWidth(part)
    applySafeArea(this.rect_groupTaskLottery)
    this.listen()
    put('SceneTalkForbidden', true)
    this.refresh()
  }

  /**
   * The panel is used again, so what belongs to one visit is undone here. With `page` left
   * standing, the next dialogue would inherit its speaker, buttons and callback.
   */
  override onExit(): void {
    super.onExit()
    this.removeBehaviorByName('BGMoHuBehavior')
    setMohuEnabled(true)
    audio.stopEffect()
    this.info.visible = false
    this.given = this.page = null
    this.settling = disposeNull(this.settling)
    freeSectGrounds()
    put('SceneTalkForbidden', false)
  }

  private listen(): void {
    // The button is looked up when it is tapped, not when the listener is made, since a new page
    // may put another one in its place.
    for (const [k, button] of this.buttonViews.entries())
      this.tap(button, () => this.buttons[k] && this.choose(this.buttons[k].type))
    for (const area of [this.rect1, this.img_rect2, this.img_rect3]) this.tap(area, this.stepNext, this)
    this.tap(this.rect_groupTaskLottery, () => this.answer(TalkAction.group_task_lottery))
    this.disposeArr.push(
      addDisposableListener(this.grp_role, TouchEvent.TAP, this.figureTapped, this),
      addDisposableListener(this.list_choose, ItemTapEvent.ITEM_TAP, ({ item }: ItemTapEvent) =>
        this.choose(item.type),
      ),
    )
    this.on('get_comp_by_name', this.getComp, this)
  }

  private get buttonViews(): TalkButtonView[] {
    return [this.btn_1, this.btn_2, this.btn_3, this.btn_4, this.btn_5]
  }

  // The page

  /** What the next page doesn't say stays as it is, but for the callback: that hears answers to its own page only. */
  talk(options: TalkOptions): void {
    // Later sources win, so a page of `{ talk }` alone keeps speaker, buttons and callback. A key
    // that is present but undefined still replaces the old value.
    const page: TalkOptions = Object.assign({}, emptyPage, this.page, options)
    // Context and arguments belong to their callback: with a new one they are replaced even if not
    // given, or it would be called with those of the page before.
    if (options.callBk) {
      page.callBackContext = options.callBackContext
      page.callBkArg = options.callBkArg
    }
    this.given = options
    this.page = page
    this.refresh()
  }

  refresh(): void {
    const { page } = this
    if (!page || !this.isEnter || !this.isSetSkin) return
    // It belongs to the page of whoever told it.
    this.info.visible = false
    this.rect_groupTaskLottery.visible = false
    const speaker = page.info as Speaker | null | undefined
    // This also decides on the lottery area, so it has to come after the reset above. Without a
    // speaker there are no buttons, and a tap on the background answers null.
    this.showButtons(speaker ? page : emptyPage)
    if (!speaker) {
      this.currentState = 'aside'
      setHtmlText(this.lbl_talk2, tr(page.talk ?? ''))
      this.grp_choose.visible = this.grp_choose.includeInLayout = false
      return
    }
    this.currentState = page.isLeft ? 'left' : 'right'
    this.lbl_tip.visible = !!page.isShowProperty
    this.showWords(page)
    this.commonBg.source = page.bg ?? 'rect_1_png'
    this.commonBg.alpha = page.bg ? 1 : 0.8
    this.showFigure(speaker, !!page.isLeft)
    this.showName(speaker)
    const { optionBtns = [] } = page
    this.grp_choose.visible = this.grp_choose.includeInLayout = optionBtns.length > 0
    this.list_choose.dataProvider = new ArrayCollection([...optionBtns])
    // Pages may follow each other quickly; the older refresh is dropped so that no more than one
    // waits.
    this.settling?.dispose()
    this.settling = callLaterTwice(() => refreshImageSources(this))
  }

  /**
   * Puts `guan_xi` first, keeps the others in order and cuts after five: green quit, arena,
   * guan_xi, teach and red police, escort become guan_xi, quit, arena, teach, police.
   */
  private showButtons({ greenBtns = [], redBtns = [] }: TalkOptions): void {
    const isFirst = ({ type }: TalkButton) => type === TalkAction.guan_xi
    const green = [...greenBtns.filter(isFirst), ...greenBtns.filter((each) => !isFirst(each))]
    this.buttons = [...green, ...redBtns].slice(0, MOST_BUTTONS)
    // Looks through all green buttons, so the lottery area shows even if its button was cut.
    this.rect_groupTaskLottery.visible = green.some(({ type }) => type === TalkAction.group_task_lottery)
    for (const [k, view] of this.buttonViews.entries()) showButton(view, this.buttons[k])
  }

  private showWords({ talk = '', greenBtns }: TalkOptions): void {
    const label = this.lbl_talk
    const words = tr(greenBtns?.[0]?.type === TalkAction.bxs_jhl ? 'main@baixiaosheng' : talk)
    label.width = 500
    setHtmlText(label, words)
    // All but a line: its last letter or two would stand alone below.
    if (label.textWidth > WIDEST_LINE && label.numLines === 1)
      setHtmlText(label, words.replace(PAUSE, '$&\n'))
    label.width = Math.min(label.textWidth, WIDEST_LINE)
  }

  private showFigure(speaker: Speaker, isLeft: boolean): void {
    const hasFigure = !!(speaker.icon || speaker.skin)
    this.role_left.visible = hasFigure && isLeft
    this.role_right.visible = hasFigure && !isLeft
    if (!hasFigure) return
    const role = isLeft ? this.role_left : this.role_right
    clearAvatar(role)
    role.setRoleData(speaker, 'full')
  }

  /**
   * A non-zero `uId` that isn't an NPC's marks a player, shown by `name` or else `uNa`. Anybody
   * else goes by `groupIcon`, and without one the name plate is hidden.
   */
  private showName({ uId, groupIcon, name, uNa }: Speaker): void {
    const isPlayer = !!uId && !isNpcId(uId)
    this.grp_playername.visible = isPlayer
    this.grp_npcName.visible = !isPlayer && !!groupIcon
    if (isPlayer) setForeignText(this.lbl_playername, name ?? uNa)
    else this.lbl_npcName.text = groupIcon ?? ''
  }

  /** What somebody should know before he joins a sect. */
  showGroupInfo(sect: SectRow | number): void {
    // Takes the row itself or its id; an id without a row shows nothing. It has to follow `talk`,
    // whose `refresh` hides the info again.
    const row = typeof sect === 'number' ? getConfig('group_json', sect) : sect
    if (!row) return
    this.runOnSkinLoad(() => {
      this.img_1.source = `icon_menpai_${row.id}_png`
      this.img_2.source = `tip_menpai_${row.id}_png`
      this.lbl_type.text = row.unique
      this.list_1.dataProvider = new ArrayCollection((row.card ?? []).map((propId) => ({ propId })))
      this.img_introduce.source = 'bg_menpai_introduce_png'
      this.info.visible = true
    })
  }

  // Answers

  private choose(type: TalkAction | string): void {
    // Sent before the answer, since the callback may close the panel or put another page there.
    put('btn_click', { name: `${GUIDED}${type}` })
    this.answer(type)
  }

  private answer(answer: TalkAnswer): void {
    // Read at the moment of the answer, so the page standing now gets it; after the panel has left
    // there is no page and nothing happens. `callBkArg` follows the answer as further arguments.
    const { callBk, callBackContext, callBkArg = [] } = this.page ?? {}
    callBk?.call(callBackContext, answer, ...callBkArg)
  }

  /** A tap anywhere goes on. */
  stepNext(): void {
    const leaves = this.buttons.some(({ type }) => type === TalkAction.quit_to_group_map)
    this.answer(leaves ? TalkAction.quit_to_group_map : null)
  }

  private figureTapped({ stageX, stageY }: TouchEvent): void {
    const isOnFigure = [this.role_left, this.role_right].some(
      (role) => role.visible && role.hitTest(stageX, stageY, true),
    )
    // Only with `isShowProperty` does a hit on a visible figure ask for properties; other taps in
    // the group count as going on.
    if (this.page?.isShowProperty && isOnFigure) this.answer(TalkAction.show_property)
    else this.stepNext()
  }

  /** Buttons that guides point at. */
  getComp(name: string | DisplayObject): string | DisplayObject {
    // Answers `get_comp_by_name`: `talk_action|` followed by a type gives the view that shows this
    // button, so with teach in fourth place it gives `btn_4`. Any other name goes back unchanged,
    // and so does one whose button isn't shown.
    if (!this.page || !String(name).startsWith(GUIDED)) return name
    const at = this.buttons.findIndex(({ type }) => name === `${GUIDED}${type}`)
    return this.buttonViews[at] ?? name
  }
}

/**
 * The five views serve page after page, so a shown button has each value set anew, with `enabled`
 * true by default; otherwise greying or a badge from an earlier page would stay.
 */
function showButton(view: TalkButtonView, button: TalkButton | undefined): void {
  view.visible = view.includeInLayout = !!button
  if (!button) return
  const { type, enabled = true } = button
  view.img_icon.source = `icon_talk_${type}_png`
  view.mv_addGroup.visible = type === TalkAction.add_group
  view.mv_addGroup.file = view.mv_addGroup.visible ? 'icon_1_ske_json' : ''
  view.img_red.funName = badges[type] ?? ''
  setEnabled(view, enabled)
}

const thePanel = () => singleton(TalkPanel)

/** Shows a page, in place of the one that stands there. */
export function talk(page: TalkOptions): TalkPanel {
  // Opened first: a panel that is just leaving forgets its page on the way.
  const panel = UIOpen.openBox(TalkPanel)
  // How a fight has ended hides it until that is read.
  Object.assign(panel, { [UI.STACK_BOX_KEY]: true, visible: true })
  panel.talk(page)
  return panel
}

/** What the player reads now, by which its owner knows it later. */
export const standingPage = (): TalkOptions | null => thePanel().given

/** Closes the dialogue; with a page only while that one stands. */
export function closeTalk(page?: TalkOptions): void {
  // Compared by identity: an owner has to pass the very object that he gave to `talk`, as an equal
  // copy closes nothing.
  if (!page || thePanel().given === page) UI.remove(thePanel())
}

registerGlobal('TalkPanel', TalkPanel)
