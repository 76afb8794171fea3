import { cardId } from '../ids'
import { skillPositions } from '../rows/skill'
import { count } from '../rows/table'
import type { ItemLine } from './itemRow'

/** The martial arts of each sect by position; anybody can learn those of the first line. */
const arts = [
  '长拳 铁布衫 吐纳术 推手 桩功 擒拿',
  '伏虎拳 铁臂功 禅定心法 韦陀掌 金刚腿 鹰爪手',
  '太极剑 真武护身 纯阳心法 绵掌 七星步 云手',
  '拂柳剑 莲台功 静心诀 流云掌 踏波步 分花手',
  '竹杖功 逍遥身法 混元气 醉拳 莲花落 缠丝手',
  '昆冈剑 冰蚕功 寒玉诀 断流掌 凌雪步 锁喉手',
  '追魂镖 千机甲 百毒经 子午针 鬼影步 夺命索',
].map((line) => line.split(' '))

const descs = ['主攻伐，', '主守御，', '主血量，', '攻守相济，', '守中藏势，', '攻中带养，']

/** Cards: one for each art and each colour it passes through. All of an art share one picture. */
export const cards: ItemLine[] = skillPositions.flatMap((position) => {
  const line = (sect: number, quality: number): ItemLine => {
    const id = cardId(sect, position, quality)
    const name = arts[quality === 1 ? 0 : sect]![position - 1]!
    const desc = `${descs[position - 1]}研读可提升该武学的等级。`
    return [id, name, 'card', 'none', quality, desc, { icon: id - (id % 100), getway: '10' }]
  }
  const bySect = count(6).flatMap((sect) => count(2, 10).map((quality) => line(sect, quality)))
  return [line(0, 1), ...bySect]
})
