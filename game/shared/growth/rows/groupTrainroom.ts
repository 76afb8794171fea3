import { FightHeadType } from '../../fight'
import { chapters } from '../../world/chapters'
import { allSects, SectPosition } from '../../world/sects'
import { byId } from './table'

/** What a minute of idle training is worth in a room, before the player's level counts. */
export interface TrainRoomRow {
  id: number
  name: string
  quality: number
  exp: number
  skiiCoin: number
  /** Guilt; training washes it off. */
  kill: number
  /** The position in the sect that opens it. */
  groupPosition: number
  group: number
  lv: number
  /** On whom one trains there: ids with commas. */
  monster: string
  /** Who of each sect watches, and what he has to say. */
  npc: { group: number; npc: number; plot: { plot: string }[] }[]
}

declare module '../../../../framework/data/tables' {
  interface ConfigTables {
    group_trainroom: TrainRoomRow
  }
}

const rooms: [name: string, exp: number, skiiCoin: number, kill: number, ...said: string[]][] = [
  ['外堂', 4, 0.5, 0, '马步再低一寸。', '先把架子练稳，再谈招式。'],
  ['木人巷', 6, 0.6, 0, '木人不会手软，你也别手软。', '小心左边那个，它会转身。'],
  ['梅花桩', 12, 0.7, 0, '眼睛看前面，别看脚下！', '掉下来的，今晚没有肉吃。'],
  ['听涛阁', 22, 0.8, -0.1, '听，浪头里有三种声音。', '出招要像潮水，一波接一波。'],
  ['藏经楼', 38, 1, -0.1, '书上写的，要用拳头再读一遍。', '轻些，别碰倒了油灯。'],
  ['寒冰室', 56, 1.2, -0.2, '冷就对了，让真气自己走起来。', '睡着了可就醒不来了。'],
  ['烈火堂', 77, 1.4, -0.2, '心静，火就不烫。', '汗流够了，杂念也就没了。'],
  ['掌门静室', 105, 1.6, -0.3, '到了这里，能教你的只有你自己。', '一念起，一念落，皆是剑。'],
]

/** From this room on the first disciple watches in place of the youngest. */
const GREAT_ROOM = 4

/** Behind the doors of the first chapters and before them, harder ones in higher rooms. */
const sparring = chapters
  .flatMap(({ levels }) => levels.flatMap(({ spawns }) => spawns))
  .filter(({ kind, name }) => kind === FightHeadType.Monster && name)

export const groupTrainroom = byId(
  rooms.map(([name, exp, skiiCoin, kill, ...said], at): TrainRoomRow => {
    const id = at + 1
    const partners = sparring.slice(3 * at, 3 * id).map(({ cId }) => cId)
    const watcher = id < GREAT_ROOM ? SectPosition.youngest : SectPosition.brother
    const plot = said.map((text) => ({ plot: text }))
    return {
      id,
      name,
      quality: id + 1,
      exp,
      skiiCoin,
      kill,
      groupPosition: id,
      group: id,
      lv: id,
      monster: partners.join(),
      npc: allSects.map(({ id: group, people }) => ({ group, npc: people[watcher], plot })),
    }
  }),
)
