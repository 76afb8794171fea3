/*
 * Keeps the player's level, name, experience, sect, power and currencies on the screen and decides
 * when they may be seen. After a first fill, onReady subscribes to the bus: changes of the
 * player's data lead to refreshView or fpChange, changes of module or panels to menuSelect and
 * refreshMyVisible. Two separate switches apply, the visibility of the whole bar and that of the
 * head group within it, and both respect open full views. The strip of events below asks this view
 * for its state and is told when to ask again. Some taps and labels serve testing only.
 */
import type { DisplayObject } from '../../../engine/display/displayObject'
import type { BitmapLabel } from '../../../engine/text/bitmapLabel'
import type { ProgressBar } from '../../../engine/ui/controls/progressBar'
import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { tr } from '../../../framework/data/locale'
import { httputil } from '../../../framework/net/httputil'
import { display } from '../../../framework/runtime/display'
import { put } from '../../../framework/runtime/events'
import { getOption } from '../../../framework/runtime/options'
import { platformPort } from '../../../framework/runtime/platformPort'
import { singleton } from '../../../framework/runtime/singleton'
import { Label } from '../../../framework/ui/widgets/labels'
import { OpenModule } from '../../core/openers/openModule'
import { getUserField } from '../../core/player/userField'
import { UserInfoService } from '../../core/player/userInfoService'
import { isGmMode } from '../../core/session/accountFlags'
import { isDirectAccountLogin } from '../../core/session/platformGroups'
import { registerGlobal } from '../../core/util/registerGlobal'
import { getSafeArea } from '../../core/util/safeArea'
import { type HeadView, setHeadView } from '../../core/view/heads'
import { setForeignText } from '../../core/view/richText'
import { RankDataCache } from '../../models/rankDataCache'
import { RegenTicker } from '../../models/regenTicker'
import { PropId } from '../../shared/propIds'
import { DebugTraceTime } from '../../ui/debug/traceTime'
import { collectTextures } from '../../ui/memory/textureCollector'
import type { CoinItem } from '../../ui/shop/coinItem'
import { FullScreenComponent } from '../../ui/views/fullScreenComponent'
import { FullViewBehavior } from '../../ui/views/fullViewBehavior'
import { ModuleBehavior } from '../../ui/views/moduleBehavior'
import { lockTouchBriefly } from '../../ui/views/touchLock'
import { UIOpen } from '../../ui/views/uiOpen'
import { isHeadWanted, isProfileWanted } from './barRules'
import { GMTimePanel } from './gmTimePanel'

/**
 * This adds names to the bus's types only and has no effect at run time.
 */
declare module '../../../framework/runtime/events' {
  interface BusEvents {
    GET_PROFILE_VIEW_VIS: true
    onUpDateBan: true
    onUpDateSceneTactics: true
  }
}

/** Panels with a head of their own. */
const ownHead = new Set(['skill', 'equip', 'dailyBossPanel', 'myHome', 'arm'])
/** Where the name begins, without and with the sect's sign before it. */
const nameAt = { alone: 119, behindSign: 149 }

/** Who the player is and what he owns, at the top of the screen. */
export class ProfileView extends FullScreenComponent {
  declare head: HeadView & DisplayObject
  declare grp_user: Group
  declare lbl_level: Label
  declare lbl_name: Label
  declare progress_exp: ProgressBar
  declare g_name: Group
  declare g_menpai: Group
  declare img_menpai_type: Image
  declare img_menpai_pos: Image
  declare lbl_fp: BitmapLabel
  declare scItem: CoinItem
  declare gcItem: CoinItem
  declare bcItem: CoinItem
  declare lbl_cash_1: Label
  declare lbl_cash_2: Label
  declare lbl_cash_3: Label

  /**
   * The last answer of isProfileWanted, renewed in refreshMyVisible; onVisible combines it with
   * the open views and the current module.
   */
  private isWanted = false
  private ban: Label | null = null

  constructor() {
    super()
    this.touchEnabled = false
    this.name = 'ProfileView'
    this.skinName = 'CommonTopSKin'
  }

  override onResize(): void {
    super.onResize()
    this.top = getSafeArea().top
    this.horizontalCenter = 0
    // The width is set before scaling, so it is divided by the scale to span the stage: 720 at a
    // scale of 0.75 gives 960, which is drawn as 720.
    this.width = display.stageW / this.scaleX
  }

  override onReady(): void {
    for (const [cell, label] of [
      [this.scItem, this.lbl_cash_1],
      [this.gcItem, this.lbl_cash_2],
      [this.bcItem, this.lbl_cash_3],
    ] as const) {
      // The amounts are shown in labels of this bar, so each cell must receive its label before it
      // is asked to update.
      cell.lbl_cash = label
      cell.onNumUpdate()
    }
    this.refreshView()
    this.fpChange()
    this.hear()
    this.menuSelect()
    // The value is not needed, only the access to the ticker; onExit disposes of it again.
    void RegenTicker.i
    this.tap(this.head, this.headClick, this)
    this.tap(this.lbl_fp, this.onTest, this)
    if (getOption('showTime') === '1') DebugTraceTime()
    if (getOption('pf') === 'zorbit') this.traceTactics()
  }

  /** The player's record itself ends with the session: the home may be built again for the same player. */
  override onExit(): void {
    RegenTicker.dispose()
    RankDataCache.reset()
    // The label hangs on the stage and not in this view, so it would outlast the view if it were
    // not removed here.
    this.dropBan()
    super.onExit()
  }

