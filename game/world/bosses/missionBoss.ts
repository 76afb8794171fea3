import { getConfig } from '../../../framework/data/tables'
import { isOver } from '../../core/time/gameDay'
import type { MapRow, MissionRow, MonsterRow } from '../../shared/world/rows'
import { isCrossMission } from './crossHosting'
import { type BossRecord, type MissionRecord, missionRecords, twins } from './missionRecords'
import { isAwaited } from './reminders'
import { isStoryTime } from './storyTime'

export enum BossState {
  dead = 1,
  alive = 2,
  /** For maps whose bosses leave a box. */
  box = 3,
}

/** A boss that nothing is known of counts as alive and unhurt. */
const unknownHp = 100

/** Who stands for the ordinary monsters of a place that has none of its own. */
const standIns: Record<number, number> = { 1302: 168 }

/** A field boss as lists show it: all values follow from the last record of its mission. */
export class MissionBoss {
  readonly boxTime = -1
  readonly showTime = true
  readonly showKill = true
  private cross: boolean | undefined

  constructor(
    readonly id: number,
    readonly missionC: MissionRow,
  ) {}

  get isCross(): boolean {
    return (this.cross ??= isCrossMission(this.missionC))
  }

  /** The player is told before it returns. */
  get isSign(): boolean {
    return isAwaited(this.id)
  }

  resetCross(): void {
    this.cross = undefined
  }

  /** The server's record, or one that stands for what is not known. */
  get p(): BossRecord {
    const found = this.find()
    if (found && found.cId !== this.id) {
      const { hp, nextTime, cd } = found
      return { cId: twins.shown, hp: hp > 0 ? unknownHp : 0, maxHp: unknownHp, nextTime, cd }
    }
    return found ?? { cId: this.id, hp: unknownHp, maxHp: unknownHp, nextTime: 0, cd: 0 }
  }

  /** The server has really told of it. */
  get isReal(): boolean {
    return this.p.maxHp > unknownHp
  }

  get cd(): number {
    return (this.isReal ? this.p.cd : this.mission?.cd) ?? 0
  }

  get nextTime(): number {
    return (this.p.nextTime ?? 0) - 1
  }

  get state(): BossState {
    return this.p.hp > 0 || isOver(this.nextTime) ? BossState.alive : BossState.dead
  }

  get isAlive(): boolean {
    return this.state === BossState.alive
  }

  get hpPercent(): number {
    if (!this.isAlive) return 0
    const { hp, maxHp } = this.p
    return hp && maxHp ? hp / maxHp : 1
  }

  get onNum(): number {
    return this.mission?.onNum ?? 0
  }

  /** The player has fought it a moment ago. */
  get cding(): boolean {
    return !isOver(this.p.lcd ?? 0)
  }

  get name(): string | undefined {
    return this.monster?.name
  }

  get monsterLv(): number | undefined {
    return this.monster?.lv
  }

  get monsterIcon(): number | undefined {
    return this.monster?.icon
  }

  /** The frame of its portrait. */
  get cShow(): number | undefined {
    return this.monster?.cShow
  }

  get mapC(): MapRow | null {
    return getConfig('map_json', this.missionC.groupId)
  }

  /** The monster that stands for all ordinary ones of the place. */
  get monsterId(): number {
    const { id, monsterId, taskMonsterId } = this.missionC
    const listed = isStoryTime(this.missionC) ? taskMonsterId : monsterId
    return Number(listed?.split(',')[0]) || standIns[id] || 0
  }

  dataChange({ hp, maxHp, nextTime, cd }: Partial<BossRecord>): void {
    const record = this.find()
    if (record) Object.assign(record, { hp, maxHp }, nextTime !== undefined && { nextTime })
    if (cd !== undefined && this.mission) this.mission.cd = cd
  }

  private get monster(): MonsterRow | null {
    return getConfig('monster_json', this.id)
  }

  private get mission(): MissionRecord | undefined {
    return missionRecords(this.isCross)[this.missionC.id]
  }

  private find(): BossRecord | undefined {
    const { mission } = this
    const isTwin = this.missionC.id === twins.mission
    const found = mission?.ms.find(({ cId }) =>
      isTwin ? cId === twins.shown || cId === twins.first : cId === this.id,
    )
    if (found) found.cd = mission!.cd
    return found
  }
}
