import heroLand from '../../game/resource/config/hero_land_cross.json'
import type { TrialRow } from '../../game/shared/tables'

type Rows<T> = Record<string, T>

/** Tables written as JSON, held against the types that client code reads them with. */
export const typedTables = [[heroLand] satisfies Rows<TrialRow>[]]
