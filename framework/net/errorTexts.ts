import { resources } from '../../engine/resource/resourceManager'

/** Failures that the client itself finds. All other statuses come from the servers. */
export const netStatus = {
  illegalRoute: 2000,
  illegalUrl: 2001,
  illegalJson: 2002,
  ioError: 2003,
  /** A socket request ran out of time: what the network hooks hear, and what the caller gets. */
  timeout: 10000,
  requestTimeout: 10001,
} as const

const ownTexts: Record<number, string> = {
  [netStatus.illegalRoute]: 'illegal route',
  [netStatus.illegalUrl]: 'illegal url',
  [netStatus.illegalJson]: 'illegal json',
  [netStatus.ioError]: 'ioError',
}

export interface ErrorAdapter {
  getErrorMessage(status: number): string | null | undefined
}

export type ErrorTable = Record<string, string>

let adapter: ErrorAdapter | null = null

/** Takes an adapter, a table of texts by status, or the name of a resource that holds one. */
export function setErrorAdapter(source: ErrorAdapter | ErrorTable | string = 'error_json'): void {
  const given: unknown = typeof source === 'string' ? resources.get(source) : source
  if (typeof (given as ErrorAdapter)?.getErrorMessage === 'function') adapter = given as ErrorAdapter
  else {
    const table = new Map(Object.entries((given as ErrorTable) ?? {}))
    adapter = { getErrorMessage: (status) => table.get(String(status)) || null }
  }
}

export function getErrorText(status: number): string {
  return ownTexts[status] ?? (adapter?.getErrorMessage(status) || `error code:${status}`)
}
