import crossTomb from '../../game/resource/config/cross_tomb_forbidden_area.json'
import heroLand from '../../game/resource/config/hero_land_cross.json'
import tomb from '../../game/resource/config/tomb_forbidden_area.json'
import type { TrialRow } from '../../game/shared/tables'

type Rows<T> = Record<string, T>

/** Tables written as JSON, held against the types that client code reads them with. */
export const typedTables = [[heroLand, tomb, crossTomb] satisfies Rows<TrialRow>[]]
