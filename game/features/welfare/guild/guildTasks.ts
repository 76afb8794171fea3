import type { RewardEntry } from '../../../core/types/records'

type TaskStatus = 'open' | 'reached' | 'claimed'

/** What a guild has to reach, or one of its members. */
export interface GuildTask {
  id?: number
  name: string
  max: number
  value: number
  tasktype?: number | string
  /** The badge's rule. */
  funName: string
  status: TaskStatus
  awards: RewardEntry[]
  /** The request that claims it. */
  claim: [route: 'ac.ak' | 'ac.ao', params: Record<string, unknown>]
}

/** What was claimed stays so, though members have gone. Without a guild nothing is reached. */
export function progressOf(
  reached: number | undefined,
  goal: number,
  isTaken: boolean,
): Pick<GuildTask, 'value' | 'status'> {
  const isReached = reached !== undefined && reached >= goal
  return {
    value: isReached ? goal : (reached ?? 0),
    status: isTaken ? 'claimed' : isReached ? 'reached' : 'open',
  }
}

const order: readonly TaskStatus[] = ['reached', 'open', 'claimed']

export const sortTasks = (tasks: readonly GuildTask[]): GuildTask[] =>
  order.flatMap((status) => tasks.filter((task) => task.status === status))
