import { tr } from '../../../framework/data/locale'
import { getUserField } from '../../core/player/userField'
import { leftSeconds } from '../../core/time/gameDay'
import { timeSecFormat } from '../../core/time/timeTexts'
import type { QuestRow } from '../../shared/world/rows'
import { TaskType } from '../../shared/world/taskType'

const counted = [TaskType.Achievement3, TaskType.PickItem4, TaskType.RunTime5]
/** Stages have numbers of their own, which say nothing beside a target. */
const uncounted = ['mainCheckpointProgress', 'branchCheckpointProgress']

/** What a quest asks for, and how far that is done. */
export function getTaskDesc(row: QuestRow, progress: number): string {
  const { text, type, value1 } = row
  const needed = row.value || 1
  if (type === TaskType.TimeCountDown11)
    return progress >= Number(needed) ? text : text + tr('main@remainTime', { time: timeLeft() })
  const isCounted = counted.includes(type) && !uncounted.includes(String(value1))
  return isCounted ? `${text} ${progress}/${needed}` : text
}

function timeLeft(): string {
  return timeSecFormat(leftSeconds(getUserField('mainTaskTs') ?? 0)) || `0${tr('main@sec')}`
}
