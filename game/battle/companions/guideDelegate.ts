/*
 * Shows guide steps in a fight, now or after the next change of the main quest. Each time the
 * panel becomes visible the steps are tried in order; one that is not yet due may leave a listener
 * behind, which waits a moment, then for the last box to close, and tries again. Listener, timers
 * and box runner are kept in fields so that `dispose` can end whatever still waits.
 */
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { on, put } from '../../../framework/runtime/events'
import { setTimeout } from '../../../framework/runtime/timers'
import { isGuideStepPending, showFunGuideOnce } from '../../core/player/guides'
import { disposeNull } from '../../core/view/delays'
import { isVisibleOnStage } from '../../core/view/layout'
import { FunKey } from '../../shared/funKey'
import { NoBoxRunner } from '../../ui/views/noBoxRunner'
import type { FightDelegate } from '../../world/delegates/fightDelegate'
import type { FightPanel } from '../panel/fightPanel'

const firstMap = 201
const afterQuestMs = 200

/** Shows a new player around in the first maps. */
export class GuideDelegate {
  /** Hears of quests while a step is still to come. */
  private _expGuide: Disposable | null = null
  /** Waits until the player has no box before him. */
  private _boxListener: Disposable | null = null
  private timers: Disposable[] = []

  constructor(
    readonly panel: FightPanel,
    readonly delegate: FightDelegate,
  ) {}

  init(): void {
    if (this.delegate.cId === firstMap) showFunGuideOnce(FunKey.gusuTip)
    this.onVisible()
  }

  onVisible(): void {
    this.expIntro()
    this.autoFight()
  }

  private expIntro(): void {
    if (this.delegate.cId === firstMap) this.showWhenDue(FunKey.expIntro, () => this.hideTip())
  }

  private autoFight(): void {
    this.showWhenDue(FunKey.autoFight, () => put('force_close_btn_more'))
  }

  private hideTip(): void {
    const tip = this.panel.cop_top?.g_tip
    if (tip) tip.visible = false
  }

  /** At once, or after the quest that leads to it: the first of the steps takes its turn. */
  private showWhenDue(step: FunKey, prepare: () => void): void {
    const show = () => {
      // Comes before `prepare`, so that nothing is hidden or closed for a step that does not show.
      if (!isGuideStepPending(step)) return false
      prepare()
      showFunGuideOnce(step)
      return true
    }
    // There is one listener at most. In the first map `expIntro` is tried first; if it takes the
    // listener, `autoFight` is not tried again before the next `onVisible`.
    if (show() || this._expGuide) return
    this._expGuide = on('main_task_change', () => {
      // Adds to the timers instead of replacing them: a second quest change within the 200 ms must
      // not lose the first timer, or `dispose` could not stop it.
      this.timers = [setTimeout(() => this.showWithoutBox(show), null, afterQuestMs), ...this.timers]
    })
  }

  private showWithoutBox(show: () => unknown): void {
    if (this._boxListener) return
    // The runner may call back while `execute` is still running. Without this flag the finished
    // runner would then be stored as the listener, and the check above would turn away all later
    // tries.
    let hasRun = false
    const runner = new NoBoxRunner(() => {
      hasRun = true
      this._boxListener = null
      if (isVisibleOnStage(this.panel)) show()
    }).execute()
    if (!hasRun) this._boxListener = runner
  }

  dispose(): void {
    this._expGuide = disposeNull(this._expGuide)
    this._boxListener = disposeNull(this._boxListener)
    this.timers = dispose(this.timers)
  }
}
