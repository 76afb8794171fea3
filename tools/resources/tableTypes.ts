import crossExperience from '../../game/resource/config/cross_experience.json'
import crossTomb from '../../game/resource/config/cross_tomb_forbidden_area.json'
import factionDaily from '../../game/resource/config/faction_daily.json'
import fund from '../../game/resource/config/fund.json'
import heroLand from '../../game/resource/config/hero_land_cross.json'
import missionDaily from '../../game/resource/config/mission_daily.json'
import tomb from '../../game/resource/config/tomb_forbidden_area.json'
import yumenPass from '../../game/resource/config/yumen_pass_cross.json'
import type { FundRow, TrialRow } from '../../game/shared/tables'

type Rows<T> = Record<string, T>

/** Tables written as JSON, held against the types that client code reads them with. */
export const typedTables = [
  [
    missionDaily,
    factionDaily,
    crossExperience,
    heroLand,
    yumenPass,
    tomb,
    crossTomb,
  ] satisfies Rows<TrialRow>[],
  fund satisfies Rows<FundRow>,
]
