/*
 * Leads the player into an arena duel, shows the fight and closes it with one result. `show1`
 * loads the background, notes `start`, leaves the old scene and fills the shared `arenaDelegate`;
 * `enter` then fetches the snapshot and opens the panel. The end comes either as the answer to a
 * skip or a surrender, or from the scene through `gameOver` and `_overResList`, and both ways meet
 * in `showResult`. Whichever path is taken, `unlock` must be called, or the arena stays locked.
 */
import { resources } from '../../../../engine/resource/resourceManager'
import { errorHandler } from '../../../../framework/net/errorHandler'
import { put } from '../../../../framework/runtime/events'
import { UI } from '../../../../framework/ui/ui'
import type { Button } from '../../../../framework/ui/widgets/button'
import { FightPanel } from '../../../battle/panel/fightPanel'
import type { Unpaid } from '../../../core/net/requests'
import { isReply } from '../../../core/net/requests'
import { getUserField } from '../../../core/player/userField'
import { inSession } from '../../../core/session/onSessionEnd'
import { screens } from '../../../core/session/screens'
import { setSessionValue } from '../../../core/session/sessionValues'
import { serverNow } from '../../../core/time/serverClock'
import { setShownInLayout } from '../../../core/view/layout'
import type { DuelKind } from '../../../shared/arena'
import { type FightRole, type FightSnapshot, FightType } from '../../../shared/fight'
import { withLoading } from '../../../ui/loading/withLoading'
import { FullViewBehavior } from '../../../ui/views/fullViewBehavior'
import { attachModule } from '../../../ui/views/moduleBehavior'
import { normalizeBossAward } from '../../../world/bosses/bossAward'
import { Journey } from '../../../world/router/journey'
import { jumpTo } from '../../../world/router/jumpTo'
import { leaveSceneThen } from '../../../world/router/leaveScene'
import { getArenaInfo } from '../state'
import { arenaDelegate, type DuelOver } from './arenaDelegate'
import { ArenaResultBox, type DuelStart } from './arenaResultBox'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    /** No duel is under way: the arena can be touched again. */
    unlock_arena_fight: undefined
  }
}

const unlock = () => put('unlock_arena_fight')

/** Where the player stood before the duel. */
let start: DuelStart = { rank: 0, score: 0, time: 0 }

/** A duel. However it ends, its result is shown once, and the arena behind it is free again. */
export class ArenaFightPanel extends FightPanel {
  declare btn_skip?: Button
  private rival: FightRole
  /** The server has been asked for the end. */
  private isEnding = false

  static async show1(tId: number, fType: DuelKind, cross = false): Promise<void> {
    const { rank = 0, score = 0 } = getArenaInfo() ?? {}
    try {
      await withLoading(resources.load(cross ? 'bg_crosslunjian_fight_jpg' : 'bg_huashan_fight_jpg'))
    } catch (error) {
      errorHandler(error)
      unlock()
      return
    }
    // Taken before the old scene is left, since the result box compares this place with the new
    // one. The time also goes into `arenaDelegate.since`, and the box looks for news from that
    // moment on.
    start = { rank, score, time: serverNow() }
    const enter = () => {
      Object.assign(arenaDelegate, { cross, cId: getUserField('uId'), tId, fType, since: start.time })
      setSessionValue('arenaFight', 1)
      void ArenaFightPanel.enter()
    }
    // Once `enter` has run, unlocking is its business and later the panel's; here it is needed
    // only when the old scene was not left.
    if (!(await leaveSceneThen(enter))) unlock()
  }

  private static async enter(): Promise<void> {
    const journey = Journey.begin()
    let snapshot: FightSnapshot | undefined
    try {
      snapshot = await journey.enter(
        () => arenaDelegate.reconnect(),
        () => arenaDelegate.leave(),
      )
    } catch (error) {
      errorHandler(error)
    }
    // A snapshot without opponents means that there is no duel, as does a failed request. An
    // opened panel unlocks the arena in `onExit`, hence the early return.
    if (snapshot?.ms) {
      setSessionValue('wb_fp', getUserField('fp'))
      UI.openBox(new ArenaFightPanel(snapshot))
      return
    }
    // A player who is already on another journey is not pulled back, but the arena is unlocked in
    // either case.
    if (journey.isWanted()) jumpTo('none1')
    unlock()
  }

