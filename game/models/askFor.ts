import { isReply, socketRequest } from '../core/net/requests'

/** The server's answer, or nothing: the player has heard why. */
export async function askFor<T extends object>(route: string, p: object): Promise<T | undefined> {
  const reply = await socketRequest<T>(route, { ...p })
  return isReply(reply) ? reply : undefined
}