  private hear(): void {
    for (const event of [
      ...(['user_exp_change', 'fight_myinfo_change', 'group_pos_change'] as const),
      ...(['user_group_change', 'user_lv_change', 'user_fashion_change'] as const),
    ])
      this.on(event, this.refreshView, this)
    this.on('user_fp_change', this.fpChange, this)
    this.on('cur_module_change', this.menuSelect, this)
    this.on('show_hide_top_bottom', this.refreshMyVisible, this)
    this.on('show_hide_userHead', this.showHideHead, this)
    // This and GET_PROFILE_VIEW_VIS are questions: what the handlers return matters to the asker.
    this.on('get_comp_by_name', this.getComp, this)
    this.on('GET_PROFILE_VIEW_VIS', this.isUserVisible, this)
    this.on('onUpDateBan', this.showBan, this)
  }

  // What it says

  refreshView(): void {
    const user = singleton(UserInfoService)
    const { info } = user
    // Events can come before the player's record is there; the bar then keeps what it shows.
    if (!info) return
    this.lbl_level.text = tr('main@lv', { lv: info.lv })
    setForeignText(this.lbl_name, user.name)
    this.progress_exp.maximum = user.conf.exp
    this.progress_exp.value = info.exp
    const { group: sect, pos: position } = info
    this.g_menpai.visible = sect > 0
    // A sect of 0 means none: the sign is hidden and the name moves into its place.
    this.g_name.x = sect > 0 ? nameAt.behindSign : nameAt.alone
    if (sect > 0) {
      this.img_menpai_type.source = `icon_menpai_fight_${sect}_png`
      if (position > 0) this.img_menpai_pos.source = `box_menpai_${position}_png`
    }
    setHeadView(this.head, info)
  }

  fpChange(): void {
    this.lbl_fp.text = String(getUserField('fp'))
  }

  // When it shows

  menuSelect(): void {
    // Computed afresh on each change of module, which also ends a state set by showHideHead.
    this.grp_user.visible = this.isUserVisible()
    put('event_reminder_visible')
    // The third cell changes its currency with the module: bc under skill, tili everywhere else.
    this.bcItem.propId = ModuleBehavior.getCurModule() === 'skill' ? PropId.bc : PropId.tili
    this.refreshMyVisible()
  }

  refreshMyVisible(): void {
    this.isWanted = isProfileWanted()
    this.onVisible(true)
    this.dropBan()
  }

  /**
   * All three must hold: the caller's wish, the rule kept in isWanted, and no full view or module
   * with its own head in the way. The strip is told afterwards, even if nothing changed.
   */
  onVisible(shown: boolean): void {
    const isFree = FullViewBehavior.boxViews === 0 && !ownHead.has(ModuleBehavior.getCurModule())
    this.visible = shown && this.isWanted && isFree
    put('event_reminder_visible')
  }

  isUserVisible(): boolean {
    // Does not look at ownHead, so it can be true while the bar itself is hidden.
    return FullViewBehavior.boxViews === 0 && isHeadWanted()
  }

  private showHideHead(hidden: boolean): void {
    this.grp_user.visible = !hidden
  }

  /**
   * A name that this bar does not know, or any name while it is hidden, is returned unchanged, so
   * a string as the result means that no component was found here.
   */
  private getComp(name: unknown): unknown {
    if (!this.visible) return name
    if (name === 'guide_playerHead_c') return this.head
    return name === 'guide_adv_tili' ? this.bcItem.img_icon : name
  }

  // What taps do

  private headClick(): void {
    lockTouchBriefly()
    void OpenModule.openMyInfo()
  }

  /** Ordinary players tap their power in vain. */
  private onTest(): void {
    const platform = platformPort.getPlatformInfo().name
    // The order matters: game masters get the time panel on every platform, and only then do the
    // platform and the kind of login decide.
    if (isGmMode()) UIOpen.openBox(new GMTimePanel())
    else if (platform !== 'traxo' && isDirectAccountLogin()) {
      // The page sits beside the server's entry script, so only that part of the address is
      // exchanged.
      const page = httputil.getUrl().replace('api.php', 'adjust/index')
      const query = new URLSearchParams({ uId: `${getUserField('uId')}`, sId: `${getUserField('sId')}` })
      window.open(`${page}?${query}`, '_blank', 'noopener')
    } else if (platform === 'traxo') collectTextures()
  }

  // For those who look for faults

  private showBan(value: unknown): void {
    // Created with the first message and reused for later ones until dropBan removes it, which
    // also happens at each refreshMyVisible.
    this.ban ??= display.stage.addChild(debugLabel(30, display.stageW / 2 - 80, display.stageH / 2 - 50))
    this.ban.text = `ban ==> ${value}`
  }

  private dropBan(): void {
    if (this.ban) display.removeFromParent(this.ban)
    this.ban = null
  }

  private traceTactics(): void {
    let label: Label | undefined
    this.tap(this.g_name, () => {
      // The label is made on the first tap, hidden, and the toggle below shows it at once. Later
      // taps only switch it, and its removal is registered a single time.
      if (!label) {
        label = display.stage.addChild(debugLabel(24, 80, 120))
        label.visible = false
        this.disposeArr.push({ dispose: () => display.removeFromParent(label!) })
      }
      label.visible = !label.visible
    })
    this.on('onUpDateSceneTactics', () => {
      // Changes that come before the first tap are not kept; the text fills with the next change
      // after it.
      if (!label) return
      const formations = Object.entries(singleton(UserInfoService).tacticsObj)
      label.text = formations
        .map(([id, { act, lv }]) => `guildId:${id}${act ? ` act:${act}` : ''}${lv ? ` lv:${lv}` : ''}`)
        .join('\n')
    })
  }
}

function debugLabel(size: number, x: number, y: number): Label {
  // Touch is off so that the label does not catch taps meant for what lies under it.
  return Object.assign(new Label(), { size, x, y, textColor: 0xff0000, stroke: 2, touchEnabled: false })
}

registerGlobal('ProfileView', ProfileView)
