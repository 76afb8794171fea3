import { singleton } from '../../../framework/runtime/singleton'
import { getKnightOrderConfig } from '../../core/activity/activityConfigs'
import { ActivityManager } from '../../core/activity/activityManager'
import type { RoundOf } from '../../core/net/replies'
import { registerGlobal } from '../../core/util/registerGlobal'
import type { KnightLevelRow } from '../../shared/growth/rows/knightOrder'
import { BOUGHT_LEVELS, EXTRA_COST, type PassLine as Line, passLevel } from '../../shared/offers/pass'
import type { AwardRow } from '../../shared/tables'

interface KnightOrderConfig {
  activity?: KnightLevelRow[]
  big?: { level: number; award: AwardRow }[]
}

type Order = RoundOf<'knightOrder'>

const record = () => ActivityManager.getActivity('knightOrder')

/** The chivalry order: levels with rewards for everybody, and more for those who bought it. */
export class KnightOrderModel {
  static get Inst(): KnightOrderModel {
    return singleton(KnightOrderModel)
  }

  /** Levels ahead whose rewards the offer counts as won at once. */
  readonly addLv = BOUGHT_LEVELS
  /** Diamonds for a level. */
  readonly expCost = EXTRA_COST
  /** Rows that the view has room for. */
  dir = 4

  getConf(): KnightOrderConfig | null {
    return getKnightOrderConfig()
  }

  get XSLdata(): KnightLevelRow[] {
    return this.getConf()?.activity ?? []
  }

  get maxNum(): number {
    return this.XSLdata.length
  }

  /** The great reward; lists put it first. */
  get specialData(): { level: number; award: AwardRow & { big: 1 } } | undefined {
    const big = this.getConf()?.big?.[0]
    return big && { ...big, award: { ...big.award, big: 1 } }
  }

  getProxy<Field extends keyof Order>(field: Field): Order[Field] | undefined {
    return record()?.[field]
  }

  getAwds(): Order['awardIndexes'] {
    return record()?.awardIndexes ?? {}
  }

  getLv(): number {
    return passLevel({ activity: this.XSLdata }, record()?.exp ?? 0)
  }

  /** Where the view scrolls to: the first level with something to take, or the next one to come. */
  get startIndex(): number {
    const order = record()
    if (!order) return 0
    const isBought = order.isBuy === 1
    const taken = this.getAwds()
    const lines: Line[] = isBought ? ['awards1', 'awards2'] : ['awards1']
    for (const [at, { id, exp, awards1 }] of this.XSLdata.entries()) {
      if (!awards1.length) continue
      const ahead = Math.min(at + this.dir, this.maxNum - 1)
      if ((order.exp ?? 0) < exp) return isBought ? ahead : this.dir
      if (lines.some((line) => !taken[id]?.includes(line))) return ahead
    }
    return isBought ? this.maxNum : this.dir
  }
}
registerGlobal('KnightOrderModel', KnightOrderModel)
