import { getConfig } from '../../../framework/data/tables'
import type { MainTaskRow } from '../../shared/tables'

/** The main quest that has to be completed before this one can begin. */
export function getCompleteTaskId(taskId: number): MainTaskRow | undefined {
  const rows = Object.values(getConfig<Record<string, MainTaskRow> | null>('main_task_json') ?? {})
  return rows.find(({ id }) => id === taskId - 1)
}
