/*
 * Models the point boxes of the two seven-day events. The base takes the claim from the server
 * record `p` and the rewards from the config row `c`, with 0 or an empty list where these are
 * null. The two classes name different blocks and config sources, and their rows keep the points
 * under different fields. Both are injected into `DataCenter` at the end, through which the static
 * lookups go.
 */
import { BaseModel } from '../../../framework/data/models/baseModel'
import { DataCenter } from '../../../framework/data/models/dataCenter'
import type { ModelClass } from '../../../framework/data/models/modelInfo'
import { getConfig } from '../../../framework/data/tables'
import { getSevenDayTaskAgainConfig } from '../../core/activity/activityConfigs'
import { isRowForPlatform } from '../../core/activity/activityTables'
import { registerGlobal } from '../../core/util/registerGlobal'
import type { SevenDayBoxRow } from '../../shared/growth/rows/sevendayTask'
import type { AwardRow } from '../../shared/tables'
import { rowIn, taskInfo } from './taskModel'

/** A box for the points that the tasks of seven days give. */
abstract class SevenDayBoxBase extends BaseModel<
  { cId: number; award: number } | null,
  SevenDayBoxRow | null
> {
  static getById<T extends SevenDayBoxBase>(this: ModelClass<T>, id: number): T | null {
    return DataCenter.get(this, 'id', id)
  }

  static getList<T extends SevenDayBoxBase>(this: ModelClass<T>): T[] {
    return [...DataCenter.getList(this)]
  }

  get cId(): number {
    return this.c?.id ?? 0
  }

  get integration(): number {
    return this.getValue('integration', 0)
  }

  get award(): number {
    return this.p?.award ?? 0
  }

  get awards(): AwardRow[] {
    // Rows for other platforms are left out, so positions in this list may differ from those in
    // the config.
    return (this.c?.awards ?? []).filter(isRowForPlatform)
  }

  get item(): number | undefined {
    return this.c?.item
  }
}

export class SevenDayTaskBoxModel extends SevenDayBoxBase {
  static readonly info = taskInfo('SevenDayBox.getList', (id) => getConfig('sevenday_task_box_json', id))
}

export class SevenDayTaskBoxAgainModel extends SevenDayBoxBase {
  /**
   * The rows come from the activity's own config; while there is none, `rowIn` is handed
   * undefined.
   */
  static readonly info = taskInfo('SevenDayBoxAgain.getList', (id) =>
    rowIn(getSevenDayTaskAgainConfig()?.score, id),
  )

  override get integration(): number {
    // Rows of this event hold their points in `score`, so the base's lookup of `integration` is
    // replaced.
    return this.c?.score ?? 0
  }

  get isSp(): boolean {
    // `repeated.keepsake` takes the first award of the first box for which this is true.
    return this.c?.isShow === 1
  }
}

DataCenter.injectionModel(SevenDayTaskBoxModel)
DataCenter.injectionModel(SevenDayTaskBoxAgainModel)
registerGlobal('SevenDayTaskBoxModel', SevenDayTaskBoxModel)
