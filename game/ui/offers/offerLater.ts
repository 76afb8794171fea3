import { errorHandler } from '../../../framework/net/errorHandler'
import type { Disposable } from '../../../framework/runtime/disposable'
import { on } from '../../../framework/runtime/events'
import { UI } from '../../../framework/ui/ui'
import { ComponentType, type UIComponent } from '../../../framework/ui/uiComponent'
import { laterAfterReward } from '../../core/flow/laterAfterReward'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { isGuideActive } from '../../core/session/sessionValues'
import { callLaterTwice } from '../../core/view/delays'
import { NoBoxRunner } from '../views/noBoxRunner'

/** Whoever is led by the hand from now on must not have it in his way. */
function stepAside(): void {
  const box = UI.getUIComponentAll<UIComponent>(ComponentType.Box).at(-1)
  if (box) on('is_guiding', (isLed) => isLed && UI.remove(box), null, box.disposeArr)
}

/** One is still loading what it shows. */
let isOpening = false
/** Offers that wait for the screen, by their names. */
const waiting = new Map<string, Disposable>()
onSessionEnd(() => {
  for (const wait of waiting.values()) wait.dispose()
  waiting.clear()
  isOpening = false
})

/**
 * Opens an offer that nobody has asked for: when the player neither fights nor hears of his progress, and has no box before
 * him. A later one of the same name takes its place.
 */
export function offerLater(name: string, open: () => unknown): void {
  laterAfterReward(name, () => waitForRoom(name, open))
}

function waitForRoom(name: string, open: () => unknown): void {
  const runner = new NoBoxRunner(() => {
    // The next of several boxes comes right after the one before.
    const look = async () => {
      waiting.delete(name)
      if (isGuideActive()) {
        waiting.set(
          name,
          on('is_guiding', () => waitForRoom(name, open)),
        )
        return
      }
      if (isOpening || UI.hasUIComponent(ComponentType.Box)) {
        waitForRoom(name, open)
        return
      }
      isOpening = true
      try {
        await open()
        stepAside()
      } catch (error) {
        errorHandler(error)
      }
      isOpening = false
    }
    waiting.set(name, callLaterTwice(look))
  })
  waiting.get(name)?.dispose()
  waiting.set(name, runner)
  runner.execute()
}
