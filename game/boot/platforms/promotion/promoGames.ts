import { functions } from '../../../../framework/runtime/functions'

/** Another game of the same maker. */
export interface PromoGameEntry {
  gameId: number | string
  appid: string
  extra_data?: Record<string, unknown>
  path?: string
  /** A picture, or with "json" in its name a movie. */
  icon: string
  name: string
  awards?: { num: number }[]
  /** Seconds to be spent there before it counts. */
  playTime?: number | string
  /** How many of a day's pleas for help are about it. */
  times?: number
  /** Seconds in the rotation. */
  showTime?: number
  /** "x,y,scaleX,scaleY" in the rotation. */
  layout?: string
  /** Leaves the rotation with its first tap. */
  once?: boolean
}

type Listener = () => void

const [leaving, returning] = [new Set<Listener>(), new Set<Listener>()]

const watchRuntime = functions.once(() => {
  const { wx } = globalThis as Record<string, any>
  wx?.onHide(() => leaving.forEach((listener) => void listener()))
  wx?.onShow(() => returning.forEach((listener) => void listener()))
})

/** For the run: the player goes to another game and comes back. */
export function followPlayer(whenBack: Listener, whenAway?: Listener): void {
  returning.add(whenBack)
  if (whenAway) leaving.add(whenAway)
  watchRuntime()
}
