/*
 * Builds the lookup of everything that can be found in a tomb: for each map, one row per master
 * and then one per box. Bosses take stamina and yield a key among their awards, and boxes take
 * that key, so the two kinds feed each other. The rows are fixed when the module loads. Only
 * tombGem draws by chance, and it relies on the same level rule as the gem that the rows show.
 */
import { oneOf, type Random } from '../../chance'
import { PropId } from '../../propIds'
import type { AwardRow } from '../../tables'
import { TombFind, TombRole, type TombRow } from '../../tomb'
import { type Master, tombMasters } from '../../world/masters'
import { gemId, gemKinds } from '../ids'
import { byId } from './table'

const STAMINA = 10
const REBORNS = 3

/** A round has one of these maps, known for killing spirit, martial coins or strengthening stones. */
export const tombMaps = [
  { mapType: PropId.ArmIntensify, activityId: 10, place: '断剑残戈插满墓道，杀气经年不散。' },
  { mapType: PropId.bc, activityId: 20, place: '石壁上刻满了武功图谱，有些已被人凿去。' },
  { mapType: PropId.qianghuashi, activityId: 30, place: '矿脉横贯墓室，奇石在暗处泛着幽光。' },
]

type TombMap = (typeof tombMaps)[number]

/**
 * Quality rises by one every 60 levels. The boxes of 50, 80, 110 and 140 thus give 2, 3, 3 and 4.
 */
const gemQuality = (lv: number): number => 2 + Math.floor(lv / 60)

/** Beside what everybody gets who has helped: for the owner of a boss, and for who opens a box. */
export const tombGem = ({ lv }: TombRow, random: Random): AwardRow => ({
  propId: gemId(oneOf(gemKinds, random), gemQuality(lv)),
  num: 1,
})

/**
 * The kind is fixed to 'atk' because rows are built once, without a Random. tombGem draws the real
 * kind later, at the same quality, so both must go on sharing gemQuality.
 */
const shownGem = (lv: number): AwardRow => ({ propId: gemId('atk', gemQuality(lv)), num: 1 })

/** What happens before he is found, and what the player says to it. */
const meetings: [found: string, said: string][] = [
  ['一盏孤灯飘在半空，灯下却没有提灯的人。', '灯下是谁？出来说话！'],
  ['玉棺的盖子自己滑开了一寸，寒气扑面而来。', '棺中可有人？……莫非真有人？'],
  ['两排陶俑齐齐转过头来，其中一个是活的。', '这副铜甲，怎么还在喘气？'],
  ['墙角堆着白骨和铁锹，一个佝偻的影子正往袋里装金子。', '老人家，你在这里住了多久？'],
  ['墓室尽头的龙椅上坐着一个人，他睁开了眼。', '墓主人……还活着？'],
]

function bossRow(map: TombMap, { id: bossId, lv, name, about, idle, hit }: Master, at: number): TombRow {
  const sort = 1 + at
  // These objects also stand in showAwards, which copies the list but not its entries, so changing
  // one in place changes both.
  const awards = [
    { propId: map.mapType, num: lv },
    { propId: PropId.vkey, num: 1 },
  ]
  // Meetings are paired with masters by position. A master without a meeting would make this
  // destructuring throw while the module loads, so a new master needs a new line there.
  const [found, said] = meetings[at]!
  const says = (desc: string) => [{ role: 3 as const, cId: bossId, desc, dir: 2 as const }]
  // The third master of activity 20 gets 203, and his plot groups 2031 and 2032.
  const id = 10 * map.activityId + sort
  return {
    id,
    name,
    type: TombFind.boss,
    sort,
    mapType: map.mapType,
    activityId: map.activityId,
    bossId,
    lv,
    pk: 1,
    alive: REBORNS,
    desc: about,
    costSpirit: STAMINA,
    awards,
    showAwards: [{ ...shownGem(lv), special: 1 }, ...awards],
    plot: [
      { groupId: 10 * id + 1, type: { normal: [bossId] }, word: says(idle) },
      { groupId: 10 * id + 2, type: { hit: bossId }, word: says(hit) },
    ],
    talk: [
      {
        word1: [
          { role: TombRole.narrator, desc: map.place },
          { role: TombRole.narrator, desc: found },
          { role: TombRole.player, desc: said },
          { role: TombRole.monster, cId: bossId, desc: idle },
          { role: TombRole.choice, cId: bossId },
        ],
      },
    ],
  }
}

/** The further down, the older and the richer. */
const boxes: [lv: number, name: string, found: string, said: string][] = [
  [50, '旧木箱', '碎砖下露出半只旧木箱，封泥完好。', '好沉的箱子，里头装的什么？'],
  [80, '朱漆箱', '壁龛里供着一只朱漆箱，漆色如新。', '供在这里，想必是要紧的东西。'],
  [110, '青铜箱', '青铜箱半沉在积水里，锁孔还泛着油光。', '有人上过油……不久之前。'],
  [140, '白玉箱', '一道天光从墓顶漏下，正照着一只白玉箱。', '这道光，是特意留给它的。'],
]

function boxRow(map: TombMap, [lv, name, found, said]: (typeof boxes)[number], at: number): TombRow {
  // Boxes go on counting after the masters, which keeps ids apart within a map. With five masters
  // the first box has sort 6 and, in activity 10, id 106. One more master moves the ids of all
  // boxes.
  const sort = 1 + tombMasters.length + at
  const awards = [{ propId: map.mapType, num: lv }]
  return {
    id: 10 * map.activityId + sort,
    name,
    type: TombFind.box,
    sort,
    mapType: map.mapType,
    activityId: map.activityId,
    lv,
    chestCost: PropId.vkey,
    awards,
    showAwards: [{ ...shownGem(lv), special: 4 }, ...awards],
    talk: [
      {
        word1: [
          { role: TombRole.narrator, desc: map.place },
          { role: TombRole.narrator, desc: found },
          { role: TombRole.player, desc: said },
          { role: TombRole.choice, cId: `img_tomb_box_${1 + at}`, ani: `tomb_open_box_${1 + at}` },
        ],
      },
    ],
  }
}

export const tombRows: Readonly<Record<number, TombRow>> = byId(
  tombMaps.flatMap((map) => [
    ...tombMasters.map((master, at) => bossRow(map, master, at)),
    ...boxes.map((box, at) => boxRow(map, box, at)),
  ]),
)
