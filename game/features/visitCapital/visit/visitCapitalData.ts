import { getCache } from '../../../../framework/data/cache'
import { getConfig } from '../../../../framework/data/tables'
import { singleton } from '../../../../framework/runtime/singleton'
import { checkRes } from '../../../core/activity/activityConfigs'
import { ActivityManager } from '../../../core/activity/activityManager'
import type { RoundOf } from '../../../core/net/replies'
import { onSessionEnd } from '../../../core/session/onSessionEnd'
import { dayEnd } from '../../../core/time/gameDay'
import { palaceVisits } from '../../../models/palaceVisits'
import { learnServers, type PlaceServers } from '../../../scenes/event/placeServers'
import {
  type PalaceKind,
  type PalaceRow,
  PalaceStage,
  type PalaceStageRow,
  type PalaceVisit,
  stageId,
} from '../../../shared/events/palace'

const serverKey = 'CrossPalace.getServer'
const LOWEST = 30

/** What the screens of the palace know: of the visit that is played, on the own server or between several. */
export class VisitCapitalData {
  static get Instance(): VisitCapitalData {
    return singleton(VisitCapitalData)
  }

  actType: PalaceKind = 'palace'
  curLv = LOWEST
  /** The page about places has not opened by itself yet. */
  isOpenDetail = true
  get visits() {
    return palaceVisits[this.actType]
  }

  get actData(): Partial<PalaceVisit> {
    return this.visits.visit ?? {}
  }

  /** This visit's box has taken the key. */
  get isOpenBox(): boolean {
    return !this.actData.boxKey
  }

  get isCross(): boolean {
    return this.actType === 'crossPalace'
  }

  get record(): RoundOf<PalaceKind> | undefined {
    return ActivityManager.getActivity(this.actType)
  }

  get endTime(): number {
    return this.record?.end ?? dayEnd()
  }

  get awardEnd(): number {
    return this.record?.awardEnd ?? this.endTime
  }

  get serverData(): PlaceServers | undefined {
    return getCache<PlaceServers | undefined>(serverKey)
  }

  /** The row for the player's level, or the next below it. */
  get baseData(): PalaceRow | null {
    const rows = getConfig<Record<string, PalaceRow>>(this.visits.table) ?? {}
    const levels = Object.keys(rows).map(Number)
    const known = levels.filter((lv) => lv <= this.curLv)
    return rows[Math.max(...(known.length ? known : levels))] ?? null
  }

  stage(stage: PalaceStage): PalaceStageRow | undefined {
    return this.baseData?.mission[stage - 1]
  }

  stageById(id: number): PalaceStageRow | undefined {
    return this.baseData?.mission.find(({ missionId }) => missionId === id)
  }

  idOf(stage: PalaceStage): number {
    return stageId(this.actType, stage)
  }

  get boxIcon(): number {
    return this.stage(PalaceStage.treasure)?.boxIcon ?? 0
  }

  /** The round's design, and where its stages are. False: that could not be learnt, and the player has been told. */
  async getInitData(): Promise<boolean> {
    await checkRes(this.visits.table)
    return !this.isCross || learnServers(this.actType, serverKey)
  }

  reset(): void {
    Object.assign(this, { actType: 'palace', curLv: LOWEST, isOpenDetail: true })
  }
}

onSessionEnd(() => VisitCapitalData.Instance.reset())
