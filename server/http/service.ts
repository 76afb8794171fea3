import type { GameHost } from '../gameHost'
import type { Params } from '../params'

export interface ServiceCall {
  host: GameHost
  params: Params
  /** Where the client reached this game, with scheme and without: "http://localhost:5173". */
  origin: string
  address: string
  port: string
  /** What the answer has to wait for when the action is done. */
  afterwards(wait: () => Promise<void>): void
}

/** Answers the reply's fields; a failure is a thrown `Refusal`. */
export type Service = (call: ServiceCall) => object | undefined
export type Services = Record<string, Service>
