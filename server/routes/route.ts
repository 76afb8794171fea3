import type { ServerClock } from '../clock'
import type { Fights } from '../fight/fights'
import type { Params } from '../params'
import type { ClientView } from '../socket/clientView'
import type { Player } from '../world/player'
import type { World } from '../world/world'

/** The game that runs, for whatever acts in it. */
export interface Game {
  world: World
  clock: ServerClock
  fights: Fights
  /** Sends a push to a player who is in the game. It may be taken off its game. */
  push: (uId: number, type: string, data: object) => void
}

/** What a route has at hand. Whatever it changes on `player` or other players reaches their clients by itself. */
export interface Call extends Game {
  player: Player
  params: Params
  view: ClientView
  /** Path under which this game lies. */
  base: string
  /** Host and port by which the player's client reached the server. */
  address: string
  /** The player enters a place: what happens there is told on the connection of this request. */
  beginStay(): void
  /** Lets the player's client enter a cross server. */
  crossToken(): string
  /** The player hears the answer when all that has happened so far outlives a crash. */
  keepFirst(): void
}

/** Answers the fields of the reply; a failure is a thrown `Refusal`, and takes back whatever was changed before it. */
export type Route = (call: Call) => object | undefined

export type Routes = Record<string, Route>

/** Routes whose names begin with `prefix`. */
export function under<P extends string, R extends Routes>(prefix: P, routes: R) {
  const named = Object.entries(routes).map(([name, route]) => [prefix + name, route])
  return Object.fromEntries(named) as { [Name in keyof R & string as `${P}${Name}`]: R[Name] }
}
