import { cache } from '../../../framework/data/cache'
import { BaseModel } from '../../../framework/data/models/baseModel'
import { DataCenter } from '../../../framework/data/models/dataCenter'
import { ModelInfo } from '../../../framework/data/models/modelInfo'
import { getConfig } from '../../../framework/data/tables'
import { on } from '../../../framework/runtime/events'
import { getItemRow } from '../../core/items/itemTables'
import { PropModel } from '../../core/items/propModel'
import { getUserField } from '../../core/player/userField'
import { uploadLog } from '../../core/report/uploadLog'
import { onSessionEnd } from '../../core/session/onSessionEnd'
import { registerGlobal } from '../../core/util/registerGlobal'
import type { PillRow } from '../../shared/growth/rows/pill'
import type { AttributeKey, Attributes } from '../../shared/power'
import type { ItemRow } from '../../shared/tables'
import type { BagItem } from '../../shared/userRecord'
import { tableRows } from '../tableRows'

interface Ingredient {
  /** The recipe. */
  id: number
  propId: number
  num: number
}

/** The pills that the page shows, by grade, with their items, and what the first recipes take. */
interface Lists {
  pills: TakePillModel[][]
  props: PropModel[][]
  targets: Record<number, Ingredient>
}

/** Pills of a grade that the page has room for. */
const SHOWN = 3

/** What a badge asks about: both, or one of them. */
export enum PillRed {
  any = 0,
  take = 1,
  compound = 2,
}

/** A kind of pill, and how many the player has taken. */
export class TakePillModel extends BaseModel<BagItem | null, ItemRow | null> {
  static readonly info = new ModelInfo('TakePill.getList', 'cId', 'cId as id', [], 'l', getItemRow)

  private static built: Lists | null = null

  static get(id: number): TakePillModel | null {
    return DataCenter.get(TakePillModel, 'id', id)
  }

  static getList(): TakePillModel[] {
    return DataCenter.getList(TakePillModel)
  }

  static get pillList(): TakePillModel[][] {
    return TakePillModel.lists.pills
  }

  static get pillPropList(): PropModel[][] {
    return TakePillModel.lists.props
  }

  static get formulaTarget(): Record<number, Ingredient> {
    return TakePillModel.lists.targets
  }

  static getRed(): boolean {
    return TakePillModel.pillList.some((_, grade) => TakePillModel.getRedByIndex(grade))
  }

  static getRedByIndex(gradeIndex: number, kind = PillRed.any): boolean {
    const { pills, targets } = TakePillModel.lists
    return (pills[gradeIndex] ?? []).some((pill) => {
      const id = pill.c!.id
      const held = PropModel.getNum(id)
      if (kind !== PillRed.compound && held > 0 && pill.num < pill.max) return true
      const needed = targets[id]
      return kind !== PillRed.take && needed !== undefined && held >= needed.num
    })
  }

  /** The models belong to the player who leaves. */
  static disposeGame(): void {
    TakePillModel.built = null
  }

  /** What all pills taken add. With a type the others are there, but 0. */
  static getPillAttrs(type: AttributeKey | 'all' = 'all'): Attributes {
    const sum: Attributes = {}
    for (const { attr, num } of TakePillModel.getList())
      for (const { type: key, value } of attr)
        sum[key] = (sum[key] ?? 0) + (type === 'all' || type === key ? value * num : 0)
    return sum
  }

  private static get lists(): Lists {
    TakePillModel.built ??= buildLists()
    return TakePillModel.built
  }

  get pillConf(): PillRow | undefined {
    return this.c ? tableRows.row('pill', this.c.id) : undefined
  }

  get attr(): PillRow['attr'] {
    return this.pillConf?.attr ?? []
  }

  get quality(): number {
    return this.c?.quality ?? 0
  }

  get num(): number {
    return this.p?.num ?? 0
  }

  /** How many the player may take at this level. */
  get max(): number {
    const player = getUserField()
    const row = tableRows.row('level', player.lv)
    if (row) return row[`pillLimit${this.pillConf?.quality ?? 0}`] ?? 0
    const record = JSON.stringify(player)
    void uploadLog(`pillLimit1 of undefined userinfo(lv) ==> ${player.lv}  ===  ${record}`)
    return 1
  }
}
DataCenter.injectionModel(TakePillModel)
registerGlobal('TakePillModel', TakePillModel)
onSessionEnd(TakePillModel.disposeGame)
// Views that close may have asked once more while the player left.
cache.onCache('TakePill.getList', TakePillModel.disposeGame)
// A new bag has new models.
on('Reset.Bag.getList', TakePillModel.disposeGame)

function buildLists(): Lists {
  const lists: Lists = { pills: [], props: [], targets: {} }
  const rows = tableRows.ids('pill').map((id) => tableRows.row('pill', id)!)
  for (const { id, quality } of rows.sort((a, b) => a.id - b.id)) {
    const pills = (lists.pills[quality - 1] ??= [])
    const [pill, prop] = [TakePillModel.get(id), PropModel.get(id)]
    if (pills.length >= SHOWN || !pill || !prop) continue
    pills.push(pill)
    ;(lists.props[quality - 1] ??= []).push(prop)
    const needed = getConfig('formula_json', id)?.formula[0]
    if (needed) lists.targets[needed.propId] = needed
  }
  return lists
}
