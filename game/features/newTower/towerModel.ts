import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { getBlock } from '../../core/net/getBlock'
import { toChineseNumber } from '../../core/view/wording'
import { FIRST_SWEEP, LAST_FLOOR, STAGES, SWEEPS, stageOf } from '../../shared/tower'
import type { TowerFloor } from '../../shared/world/tower'

/** How far the player has come: highest floor, highest ever, and daily rewards taken. */
interface Progress {
  f: number
  mf: number
  t: number
}

/** The climb as the player stands in it. */
export const TowerModel = {
  get p(): Progress {
    return getBlock('Tower.getInfo')?.i ?? { f: 0, mf: 0, t: 0 }
  },
  /** The one to fight next. */
  get floor(): number {
    return this.p.f + 1
  },
  get state(): number {
    return floorRow(this.floor).state
  },
  get bg(): number {
    return floorRow(this.floor).bg
  },
  /** Daily rewards left. */
  get times(): number {
    return SWEEPS - this.p.t
  },
  get isUnlocked(): boolean {
    return this.p.f >= FIRST_SWEEP
  },
  /** The one of today that costs nothing is still there. */
  get red(): boolean {
    return this.isUnlocked && this.p.t === 0
  },
}

/** Above the last floor there is none. */
export const floorRow = (id: number): TowerFloor =>
  getConfig<TowerFloor>('tower_new_json', String(Math.min(id, LAST_FLOOR)))!

export const LAST_STOREY = LAST_FLOOR / STAGES

/** Of a storey, the highest first. */
export const floorsOf = (storey: number): TowerFloor[] =>
  Array.from({ length: STAGES }, (_, at) => floorRow(storey * STAGES - at))

export const storeyName = (storey: number): string => tr('main@floor1', { v: toChineseNumber(storey) })
export const stageName = (id: number): string => tr('main@floor2', { v: stageOf(id) })
