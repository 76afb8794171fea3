import { getConfig } from '../../../framework/data/tables'
import { getUserField } from '../player/userField'
import { getGroupMissionId } from './sects'

/** The map of the world that leads to a region. */
const mapOfRegion = (region?: number) =>
  Object.values(getConfig('map_json') ?? {}).find(({ groupId }) => groupId === region)?.id

/** The region in which a mission lies. */
const regionOf = (mission: number) => getConfig('mission_json', mission)?.groupId

/** The sect in whose home a mission lies. */
export function getMissionGroup(mission: number): number | undefined {
  const map = mapOfRegion(getConfig('mission_region_json', regionOf(mission) ?? 0)?.missionGroup)
  return map && Object.values(getConfig('group_json') ?? {}).find((sect) => sect.map === map)?.id
}

/** Quests name the levels of the player's own sect so, whichever it is. */
const ownLevels: Record<number, boolean> = { 199999: true, 199998: false }

export function isOwnSectMission(mission: number | string): boolean {
  return Number(mission) in ownLevels
}

function realMission(mission: number | string): number {
  const inner = ownLevels[Number(mission)]
  return inner === undefined ? Number(mission) : getGroupMissionId(getUserField('group'), inner)
}

export function isSameMission(a?: number | string | null, b?: number | string | null): boolean {
  return !!a && !!b && realMission(a) === realMission(b)
}

export function isMissionOnMap(mission?: number | string | null, map?: number | string | null): boolean {
  if (!mission || !map) return false
  return mapOfRegion(regionOf(realMission(mission))) === Number(map)
}
