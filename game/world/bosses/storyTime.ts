import { getUserField } from '../../core/player/userField'
import type { MissionRow } from '../../shared/world/rows'

/** While the main quests of a place run, it belongs to the story: its bosses are others, its name says so. */
export function isStoryTime({ task }: MissionRow): boolean {
  if (!task || task === '0') return false
  const [first, last = first] = task.split(',').map(Number)
  const quest = getUserField('mainTask.id')
  return first! <= quest && quest <= last!
}
