import { byId } from './table'

/** What a minute of idle training is worth in a room, before the player's level counts. */
export interface TrainRoomRow {
  id: number
  name: string
  quality: number
  exp: number
  skiiCoin: number
  kill: number
  /** The position in the sect that opens it. */
  groupPosition: number
  group: number
  lv: number
}

declare module '../../../../framework/data/tables' {
  interface ConfigTables {
    group_trainroom: TrainRoomRow
  }
}

const rooms: [name: string, exp: number, skiiCoin: number, kill: number][] = [
  ['外堂', 30, 0.5, 0],
  ['木人巷', 40, 0.6, 0],
  ['梅花桩', 55, 0.7, 0],
  ['听涛阁', 70, 0.8, 0.1],
  ['藏经洞', 90, 1, 0.1],
  ['寒冰室', 115, 1.2, 0.2],
  ['烈火堂', 145, 1.4, 0.2],
  ['掌门静室', 180, 1.6, 0.3],
]

export const groupTrainroom = byId(
  rooms.map(([name, exp, skiiCoin, kill], at): TrainRoomRow => {
    const id = at + 1
    return { id, name, quality: id + 1, exp, skiiCoin, kill, groupPosition: id, group: id, lv: id }
  }),
)
