/*
 * Joins what the player has recorded of a manual with its row in the table, and answers what can
 * be worn, how long it works and how it is described. Models exist for manuals without a record
 * too, with `p` empty, so having a model does not mean owning the manual; `active` tells that. The
 * functions at the end need no model and go straight to the table by id, with the token in use
 * adding to the duration.
 */
import { tr } from '../../../framework/data/locale'
import { BaseModel } from '../../../framework/data/models/baseModel'
import { DataCenter } from '../../../framework/data/models/dataCenter'
import { ModelInfo } from '../../../framework/data/models/modelInfo'
import { getConfig } from '../../../framework/data/tables'
import { isInTombBossScene } from '../../core/fight/fightScene'
import { getItemRow } from '../../core/items/itemTables'
import { PropModel } from '../../core/items/propModel'
import { getUserField } from '../../core/player/userField'
import { uploadLog } from '../../core/report/uploadLog'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { registerGlobal } from '../../core/util/registerGlobal'
import { parseLabelHtml } from '../../core/view/richText'
import type { ManualRecord } from '../../shared/growth/holdings'
import type { ManualRow } from '../../shared/growth/rows/uniqueSkinSkill'
import { TokenItemModel } from '../token/tokenItemModel'
import { rateText } from './jueXueRules'

export const manualRow = (propId: number | string) =>
  getConfig<ManualRow | null>('unique_skin_skill_json', propId)

/** A secret manual: a further skill for fights, which wears it down. */
export class MijiModel extends BaseModel<ManualRecord | null, ManualRow | null> {
  static readonly info = new ModelInfo('cardEsoterica.getList', 'id', 'id as propId', [], 'l', manualRow)

  /** Activated and not worn since. */
  static newList: number[] = []

  /** One that the player has a record of. */
  static get(propId: number): MijiModel | null {
    // Goes by the record's `id`, so manuals without a record are not found, though a lookup by
    // `propId` finds them.
    return DataCenter.get(MijiModel, 'id', propId)
  }

  static getList(): MijiModel[] {
    return DataCenter.getList(MijiModel)
  }

  static get DressData(): MijiModel | null {
    // 0 means that nothing is worn.
    const worn = getUserField('cardEso')
    return worn ? MijiModel.get(worn) : null
  }

  static getConfList(): ManualRow[] {
    return Object.values(getConfig('unique_skin_skill_json') ?? {})
  }

  /** By grade, the best first. */
  static getClassifyList(): { grade: number; info: number[] }[] {
    const rows = MijiModel.getConfList()
    // The best grade has the lowest number. The comparison is needed because a plain sort goes by
    // text and would put 10 before 2.
    const grades = [...new Set(rows.map(({ grade }) => grade))].sort((a, b) => a - b)
    return grades.map((grade) => {
      return { grade, info: rows.filter((row) => row.grade === grade).map(({ propId }) => propId) }
    })
  }

  static isHasNew(): boolean {
    // Ids without a record are passed over, and so are manuals of the tomb while the player is
    // elsewhere.
    return MijiModel.newList.some((propId) => MijiModel.get(propId)?.canWear)
  }

  get conf(): ManualRow | null {
    return this.c
  }

  get cId(): number {
    return this.c?.propId ?? 0
  }

  get quality(): number {
    return getItemRow(this.cId)?.quality ?? 0
  }

  /** 2 once it is activated, 1 while its item waits in the bag. */
  get active(): 0 | 1 | 2 {
    // The record decides first, so further copies in the bag do not bring an activated manual back
    // to 1.
    if (this.p) return 2
    return PropModel.getNum(this.cId) > 0 ? 1 : 0
  }

  get canWear(): boolean {
    // An item in the bag is enough; it need not be activated yet.
    return this.active > 0 && (this.c?.limitScene !== 'tomb' || isInTombBossScene())
  }

  get isRed(): boolean {
    return false
  }

  get durability(): number {
    return this.p?.durability ?? 0
  }

  get isDress(): boolean {
    // A model without a row has id 0, which would otherwise match the 0 of a player who wears
    // nothing.
    return this.cId !== 0 && getUserField('cardEso') === this.cId
  }
}
DataCenter.injectionModel(MijiModel)
registerGlobal('MijiModel', MijiModel)
// The list is static and would otherwise carry one player's news into the next session.
onSessionEnd(() => {
  MijiModel.newList = []
})

/** Seconds until it can be released again. */
export function getMijiCD(propId: number, group: number): number {
  const row = manualRow(propId)
  if (!row) void uploadLog(`getMijiCD error:${propId} group:${group}`)
  // A waiting time of 0 becomes 1 too, not only a missing row. `group` serves the report alone.
  return row?.cd || 1
}

export function getMijiDuration(propId: number, group: number): number {
  const own = manualRow(propId)?.[`group${group}`]?.duration ?? 0
  return own + (TokenItemModel.getUseToken()?.c?.duration ?? 0)
}

/** Writes what the manual does for somebody of the player's sect. */
export function setMijiDesc(label: Parameters<typeof parseLabelHtml>[0], propId: number): void {
  const row = manualRow(propId)
  // A player without a sect reads the text of sect 1.
  const effect = row?.[`group${getUserField('group') || 1}`]
  // Without a row or an effect for the sect the label keeps whatever it showed before.
  if (!row || !effect) return
  const { rate, hurt, reduce = 0, duration, times } = effect
  // A `rate` marks a manual that strikes; any other is described by what it holds off, with two
  // decimals.
  const values = rate ? { rate: rateText(rate), hurt } : { reduce: reduce.toFixed(2) }
  label.text = tr(row.desc, { ...values, duration, times })
  parseLabelHtml(label)
}

/** Its shield is drawn before the fighter and not behind. */
export function isMijiFirstStratum(propId: number): boolean {
  const row = manualRow(propId)
  return row?.label === 2 && row.stratum === 1
}
