/*
 * Decides whether a map or mission is currently carried by another server, and announces the
 * moment when that changes. Both questions come down to the drop of a mission and the level of its
 * map, held against the running hosting activity. A single timer waits for the next edge of that
 * activity.
 */
import { getConfig } from '../../../framework/data/tables'
import type { Disposable } from '../../../framework/runtime/disposable'
import { put } from '../../../framework/runtime/events'
import { setTimeout } from '../../../framework/runtime/timers'
import { ActivityManager } from '../../core/activity/activityManager'
import type { RoundOf } from '../../core/net/replies'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { serverNow } from '../../core/time/serverClock'
import { carries, hostingActivity } from '../../shared/world/hosting'
import type { MapRow, MissionRow } from '../../shared/world/rows'

/**
 * May also give a round that has not begun; isHosted asks for a running one.
 */
export function getHosting(): RoundOf<typeof hostingActivity> | undefined {
  return ActivityManager.getActivity(hostingActivity)
}

const mapRow = (id: number) => getConfig('map_json', id)
const missionRow = (id: number) => getConfig('mission_json', id)

export function isCrossMission(mission: MissionRow | number): boolean {
  const row = typeof mission === 'number' ? missionRow(mission) : mission
  return !!row && isHosted(row.drop, mapRow(row.groupId)?.lv)
}

/** The first mission of a map speaks for all of them. */
export function isCrossMap(map: MapRow | number): boolean {
  const row = typeof map === 'number' ? mapRow(map) : map
  const region = row && getConfig('mission_region_json', row.groupId)
  const first = region?.missionId[0]
  // A map without a region or missions counts as not hosted.
  return !!first && isHosted(missionRow(first.missionId)?.drop, row?.lv)
}

function isHosted(drop?: number, lv?: number): boolean {
  const hosting = ActivityManager.isInActivity(hostingActivity)
  return !!hosting && carries(hosting, drop, lv)
}

/** The servers change hands a moment before players do, so that nobody comes too early. */
const handover = 200
let next: Disposable | undefined

// Keeps a timer of the last session from firing in the next.
onSessionEnd(() => next?.dispose())

/** Tells everybody when maps have changed servers. */
export function awaitHandover(): void {
  // Comes before the early return, so a round that has vanished also loses its timer.
  next?.dispose()
  const hosting = getHosting()
  if (!hosting) return
  const isRunning = !!ActivityManager.isInActivity(hostingActivity)
  // In milliseconds from now: a running round that ends in 30 seconds gives 30,200. An awardEnd of
  // 0 falls back to end.
  const edge =
    (isRunning ? hosting.awardEnd || hosting.end : hosting.start) * 1000 + handover - serverNow(false)
  // An edge already past sets no timer, and a timer serves one edge, so the next needs another
  // call.
  if (edge > 0) next = setTimeout(() => put('mission_cross_change'), null, edge)
}
