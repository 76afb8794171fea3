/** One thing a scripted socket does. Without `after` it does it at once, in the order of the list. */
export interface Step {
  after?: number
  /** Fields of the reply's payload; `reqId` and `s: 0` are added. */
  reply?: Record<string, unknown>
  /** A message that answers nothing; `d` is its payload, other fields stand beside it. */
  push?: { t: string; d?: unknown; [field: string]: unknown }
  /** A whole envelope, for heartbeats and the like. */
  envelope?: unknown
  /** Body text sent as it stands, JSON or not. */
  text?: string
  /** Bytes sent as they stand, in hex. */
  bytes?: string
  /** Closes in good order, or breaks the connection. */
  close?: true
  drop?: true
}

/**
 * Route to what follows each of its requests: the n-th list for the n-th request, the last one from then on.
 * "open" is played when the socket opens, "*" for routes without an entry; a route without any is not answered.
 */
export type Script = Record<string, Step[] | Step[][]>

export const SCRIPT_PATH = '/test/socket'
export const CONTROL_PATH = '/test/faults'
export const TEST_GAME = /^\/test\/games\/[\w-]+(?=\/)/

/** Address of a socket that plays the script; `server` is the address of a test server or test game. */
export function scriptedUrl(server: string, script: Script): string {
  const url = new URL(server + SCRIPT_PATH)
  url.protocol = url.protocol.replace('http', 'ws')
  url.searchParams.set('script', JSON.stringify(script))
  return url.href
}
