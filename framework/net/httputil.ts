import { getCache } from '../data/cache'
import { isDeveloper } from '../runtime/build'
import type { HttpEntry } from '../runtime/hooks'
import { platformPort } from '../runtime/platformPort'
import { type ErrorAdapter, type ErrorTable, getErrorText, setErrorAdapter } from './errorTexts'

/** May answer a call without the network: false, 0 or nothing lets the call go on. */
export type Monitor = (entry: HttpEntry) => unknown

/** What all of the client's HTTP calls and sockets share. */
class HttpSettings {
  private url = ''
  private security: boolean | undefined
  private securityKey = ''
  private debugMode = false
  private monitor: Monitor | null = null
  private readonly query = new Map<string, unknown>()

  /** Where route calls go when they name no address. */
  setUrl(url: string): void {
    this.url = url
  }

  getUrl(): string {
    return this.url
  }

  setSecurity(on: boolean): void {
    this.security = on
  }

  /** Secure sockets and services: as the page itself came, unless the start-up decides. */
  getSecurity(): boolean {
    return this.security ?? globalThis.location?.protocol === 'https:'
  }

  /** The text that route calls are signed with. */
  setSecurityKey(key: string): void {
    this.securityKey = key
  }

  getSecurityKey(): string {
    return this.securityKey
  }

  setDebugMode(on: boolean): void {
    this.debugMode = on
  }

  /** Traffic on the console is for developers who ask for it: players have the same page and platform. */
  getDebugMode(): boolean {
    return this.debugMode && isDeveloper()
  }

  setMonitor(monitor: Monitor | null): void {
    this.monitor = monitor
  }

  getMonitor(): Monitor | null {
    return this.monitor
  }

  setQuery(name: string | Record<string, unknown>, value?: unknown): void {
    if (typeof name === 'object') for (const [field, each] of Object.entries(name)) this.setQuery(field, each)
    else if (value == null) this.query.delete(name)
    else this.query.set(name, value)
  }

  getQuery(name: string): any {
    return this.query.get(name)
  }

  setErrorAdapter(source?: ErrorAdapter | ErrorTable | string): void {
    setErrorAdapter(source)
  }

  getErrorMesasge(status: number): string {
    return getErrorText(status)
  }

  getErrorMsg(status: number): string {
    return getErrorText(status)
  }

  /** The test platform's page for changing the player's record. */
  adjust(kind: string, newPage = false): void {
    if (platformPort.getPlatformInfo().name !== 'zorbit') return
    const page = this.url.replace('api.php', newPage ? 'adjust/index' : 'adjust.php')
    const player = (field: string) => getCache('User.getInfo', field)
    const query =
      kind === 'hash'
        ? `h=${encodeURIComponent(this.getQuery('h') ?? '')}`
        : `uId=${player('i.uId') ?? player('i.id')}&sId=${player('i.sId')}`
    globalThis.open(`${page}?${query}`, '_blank', 'noopener')
  }
}

export const httputil = new HttpSettings()
