/**
 * Where the services of a deployment lie on its own origin. A deployment that keeps them elsewhere sets
 * other addresses in the client's settings.
 */
export const servicePaths = {
  loginCentre: '/center-base/',
  userCentre: '/user-center/',
  statistics: '/center-base/stat',
  /** Stand-ins for publishers and runtimes, on the local game server only. */
  hosts: '/hosts/',
} as const

/** Keys for development only; a real deployment sets its own on both sides. */
export const developmentKeys = {
  /** Enciphers what the client sends on its sockets (16 characters). */
  socket: 'jianghu-dev-key1',
  /** Signs route calls over HTTP (9 characters). */
  signing: 'dev-sign1',
} as const
