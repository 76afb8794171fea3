import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Disposable } from '../../../framework/runtime/disposable'
import { pull } from '../../../framework/runtime/events'
import { setInterval } from '../../../framework/runtime/timers'
import { UI } from '../../../framework/ui/ui'
import { ComponentType, type UIComponent } from '../../../framework/ui/uiComponent'
import { isGuideActive } from '../../core/session/sessionValues'
import { disposeNull } from '../../core/view/delays'
import { isDoingTask } from '../../models/quests/doingTask'
import { MainTaskModel } from '../../models/quests/mainTaskModel'
import { GotoFingerView } from '../../ui/gotoPointer/gotoFingerView'
import { endOfWay } from '../../ui/gotoPointer/gotoPointer'
import { isLoginWaiting } from '../menu/mapScenes'
import { isFighting } from './ownFighter'
import { isReadyFor } from './questWay'

/** From then on players know what the quest windows are for. */
const lastQuest = 12
const pollMs = 300

/**
 * Points at the main quest while the first quests last, unless something else has the player's attention: at whom it is
 * about where he stands there already, else at its window.
 */
export class FirstQuestsFinger {
  private finger: GotoFingerView | null = null
  private watch: Disposable | null = null

  constructor(
    private readonly view: UIComponent,
    private readonly findWindow: () => DisplayObject,
  ) {}

  check(): void {
    const { c, id } = MainTaskModel.i
    if (!c || id > lastQuest || isDoingTask()) {
      this.dispose()
      return
    }
    this.watch ??= setInterval(this.check, this, pollMs)
    // Before the first place stands, a tap would lead past whatever waits for the player there.
    const isBusy =
      isLoginWaiting() ||
      pull('isGGoto', false) ||
      isGuideActive() ||
      UI.hasUIComponent(ComponentType.Box) ||
      isFighting()
    this.pointAt(isBusy ? null : (this.findOpponent() ?? this.findWindow()))
  }

  dispose(): void {
    this.watch = disposeNull(this.watch)
    this.pointAt(null)
  }

  private findOpponent(): DisplayObject | null {
    const { c: row, isDone } = MainTaskModel.i
    return row?.goto && !isDone && isReadyFor(row) ? endOfWay(row.goto) : null
  }

  private pointAt(target: DisplayObject | null): void {
    if (!target?.stage) {
      if (this.finger && !target) this.finger.visible = false
      return
    }
    this.finger ??= this.view.addChild(new GotoFingerView())
    const middle = target.toGlobal(target.width / 2, target.height / 2)
    Object.assign(this.finger, this.view.toLocal(middle.x, middle.y), { visible: true })
  }
}
