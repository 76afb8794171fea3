import type { Socket } from '../../../framework/net/socket'
import type { CentreReply } from './serverList'

/**
 * What sessions and restarts set going in other parts of the start-up and the home shell. Each of those puts its own
 * function here when it is loaded; until then there is nobody to tell.
 */
export const sessionPorts = {
  /** Makes the game's push handler hear this socket too. */
  registerPushes: (_socket: Socket): void => {},
  /** The player is sent out of a fight that its server no longer carries. */
  leaveBattle: (): void => {},
  /** How the platform's accounts are called at the login centre. */
  loginType: (): string => '',
  setShareData: (_share: unknown): void => {},
  /** Where the player's address lies. */
  setLocateInfo: (_reply: CentreReply): void => {},
  /** The login centre knows this account as a developer's. */
  openDebugConsole: (): void => {},
  /** The login's whole way, and the shorter one with the server list at hand. */
  loginFlow: async (): Promise<void> => {},
  reLoginFlow: async (): Promise<void> => {},
  resetLogin: (_forget: boolean): void => {},
  showNotices: (): void => {},
}
