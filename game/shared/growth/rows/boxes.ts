import type { AwardRow } from '../../tables'
import { equipId, gemId, gemKinds } from '../ids'
import { equipPositions } from './equip'

export interface OptionalBoxRow {
  /** 1: pieces of equipment. */
  type: number
  detail: AwardRow[]
}

declare module '../../../../framework/data/tables' {
  interface ConfigTables {
    optional_box: OptionalBoxRow
  }
}

/** The tier that is worn when the box is found. */
const BOX_TIER = 5

/** What a box offers to choose from. */
export const optionalBox: Record<string, OptionalBoxRow> = {
  1: {
    type: 1,
    detail: equipPositions.map((position) => ({ propId: equipId(BOX_TIER, position, 5), num: 1 })),
  },
  2: { type: 2, detail: gemKinds.map((kind) => ({ propId: gemId(kind, 2), num: 1 })) },
}
