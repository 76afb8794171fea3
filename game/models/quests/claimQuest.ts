import { paidRequest } from '../../core/net/payments'
import { isReply, merged } from '../../core/net/requests'
import type { RewardEntry } from '../../core/types/records'

export type QuestKind = 'main' | 'group'

const routes = { main: 'tk.f', group: 'gp.tb' } as const

/** What the quest has paid; nothing when it was refused. Model and views may claim at the same time: the request is one. */
export async function claimQuest(kind: QuestKind, id: number): Promise<RewardEntry[] | undefined> {
  const route = routes[kind]
  const claim = () => paidRequest(route, { cId: id })
  const reply = await merged(`${route}_${id}`, claim)
  return isReply(reply) ? reply.awds : undefined
}
