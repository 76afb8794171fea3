/** A cached block that a feature needs before it opens. */
export interface PreRequest {
  route: string
  /** Its cache key. */
  cache: string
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
