import { tr } from '../../../framework/data/locale'

const width = 30
const count = 7

/** Lists of bosses are cut into bands of levels, from 1–30 to 181–210. */
export interface LevelBand {
  min: number
  max: number
}

export const levelBands: readonly LevelBand[] = Array.from({ length: count }, (_, i) => ({
  min: i * width + 1,
  max: (i + 1) * width,
}))

export const isInBand = (level: number, { min, max }: LevelBand): boolean => level >= min && level <= max

export function bandName({ min, max }: LevelBand): string {
  return `${tr('main@lv', { lv: min })}-${tr('main@lv', { lv: max })}`
}
