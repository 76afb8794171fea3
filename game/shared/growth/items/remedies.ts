import { PILL_GRADES, pillId } from '../rows/pill'
import { count } from '../rows/table'
import type { ItemLine } from './itemRow'

const pills = {
  atk: ['虎力丸', '龙筋丸', '裂石丹', '开山丹', '破军神丹'],
  def: ['铁衣丸', '玉骨丸', '护脉丹', '镇元丹', '不坏神丹'],
  hp: ['培元丸', '养荣丸', '洗髓丹', '续命丹', '长生神丹'],
} as const
const kinds = ['atk', 'def', 'hp'] as const
const effects = { atk: '攻击', def: '防御', hp: '血量' } as const

/** Colours rise by two with each grade. */
const pillItems = count(PILL_GRADES).flatMap((grade) =>
  kinds.map((kind): ItemLine => {
    const desc = `服下之后，${effects[kind]}永久提升。`
    const name = pills[kind][grade - 1]!
    return [pillId(grade, kind), name, 'consumables', 'danyao', 2 * grade, desc, { getway: '16' }]
  }),
)

/** Rare herbs become one pill of each kind by themselves. */
const herb = (id: number, name: string, quality: number, desc: string, grade: number): ItemLine => {
  const value = kinds.map((kind) => `${pillId(grade, kind)}~1`).join('|')
  return [id, name, 'consumables', 'several', quality, desc, { getway: '36', value, lv: 15, tip: 1 }]
}

export const remedies: ItemLine[] = [
  ...pillItems,
  [1061, '当归', 'material', 'yaocai', 1, '寻常药材，补血活血。', { getway: '36' }],
  herb(1062, '灵芝', 3, '生于深山，百年一见，入炉可成三颗一级丹药。', 1),
  herb(1063, '雪莲', 5, '绝顶之上，傲雪而开，入炉可成三颗二级丹药。', 2),
  herb(1064, '千年参', 7, '参中之王，起死回生，入炉可成三颗三级丹药。', 3),
]

export const dishes: ItemLine[] = [
  [7201, '阳春面', 'material', 'banqueItem', 2, '一碗清汤，几点葱花。'],
  [7202, '东坡肉', 'material', 'banqueItem', 3, '肥而不腻，酥而不碎。'],
  [7203, '松鼠鳜鱼', 'material', 'banqueItem', 4, '头昂尾翘，浇汁时吱吱作响。'],
  [7204, '蟹粉狮子头', 'material', 'banqueItem', 6, '入口即化，鲜掉眉毛。'],
  [7205, '佛跳墙', 'material', 'banqueItem', 8, '坛启荤香飘四邻。'],
]
