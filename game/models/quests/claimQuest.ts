import { isReply, mergedRequest } from '../../core/net/requests'
import type { RewardEntry } from '../../core/types/records'

export type QuestKind = 'main' | 'group'

const routes = { main: 'tk.f', group: 'gp.tb' }

/** What the quest has paid; nothing when it was refused. Model and views may claim at the same time: the request is one. */
export async function claimQuest(kind: QuestKind, id: number): Promise<RewardEntry[] | undefined> {
  const reply = await mergedRequest<{ awds?: RewardEntry[] }>(routes[kind], { cId: id })
  return isReply(reply) ? (reply.awds ?? []) : undefined
}
