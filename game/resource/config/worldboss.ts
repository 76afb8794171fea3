/*
 * Derives a row of costs and shown rewards for each named boss or monster that stands in a chapter
 * level, keyed by its id. Level and experience come from the shared monster table, and the
 * chapter's `drop` picks the coin that ordinary monsters give.
 */
import { FightHeadType } from '../../shared/fight'
import { equipId } from '../../shared/growth/ids'
import { equipTierAt } from '../../shared/growth/rows/equip'
import { chapters } from '../../shared/world/chapters'
import { monsters } from '../../shared/world/monsters'
import type { WorldBossRow } from '../../shared/world/rows'

/** Coin of the place, by its kind. */
const kindItems = [0, 109, 172, 175, 1061]
/** The next gear is found before it fits. */
const gear = (lv: number, grade: number) => equipId(equipTierAt(lv + 4), 1, grade)

/**
 * A creature in several levels yields several rows, and the last one stays. Its id must exist in
 * `monsters`, or loading throws.
 */
const rows = chapters.flatMap(({ drop, levels }) =>
  levels.flatMap(({ spawns }) =>
    spawns.flatMap(({ cId, kind, name }): WorldBossRow[] => {
      // Decides cost, rank and rewards below. A boss of level 90 gets bloodline 1 + 2 = 3, with 5
      // reached at level 160, and shows 1900 of item 101.
      const isBoss = kind === FightHeadType.Boss
      if (!name || !(isBoss || kind === FightHeadType.Monster)) return []
      const { lv, exp } = monsters[cId]!
      return [
        {
          id: cId,
          type: isBoss ? 1 : 0,
          costNum: isBoss ? 10 : 0,
          bloodline: isBoss ? Math.min(5, 1 + Math.floor(lv / 40)) : 1,
          showAwards: isBoss
            ? [
                { propId: gear(lv, 4), num: 1, belong: 1 },
                { propId: 105, num: exp },
                { propId: 101, num: 100 + 20 * lv },
              ]
            : [
                { propId: gear(lv, 2), num: 1 },
                { propId: kindItems[drop]!, num: 2 },
                { propId: 105, num: exp },
                { propId: 101, num: 5 + lv },
              ],
        },
      ]
    }),
  ),
)

export default Object.fromEntries(rows.map((row) => [row.id, row]))
