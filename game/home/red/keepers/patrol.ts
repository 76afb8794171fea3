import { getConfig } from '../../../../framework/data/tables'
import { on } from '../../../../framework/runtime/events'
import { getUserField } from '../../../core/player/userField'
import { MissionBossList } from '../../../world/bosses/missionBossList'

/** Where the first disciple of the player's sect patrols today; 0 when he stays at home. */
export function patrolMission(): number {
  if (!(getUserField('patrolMap') > 0)) return 0
  return getConfig('group_json', getUserField('group'))?.brotherMap ?? 0
}

/** Heads, the sect's map and the page of his stamina read it from the list of bosses. */
function tell(): void {
  const list = MissionBossList.i
  const mission = patrolMission()
  const map = Math.trunc(mission / 100)
  list.curBrotherMissionId = mission
  list.curBrotherCount = getUserField('patrolTimes') ?? 0
  list.curBrotherMapId = map > 0 && list.checkMapIsCanInto(map, false) ? map : 0
}

/** Ahead of those who read it when they hear the same. */
const beforeOthers = 1

for (const event of [
  ...(['game_inited', 'user_patrolMap_change', 'user_patrolTimes_change'] as const),
  ...(['main_task_change', 'user_group_change'] as const),
])
  on(event, tell, null, beforeOthers)
