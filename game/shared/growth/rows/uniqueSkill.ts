import { count } from './table'

/** What an ultimate does at a level, for one sect. Ratios are for the fight, the same in percent for the eye. */
interface AttackEffect {
  /** Seconds. */
  duration: number
  /** Blows a second. */
  rate: number
  hurt: number
  hurtRatio: number
  times: number
}

interface DefenceEffect {
  duration: number
  reduce: number
  reduceRatio: number
}

/** Names, descriptions and effects for each sect, under the sect's number: name1, desc1, desc1_1, group1. */
export type UniqueSkillRow<Effect = AttackEffect> = { cost: string } & Record<`group${number}`, Effect> &
  Record<`name${number}` | `desc${number}` | `desc${number}_1`, string>

const LEVELS = 11

interface SectSkill {
  name: string
  flavour: string
  /** Blows a second at first; those who strike faster strike less hard. */
  rate?: number
}

const attacks: SectSkill[] = [
  { name: '万钧雷音', flavour: '一掌既出，如寺钟长鸣。', rate: 0.8 },
  { name: '两仪剑气', flavour: '剑分阴阳，无处可避。', rate: 1 },
  { name: '落英剑雨', flavour: '花落之处，尽是剑痕。', rate: 1.2 },
  { name: '棒扫千军', flavour: '一根竹棒，横扫八方。', rate: 1.6 },
  { name: '寒江飞雪', flavour: '雪落无声，剑至无痕。', rate: 1 },
  { name: '漫天星雨', flavour: '看见星光时，已经迟了。', rate: 1.2 },
]

const defences: SectSkill[] = [
  { name: '金钟护体', flavour: '真气成钟，刀剑难入。' },
  { name: '真武玄盾', flavour: '以柔化刚，来势自消。' },
  { name: '青莲绕身', flavour: '莲开一瓣，卸去三分。' },
  { name: '醉里乾坤', flavour: '看似踉跄，步步皆空。' },
  { name: '冰魄凝甲', flavour: '寒气为甲，触者自伤。' },
  { name: '千机迷影', flavour: '你打中的，只是影子。' },
]

const round = (value: number) => Math.round(value * 100) / 100

function attackEffect({ rate = 1 }: SectSkill, lv: number): AttackEffect {
  const hurt = Math.round((45 + 5 * lv) / rate)
  return {
    duration: 5 + Math.floor(lv / 4),
    rate: round(rate * (1 + 0.02 * (lv - 1))),
    hurt,
    hurtRatio: hurt / 100,
    times: 3 + Math.floor(lv / 4),
  }
}

function defenceEffect(_: SectSkill, lv: number): DefenceEffect {
  const reduce = 18 + 2 * lv
  return { duration: 5 + Math.floor(lv / 4), reduce, reduceRatio: reduce / 100 }
}

function rows<Effect>(
  skills: SectSkill[],
  desc: string,
  effectOf: (skill: SectSkill, lv: number) => Effect,
): Record<string, UniqueSkillRow<Effect>> {
  return Object.fromEntries(
    count(LEVELS).map((lv) => {
      const bySect = skills.map((skill, at) => ({
        [`name${at + 1}`]: skill.name,
        [`desc${at + 1}`]: desc,
        [`desc${at + 1}_1`]: skill.flavour,
        [`group${at + 1}`]: effectOf(skill, lv),
      }))
      return [lv, Object.assign({ cost: `923~${Math.ceil(lv / 2)}` }, ...bySect)]
    }),
  )
}

export const uniqueSkill = rows(
  attacks,
  '消耗{power}点气力，{duration}秒内以{rate}的速度追加攻击，每次造成{hurt}%伤害，可施展{num}次',
  attackEffect,
)

export const uniqueDefenseSkill = rows(
  defences,
  '消耗{power}点气力，{duration}秒内受到的伤害减少{reduce}%，可施展{num}次',
  defenceEffect,
)
