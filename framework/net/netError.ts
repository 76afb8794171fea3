import { maskSecrets, maskUrl } from '../runtime/secrets'
import { getErrorText } from './errorTexts'

export type MessageParams = Record<string, unknown>

/** A request that failed: at the server, on the way, or because it could not be made. */
export class NetError extends Error {
  readonly mp?: MessageParams
  route?: string
  url?: string

  constructor(
    readonly status: number,
    message?: string | MessageParams | null,
    mp?: MessageParams,
  ) {
    const params = typeof message === 'object' && message ? message : mp
    super(formatMPMsg((typeof message === 'string' && message) || getErrorText(status), params))
    this.mp = params
  }

  setRoute(route: string): this {
    this.route = route
    return this
  }

  /** Addresses end up in messages and uploads, so their secrets stay out from the start. */
  setUrl(url: string, data?: unknown): this {
    this.url = maskUrl(url) + (data === undefined ? '' : ` ---- ${JSON.stringify(maskSecrets(data))}`)
    return this
  }
}

/** Fills the first placeholder in braces, when the parameters have something to say there. */
export function formatMPMsg(message: string, mp?: MessageParams | null): string {
  return message.replace(/\{([^}]+)\}/, (whole, name: string) => {
    const value = mp && Object.hasOwn(mp, name) ? mp[name] : null
    return value && typeof value !== 'object' ? String(value) : whole
  })
}

/** Servers write success as the number 0, its text, or an empty text. A missing status is none. */
export function isSuccess(status: unknown): boolean {
  return status === 0 || status === '0' || status === ''
}
