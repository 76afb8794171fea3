import { isReply, socketRequest } from '../../core/net/requests'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { twins } from './missionRecords'

/**
 * The bosses whose return the player wants to hear of, by the numbers of the server. Several lists and boxes show the same
 * boss, and all of them read here.
 */
const awaited = new Set<number>()
let isKnown = false

onSessionEnd(() => {
  awaited.clear()
  isKnown = false
})

/** The server knows both twins by the first. */
const numberOf = (boss: number): number => (boss === twins.shown ? twins.first : boss)

export const isAwaited = (boss: number): boolean => awaited.has(numberOf(boss))

/** Asks for them once; false without an answer. */
export async function loadReminders(): Promise<boolean> {
  if (isKnown) return true
  const reply = await socketRequest('u.gns', { type: 'main' })
  if (!isReply(reply)) return false
  isKnown = true
  for (const boss of reply.l) awaited.add(numberOf(Number(boss)))
  return true
}

/** Asks the server to tell before the boss returns, or not to; false when it refused. */
export async function subscribeRevive({ id }: { id: number }, isOn: boolean): Promise<boolean> {
  const bId = numberOf(id)
  if (!isReply(await socketRequest('u.sns', { type: 'main', bId, isCheck: isOn ? 1 : 0 }))) return false
  if (isOn) awaited.add(bId)
  else awaited.delete(bId)
  return true
}
