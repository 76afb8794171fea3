import { type CacheKey, cache } from '../../../framework/data/cache'
import { getConfig } from '../../../framework/data/tables'
import { on } from '../../../framework/runtime/events'
import { singleton } from '../../../framework/runtime/singleton'
import { ActivityManager } from '../../core/activity/activityManager'
import { isReply, socketRequest } from '../../core/net/requests'
import { checkCondition } from '../../core/player/conditions'
import { isGmMode } from '../../core/session/accountFlags'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { hostingActivity } from '../../shared/world/hosting'
import type { MissionRow, RegionRow } from '../../shared/world/rows'
import { awaitHandover, getHosting, isCrossMap } from './crossHosting'
import type { MissionBoss } from './missionBoss'
import { MissionModel } from './missionModel'
import { firstSectMission, type MissionRecord, mapCdOf, missionRecords, setMapCd } from './missionRecords'
import { loadReminders } from './reminders'

/** Its boss may be missing in the server's list; an old record must not stay then. */
const mayBeMissing = 1102

const serversKey: CacheKey = 'ServerBoss.getList'

interface BossReply {
  l: Record<string, MissionRecord>
  /** 1: ports are paths. */
  p?: number
  /** Opens the cross servers. */
  t?: string
}

/** A map as the list of all bosses shows it. */
export interface WorldMapEntry {
  mapId: number
  bossLv: number
  conf: MissionRow
  bossList: MissionBoss[]
  mapList: MissionModel[]
  isCross: boolean
}

const isShown = ({ mapC }: MissionModel) => !!mapC && checkCondition({ taskId: mapC.showTaskId }, false)

/** The levels of all chapters and their bosses, for this player. */
export class MissionBossList {
  static get i(): MissionBossList {
    return singleton(MissionBossList)
  }

  /** Where the first disciple of the player's sect patrols, and how often he was met today. */
  curBrotherMissionId = 0
  curBrotherCount = 0
  curBrotherMapId = 0

  private models: MissionModel[] | null = null

  constructor() {
    on('map_cd_change', setMapCd)
    on('mission_cross_change', this.resetCross, this, 999)
    ActivityManager.onActivityModify(hostingActivity, null, this.resetCross, this)
    cache.onCache(serversKey, this.resetServers, this)
    cache.onChange(serversKey, this.resetServers, this)
    onSessionEnd(() => this.forget())
    awaitHandover()
  }

  getList(): MissionModel[] {
    this.models ??= Object.values(getConfig('mission_json') ?? {})
      .filter(({ id }) => id < firstSectMission && id !== 101)
      .sort((a, b) => a.id - b.id)
      .map((row) => new MissionModel(row))
    return this.models
  }

  getModel(id: number | string): MissionModel | null {
    return this.getList().find(({ c }) => c.id === Number(id)) ?? null
  }

  /** The levels of those maps that the player sees. */
  getMapList(): MissionModel[] {
    return this.getList().filter(isShown)
  }

  getBossList(): MissionBoss[] {
    return this.getMapList().flatMap(({ bossList }) => bossList)
  }

  getBossModel(monster: number): MissionBoss | null {
    return this.getBossList().find(({ id }) => id === monster) ?? null
  }

  /** One entry for each map, the hardest first. */
  getWorldMapList(): WorldMapEntry[] {
    const maps = new Map<number, MissionModel[]>()
    for (const model of this.getMapList()) {
      const levels = maps.get(model.c.groupId)
      if (levels) levels.push(model)
      else maps.set(model.c.groupId, [model])
    }
    return [...maps]
      .map(([mapId, mapList]) => {
        const last = mapList.at(-1)!
        const bossList = mapList.flatMap((model) => model.getBossList())
        return { mapId, bossLv: last.mapC!.lv, conf: last.c, bossList, mapList, isCross: last.isCross }
      })
      .sort((a, b) => b.bossLv - a.bossLv)
  }

  checkMapIsCanInto(map: number, showTip = true): boolean {
    const row = getConfig('map_json', map)
    return !!row && checkCondition({ taskId: row.showTaskId }, showTip)
  }

  /** Asks how the bosses are; the callback runs only after an answer. */
  async req(ids?: number[] | null, callback?: (() => void) | null, isCross = false): Promise<void> {
    const reply = await (isCross ? askCross(ids) : socketRequest('m.e', ids ? { mId: ids } : {}))
    if (!isReply(reply)) return
    this.keep(reply as BossReply, isCross, !ids || ids.includes(mayBeMissing))
    callback?.()
  }

  reqByMission({ missionId, missionGroup }: RegionRow, callback?: () => void): Promise<void> {
    const ids = missionId.map((each) => each.missionId)
    return this.req(ids, callback, isCrossMap(missionGroup))
  }

  /** Marks the bosses whose return the player wants to hear of. */
  async getRevive(callback?: () => void): Promise<void> {
    if (await loadReminders()) callback?.()
  }

  private keep({ l, p, t }: BossReply, isCross: boolean, isComplete: boolean): void {
    const records = missionRecords(isCross)
    if (isComplete && !(mayBeMissing in l)) delete records[mayBeMissing]
    Object.assign(records, l)
    if (!isCross) return
    for (const record of Object.values(l)) records[record.id] = record
    cache.set(serversKey, { l: records, p, t })
  }

  private resetCross(): void {
    for (const model of this.models ?? []) model.resetCross()
    awaitHandover()
  }

  private resetServers(): void {
    for (const model of this.models ?? []) model.resetPData()
  }

  private forget(): void {
    this.models = null
    this.curBrotherMissionId = this.curBrotherCount = this.curBrotherMapId = 0
  }
}

function askCross(ids?: number[] | null) {
  const round = isGmMode() && { checkId: getHosting()?.idx }
  return socketRequest('cr.a', { name: 'mission', ...(ids && { id: ids }), ...round })
}

/** Until when the player may not come back to a mission. */
export function getMapCd(mission: number): number {
  const isCross = !!MissionBossList.i.getModel(mission)?.isCross
  return mapCdOf(mission, isCross)
}

/** The missions that give one kind of things, the hardest first. */
export function getMissionsByDrop(drop: number): MissionModel[] {
  return MissionBossList.i
    .getList()
    .filter(({ mapC, c }) => c.drop === drop && mapC && checkCondition({ taskId: mapC.entTaskId }, false))
    .reverse()
}
