import { errorHandler } from '../../../framework/net/errorHandler'
import { setTimeout } from '../../../framework/runtime/timers'
import type { FightHeadBase } from '../../battle/heads/fightHeadBase'
import type { FightPanel } from '../../battle/panel/fightPanel'
import { serverNow } from '../../core/time/serverClock'

/**
 * Takes something of the place up: a bar fills over it, then the server is asked for what comes of it. One at a time; who
 * goes to the other level or loses the connection meanwhile has taken nothing.
 */
export class PickUp {
  /** The level where one is under way, as an object of its own. */
  private running: { cId: number } | null = null

  constructor(
    private readonly panel: FightPanel,
    /** How long the bar runs. */
    private readonly seconds: number,
    /** From the tap to the request. */
    private readonly ms = seconds * 1000,
  ) {}

  get isBusy(): boolean {
    return !!this.running
  }

  stop(): void {
    this.running = null
  }

  begin(head: FightHeadBase, taken: (reply: any) => void): void {
    if (this.running) return
    const { cId } = this.panel._delegate
    const mine = { cId }
    this.running = mine
    head.setUserInfo({ timeSpot: serverNow() + this.seconds })
    setTimeout(() => this.take(mine, taken), null, this.ms, this.panel._mapDisposeArr)
  }

  private async take(mine: { cId: number }, taken: (reply: any) => void): Promise<void> {
    const { _delegate: delegate } = this.panel
    const isWanted = () => this.running === mine && this.panel.isEnter && delegate.cId === mine.cId
    try {
      const reply = isWanted() && (await delegate.selectTarget(-1, true))
      if (reply && isWanted()) taken(reply)
    } catch (error) {
      errorHandler(error)
    } finally {
      if (this.running === mine) this.running = null
    }
  }
}
