import type { Disposable } from '../../../framework/runtime/disposable'
import { setTimeout } from '../../../framework/runtime/timers'
import { FightHeadBase } from '../../battle/heads/fightHeadBase'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { disposeNull } from '../../core/view/delays'
import { releaseFeatureRes } from '../../ui/memory/resourceRelease'

const heads = 'VCFightHead'
const keep = -1
/** Milliseconds between a screen that closes and the next one, and until nobody needs the heads. */
const [GAP, IDLE] = [2000, 30_000]

/** What the screens of an event share stays while one of them follows the other. */
export class EventUpkeep {
  private isKept = false
  private exit: Disposable | null = null

  constructor(
    private readonly feature: string,
    /** One of its screens is open. */
    private readonly isOpen: () => boolean,
  ) {
    onSessionEnd(() => this.clean())
  }

  init(): void {
    if (this.isKept) return
    this.isKept = true
    FightHeadBase.destroyDelay(heads, keep)
  }

  /** The main screen has closed. */
  onExit(): void {
    this.exit?.dispose()
    this.exit = setTimeout(() => this.release(), null, GAP)
  }

  private release(): void {
    this.exit = null
    if (this.isOpen()) return
    releaseFeatureRes(this.feature)
    this.clean()
  }

  clean(): void {
    this.exit = disposeNull(this.exit)
    if (!this.isKept) return
    this.isKept = false
    FightHeadBase.destroyDelay(heads, IDLE)
  }
}
