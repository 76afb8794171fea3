/** The publisher's SDK as far as the client uses it. Failures are rejections with this record. */
export interface SdkFailure {
  code?: number
  msg?: string
}

interface SdkStatus {
  status: string
}

export interface SdkOrder {
  /** The price tier. */
  productID: number
  productName: string
  productDesc: string
  /** In hundredths of the currency's unit. */
  money: number
  roleID: number
  roleName: string
  roleLevel: number
  serverID: number
  serverName: string
  extension: string
  notifyUrl: string
  currency: string
  useBalance: false
}

interface SdkAdvert {
  show(): Promise<{ isEnded: boolean }>
  destory(): void
}

export interface SdkLogin {
  gameId: number
  channelId: number | string
  extData?: Record<string, unknown>
  /** Prices by tier and the currency's code, as JSON. */
  sdkExtData?: string
  [field: string]: unknown
}

export interface SdkEvents {
  logout: unknown
  auth: unknown
  exitGame: unknown
  endVideo: { code: number }
  plugin: { name: string }
}

export interface KemoSdk {
  init(options: { clipboard: boolean }): Promise<{ notchScreen?: unknown }>
  on<E extends keyof SdkEvents>(event: E, handler: (data: SdkEvents[E]) => void): { dispose(): void }
  login(): Promise<SdkLogin>
  logout(): void
  pay(order: SdkOrder): Promise<SdkStatus>
  hasRewardedVideo(): boolean
  getRewardedVideo(): SdkAdvert
  hasAuth(): boolean
  auth(): Promise<SdkStatus>
  hasShare(): boolean
  share(data: unknown): Promise<SdkStatus>
  copy(text: string): Promise<SdkStatus & { hasTip?: boolean }>
  hasOpenURL(): boolean
  openURL(url: string): void
  plugin(call: { name: string; data: unknown }): void
  taStat?(event: { eventName: string; eventData: Record<string, unknown> }): void
  stat(record: Record<string, unknown>): void
  hasActivity(): boolean
  openActivity(options: Record<string, unknown>): void
  getItem(key: string): unknown
  setItem(key: string, value: unknown): void
  getRecording(): unknown
  playVideo(path: string): void
  joinQQGroup(key: string): Promise<{ isQQorTIM: number }>
  showStoreScoreUI(kind: number): void
  uploadError(report: Record<string, string>): void
  bindAccount(): Promise<{ isBindType: boolean }>
  deleteAccount(): void
  showAccountCenter(): void
}

/** How the script of the SDK is asked for an instance; it gives none until it is ready. */
export interface SdkConfig {
  /** The block that counts. */
  name: string
  [block: string]: unknown
}

export type SdkFactory = (config: SdkConfig) => KemoSdk | null | undefined
