/** Where the publisher wants its analytics. */
export interface TaInfo {
  open: number
  url?: string
  appId?: string
}

let socketEncrypt = 0
let taInfo: TaInfo | undefined

/** The latest word of the login services counts. */
export function setSocketEncrypt(value: unknown): void {
  socketEncrypt = Number(value)
}

export function isSocketEncrypt(): boolean {
  return socketEncrypt !== 0
}

export function setTaInfo(info: TaInfo): void {
  taInfo = info
}

export function isTaOpen(): boolean {
  return taInfo?.open === 1
}

export function getTaUrl(): string {
  return taInfo?.url ?? ''
}

export function getTaAppId(): string | undefined {
  return taInfo?.appId
}
