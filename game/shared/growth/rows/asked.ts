import { Goto } from './goto'

interface Asked {
  /** Its picture: fights, growth, quests and sect, draws, trade and crafts. */
  tasktype: 1 | 2 | 3 | 4 | 5
  desc: string
  /** From the menu or a side bar on, as all boxes close first; without one the player is only told how far he is. */
  goto: string
}

/** On the map of the world. The chief escort stands there, duels are fought, and a way leads to the tower. */
const CITY = 2003

const ask = (tasktype: Asked['tasktype'], desc: string, ...way: (number | string)[]): Asked => ({
  tasktype,
  desc,
  goto: way.join(),
})

/** What tasks ask for, by the names of deeds and of what players become: how it is said, and the way there. */
export const asked = {
  monster: ask(1, '击败{num}名敌人', Goto.world, Goto.monsters),
  boss: ask(1, '击败{num}名首领', Goto.world, Goto.monsters),
  pvp: ask(1, '参加论剑{num}次', Goto.world, `${Goto.map}|${CITY}`),
  dailyBoss: ask(1, '日常历练获胜{num}次', Goto.trials),
  dayantaNum: ask(1, '登上大雁塔第{num}层', Goto.world, `${Goto.map}|${CITY}`, Goto.tower),
  costPhy: ask(2, '消耗{num}点体力', Goto.world, Goto.monsters),
  settle: ask(2, '领取挂机收益{num}次', Goto.group),
  lv: ask(2, '等级达到{num}级', Goto.world, Goto.monsters),
  battle: ask(2, '战力达到{num}', Goto.role),
  cardTotalLv: ask(2, '六门武学总等级达到{num}级', Goto.skill),
  shenbingLv: ask(2, '神兵达到{num}级', Goto.arm),
  equipTotalLv: ask(2, '装备强化总等级达到{num}级', Goto.role),
  takePill: ask(2, '服用丹药{num}颗', Goto.bag, `${Goto.bagTab}|2`),
  booty: ask(2, '激活{num}件奇珍', Goto.arm, Goto.treasures),
  gem: ask(2, '镶嵌{num}颗宝石', Goto.role),
  mainTask: ask(3, '完成{num}个主线任务', Goto.world, Goto.quest),
  groupTask: ask(3, '完成{num}个门派任务', Goto.sectQuest),
  chouka: ask(4, '抽取武学{num}次', Goto.group, Goto.library),
  treasure: ask(4, '寻宝{num}次', Goto.world, Goto.ship),
  furnace: ask(5, '熔炼{num}件装备', Goto.role, Goto.smelt),
  buy: ask(5, '在商店购买{num}次', Goto.shop),
  formulaPill: ask(5, '合成{num}颗丹药', Goto.bag, `${Goto.bagTab}|1`),
  escort: ask(5, '押镖{num}次', Goto.world, `${Goto.map}|${CITY}`),
}

export type AskedFor = keyof typeof asked
