import { levelGrowth, MAX_LEVEL } from '../../shared/levels'
import type { LevelRow } from '../../shared/tables'

/** Pills of a quality become useful only as the body grows: each quality opens ten levels after the one before. */
const pillLimits = (lv: number) =>
  Object.fromEntries(
    Array.from({ length: 11 }, (_, quality) => [
      `pillLimit${quality}`,
      Math.max(0, Math.min(50, Math.floor((lv - quality * 10) / 2) + 5)),
    ]),
  )

const awards = (lv: number) => {
  const list = [{ propId: 101, num: 500 + lv * 100 }]
  if (lv % 5 === 0) list.push({ propId: 102, num: 20 })
  if (lv % 10 === 0) list.push({ propId: 175, num: lv })
  return list
}

const levels: Record<string, LevelRow> = Object.fromEntries(
  Array.from({ length: MAX_LEVEL }, (_, i) => i + 1).map((lv) => [
    lv,
    { id: lv, ...levelGrowth(lv), awards: awards(lv), ...pillLimits(lv) },
  ]),
)
export default levels
