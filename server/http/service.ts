import type { GameHost } from '../gameHost'
import type { Params } from '../params'

export interface ServiceCall {
  host: GameHost
  params: Params
  /** Where the client reached this game, with scheme and without: "http://localhost:5173". */
  origin: string
  address: string
  port: string
  /** The machine that asks, or the one that stands between. */
  from: string
  /** What the answer has to wait for when the action is done. */
  afterwards(wait: () => Promise<void>): void
}

/** Answers the reply's fields; a failure is a thrown `Refusal`. */
export type Service = (call: ServiceCall) => object | undefined
/** One that takes its time writes only after it, each thing by itself: nothing takes it back. */
export type SlowService = (call: ServiceCall) => Promise<object>
export type Services = Record<string, Service | SlowService>
