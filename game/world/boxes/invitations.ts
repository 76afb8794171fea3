import { kindOf } from '../../core/fight/fightKinds'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { isOver } from '../../core/time/gameDay'
import { serverNow } from '../../core/time/serverClock'
import { FightType } from '../../shared/fight'
import type { MapRow } from '../../shared/world/rows'
import { type FriendRecord, isOnline } from '../../ui/people/friendRows'
import type { FightDelegate } from '../delegates/fightDelegate'

/** Seconds until somebody may be called again. */
const patience = 15
const called = new Map<number, number>()

onSessionEnd(() => called.clear())

/** Until when a player must be left in peace; 0 when he may be called. */
export function calledUntil(uId: number): number {
  const end = (called.get(uId) ?? Number.NEGATIVE_INFINITY) + patience
  return isOver(end) ? 0 : end
}

export function noteCall(uId: number): void {
  called.set(uId, serverNow())
}

/** What the tables say of who may come to a scene. */
interface PlaceRow {
  lv?: number
  taskId?: number
  lvLimit?: number
}

type Place = FightDelegate & { mapConf?: MapRow | null; c?: PlaceRow | null }

/** Whom the scene would let in; nothing when no table knows it. Maps ask for a quest, all others for a level. */
export function whoMayCome(scene: FightDelegate): ((player: FriendRecord) => boolean) | undefined {
  const { mapConf, c } = scene as Place
  const type = scene.fightType()
  const isMap = type === FightType.worldboss
  const place: PlaceRow | null | undefined = isMap ? mapConf && { lv: mapConf.entTaskId } : c
  if (!place) return undefined
  const least = place.lv || place.taskId || 0
  const most = (!kindOf(type).ignoresLevelLimit && place.lvLimit) || Number.POSITIVE_INFINITY
  return (player) => {
    const reached = (isMap ? player.mainTaskId : player.lv) ?? 0
    return isOnline(player) && reached >= least && reached <= most
  }
}
