/*
 * Expands a short list of id and name pairs into the rows of the getway table.
 */
import { byId } from './table'

export interface GetwayRow {
  id: number
  name: string
  icon: number
}

declare module '../../../../framework/data/tables' {
  interface ConfigTables {
    getway: GetwayRow
  }
}

/** Ways that lead somewhere; the item table names them by their numbers. */
const ways: [id: number, name: string][] = [
  [1, '每日任务'],
  [5, '押运镖车'],
  [8, '大雁塔'],
  [10, '集市购买'],
  [11, '论剑商店'],
  [13, '武学抽取'],
  [14, '帮会商店'],
  [16, '行囊合成'],
  [17, '缉捕商店'],
  [19, '补充次数'],
  [20, '兑换铜钱'],
  [26, '帮会捐献'],
  [28, '熔炼装备'],
  [29, '野外首领'],
  [30, '江湖游历'],
  [31, '江湖历练'],
  [33, '武学币地图'],
  [34, '强化石地图'],
  [35, '杀气地图'],
  [36, '药材地图'],
  [37, '寻访奇珍'],
  [39, '玲珑棋局'],
  [40, '武当之殇'],
  [41, '戮狮大会'],
  [45, '活动礼包'],
  [47, '日常历练'],
  [48, '侠客挑战'],
  [49, '冲榜成就'],
  [50, '机缘巧合'],
  [51, '侠客岛任务'],
  [52, '武学商店'],
]

/**
 * Ids are written out rather than counted from the position, so lines can move without
 * renumbering. The icon repeats the id: way 5 gets icon 5.
 */
export const getway = byId(ways.map(([id, name]): GetwayRow => ({ id, name, icon: id })))
