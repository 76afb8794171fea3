import { PropId } from '../propIds'
import type { AwardRow } from '../tables'

export interface Victim {
  lv: number
  isBoss?: boolean
  /** What its place is known for: 1 martial-art coins, 2 killing spirit, 3 strengthening stones, 4 herbs. */
  drop?: 1 | 2 | 3 | 4
}

/** What somebody leaves behind beside experience. */
export function spoils({ lv, isBoss, drop }: Victim, random: () => number): AwardRow[] {
  const coins = { propId: PropId.sc, num: isBoss ? 100 + 20 * lv : 5 + lv }
  if (isBoss) return [coins]
  if (drop === 1) return [coins, { propId: PropId.bc, num: 2 + Math.floor(lv / 5) }]
  if (drop === 2 && random() < 1 / 2) return [coins, { propId: PropId.ArmIntensify, num: 1 }]
  if (drop === 3) return [coins, { propId: PropId.qianghuashi, num: 2 }]
  return [coins]
}
