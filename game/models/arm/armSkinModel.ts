/*
 * Joins the player's record of a weapon skin with its row in the `shenbing_skin` table, and
 * decides from both whether it can be worn. The models come from `DataCenter`, where the class is
 * registered as soon as it is defined. The ids of new skins are kept apart on the class itself and
 * resolved to models on each query.
 */
import { tr } from '../../../framework/data/locale'
import { BaseModel } from '../../../framework/data/models/baseModel'
import { DataCenter } from '../../../framework/data/models/dataCenter'
import { ModelInfo } from '../../../framework/data/models/modelInfo'
import { isInTombBossScene } from '../../core/fight/fightScene'
import { getUserField } from '../../core/player/userField'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { registerGlobal } from '../../core/util/registerGlobal'
import type { ArmSkinRecord } from '../../shared/growth/holdings'
import { skinWear } from '../../shared/growth/kinds'
import type { WeaponSkinRow } from '../../shared/growth/rows/shenbingSkin'
import { tableRows } from '../tableRows'

/** A skin of the divine weapon. */
export class ArmSkinModel extends BaseModel<ArmSkinRecord | null, WeaponSkinRow | null> {
  static readonly info = new ModelInfo('ArmSkin.getList', 'id', 'id', [], 'l', (id) =>
    tableRows.row('shenbing_skin', id),
  )

  /** Obtained and not worn since. */
  static newList: number[] = []

  static getList(): ArmSkinModel[] {
    return DataCenter.getList(ArmSkinModel)
  }

  static getSkinModelById(id: number): ArmSkinModel | null {
    return DataCenter.get(ArmSkinModel, 'id', id)
  }

  static getName(id: number): string {
    return tr(tableRows.row('shenbing_skin', id)?.name ?? '')
  }

  /**
   * An id without a model does not count, nor does a skin that cannot be worn at this moment.
   */
  static get isHasNew(): boolean {
    return ArmSkinModel.newList.some((id) => ArmSkinModel.getSkinModelById(id)?.isCanWear)
  }

  static get wearCost(): number {
    return skinWear[getUserField('group')] ?? 0
  }

  get data(): ArmSkinRecord | null {
    return this.p
  }

  get conf(): WeaponSkinRow | null {
    return this.c
  }

  get name(): string {
    return tr(this.c?.name ?? '')
  }

  /**
   * Needs a record with `du` above 0; a tomb skin also needs the boss scene of the tomb to be
   * open.
   */
  get isCanWear(): boolean {
    if (!this.p || (this.c?.limitScene === 'tomb' && !isInTombBossScene())) return false
    return this.p.du > 0
  }
}
DataCenter.injectionModel(ArmSkinModel)
registerGlobal('ArmSkinModel', ArmSkinModel)
// The list is static, so without this the next player would inherit the ids.
onSessionEnd(() => {
  ArmSkinModel.newList = []
})
