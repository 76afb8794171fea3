/*
 * Holds the arenas of the guild battles and the prizes by rank, for guilds and for servers. Short
 * lines of ranks and amounts go through `rewards`, which builds the full rows; `about` then wraps
 * a battle's guild places for its page, pointing at the same array instead of a copy.
 */
import type { BattleId, BattleMap } from '../../events/guildBattle'
import { PropId } from '../../propIds'
import type { AwardRow } from '../../tables'
import type { RankReward } from './activityRank'
import { byId } from './table'

const maps: readonly BattleMap[] = [
  { id: 20000101, name: '会盟台', grade: 0 },
  { id: 20000102, name: '青龙擂', grade: 8 },
  { id: 20000103, name: '白虎擂', grade: 8 },
  { id: 20000104, name: '朱雀擂', grade: 10 },
  { id: 20000105, name: '玄武擂', grade: 10 },
  { id: 20000106, name: '麒麟擂', grade: 14 },
]
export const battleMaps = byId(maps)

type Line = [from: number, to: number, leader: number, member: number]

/**
 * A member amount of 0 leaves `awards2` out; `serverPlaces` relies on this and uses the leader
 * column for everybody. Each amount is both the count of `gc` and the factor for `more`: with
 * `inMoney`, 60 and 40 give 60 gc, 60000 sc and 60 bc in `awards`, and 40, 40000 and 40 in
 * `awards2`.
 */
function rewards(lines: Line[], more: (factor: number) => AwardRow[]): RankReward[] {
  return lines.map(([rankMin, rankMax, leader, member], at) => ({
    id: at + 1,
    rankMin,
    rankMax,
    awards: [{ propId: PropId.gc, num: leader }, ...more(leader)],
    ...(member && { awards2: [{ propId: PropId.gc, num: member }, ...more(member)] }),
  }))
}

const inMoney = (factor: number): AwardRow[] => [
  { propId: PropId.sc, num: 1000 * factor },
  { propId: PropId.bc, num: factor },
]

/** Of guilds: what their leader gets, and in `awards2` what everybody does who has fought. */
export const guildPlaces: Record<BattleId, RankReward[]> = {
  guildBattle: rewards(
    [
      [1, 1, 60, 40],
      [2, 2, 45, 30],
      [3, 3, 30, 20],
      [4, 10, 15, 10],
    ],
    inMoney,
  ),
  crossGuildBattle: rewards(
    [
      [1, 1, 90, 60],
      [2, 2, 70, 45],
      [3, 3, 50, 30],
      [4, 10, 30, 20],
      [11, 30, 15, 10],
    ],
    inMoney,
  ),
}

/** Of servers: for everybody there who has fought. */
export const serverPlaces = rewards(
  [
    [1, 1, 40, 0],
    [2, 2, 30, 0],
    [3, 3, 20, 0],
    [4, 10, 10, 0],
  ],
  inMoney,
)

/** What the page about places says. */
const about = (id: BattleId, name: string) =>
  byId([
    {
      id,
      name,
      helpName: name,
      desc: '各帮会争夺五座擂台，守住擂台即可持续为帮会赢得积分。率先达到目标积分的帮会立即获胜，否则活动结束时积分最高者获胜。',
      list: [{ detail: guildPlaces[id] }],
    },
  ])

export const guildBattleRank = about('guildBattle', '武林大会')
export const crossGuildBattleRank = about('crossGuildBattle', '跨服武林大会')
