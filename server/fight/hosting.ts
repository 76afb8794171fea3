import { EntryRefusal } from '../../game/shared/fight'
import { MAX_LEVEL } from '../../game/shared/levels'
import { findLevel } from '../../game/shared/world/chapters'
import { carries, type Hosting, hostingActivity } from '../../game/shared/world/hosting'
import { Refusal } from '../refusal'
import { isRunning, type Round } from '../world/activities'
import { happens } from '../world/calendar'
import type { Player } from '../world/player'
import type { World } from '../world/world'
import { isNamed } from './coolings'
import { doorOf } from './doors'
import { mapOf } from './maps'
import { type Place, places } from './place'
import { withThrone } from './throne'

declare module '../world/activities' {
  interface Seen {
    [hostingActivity]: Hosting
  }
}

/** Weekends belong to one kind of map at a time. */
happens({
  id: hostingActivity,
  days: [6, 7],
  at: [12],
  hours: 6,
  fields: (turn) => ({ range: [60, MAX_LEVEL], mapType: [1 + (Math.floor(turn / 2) % 4)] }),
})

/** Clients hear of the change by their own clock, a little late, and then go over by themselves. */
const HANDOVER = 2

/** The round in which other servers carry this level at that time. */
function hostingOf({ activities }: World, missionId: number, now: number): Hosting | undefined {
  const chapter = findLevel(missionId)
  return activities.list.find(
    (round): round is Round<typeof hostingActivity> =>
      round.id === hostingActivity &&
      isRunning(round, now, true) &&
      carries(round, chapter?.drop, chapter?.lv),
  )
}

/** Areas that are not named meet nobody else's players. */
const groupOf = ({ servers }: Hosting, sId: number) =>
  !servers?.length || servers.includes(sId) ? 1 : 1 + sId

/** The group of servers whose players meet this one on a level; nothing while it lies in his own area. */
export function meetingOf(world: World, { i }: Player, missionId: number, now: number): number | undefined {
  const hosting = hostingOf(world, missionId, now)
  return hosting && groupOf(hosting, i.sId)
}

/** The same map, for players of several areas. Reminders are for the boss at home. */
export function crossMapOf(missionId: number, group: number): Place {
  const { sId: _area, reminds: _own, ...map } = mapOf(missionId, 0)
  const sceneId = `mission_${missionId}_${group}`
  return withThrone({ ...map, key: sceneId, sceneId, cross: true, group })
}

places['cross mission'] = ({ params, fights }, cId) => {
  const group = params.int('gId')
  const map = crossMapOf(cId, group)
  map.admits = doorOf(cId, () => fights.isBossDead(crossMapOf(cId - 1, group)))
  return map
}

/** Whether this scene is that place, or the same map on another server. */
export const isSameMap = (sceneId: string, place: Place): boolean =>
  sceneId === place.sceneId ||
  (!!place.missionId && ['main', 'mission'].some((kind) => isNamed(sceneId, `${kind}_${place.missionId}`)))

/** Refuses who comes to the wrong server for a map; for a moment both take him. */
export function checkHosting(world: World, player: Player, { missionId, group }: Place, now: number): void {
  if (!missionId) return
  const meetings = [now, now - HANDOVER].map((time) => meetingOf(world, player, missionId, time))
  if (!meetings.includes(group)) throw new Refusal(EntryRefusal.moved, '此地已由其他服务器接管')
}
