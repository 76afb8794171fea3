import { functions } from '../../../framework/runtime/functions'
import { onSessionEnd } from '../../core/session/onSessionEnd'

/** Whether the player has come to where he wanted to be. */
export type Outcome = 'arrived' | 'refused'

/** So long a place waits for the answer of another one that nobody wants any more. */
const patienceMs = 5000

/** The newest wish that nothing spoke against. */
let newest: Journey | undefined
/** What a server has been asked and not answered yet. */
let asked: Promise<unknown> | undefined

onSessionEnd(() => {
  newest = asked = undefined
})

/**
 * One way to another place, from the wish to the arrival. Only the newest counts, and servers are asked for one place at
 * a time: otherwise the order of their answers would decide where the player is.
 *
 * A new kind of place has a row in `roads.ts`: what is checked before he leaves, whether he is there already, and how he
 * gets in. Its panel's way in takes `Journey.current` first, loads what it needs, asks the server by `enter`, and shows
 * nothing unless the journey is still wanted; `scenes/cross/crossPanel.ts` does all that in a few lines.
 */
export class Journey {
  hasArrived = false

  static begin(): Journey {
    newest = new Journey()
    return newest
  }

  /** The one that the player is on. Whatever lets him into a scene takes it before it begins to load. */
  static get current(): Journey {
    return newest ?? Journey.begin()
  }

  /** False once he wants to be somewhere else. */
  isWanted(): boolean {
    return newest === this
  }

  /**
   * Asks a server to let the player in. Nothing: it refused, or he wants to be elsewhere by now and has been led out
   * again. Who sets up a scene for the question does so in `ask`: the former one may still need it.
   */
  async enter<T>(
    ask: () => Promise<T | null | undefined>,
    leave: () => Promise<unknown>,
  ): Promise<T | undefined> {
    while (asked && this.isWanted()) {
      const former = asked
      await functions.within(former, patienceMs)
      if (asked === former) asked = undefined
    }
    if (!this.isWanted()) return undefined
    const entry = this.arrive(ask, leave)
    const settled = entry.catch(() => {})
    asked = settled
    void settled.then(() => {
      if (asked === settled) asked = undefined
    })
    return entry
  }

  private async arrive<T>(
    ask: () => Promise<T | null | undefined>,
    leave: () => Promise<unknown>,
  ): Promise<T | undefined> {
    try {
      const snapshot = await ask()
      if (!snapshot) return undefined
      if (!this.isWanted()) {
        await leave()
        return undefined
      }
      this.hasArrived = true
      return snapshot
    } catch (error) {
      if (this.isWanted()) throw error
      return undefined
    }
  }
}
