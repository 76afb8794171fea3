import { guard } from '../../../engine/events/failures'
import type { Disposable } from '../../../framework/runtime/disposable'
import { on } from '../../../framework/runtime/events'

/** Ahead of views that close and of the cache that is emptied: whoever cleans up may still read the player's data. */
const priority = 1000

const endings = new Set<() => void>()

/** One object for each player's time in the game. Nobody is there between one who has left and the next to enter. */
let session: object | null = {}
/** Another one whenever a player comes or goes, so that what happens between two players has a time of its own. */
let time = {}

/** The game server has let a player in. */
export function beginSession(): void {
  if (session) return
  session = {}
  time = {}
}

/** Nothing that the player has under way goes on. What belongs to them is cleared when they go back to the login. */
export function stopSession(): void {
  session = null
  time = {}
}

export function isInSession(): boolean {
  return !!session
}

/**
 * Whatever belongs to one player ends here: another may enter in the same page. Callers may register while their
 * module loads, since this one imports nothing of the game. The last to register ends first: it may still need the others.
 */
export function onSessionEnd(fn: () => void): Disposable {
  const ending = () => fn()
  endings.add(ending)
  return { dispose: () => endings.delete(ending) }
}

/** The callback while its player is there, afterwards nothing: for timers, hosts that answer, boxes that follow boxes. */
export function inSession<A extends unknown[]>(callback: (...args: A) => unknown): (...args: A) => void {
  const mine = session
  return (...args) => {
    if (mine && mine === session) callback(...args)
  }
}

/** The callback unless a player has come or gone meanwhile: for what is asked at the login and at a session's end, too. */
export function inTime(callback: () => unknown): () => void {
  const mine = time
  return () => {
    if (mine === time) callback()
  }
}

/** Settles as the work does, but never once its player has left: nobody is there for whom the caller could go on. */
export function whileInSession<T>(work: Promise<T>): Promise<T> {
  return new Promise((resolve, reject) => {
    work.then(inSession(resolve), inSession(reject))
  })
}

on(
  'dispose_game',
  () => {
    stopSession()
    for (const ending of [...endings].reverse()) guard(ending)
  },
  null,
  priority,
)
