export interface PlatformInfo {
  name: string
  version: string
}

/** What the framework asks of the platform layer, which stands above it and puts its own answers here at start. */
export interface PlatformPort {
  getPlatformInfo(): PlatformInfo
  /** What the platform's adapter registered under the name, or nothing. */
  getConstant(name: string): any
  /** A component of the adapter, such as "reload" or "clipboard". */
  getPlatComp(name: string): any
}

export const platformPort: PlatformPort = {
  getPlatformInfo: () => ({ name: 'zorbit', version: 'local' }),
  getConstant: () => undefined,
  getPlatComp: () => undefined,
}
