import { getConfig } from '../../../framework/data/tables'
import type { Quest } from '../../shared/world/quests'

/** The main quest that has to be completed before this one can begin. */
export function getCompleteTaskId(taskId: number): Quest | undefined {
  const rows = Object.values(getConfig<Record<string, Quest> | null>('main_task_json') ?? {})
  return rows.find(({ id }) => id === taskId - 1)
}
