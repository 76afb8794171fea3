import { type Payment, paidRequest } from '../../core/net/payments'
import type { QuestKind } from './claimQuest'

const routes = { main: 'tk.e', group: 'gp.tc' } as const

/**
 * Something was done for a quest, or `line` of its dialogue heard. Sent like a payment: a connection that breaks meanwhile
 * must not make the player do it again.
 */
export function reportQuest(kind: QuestKind, cId: number, line?: number): Promise<Payment<'tk.e' | 'gp.tc'>> {
  return paidRequest(routes[kind], line ? { cId, pg: line } : { cId })
}
