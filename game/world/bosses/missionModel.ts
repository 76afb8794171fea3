/*
 * Wraps one mission row and works out, at the moment of asking, which of its bosses to show.
 * Ordinary and story bosses are built once in the constructor; getBossList then picks between them
 * by story time, the state of the first boss and the mission records. Whether the level is cross
 * and which cross record carries it are looked up lazily and kept, so whoever changes the facts
 * behind them must call resetCross or resetPData.
 */
import { getCache } from '../../../framework/data/cache'
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { checkCondition, getLevelText } from '../../core/player/conditions'
import type { MapRow, MissionRow } from '../../shared/world/rows'
import { isCrossMission } from './crossHosting'
import { MissionBoss } from './missionBoss'
import { type MissionRecord, missionRecords, twins } from './missionRecords'
import { isStoryTime } from './storyTime'

/** A place whose boss hides; another, angry one comes now and then in its place. */
const hideout = 1102

/** A level of the world's maps, with its bosses. */
export class MissionModel {
  readonly bossList: MissionBoss[]
  readonly taskBossList: MissionBoss[]
  readonly isJinLan = false
  /**
   * Undefined means not asked yet; a false answer is kept as well, because ??= only fills null or
   * undefined.
   */
  private cross: boolean | undefined
  private server: MissionRecord | undefined

  constructor(readonly c: MissionRow) {
    // Empty pieces are dropped, so '' gives no boss instead of one numbered 0, and '12,,15' gives
    // two.
    const bosses = (ids = '') =>
      ids
        .split(',')
        .filter(Boolean)
        .map((id) => new MissionBoss(Number(id), c))
    this.bossList = bosses(c.bossId)
    this.taskBossList = bosses(c.taskBossId)
  }

  get isCross(): boolean {
    return (this.cross ??= isCrossMission(this.c))
  }

  resetCross(): void {
    this.cross = undefined
    for (const boss of [...this.bossList, ...this.taskBossList]) boss.resetCross()
  }

  /** The cross server that carries it. */
  get pData(): MissionRecord | undefined {
    const servers = getCache<Record<string, MissionRecord>>('ServerBoss.getList', 'l', {})
    // Only a hit is kept: while no record has this id, each read searches the list again.
    return (this.server ??= Object.values(servers).find(({ id }) => id === this.c.id))
  }

  resetPData(): void {
    this.server = undefined
  }

  get gId(): number | undefined {
    return this.pData?.gId
  }

  get drop(): number {
    return this.c.drop
  }

  get mapC(): MapRow | null {
    return getConfig('map_json', this.c.groupId)
  }

  /** The bosses that show now. */
  getBossList(): MissionBoss[] {
    const [first, second] = this.bossList
    if (this.c.id === hideout && first && second) return [first.isReal ? first : second]
    // Swaps 290 for 289 in the kept list itself, and only once the records hold this mission. The
    // check on the first id keeps later calls from building the boss anew.
    if (this.c.id === twins.mission && first?.id === twins.first && missionRecords(this.isCross)[this.c.id])
      this.bossList[0] = new MissionBoss(twins.shown, this.c)
    return isStoryTime(this.c) ? this.taskBossList : this.bossList
  }

  isLock(showTip = false): boolean {
    return !checkCondition(this.c, showTip)
  }

  get lockStr(): string {
    return `(${tr('main@unlock', { name: getLevelText(this.c) })})`
  }
}