  constructor(snapshot: FightSnapshot) {
    super(FightType.lunjian, snapshot, arenaDelegate)
    // A copy of its own, because the name and id are still needed when the result shows, whatever
    // happens to the fighter in the snapshot.
    this.rival = Object.assign({}, snapshot.ms[0])
    // The arena stays open beneath it, and need not be drawn.
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    super.onReady()
    attachModule(this, 'lunjian')
    for (const part of [this.btn_more, this.g_log]) if (part) part.visible = false
    const { g_exp, scItem } = (this.cop_top ?? {}) as Record<string, Parameters<typeof setShownInLayout>[0]>
    for (const part of [g_exp, scItem]) if (part) setShownInLayout(part, false)
    if (this.btn_skip) {
      this.btn_skip.visible = true
      this.tap(this.btn_skip, this.skip, this)
    }
    this.placeLevels()
    for (const ground of [this.bg_fight, this.bg_fight1]) if (ground) ground.touchEnabled = false
    this.autoSelectTarget()
  }

  /** Also after a lost connection. */
  override autoSelectTarget(): void {
    void this.selectTarget(this.rival.id, this._delegate.sceneId())
  }

  override onExit(): void {
    super.onExit()
    unlock()
  }

  private async skip(): Promise<void> {
    if (this.needLeave()) await this.askForEnd(() => arenaDelegate.skip())
  }

  /** The answer is the result, unless the scene has told one by then. */
  private async askForEnd(ask: () => Promise<DuelOver | Unpaid>): Promise<void> {
    // Skipping and surrendering share this guard, so three quick taps send one request.
    if (this.isEnding) return
    this.isEnding = true
    const reply = await ask()
    // The order of the cases below matters. An answer with `addScore` is shown even if the panel
    // has gone; anything else needs the panel. Then a result waiting in `gameOver` comes first,
    // and `state` 1 frees both flags so that the scene can still tell the end. Without any result
    // the panel closes.
    const over = isReply(reply) ? reply : undefined
    // Also when the scene has gone meanwhile, as it does after a lost connection.
    if (over?.addScore !== undefined) this.showResult(over, () => this.leaveBattle())
    else if (!this.isEnter) return
    else if (this.gameOver.length) this.showWaiting()
    else if (over?.state === 1) this.isEnding = this._isClickBack = false
    else if (!this.hasResult) this.leaveBattle()
  }

  private get hasResult(): boolean {
    return UI.hasUIComponent(ArenaResultBox)
  }

  override onBack(clicked = false, keepResult = false, jump = true): boolean {
    // A click is answered with true at once, while the question is still open; what follows from
    // it happens in `askToLeave`.
    if (!clicked) return super.onBack(false, keepResult, jump)
    void this.askToLeave()
    return true
  }

  private async askToLeave(): Promise<void> {
    const answer = await screens.confirm({ text: 'arena@leaveTip' })
    if (!this.isEnter) return
    // Released before the answer is looked at, so that a no frees it as well.
    this._isClickBack = false
    if (answer !== 'yes' || this.hasResult) return
    // A result that is already waiting is shown without asking the server. A fallen player's first
    // yes only sets `_drop` through `meDrop`, and the second one leaves; a player still standing
    // surrenders by request.
    if (this.gameOver.length) this.showWaiting()
    // Nobody waits twice for a result that does not come.
    else if (this._meDie && this._drop) this.leaveBattle()
    else if (this._meDie) this.meDrop()
    else if (this.needLeave()) await this.askForEnd(() => arenaDelegate.leave())
  }

  private showWaiting(): void {
    // `delayOver` takes one timer off the queue at each call, so the loop comes to an end.
    while (this.gameOver.length) this.delayOver()
  }

  override delayOver(): void {
    const timer = this.gameOver.shift()
    if (!timer) return
    // The result may be shown ahead of its time, and the timer must not fire for it again. Timers
    // and results are taken off their queues in step, oldest first.
    timer.dispose()
    UI.remove('ConfirmSkin')
    const over = this._overResList.shift()
    if (!over) return
    const leave = () => this.leaveBattle()
    // `leave` serves as both handlers, so the panel closes even when the request fails.
    this.showResult(normalizeBossAward(over), () => void arenaDelegate.leave().then(leave, leave))
  }

  private showResult(over: DuelOver, closed: () => void): void {
    const box = UI.openBox(new ArenaResultBox(), start, over, this.rival)
    box.exit(
      inSession(() => {
        // If the panel has gone while the box was open, there is no battle left to leave.
        if (this.isEnter) closed()
      }),
    )
  }

  /** Nobody stands up again here: the result follows. */
  override meDrop(): void {
    this._drop = true
  }

  override showHideFighters(): void {}

  override leaveBattle(): void {
    put('update_common_activity_rank')
    // `FightResult` is the name that `ArenaResultBox` gives itself. These boxes belong to the duel
    // and go before the panel, whose removal then unlocks the arena through `onExit`.
    for (const box of ['FightResult', 'ConfirmSkin', 'CommonBuyCountPanel']) UI.remove(box)
    UI.remove(this)
  }
}
