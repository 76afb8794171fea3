import { oneOf, type Random } from './chance'
import { equipId, gemId, gemKinds } from './growth/ids'
import { equipTierAt } from './growth/rows/equip'
import { byId } from './growth/rows/table'
import { TRIAL_TOKEN } from './growth/rows/token'
import { pieceOfBoss } from './growth/spoils'
import { MAX_LEVEL } from './levels'
import { PropId } from './propIds'
import type { AwardRow, SpecialAward, TrialRow, TrialTimesRow } from './tables'
import { dailyMasters, guildMasters, islandMasters, type Master, passMasters } from './world/masters'
import { monsters } from './world/monsters'
import type { PlotLine } from './world/rows'

/**
 * Bosses whom players fight together: every day, as a guild, and against other servers in events. A row has the number of its
 * boss.
 */
export interface Trial extends TrialRow {
  name: string
  bossId: number
  /** What everybody gets who has helped, and how many gems the owner may find. */
  awards: AwardRow[]
  gems: number
}

/** One of each kind is within reach of every level. */
const RANGE = 39
const REBORNS = 3

/** What each kind of daily boss, and each map of the practice grounds, is known for. */
const [coins, spirit, stones] = [PropId.bc, PropId.ArmIntensify, PropId.qianghuashi]
const drops = { 1: coins, 2: spirit, 3: stones, 4: TRIAL_TOKEN } as const
const names = { 1: '玲珑棋局', 2: '武当之殇', 3: '戮狮大会', 4: '群英夺令' } as const

/** As much as a boss of that level is worth, of one thing. */
function dropOf(propId: number, lv: number, factor = 1): AwardRow {
  const num = propId === TRIAL_TOKEN ? 1 : propId === spirit ? Math.floor(lv / 2) : lv
  return { propId, num: factor * num }
}

const ofBoss = ({ id, lv }: Master): AwardRow[] => [
  { propId: PropId.exp, num: monsters[id]!.exp },
  { propId: PropId.sc, num: 100 + 20 * lv },
]

export const expOf = ({ awards }: Pick<Trial, 'awards'>): number =>
  awards.find(({ propId }) => propId === PropId.exp)?.num ?? 0

const gemQualityAt = (lv: number): number => 2 + Math.floor(lv / 60)
const GEM_CHANCE = 0.5

/** What only the owner of a boss finds, and his guild with him. */
export function findOfOwner({ lv, gems }: Trial, random: Random): AwardRow[] {
  const gem = { propId: gemId(oneOf(gemKinds, random), gemQualityAt(lv)), num: gems }
  return gems ? [pieceOfBoss(lv, random), ...(random() < GEM_CHANCE ? [gem] : [])] : []
}

/** One of the pieces and gems that this may be. */
const shownToAll = (lv: number, gems: number): SpecialAward[] => [
  { propId: equipId(equipTierAt(lv + 2), 1, 4), num: 1, special: 1 },
  { propId: gemId('atk', gemQualityAt(lv)), num: gems, special: 2 },
]

function trial(
  { id, lv, name, about, idle, hit }: Master,
  awards: AwardRow[],
  gems: number,
  more: Partial<TrialRow>,
): Trial {
  const says = (desc: string): PlotLine[] => [{ role: 3, cId: id, desc, dir: 2 }]
  return {
    id,
    name,
    bossId: id,
    type: 1,
    lv,
    pk: 1,
    desc: about,
    awards,
    gems,
    showAwards: gems ? [...shownToAll(lv, gems), ...awards] : awards,
    plot: [
      { groupId: 10 * id + 1, type: { normal: [id] }, word: says(idle) },
      { groupId: 10 * id + 2, type: { hit: id }, word: says(hit) },
    ],
    ...more,
  }
}

const kinds = [1, 2, 3, 4] as const

export const dailyTrials = byId(
  kinds.flatMap((type) =>
    dailyMasters[type].map((master, at, { length }) => {
      const lvLimit = at + 1 < length ? master.lv + RANGE : MAX_LEVEL
      const awards = [dropOf(drops[type], master.lv), ...ofBoss(master)]
      const place = { name: names[type], type, lvLimit, alive: REBORNS }
      return trial(master, awards, 1, place)
    }),
  ),
)

export const dailyTimes: Record<number, TrialTimesRow> = byId(
  kinds.map((id) => ({ id, missionType: id, num: 1, ad: 0, pay: 1, cost: '50' })),
)

/** What each member finds in the guild's chest once it has beaten a boss. */
export const guildChest = ({ lv }: TrialRow): AwardRow[] => [dropOf(stones, lv)]
/** So many cards lie there besides, for the guild that has hurt him most. */
export const CHEST_CARDS = 3

export const guildTrials = byId(
  guildMasters.map((master) => {
    const [exp] = ofBoss(master)
    const awards = [{ propId: PropId.jinlanbi, num: 30 }, exp!]
    return trial(master, awards, 0, { name: '聚义大会' })
  }),
)

const PRACTICE_FROM = 60
const inEvents = (master: Master, type: number, more: Partial<TrialRow>): Trial =>
  trial(master, [dropOf(type, master.lv, 2), ...ofBoss(master)], 2, { type, ...more })

/** The masters of the first three kinds, each of whose maps is known for one thing. */
export const practiceTrials = byId(
  ([1, 2, 3] as const).flatMap((kind) =>
    dailyMasters[kind]
      .filter(({ lv }) => lv >= PRACTICE_FROM)
      .map((master) => inEvents(master, drops[kind], { name: names[kind] })),
  ),
)

export const passTrials = byId(
  passMasters.map((master, at) => inEvents(master, [coins, spirit, stones][at % 3]!, { area: master.area })),
)

/** What each member of the guild that has won an island boss finds; and what only a few islands have. */
export const islandChest = ({ lv }: TrialRow): AwardRow[] => [dropOf(stones, lv, 2), dropOf(spirit, lv, 2)]
export const islandGem = ({ lv }: TrialRow, nth: number): AwardRow => ({
  propId: gemId(gemKinds[nth % gemKinds.length]!, gemQualityAt(lv)),
  num: 2,
})

export const islandTrials = byId(
  islandMasters.map((master) => {
    const row = trial(master, ofBoss(master), 0, { name: master.place })
    const showAwards: SpecialAward[] = [
      { ...islandGem(row, 0), special: 1 },
      ...islandChest(row),
      ...row.awards,
    ]
    return { ...row, showAwards }
  }),
)
