/*
 * Builds the tables of the palace event: disguises, guards, the stages of a night and what is won
 * there. `bands` ties them together: its levels become the ids of the rows, its positions go into
 * the ids of the people, and `bandOf` turns a player's level into a row's id. Both kinds of palace
 * share the same people and disguises and differ only in their stage ids.
 */
import {
  type Disguise,
  GUARDS_TO_BEAT,
  type PalaceKind,
  type PalaceRow,
  PalaceStage,
  stageId,
} from '../../events/palace'
import { levelGrowth } from '../../levels'
import { PropId } from '../../propIds'
import type { AwardRow } from '../../tables'
import { byId } from './table'

// Disguises

/** The portraits of the palace. */
const FACES = 61_950

/**
 * At 0 percent `more` is 0 and the row has no `buff` at all; 5 percent is written as 500 for each
 * of the three attributes.
 */
const disguise = (id: number, name: string, percent: number): Disguise => {
  const more = 100 * percent
  const buff = { atk: more, def: more, hp: more }
  return { id, name, icon: FACES + id, cShow: 101000 + id, ...(more && { buff }) }
}

export const disguises = byId([
  disguise(1, '更夫', 0),
  disguise(2, '杂役', 5),
  disguise(3, '宫女', 10),
  disguise(4, '乐师', 15),
  disguise(5, '御医', 20),
  disguise(6, '钦差', 30),
])

// Who is there

interface PalacePerson {
  id: number
  name: string
  lv: number
  face: number
  isBoss: boolean
}

const GUARDS = 61_901
/**
 * Must stay ascending, as `bandOf` takes the last level not above the player's: 89 falls to 70,
 * 200 to 180, and below 30 the first band serves.
 */
const bands = [30, 50, 70, 90, 120, 150, 180]

/** The same three for players of each strength: who walks the street, who leads them, and who watches over the treasure. */
const roles = [
  { name: '巡夜禁军', isBoss: false },
  { name: '禁军统领', isBoss: true },
  { name: '楼阁侍卫', isBoss: false },
]
/**
 * Three ids in a row for each band: band 1, role 2 gives 61901 + 3 + 2 = 61906. The stages ask for
 * roles 0, 1 and 2 by number, so `roles` must keep its order.
 */
const personId = (band: number, role: number): number => GUARDS + roles.length * band + role

export const palacePeople: readonly PalacePerson[] = bands.flatMap((lv, band) =>
  roles.map(({ name, isBoss }, at) => ({
    id: personId(band, at),
    name,
    lv,
    face: FACES + 10 + at,
    isBoss,
  })),
)

// Stages

const REBORNS = 3
const BOX = 506

const row = (kind: PalaceKind, lv: number, band: number): PalaceRow => ({
  id: lv,
  mission: [
    { missionId: stageId(kind, PalaceStage.cart), name: '宫外车马院', alive: REBORNS },
    {
      missionId: stageId(kind, PalaceStage.guards),
      name: '御街',
      alive: REBORNS,
      monsterId: String(personId(band, 0)),
    },
    {
      missionId: stageId(kind, PalaceStage.captain),
      name: '禁军大营',
      alive: REBORNS,
      bossId: String(personId(band, 1)),
      condition: ['monster', GUARDS_TO_BEAT],
    },
    {
      missionId: stageId(kind, PalaceStage.gate),
      name: '藏珍阁',
      alive: REBORNS,
      monsterId: String(personId(band, 2)),
    },
    { missionId: stageId(kind, PalaceStage.treasure), name: '藏珍阁密室', alive: 0, boxIcon: BOX },
  ],
  buff: Object.values(disguises).map(({ id }) => ({ buffId: id })),
})

const rowsOf = (kind: PalaceKind) => byId(bands.map((lv, band) => row(kind, lv, band)))
export const ownPalace = rowsOf('palace')
export const sharedPalace = rowsOf('crossPalace')
export const palaceRows = { palace: ownPalace, crossPalace: sharedPalace }

/** The row for players of this level. */
export const bandOf = (lv: number): number => bands.findLast((from) => from <= lv) ?? bands[0]!

// What is won

const share = (lv: number, percent: number): AwardRow => ({
  propId: PropId.exp,
  num: Math.round((levelGrowth(lv).exp * percent) / 100),
})

/** For a guard, as long as he counts; for the captain; and what lies in the box. */
export const guardAwards = (lv: number): AwardRow[] => [share(lv, 1.6), { propId: PropId.sc, num: 40 * lv }]
export const captainAwards = (lv: number): AwardRow[] => [
  share(lv, 8),
  { propId: PropId.bc, num: 2 * lv },
  { propId: PropId.sc, num: 200 * lv },
]
/**
 * Odd levels round down for `ArmIntensify`: level 31 brings 15, and level 1 a count of 0.
 */
export const boxAwards = (lv: number): AwardRow[] => [
  share(lv, 6),
  { propId: PropId.gc, num: 20 },
  { propId: PropId.qianghuashi, num: lv },
  { propId: PropId.ArmIntensify, num: Math.floor(lv / 2) },
]
