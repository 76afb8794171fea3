import { onSessionEnd } from '../../core/session/onSessionEnd'

/** A boss as the server tells of it. */
export interface BossRecord {
  cId: number
  hp: number
  maxHp: number
  /** Server seconds of its return. */
  nextTime?: number
  /** Until when the player may not come back to its map. */
  cd?: number
  /** Until when the player may not fight it again. */
  lcd?: number
}

export interface MissionRecord {
  id: number
  ms: BossRecord[]
  /** Until when the player may not come back. */
  cd?: number
  /** Players there. */
  onNum?: number
  /** On a cross server: the group of servers that meet there, and its address. */
  gId?: number
  h?: string
  p?: number | string
}

/** Two bosses who take turns; the list always shows the second. */
export const twins = { mission: 2702, first: 290, shown: 289 }

/** Missions of sects begin here. */
export const firstSectMission = 100_101

type Records = Record<string, MissionRecord>

/** What the own server and the cross servers told last, by mission. */
let own: Records = {}
let cross: Records = {}

/**
 * The same end for maps that no list has told of: the grounds of sects are in none, and whoever follows a quest may not
 * have looked at any.
 */
const unlisted = new Map<number, number>()

onSessionEnd(() => {
  own = {}
  cross = {}
  unlisted.clear()
})

export function missionRecords(isCross: boolean): Records {
  return isCross ? cross : own
}

export function setMapCd(mission: number, cd: number): void {
  unlisted.set(mission, cd)
  for (const records of [own, cross]) if (records[mission]) records[mission].cd = cd
}

/** Until when the player may not come back to a map. */
export const mapCdOf = (mission: number, isCross: boolean): number =>
  missionRecords(isCross)[mission]?.cd ?? unlisted.get(mission) ?? 0
