import type { LoginResult } from '../../core/session/loginResult'

/** What the adapters open in parts of the start-up that stand above them. */
export const platformPorts = {
  /** Asks the player for an account's name and password. */
  askAccount: (): Promise<LoginResult> => Promise.reject(new Error('no account dialog')),
}
