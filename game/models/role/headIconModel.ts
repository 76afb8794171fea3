/*
 * Pairs the player's portrait frames with their rows in the headicon table. DataCenter keeps the
 * models once the class is registered below, and frames are found there by the group of their row.
 */
import { BaseModel } from '../../../framework/data/models/baseModel'
import { DataCenter } from '../../../framework/data/models/dataCenter'
import { ModelInfo } from '../../../framework/data/models/modelInfo'
import { registerGlobal } from '../../core/util/registerGlobal'
import type { HeadIconRow } from '../../shared/growth/rows/honours'
import { tableRows } from '../tableRows'

/** A frame for the player's portrait. */
export class HeadIconModel extends BaseModel<{ cId: number } | null, HeadIconRow | null> {
  static readonly info = new ModelInfo('Show.getList', 'cId', 'cId as id', ['groupId'], 'l', (id) =>
    tableRows.row('headicon', id),
  )

  /** The first that the player has of a group. */
  static getByGroupId(groupId: number): HeadIconModel | null {
    return DataCenter.get(HeadIconModel, 'groupId', groupId)
  }

  /**
   * A model without a row answers 0 here and in groupId, so callers needn't test c.
   */
  get cId(): number {
    return this.c?.id ?? 0
  }

  get groupId(): number {
    return this.c?.groupId ?? 0
  }
}
DataCenter.injectionModel(HeadIconModel)
registerGlobal('HeadIconModel', HeadIconModel)
