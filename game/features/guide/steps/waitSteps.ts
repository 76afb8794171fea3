import type { BusEvents } from '../../../../framework/runtime/events'
import { on } from '../../../../framework/runtime/events'
import { setTimeout } from '../../../../framework/runtime/timers'
import { UI } from '../../../../framework/ui/ui'
import { ComponentType } from '../../../../framework/ui/uiComponent'
import { UIEvent } from '../../../../framework/ui/uiEvent'
import { FunUnlockManager } from '../../../core/gates/funUnlock'
import { getSessionValue, isGuideActive } from '../../../core/session/sessionValues'
import { addDisposableListener } from '../../../core/util/disposables'
import type { FunKey } from '../../../shared/funKey'
import type { GuideBit } from '../../../shared/guideBits'
import { lockTouch } from '../../../ui/views/touchLock'
import { GuideStep } from './guideStep'
import { startGuide } from './series'

/** For how long nothing can be touched, in seconds, where what a guide waits for never comes. */
export const longestLock = { answer: 10, fight: 60 }

/** Waits until something is so, and looks anew at each such event. */
abstract class UntilStep extends GuideStep {
  constructor(
    private readonly event: 'module_unlock' | 'main_task_change' | 'is_guiding',
    private readonly isSo: (...args: any[]) => boolean,
    /** Where this takes long, the guides behind it need not wait as well. */
    private readonly meanwhile?: GuideBit,
  ) {
    super()
  }

  protected override onExecute(): void {
    if (this.isSo()) {
      this.dispose()
      return
    }
    this.hold(on(this.event, (...args: unknown[]) => void (this.isSo(...args) && this.dispose())))
    if (this.meanwhile) void startGuide(this.meanwhile)
  }
}

/** Until news of the function have been told. */
export class UnlockWaitStep extends UntilStep {
  constructor(key: FunKey, meanwhile?: GuideBit) {
    super('module_unlock', (told?: FunKey) => told === key || FunUnlockManager.i.isOpen1(key), meanwhile)
  }
}

/** Until the player stands at the quest that opens the function. */
export class PreDoneWaitStep extends UntilStep {
  constructor(key: FunKey, meanwhile?: GuideBit) {
    const { i: unlocks } = FunUnlockManager
    super('main_task_change', () => unlocks.canPreDone(key) || unlocks.isOpen2(key), meanwhile)
  }
}

/** One guide at a time leads the player: another one waits here until that is over. */
export class CountInStep extends UntilStep {
  constructor() {
    super('is_guiding', () => this.run.isCounted || !isGuideActive())
  }

  override dispose(): void {
    this.run.countIn()
    super.dispose()
  }
}

export class CountOutStep extends GuideStep {
  protected override onExecute(): void {
    this.run.countOut()
    this.dispose()
  }
}

/** With `lock` nothing can be touched meanwhile, for so many seconds at most: then the guide goes on without the event. */
export class EventWaitStep extends GuideStep {
  constructor(
    private readonly event: string,
    private readonly lock = 0,
  ) {
    super()
  }

  protected override onExecute(): void {
    const { run, lock } = this
    const come = () => {
      run.resume()
      this.dispose()
    }
    this.hold(on(this.event as keyof BusEvents, come))
    if (!lock) {
      // Who was refused what the guide waits for may go elsewhere: quests must lead him there.
      this.hold(setTimeout(run.rest, run, longestLock.fight * 1000))
      return
    }
    this.hold({ dispose: lockTouch() })
    this.hold(setTimeout(this.dispose, this, lock * 1000))
  }
}

/** Until the first scene stands and the login no longer lies over everything. */
export class EnterGameWaitStep extends GuideStep {
  protected override onExecute(): void {
    if (getSessionValue('wait_enter_game_evt') !== 1) {
      this.dispose()
      return
    }
    console.log('等待进入游戏')
    const lock = { dispose: lockTouch() }
    this.hold(lock)
    this.hold(setTimeout(lock.dispose, null, longestLock.answer * 1000))
    this.hold(on('enter_game_evt', () => this.dispose()))
  }
}

/** Until so many boxes are left; without any there is nothing to wait for. */
export class WaitBoxesStep extends GuideStep {
  constructor(private readonly num = 0) {
    super()
  }

  protected override onExecute(): void {
    if (!this.check()) this.hold(addDisposableListener(UI.instance, UIEvent.REMOVE, this.check, this))
  }

  private check(): boolean {
    const { length } = UI.getUIComponentAll(ComponentType.Box)
    const isSo = length === this.num || !length
    if (isSo) this.dispose()
    return isSo
  }
}

export class DelayStep extends GuideStep {
  constructor(
    private readonly ms: number,
    private readonly lock = true,
  ) {
    super()
  }

  protected override onExecute(): void {
    if (this.lock) this.hold({ dispose: lockTouch() })
    this.hold(setTimeout(this.dispose, this, this.ms))
  }
}
