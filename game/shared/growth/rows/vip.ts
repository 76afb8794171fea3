import type { AwardRow } from '../../tables'
import { HOUR } from '../../time'
import { byId, count } from './table'

export interface VipRow {
  id: number
  /** Experience of a patron that the level takes. */
  totalVipExp: number
  /** Stamina purchases and free refreshes of shops a day. */
  powerTimes: number
  storeFree: number
  /** Percent more for tasks of the sect. */
  groupTask: number
  /** Most seconds of idle training that count. */
  time: number
  /** Immediate claims of idle training a day: those for nothing, and all. */
  freeGuaji: number
  guajiTime: number
  vipGift: AwardRow[]
  awards: AwardRow[]
  desc: string
}

declare module '../../../../framework/data/tables' {
  interface ConfigTables {
    vip: VipRow
  }
}

/** Marks a line that the level before it has not. */
const NEW = '{new}'
/** In yuan. */
const needs = [0, 6, 30, 98, 198, 328, 648, 998, 1998, 3280, 6480]

export const vip = byId(
  count(0, needs.length - 1).map((lv): VipRow => {
    const row = { powerTimes: 2 + lv, storeFree: 1 + Math.floor(lv / 2), groupTask: 2 * lv }
    const hours = 8 + lv
    const free = (at: number) => 1 + Math.floor(at / 3)
    const lines = [
      `每日可购买体力${row.powerTimes}次`,
      `每日免费刷新商店${row.storeFree}次`,
      `挂机收益最多累积${hours}小时`,
      `每日可受掌门传授${3 + lv}次`,
      `${lv && free(lv) > free(lv - 1) ? NEW : ''}其中免费${free(lv)}次`,
      ...(row.groupTask ? [`${lv === 1 ? NEW : ''}门派任务奖励+${row.groupTask}%`] : []),
    ]
    return {
      id: lv,
      totalVipExp: needs[lv]!,
      ...row,
      time: hours * HOUR,
      freeGuaji: free(lv),
      guajiTime: 3 + lv,
      vipGift: [],
      awards: lv ? [{ propId: 102, num: 50 * lv }] : [],
      desc: lines.join('\n'),
    }
  }),
)
