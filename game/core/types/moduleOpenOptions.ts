import type { BlockKey, RouteName } from '../net/replies'

/** A cached block that a feature needs before it opens. */
export interface PreRequest {
  route: RouteName
  /** Its cache key. The page of somebody else is fetched anew each time, and no route keeps it up to date. */
  cache: BlockKey | 'Player.getInfo'
  /** When the block must be fetched again: a test, or seconds after which it is old. */
  invalid?: number | ((block: any) => boolean)
  p?: Record<string, unknown>
}

/** What a feature's bundle needs around it when it is opened. Names are joined by "&". */
export interface ModuleOpenOptions<Exports = any> {
  source: () => Promise<Exports>
  name: string
  locale?: string
  theme?: string
  resGroup?: string
  getInfo?: PreRequest | PreRequest[]
  /** Shows the loading view every time. */
  noRecord?: boolean
}
