import { errorHandler } from '../../../framework/net/errorHandler'
import type { Disposable } from '../../../framework/runtime/disposable'
import { on } from '../../../framework/runtime/events'
import { setTimeout } from '../../../framework/runtime/timers'
import { UI } from '../../../framework/ui/ui'
import { ComponentType, type UIComponent } from '../../../framework/ui/uiComponent'
import { laterAfterReward } from '../../core/flow/laterAfterReward'
import { forgetOffer, noteOffer } from '../../core/flow/missedOffers'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { isGuideActive } from '../../core/session/sessionValues'
import { serverNow } from '../../core/time/serverClock'
import { store, storedRecord } from '../../core/util/stored'
import { callLaterTwice } from '../../core/view/delays'
import { NoBoxRunner } from '../views/noBoxRunner'

/** Seconds for which players are left alone after an offer, also when they have been away meanwhile. */
const PAUSE = 1800
/** When the last one was seen. */
const seen = 'lastOffer'

const pauseLeft = (): number => (storedRecord<{ at: number }>(seen).at ?? 0) + PAUSE - serverNow()

function opened(): void {
  const box = UI.getUIComponentAll<UIComponent>(ComponentType.Box).at(-1)
  if (!box) return
  store(seen, { at: serverNow() })
  // Whoever is led by the hand from now on must not have it in his way.
  on('is_guiding', (isLed) => isLed && UI.remove(box), null, box.disposeArr)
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
 * Opens an offer that nobody has asked for: when the player neither fights nor hears of his progress, has no box before him
 * and was left alone for a while. A later one of the same name takes its place.
 */
export function offerLater(name: string, open: () => unknown): void {
  noteOffer(name)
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
      const left = pauseLeft()
      if (left > 0) {
        waiting.set(
          name,
          setTimeout(() => waitForRoom(name, open), null, 1000 * left),
        )
        return
      }
      isOpening = true
      forgetOffer(name)
      try {
        await open()
        opened()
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
