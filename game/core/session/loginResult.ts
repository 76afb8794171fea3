/** What the platform's login found out about the player; other fields go to the login centre as they are. */
export interface LoginResult {
  uName?: string
  uPass?: string
  /** The platform could not log in. */
  fail?: boolean
  os?: string
  osVersion?: string
  device_model?: string
  channelId?: string | number
  idfa?: string
  deviceId?: string
  [field: string]: unknown
}

export interface GameChannel {
  gameId: number
  channelId: number
  uid?: string
  [field: string]: unknown
}

let loginResult: LoginResult | undefined
let gameChannel: GameChannel = { gameId: 1605, channelId: 1000 }

export function setLoginResult(result: LoginResult | undefined): void {
  loginResult = result
}

export function getLoginResult(): LoginResult | undefined {
  return loginResult
}

/** The publisher's record of the player's channel, replaced whole. */
export function setGameChannel(channel: GameChannel): void {
  gameChannel = channel
}

export function getGameChannel(): GameChannel {
  return gameChannel
}

/** A made-up login for tests of publisher editions; there is none unless the deployment's settings give one. */
let testLogin: LoginResult | undefined

export function setTestLogin(result: LoginResult | undefined): void {
  testLogin = result
}

export function isTestLogin(): boolean {
  return !!testLogin
}

export function testLoginResult(): LoginResult | undefined {
  return testLogin && { ...testLogin }
}
