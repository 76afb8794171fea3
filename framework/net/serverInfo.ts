import { res } from '../data/resConfig'
import { platformPort } from '../runtime/platformPort'
import { httputil } from './httputil'

/** An address, or one for each platform and version; "otherwise" stands for those not named. */
export type AddressTable = string | Record<string, string | Record<string, string>>

/** The address for the running platform; nothing when the table has none. */
export function getServerUrl(
  table: AddressTable | undefined,
  { name, version } = platformPort.getPlatformInfo(),
): string | undefined {
  if (!table || typeof table === 'string') return table || undefined
  const entry = pick(table, name)
  return (typeof entry === 'object' ? pick(entry, version) : entry) || undefined
}

function pick<T>(table: Record<string, T>, key: string): T | undefined {
  return Object.hasOwn(table, key) ? table[key] : table.otherwise
}

export type ServiceAddresses = Partial<
  Record<'serverList' | 'request' | 'share' | 'socket' | 'remotePath', AddressTable>
>

/** Holds the addresses of a game whose services stand in its own configuration. */
export class ServerInfo {
  readonly serverUrl: string
  readonly shareUrl: string
  requestPath: string
  socketUrl: string

  constructor(addresses: ServiceAddresses) {
    const address = (name: keyof ServiceAddresses) => getServerUrl(addresses[name]) ?? ''
    this.serverUrl = address('serverList')
    this.shareUrl = address('share')
    this.socketUrl = address('socket')
    this.requestPath = address('request')
    if (this.requestPath) httputil.setUrl(this.requestUrl)
    res.addRemotePath(address('remotePath'))
  }

  get requestUrl(): string {
    return this.requestPath && `${this.requestPath.replace(/\/$/, '')}/api.php`
  }

  /** Takes the first server of a list. */
  initServer({ l: [server] }: { l: { api: string; wsHost: string; wsPort: string | number }[] }): void {
    this.requestPath = server.api
    this.socketUrl = `ws://${server.wsHost}:${server.wsPort}`
    httputil.setUrl(this.requestUrl)
  }
}
