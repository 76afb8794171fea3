/*
 * Builds a row for level 1 and for each tenth level up to 210, offering six pieces of one tier for
 * each quality in chances.
 */
import type { PavilionRow } from '../../hunts'
import { equipId } from '../ids'
import { equipGrades, equipTierAt, equipTiers } from './equip'
import { byId, count } from './table'

declare module '../../../../framework/data/tables' {
  interface ConfigTables {
    equip_draw: PavilionRow
  }
}

/** The best first; in hundredths of a percent. */
const chances: [quality: number, showPro: number][] = [
  [8, 100],
  [6, 700],
  [4, 3200],
  [3, 6000],
]
const POSITIONS = count(6)
const TOP = 210

const piecesOf = (tier: number, quality: number) => {
  // Quality 8 stands at index 5, so its grade is 6; a quality missing from equipGrades would give
  // grade 0, which no row of equip has.
  const grade = 1 + equipGrades.findIndex((one) => one.quality === quality)
  return POSITIONS.map((position) => equipId(tier, position, grade))
}

export const equipDraw = byId(
  [1, ...count(TOP / 10).map((n) => 10 * n)].map((lv, at): PavilionRow => {
    // At lv 70 this is tier 7, worn from level 60, so showLv reads 60~60.
    const tier = equipTierAt(lv + 2)
    const level = equipTiers[tier - 1]!.lv
    return {
      id: at + 1,
      lv,
      showLv: `${level}~${level}`,
      costProp: '973~1',
      cost: '102~60',
      showItem: piecesOf(tier, chances[0]![0]).join('~'),
      show: chances.map(([quality, showPro]) => ({
        showPro,
        showItem: piecesOf(tier, quality).map((item) => ({ item })),
      })),
    }
  }),
)
