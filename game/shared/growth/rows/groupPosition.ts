import type { AwardRow } from '../../tables'
import { asked } from './asked'
import { Goto } from './goto'
import { byId } from './table'

/** A position in the sect. */
export interface PositionRow {
  id: number
  pos: number
  /** Titles, one for each sex. */
  name: string
  quality: number
  atkPer: number
  defPer: number
  hpPer: number
  title: number
  awards: AwardRow[]
  normal: 0 | 1
  /** Most travel points that grow back, and how many a journey takes. */
  travelMax: number
  cost: number
  /** What leads on to the next one: level, mastery of arts, of the weapon and of equipment; 0 asks for nothing. */
  lv: number
  skill: number
  shenbinglv: number
  equip: number
  /** How to get further with each of them, in the order in which they show, divided by "&". */
  goto: string
  [ownTitle: `name${number}_title`]: string
}

/** To higher levels, arts, weapons and equipment. */
const ways = [asked.lv.goto, Goto.skill, Goto.arm, Goto.role]

type Line = [
  name: string,
  percent: number,
  needs: [lv: number, skill: number, shenbinglv: number, equip: number],
]

const lines: Line[] = [
  ['弟子,弟子', 0, [20, 1, 0, 2]],
  ['入室弟子,入室弟子', 2, [30, 2, 6, 3]],
  ['亲传弟子,亲传弟子', 4, [46, 3, 12, 5]],
  ['大师兄,大师姐', 6, [65, 4, 18, 7]],
  ['执事,执事', 8, [85, 5, 24, 8]],
  ['护法,护法', 10, [105, 6, 30, 9]],
  ['长老,长老', 12, [125, 7, 36, 10]],
  ['掌门,掌门', 15, [0, 0, 0, 0]],
]

const ownTitles = Object.fromEntries(
  ['方丈', '掌教', '掌门', '帮主', '掌门', '门主'].map((title, at) => [`name${at + 1}_title`, title]),
)

export const groupPosition = byId(
  lines.map(([name, percent, [lv, skill, shenbinglv, equip]], at): PositionRow => {
    const id = at + 1
    const title = 100000 + id
    return {
      id,
      pos: id,
      name,
      quality: Math.min(10, id + 1),
      normal: 1,
      travelMax: 5 + at,
      cost: 1,
      atkPer: percent,
      defPer: percent,
      hpPer: percent,
      title,
      awards: [{ propId: title, num: 1 }],
      lv,
      skill,
      shenbinglv,
      equip,
      goto: ways.filter((_, need) => [lv, skill, shenbinglv, equip][need]).join('&'),
      ...(id === lines.length && ownTitles),
    }
  }),
)
