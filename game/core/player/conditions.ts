import { tr } from '../../../framework/data/locale'
import { screens } from '../session/screens'
import type { Condition } from '../types/records'
import { getCompleteTaskId } from './completedTask'
import { getUserField } from './userField'

/** Whether the player has reached the level and the main quest; a tooltip says what is missing. */
export function checkCondition(condition: Condition, show = true, suffix = ''): boolean {
  const reason = getConditionText(condition, suffix)
  if (reason && show) screens.tooltip(reason)
  return !reason
}

/** What is missing, or an empty text. */
export function getConditionText({ lv, taskId }: Condition, suffix = ''): string {
  if (lv && effectiveLevel() < lv) return tr('main@needLv', { v: lv }) + suffix
  if (taskId && (getUserField('mainTask.id') ?? 0) < taskId)
    return tr('main@needTask', { v: questBefore(taskId) }) + suffix
  return ''
}

export function getLevelText({ lv }: { lv: number }): string {
  return tr('main@lv', { lv })
}

function effectiveLevel(): number {
  return Math.max(getUserField('lv') || 1, getUserField('mlv') || 1)
}

/** A quest is reached once the one before it is done, so that one is what players are told. */
function questBefore(taskId: number): string {
  const row = getCompleteTaskId(taskId)
  return row ? `${row.order}.${tr(row.name)}` : ''
}
