import { levelGrowth, MAX_LEVEL } from '../../levels'
import type { AwardRow, LevelRow } from '../../tables'
import { boxOf, chipOf } from '../ids'
import { booty } from './booty'
import { byId, count } from './table'
import { uniqueSkinSkill } from './uniqueSkinSkill'

/** Most pills of one grade that the strongest may take. */
const PILLS_MAX = 50

/** Pills of a grade become useful only as the body grows: each grade opens ten levels after the one before. */
const pillLimits = (lv: number) =>
  Object.fromEntries(
    count(0, 10).map((grade) => [
      `pillLimit${grade}`,
      Math.max(0, Math.min(PILLS_MAX, Math.floor((lv - grade * 10) / 2) + 5)),
    ]),
  )

/** What a player meets for the first time by growing: a little of everything that is about to matter. */
const firsts: Record<number, [propId: number, num: number][]> = {
  10: [[172, 20]],
  12: [
    [501, 1],
    [502, 1],
  ],
  15: [
    [1001, 5],
    [1002, 5],
    [1003, 5],
  ],
  20: [
    [142410, 1],
    [chipOf(140411), 5],
  ],
  28: [[81000, 1]],
  // Only who has had a token can make more of its kind.
  30: [[81001, 1]],
  33: [
    [7101, 3],
    [7111, 3],
    [7121, 3],
  ],
  35: [
    [80111, 1],
    [511, 2],
    [81002, 1],
  ],
  40: [
    [505, 1],
    [506, 1],
  ],
  45: [[81003, 1]],
  60: [[81004, 1]],
  80: [[81005, 1]],
}

/** The first treasures come earlier, and a quest has the first manual. */
const FIRST_MANUAL = 1510403
/** A weapon's look, a token and a mask: with them all lasts for a month. */
const LAST = [80113, 81006, 230002]
const rarities = [
  ...Object.values(booty)
    .map(({ id }) => boxOf(id))
    .slice(2),
  ...Object.values(uniqueSkinSkill).flatMap(({ id }) => (id === FIRST_MANUAL ? [] : id)),
  ...LAST,
]
/** By then all functions are open. From here on a day's play brings something that was never there before. */
const RARITIES_FROM = 69
const LEVELS_A_DAY = 3

function rarityAt(lv: number): number | undefined {
  const at = (lv - RARITIES_FROM) / LEVELS_A_DAY
  return rarities[at]
}

function awards(lv: number): AwardRow[] {
  const list: [propId: number, num: number][] = [
    [101, 500 + lv * 100],
    [109, 30],
  ]
  if (lv % 5 === 0) list.push([102, 20])
  if (lv % 10 === 0) list.push([175, lv])
  const rarity = rarityAt(lv)
  if (rarity) list.push([rarity, 1])
  return [...list, ...(firsts[lv] ?? [])].map(([propId, num]) => ({ propId, num }))
}

export const level = byId(
  count(MAX_LEVEL).map(
    (lv): LevelRow => ({
      id: lv,
      ...levelGrowth(lv),
      // In one division: players see it multiplied, and 1 + 66 / 50 is a little more than 2.32.
      train: (50 + lv) / 50,
      awards: awards(lv),
      ...pillLimits(lv),
    }),
  ),
)
