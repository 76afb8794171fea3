/*
 * Groups missions into regions keyed by id: chapters with their levels and drops, then sects with
 * two maps each, then the city.
 */
import { chapters } from '../../shared/world/chapters'
import type { RegionRow } from '../../shared/world/rows'
import { JOIN_LEVEL, sects } from '../../shared/world/sects'

/** By the number of the kind: what is won there beside experience. */
export const drops = ['', '武学币', '杀气', '强化石', '药材']

/**
 * Sect maps are numbered by formula: a sect with id 3 gets 100301 and 100302. Only chapters name a
 * drop.
 */
const rows: RegionRow[] = [
  ...chapters.map(({ g, name, lv, drop, levels }) => ({
    id: g,
    missionGroup: g,
    name,
    lv,
    drop: drops[drop]!,
    missionId: levels.map(({ id }) => ({ missionId: id, missionDrop: `装备、银两、${drops[drop]}` })),
  })),
  ...Object.values(sects).map(({ id, map, group }) => ({
    id: map,
    missionGroup: map,
    name: group,
    lv: JOIN_LEVEL,
    missionId: [1, 2].map((level) => ({ missionId: 100_000 + 100 * id + level })),
  })),
  { id: 2003, missionGroup: 2003, name: '襄阳城', lv: 1, missionId: [{ missionId: 200_003 }] },
]

export default Object.fromEntries(rows.map((row) => [row.id, row]))
