import { FightType } from '../../game/shared/fight'
import { villager } from '../../game/shared/world/places'
import type { Place } from './place'

export const CITY = 200_003

/** The constable, the teller of ranks and the chief escort. */
const people = [29, 30, 234]

/** Where players of an area stand when nothing else holds them: they meet, and nobody fights. */
export function cityOf(sId: number): Place {
  const sceneId = `main_${CITY}`
  return {
    key: `${sId} ${sceneId}`,
    ...{ sceneId, sId, cId: CITY, type: FightType.city, residents: 5 },
    lv: 1,
    pk: () => 0,
    reborns: 0,
    spawns: people.map((cId) => villager(cId)),
    shares: () => [],
  }
}
