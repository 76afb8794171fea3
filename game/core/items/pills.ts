import { getConfig } from '../../../framework/data/tables'
import { getBlock } from '../net/getBlock'
import { getLevelRow } from '../player/levelRow'
import { getUserField } from '../player/userField'

/** Each level allows so many pills of each quality. */
function limitOf(pillId: number): number {
  const quality = getConfig('pill_json', pillId)?.quality
  return getLevelRow('level_json', getUserField('lv'))[`pillLimit${quality ?? 0}`] ?? 0
}

function timesTaken(pillId: number): number {
  return (getBlock('TakePill.getList')?.l ?? []).find(({ cId }) => cId === pillId)?.num ?? 0
}

/** A pill that the player never took is offered even where none is allowed. */
export function isPillLimitReached(pillId: number): boolean {
  const taken = timesTaken(pillId)
  return taken > 0 && taken >= limitOf(pillId)
}

export function getPillLeft(pillId: number): number {
  return Math.max(0, limitOf(pillId) - timesTaken(pillId))
}
