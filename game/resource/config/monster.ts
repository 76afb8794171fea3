import { levelGrowth } from '../../shared/levels'
import type { MonsterRow } from '../../shared/tables'
import missions from './mission'

const names = [
  '饿狼 山贼 黑风寨主|剪径毛贼 独眼刀客 黑松三煞|山中猛虎 猎户叛徒 啸天虎王',
  '芦苇水匪 渡口恶霸 翻江鼠|水寨喽啰 铁桨力士 混江龙|庙中邪僧 夜叉护法 独角龙王',
  '竹林剑童 青衣剑客 听竹先生|栈道劫匪 飞索怪客 断崖双鹰|守洞道童 金甲力士 玄冥道人',
  '敲钟哑僧 灰衣刺客 寒山铁僧|守池剑奴 虎丘剑客 剑池老人|楼台歌姬 青楼护院 烟雨楼主',
  '大漠马贼 弯刀胡客 沙里飞|客栈伙计 蒙面女侠 鸣沙老板娘|楼兰守卫 金面祭司 楼兰女王',
  '雪原苍狼 雪山猎人 雪狼王|冰湖怪客 白发魔女 寒潭老怪|光明教众 圣火使者 光明左使',
  '护寺武僧 达摩堂首座 白马住持|石窟盗贼 机关傀儡 龙门客|王府侍卫 大内高手 洛阳王',
].flatMap((region) => region.split('|').map((mission) => mission.split(' ')))

const rows: Record<string, MonsterRow> = {}
Object.values(missions).forEach((mission, at) => {
  names[at]!.forEach((name, i) => {
    const id = 2001 + at * 3 + i
    const lv = mission.lv + i
    const { atk, def, hp } = levelGrowth(lv)
    const master = i === 2
    rows[id] = {
      id,
      name,
      lv,
      icon: id,
      atk: Math.round(atk * (master ? 1.1 : 0.7)),
      def: Math.round(def * (master ? 1 : 0.6)),
      hp: Math.round(hp * (master ? 3 : 0.8)),
    }
  })
})

/** Masters of the training grounds, a hundred levels of them. */
const masters: [id: number, name: string, lv: number][] = [
  [168, '游方剑客', 10],
  [3001, '玲珑棋局', 30],
  [3002, '血衣楼主', 40],
  [3003, '戮狮法王', 50],
  [3011, '聚义堂主', 45],
  [3012, '断魂枪王', 60],
  [3021, '极意剑魔', 60],
  [3022, '极意刀皇', 75],
  [3031, '玉门守将', 65],
  [3032, '西域狂狮', 80],
  [3041, '侠客岛主', 70],
  [3042, '赏善使者', 55],
  [3043, '罚恶使者', 55],
  [3051, '古墓幽魂', 50],
  [3052, '玉棺女尸', 65],
  [3053, '千年墓主', 80],
]
for (const [id, name, lv] of masters) {
  const { atk, def, hp } = levelGrowth(lv)
  const stage = [3, 5, 7, 9, 10].map((quality) => ({ quality }))
  rows[id] = { id, name, lv, icon: id, atk: Math.round(atk * 1.3), def, hp: hp * 12, stage }
}
export default rows
