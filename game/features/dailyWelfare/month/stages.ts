import type { TierRow } from '../../../shared/offers/rows/activity'

export interface Stage {
  /** By which the rows of a stage belong together. */
  key: number
  rows: TierRow[]
  /** Its last row, which the others lead to. */
  prize: TierRow
  /** How many of its rows were taken, from the first on. */
  taken: number
}

/** The stage of the first row that was not taken, else the last one. */
export function currentStage(all: readonly TierRow[], taken: readonly number[]): Stage | undefined {
  const isOpen = ({ value1 }: TierRow) => !taken.includes(Number(value1))
  const current = all.find(isOpen) ?? all.at(-1)
  if (!current) return undefined
  const rows = all.filter(({ unlock }) => unlock === current.unlock)
  const prize = rows.pop()!
  const first = rows.findIndex(isOpen)
  return { key: Number(prize.unlock), rows, prize, taken: first < 0 ? rows.length : first }
}

/** Pictures there are for these qualities only. */
export const artQuality = (quality = 0): number => ([4, 6, 8, 10].includes(quality) ? quality : 8)
