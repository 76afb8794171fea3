import type { ItemRow } from '../../tables'
import { clothOf, gemId } from '../ids'
import { FashionType } from '../kinds'
import { equip, equipKind } from '../rows/equip'
import { fashion } from '../rows/fashion'
import { gem } from '../rows/gem'
import { shenbingSkin } from '../rows/shenbingSkin'
import { uniqueSkinSkill } from '../rows/uniqueSkinSkill'
import { type ItemLine, itemRow } from './itemRow'

const makes = ['牛皮浸油，层层捶打而成', '青铜所铸，入手微凉', '精铁百炼，棱角分明', '镔铁锻打，纹如流水']
const laterMakes = ['寒铁为骨，触之生寒', '玄铁沉重，刀剑难伤', '乌金为丝，细密如织', '其上盘龙，栩栩如生']
const lastMakes = ['紫气隐隐，非人间所有', '天罡地煞，皆在其中']
const equipDescs = [...makes, ...laterMakes, ...lastMakes]
const uses = ['护住头颅', '护住胸背', '护住腰腿', '护住双腕', '束紧腰身', '踏遍江湖']

/** One picture serves all grades of a piece: their frames tell them apart. */
const equipItems = Object.values(equip).map(({ id, name, lv, attr }): ItemRow => {
  const { tier, position } = equipKind(id)
  const desc = `${equipDescs[tier - 1]}，可${uses[position - 1]}。`
  const row = itemRow([id, name, 'equip', 'none', attr[0]!.quality, desc])
  return { ...row, lv, position, icon: id - (id % 10) }
})

const gemNames = { atk: '红玉', def: '墨玉', hp: '血珀', perHit: '鹰眼石', perDodge: '猫眼石' }
const gemEffects = { atk: '攻击', def: '防御', hp: '血量', perHit: '命中', perDodge: '闪避' }
const cuts = ['碎', '粗', '细', '明', '润', '莹', '灵', '宝', '圣', '神']

const gemItems = Object.values(gem).map(({ id, type1 }): ItemRow => {
  const quality = id - gemId(type1, 0)
  const desc = `镶嵌于装备，提升${gemEffects[type1]}。`
  const name = cuts[quality - 1] + gemNames[type1]
  return itemRow([id, name, 'hecheng', 'gem', quality, desc, { getway: quality > 1 ? '16,10' : '29,10' }])
})

/** Grades of costumes and manuals in the colours of things. */
const fashionQuality = [0, 10, 8, 6, 4]

export const gear: ItemRow[] = [
  ...equipItems,
  ...gemItems,
  ...Object.values(fashion).map(({ id, name, grade, type }) => {
    const desc = '换上它，江湖便多了一道风景。'
    const des2 = `${type === FashionType.CLOTHES ? '穿上后' : '拥有即'}提升攻击、防御与血量`
    return itemRow([id, name, 'consumables', 'fashion', fashionQuality[grade]!, desc, { des2, hEffect: 1 }])
  }),
  ...Object.values(shenbingSkin).map(({ id, name, order, atk, limitScene }) => {
    const desc = '可佩戴的神兵皮肤，用久了会磨损。'
    const des2 = `${limitScene ? '在古墓禁地中' : ''}佩戴后${atk ? '大幅提升攻击' : '杀敌另有所得'}`
    return itemRow([id, name, 'armSkin', 'none', 4 + 2 * order, desc, { des2, hEffect: 1 }])
  }),
  ...Object.values(uniqueSkinSkill).map(({ id, name, grade }) => {
    return itemRow([id, name, 'miji', 'none', 12 - 2 * grade, '前人秘藏的武学，参透后可在战斗中施展。'])
  }),
]

/** `value`: the type or grade that it mends, and by how much. */
export const repairs: ItemLine[] = [
  [
    511,
    '磨剑石',
    'consumables',
    'naijiu',
    3,
    '修复一类神兵皮肤与神级秘籍的耐久。',
    { value: '1~20', getway: '16' },
  ],
  [
    512,
    '养剑油',
    'consumables',
    'naijiu',
    4,
    '修复二类神兵皮肤与甲级秘籍的耐久。',
    { value: '2~20', getway: '16' },
  ],
  [
    513,
    '补天胶',
    'consumables',
    'naijiu',
    5,
    '修复三类神兵皮肤与乙级秘籍的耐久。',
    { value: '3~20', getway: '16' },
  ],
  [
    514,
    '蝉翼纸',
    'consumables',
    'naijiu',
    6,
    '修复四类神兵皮肤与丙级秘籍的耐久。',
    { value: '4~20', getway: '16' },
  ],
  ...['云锦', '蜀锦', '宋锦', '素绢'].map((name, at): ItemLine => {
    const grade = at + 1
    const desc = '修补同级衣服所用的料子。'
    return [
      clothOf(grade),
      name,
      'material',
      'fashion',
      fashionQuality[grade]!,
      desc,
      { value: `${grade}~20` },
    ]
  }),
  // Worn ones that others leave behind: what they are, and the durability they still have.
  [521, '旧剑·赤霄', 'material', 'specialnaijiu', 6, '剑鞘已旧，锋芒犹在。', { value: '1~80112~30' }],
  [522, '旧衣·踏雪', 'material', 'specialnaijiu', 6, '洗得发白，仍然合身。', { value: '2~210002|210012~30' }],
  [523, '旧卷·疾风', 'material', 'specialnaijiu', 4, '缺了几页，尚可一用。', { value: '3~1510402~30' }],
]
