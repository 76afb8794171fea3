/*
 * Joins three parts that share little but their lifetime: an experience bar fed from the player's
 * fields, a list of fight records, and a drawer of buttons. The log is refilled when its port has
 * loaded and whenever the chat reports its channel; each refill, like each new layout of the
 * scroller, asks `followLog` to go to the newest record. That request is dropped while the player
 * has just scrolled, and otherwise carried out later by `showNewest`, once for several requests.
 */
import { ArrayCollection } from '../../../engine/data/arrayCollection'
import type { Label } from '../../../engine/text/label'
import { now } from '../../../engine/time/clock'
import { removeTweens, tween } from '../../../engine/time/tween'
import type { Group } from '../../../engine/ui/group'
import type { Disposable } from '../../../framework/runtime/disposable'
import { singleton } from '../../../framework/runtime/singleton'
import { Component } from '../../../framework/ui/component'
import { Item } from '../../../framework/ui/widgets/item'
import type { List } from '../../../framework/ui/widgets/lists'
import type { ToggleButton } from '../../../framework/ui/widgets/toggles'
import { getUserField } from '../../core/player/userField'
import { UserInfoService } from '../../core/player/userInfoService'
import { addDisposableListener } from '../../core/util/disposables'
import { callLaterTwice, disposeNull } from '../../core/view/delays'
import { ExpBar, type ExpBarParts } from './expBar'
import { fightLogPort } from './fightLogPort'
import { GameScroller } from './gameScroller'

/** Where the group of further buttons waits, beyond the edge. */
const away = { right: -300, alpha: 0 }
/** A player who has just scrolled wants to read. */
const readingMs = 500

class FightLogItem extends Item {
  declare lbl_des: Label

  override onDataUpdate(record: unknown): void {
    if (record) this.lbl_des.textFlow = fightLogPort.format(record)
  }
}

/** The strip under a fight: experience, the log of the fight and a drawer with further buttons. */
export class CommonBottomFight extends Component {
  declare progress_exp: ExpBarParts['progress']
  declare list_des: List
  declare scr: GameScroller
  declare btn_more: ToggleButton
  declare g_btn: Group
  private readonly log = new ArrayCollection<unknown>()
  /**
   * Minus infinity makes the time since the last scroll infinite, so the first records are
   * followed at once.
   */
  private scrolledAt = Number.NEGATIVE_INFINITY
  /**
   * The scroll to the end that is still to come. `showNewest` clears it first, so that later
   * requests can plan another one.
   */
  private planned: Disposable | null = null
  /** It scrolls by itself at this moment. */
  private following = false

  constructor() {
    super()
    this.skinName = 'CommonBottomFightSkin'
  }

  override onReady(): void {
    this.showExperience()
    this.showLog()
    this.closeDrawer()
    this.disposeArr.push(addDisposableListener(this.btn_more, 'change', this.toggleDrawer, this))
    this.on('force_close_btn_more', this.closeDrawer, this)
  }

  override onExit(): void {
    removeTweens(this.g_btn)
    removeTweens(this.list_des)
    this.planned = disposeNull(this.planned)
    this.scr.stopAnimation()
  }

  // Experience

  private showExperience(): void {
    const read = () => ({
      lv: getUserField('lv') ?? 1,
      exp: getUserField('exp') ?? 0,
      needed: singleton(UserInfoService).conf.exp,
    })
    const bar = new ExpBar({ progress: this.progress_exp, read })
    // The bar is also updated once without an event, since none may come while the view opens.
    this.disposeArr.push(bar, callLaterTwice(bar.update, bar))
    for (const event of ['user_exp_change', 'user_lv_change']) this.on(event, bar.update, bar)
    this.on('exp_motion_stop', () => bar.hold(true))
    this.on('exp_motion_start', () => bar.hold(false))
  }

  // The log

  private showLog(): void {
    const { scr, list_des: list } = this
    list.itemRenderer = FightLogItem
    list.dataProvider = this.log
    this.disposeArr.push(
      addDisposableListener(scr, GameScroller.UPDATE_DISPLAY_LIST, this.followLog, this),
      addDisposableListener(scr, 'change', this.noteScroll, this),
    )
    this.on('UPDATE_CHAT_VIEW', (channel: string) => {
      if (channel === 'FIGHT_LOG') this.refreshLog()
    })
    void fightLogPort.load().then(() => this.refreshLog())
  }

  private refreshLog(): void {
    // Loading the log may end after the view has been left, and then the list must stay untouched.
    if (!this.isEnter) return
    this.log.replaceAll(fightLogPort.records())
    this.followLog()
  }

  private noteScroll(): void {
    // Scrolling by the strip itself can raise the same event. Counted as the player's, it would
    // hold back the following for half a second.
    if (!this.following) this.scrolledAt = now()
  }

  private followLog(): void {
    // After a scroll at 1000 ms, a request at 1400 is dropped and one at 1500 goes through.
    if (now() - this.scrolledAt < readingMs) return
    removeTweens(this.list_des)
    // The removed tween no longer calls `arrive`, so the flag has to be lowered here, or the
    // player's scrolling would go unnoticed.
    this.following = false
    this.planned ??= callLaterTwice(this.showNewest, this)
  }

  private showNewest(): void {
    this.planned = null
    const { scr, list_des: list } = this
    // With content 900 high in a scroller of 300, the end is 600. From 570 the list glides the
    // last 30 in 100 ms; from 400 the way is 200, more than 50, and it jumps. Content shorter than
    // the scroller gives 0.
    const end = Math.max(0, list.contentHeight - scr.height)
    const way = end - list.scrollV
    if (way === 0) return
    this.following = true
    const arrive = () => {
      list.scrollV = end
      this.following = false
    }
    if (Math.abs(way) > 50) arrive()
    else tween(list).to({ scrollV: end }, 100).call(arrive)
  }

  // The drawer

  private toggleDrawer(): void {
    const { g_btn: drawer } = this
    // A closing run still under way would otherwise hide the drawer at its end, even though it has
    // been opened again.
    removeTweens(drawer)
    drawer.visible = true
    if (this.btn_more.selected) {
      // A drawer that is fully opaque starts again from beyond the edge; one caught halfway goes
      // on from where it is.
      if (drawer.alpha === 1) Object.assign(drawer, away)
      tween(drawer).to({ right: 0, alpha: 1 }, 300)
    } else tween(drawer).to(away, 300).set({ visible: false })
  }

  private closeDrawer(): void {
    // This closes without a run, so a running tween must not move the drawer afterwards.
    removeTweens(this.g_btn)
    this.btn_more.selected = false
    Object.assign(this.g_btn, away, { visible: false })
  }
}
