import { PropId } from '../../propIds'
import type { AwardRow } from '../../tables'
import { sectWarBosses } from '../../world/monsters'
import { equipId, gemId } from '../ids'
import { equipPositions, equipTierAt } from './equip'
import { byId } from './table'

/** What is won from whoever fights for a first disciple in a war of the sects. */
export interface SectWarRow {
  id: number
  mosterId: number
  /** `special` 1: for his owner; 2: for his owner too, with luck. */
  showAwards: (AwardRow & { special?: 1 | 2 })[]
}

declare module '../../../../framework/data/tables' {
  interface ConfigTables {
    group_new_event: SectWarRow
  }
}

const GRADE = 4

export const groupNewEvent = byId(
  sectWarBosses.map(({ id: mosterId, lv, exp }, at): SectWarRow => {
    // The next gear is found before it fits.
    const gear = equipId(equipTierAt(lv + 4), equipPositions[at % equipPositions.length]!, GRADE)
    return {
      id: at + 1,
      mosterId,
      showAwards: [
        { propId: PropId.exp, num: exp },
        { propId: PropId.respect, num: 20 },
        { propId: gear, num: 1, special: 1 },
        { propId: gemId('atk', Math.min(8, 1 + at)), num: 1, special: 2 },
      ],
    }
  }),
)
