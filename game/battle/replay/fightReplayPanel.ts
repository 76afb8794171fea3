/*
 * Plays a recorded fight from its logs, one round per timer, and then leaves it to the delegate's
 * `drop` to show the result. `show` writes type, reply and callback to the one shared delegate,
 * the constructor copies them into `own`, and `leaveOnce` writes them back just before `drop`.
 * Between these ends `fightStart` and `replay` take turns: the one sets the timer, the other plays
 * a round and calls the first again, until a round has no logs.
 */
import type { Disposable } from '../../../framework/runtime/disposable'
import { setTimeout } from '../../../framework/runtime/timers'
import { UI } from '../../../framework/ui/ui'
import type { Button } from '../../../framework/ui/widgets/button'
import { serverNow } from '../../core/time/serverClock'
import { disposeNull } from '../../core/view/delays'
import type { FightType } from '../../shared/fight'
import type { FightDelegate } from '../../world/delegates/fightDelegate'
import { hangAtEdge } from '../panel/bars'
import { FightPanel } from '../panel/fightPanel'
import {
  FightReplayDelegate,
  type FightReply,
  fightReplayDelegate,
  type ReplayEnd,
} from './fightReplayDelegate'
import { type Called, calledByRound, waitBefore } from './rounds'

/** The last blows are still to land. */
const lastMomentsMs = 800
/** Companions stay until the next round says otherwise. */
const longTime = 1000

/** Shows a fight that the server has recorded, round by round. Guides play the rounds one by one. */
export class FightReplayPanel extends FightPanel {
  declare btn_skip?: Button
  protected round = 0
  protected called = new Map<number, Called[]>()
  protected timer: Disposable | null = null
  protected isLeaving = false
  /** The rules are shared by all records, but each ends with its own result. */
  protected readonly own: Pick<FightReplayDelegate, 'type' | 'dropRes' | 'callback'> | null

  static override show(type: FightType, reply: any, finish?: any): FightReplayPanel {
    // Has to come before the constructor, which reads these three fields back from the delegate.
    fightReplayDelegate.set(type, reply as FightReply, finish as ReplayEnd)
    return UI.openBox(new FightReplayPanel(type, reply, fightReplayDelegate))
  }

  constructor(type: FightType, reply: FightReply, delegate: FightDelegate, skin?: string) {
    super(type, reply, delegate, skin)
    const { type: kind, dropRes, callback } = delegate as FightReplayDelegate
    // With another kind of delegate `own` is null, and `leaveOnce` then leaves that delegate's
    // fields as they are.
    this.own = delegate instanceof FightReplayDelegate ? { type: kind, dropRes, callback } : null
  }

  override onReady(): void {
    super.onReady()
    for (const part of [this.btn_more, this.g_log, this.btn_invite, this.btn_back])
      if (part) part.visible = false
    if (this.btn_skip) {
      this.btn_skip.visible = true
      // At the edge of low screens as well, where the other buttons of fights stand.
      hangAtEdge(this, this.btn_skip)
      this.tap(this.btn_skip, this.skipFight, this)
    }
    this.placeLevels()
  }

  onAndroidBack(): void {
    this.skipFight()
  }

  override initView(first = true): void {
    super.initView(first)
    this.round = 0
    if (this._delegate.isGuide()) return
    this.called = calledByRound(this._data.callNpcs)
    this.fightStart()
  }

  /** Nobody can be chosen in a fight that is over. */
  override async selectTarget(): Promise<void> {}

  // Rounds

  fightStart(): void {
    this.removeReplay()
    // With times [0, 1500] the waits are 500 and 1500 ms, then the usual 1000 before `replay`
    // finds no third round and leaves.
    this.timer = setTimeout(() => this.replay(), null, waitBefore(this.round, this._data.logsTime))
  }

  fightPause(): void {
    this.removeReplay()
  }

  removeReplay(): void {
    this.timer = disposeNull(this.timer)
  }

  replay(): void {
    // Counted on before the round is played, so that `fightStart` after a pause goes on with the
    // next round and repeats none.
    const round = this.round++
    const logs = this._data.logs?.[round]
    if (!logs) {
      this.replayLeave()
      return
    }
    this.showCalled(this.called.get(round) ?? [])
    this.oneFight({ logs })
    this.fightStart()
  }

  protected showCalled(called: readonly Called[]): void {
    for (const head of [...this.monsterList, ...this.playerList, this.my]) {
      const record = head?.getUserInfo
      if (!head || !record) continue
      // The ids of `called` are object keys and therefore strings, while a head may hold a number.
      const mine = called.filter(({ fighter }) => String(fighter) === String(head.id))
      // Replaces the whole record: a head without calls in this round gets an empty one and so
      // loses the companions of the round before.
      record.cNpcs = Object.fromEntries(mine.map(({ npc }) => [npc, serverNow() + longTime]))
      head.refresh()
    }
  }

  // The end

  replayLeave(): void {
    this.leaveOnce(lastMomentsMs)
  }

  skipFight(): void {
    this.leaveOnce(0)
  }

  protected leaveOnce(ms: number): void {
    // The first request decides. A skip during the last 800 ms does not shorten them, and `drop`
    // is not called twice.
    if (this.isLeaving) return
    this.isLeaving = true
    const end = () => {
      this.removeReplay()
      // Another record may have been opened since and have put its own result into the shared
      // delegate.
      if (this.own) Object.assign(this._delegate, this.own)
      this._delegate.drop(() => UI.remove(this))
    }
    // Kept apart from `timer`, so that neither a pause nor the next round cancels the end. Rounds
    // that fall due in the meantime are still played.
    if (ms) setTimeout(end, null, ms, this.disposeArr)
    else end()
  }

  override onBack(): boolean {
    this.replayLeave()
    return true
  }

  override onExit(): void {
    this.removeReplay()
    super.onExit()
  }
}
