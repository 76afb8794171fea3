import { randomBytes } from 'node:crypto'
import { developmentKeys } from '../game/shared/services'
import type { NewRoleKind } from './features/birth'

export interface GameServerOptions {
  /** Opens the control address for tests. Never on where others can reach the server. */
  testing?: boolean
  /** Path under which this game lies, for several on one address: "/test/games/chat". */
  base?: string
  /** Where accounts and players outlive a restart; without it they live in memory only. */
  stateFile?: string
  /** Asks clients to encipher what they send on sockets. */
  encrypt?: boolean
  socketKey?: string
  signingKey?: string
  /** Signs what the publisher's till reports; without it the stand-in till has one of its own. */
  tillKey?: string
  /** Name and secret of the game master's login; without it there is none. */
  gameMaster?: { user: string; secret: string }
  /** How many players of the game's own live in each area. */
  residents?: number
  /** What a new account begins with: in play at its own face, in tests at home. */
  newRole?: NewRoleKind
}

export type Settings = ReturnType<typeof settingsFrom>

export function settingsFrom(options: GameServerOptions) {
  return {
    testing: options.testing ?? false,
    base: options.base ?? '',
    encrypt: options.encrypt ?? false,
    socketKey: options.socketKey ?? developmentKeys.socket,
    signingKey: options.signingKey ?? developmentKeys.signing,
    tillKey: options.tillKey ?? randomBytes(16).toString('hex'),
    gameMaster: options.gameMaster,
    residents: options.residents ?? 8,
    newRole: options.newRole ?? (options.testing ? 'complete' : 'fresh'),
  }
}
