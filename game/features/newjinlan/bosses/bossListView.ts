/*
 * Shows the guild's bosses and keeps them current while the list is open. Opening waits for a
 * fresh answer from the server, so the rows start with real states. After that a one-second clock
 * redraws the rows and decides whether to ask again: at the turns of the day, and every other
 * second while a boss is open. Events about opened or fought bosses also cause a redraw. The rows
 * hold models that read the cached answer, so new data needs no new list.
 */
import { setInterval } from '../../../../framework/runtime/timers'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { ModuleClickEvent } from '../../../core/report/statEvents'
import { statClick } from '../../../core/report/statReport'
import { setSessionValue } from '../../../core/session/sessionValues'
import { dayStart } from '../../../core/time/gameDay'
import { serverNow } from '../../../core/time/serverClock'
import { callLaterTwice } from '../../../core/view/delays'
import { setStatusColor } from '../../../core/view/format'
import { askOnce } from '../../../ui/bosses/askOnce'
import { followPossessions } from '../../../ui/views/followPossessions'
import { FullViewBehavior } from '../../../ui/views/fullViewBehavior'
import { UIOpen } from '../../../ui/views/uiOpen'
import { setListData } from '../../../ui/widgets/listData'
import { GuildBossItem } from './bossItem'
import { bossInfoKey, JinLanBossList } from './bossModel'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    /** The player has opened a boss, or fought one. */
    gBoss_success: undefined
  }
}

/** When all begin anew, when they begin to fight and when they end; seconds of the day. */
const turns = [0, 36_000, 82_800]
/** The server may be a little behind. */
const LATE = 4

/** The guild's bosses, one after the other. */
export class GuildBossListView extends UIComponent {
  declare list: List
  declare lbl_num: Label

  /**
   * Starts at -1 so that the first tick makes it 0. The regular questions therefore begin with the
   * third tick, at 2, and go on at 4, 6 and so on.
   */
  private ticks = -1
  /** While the connection is down, questions must not pile up. */
  private readonly ask = askOnce(() => JinLanBossList.i.refresh())

  static async show(): Promise<void> {
    await JinLanBossList.i.refresh()
    // Checked after the wait, since another call may have opened the list in the meantime.
    if (UI.hasUIComponent(GuildBossListView)) return
    statClick(ModuleClickEvent.banghuitiaozhan)
    UIOpen.openBox(new GuildBossListView())
  }

  constructor() {
    super()
    this.skinName = 'FullGuildXiakeqingbaoSkin'
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    const bosses = JinLanBossList.i
    this.list.itemRenderer = GuildBossItem
    setListData(this.list, bosses.getList())
    this.showStates()
    followPossessions(this, this.showStates, [bossInfoKey, 'guild_member.home'], 'gBoss_success')
    this.on('guild_boss_open', () => {
      // Marks the boss as opened in the cache at once; the question that follows brings the
      // server's own state.
      bosses.openCurrent()
      this.ask()
    })
    setInterval(this.tick, this, 1000, this.disposeArr)
    callLaterTwice(() => setSessionValue('gOpenBossList_tiaozhan', 0))
  }

  private tick(): void {
    this.ticks++
    const seconds = serverNow() - dayStart()
    // Each turn is open for four seconds: from 36,000 up to and including 36,003 every tick asks,
    // so an early, outdated answer is replaced.
    const isTurn = turns.some((turn) => seconds >= turn && seconds < turn + LATE)
    const isFought = this.ticks > 0 && this.ticks % 2 === 0 && JinLanBossList.i.needRefresh
    if (isTurn || isFought) this.ask()
    // Redrawn even when nothing was asked, because whether fighting is allowed depends on the time
    // as well.
    this.showStates()
  }

  private showStates(): void {
    const { has, max } = JinLanBossList.i.numInfo
    this.lbl_num.text = `${has}/${max}`
    setStatusColor(this.lbl_num, has > 0)
    for (const row of this.list.children) (row as GuildBossItem).showState()
  }
}
