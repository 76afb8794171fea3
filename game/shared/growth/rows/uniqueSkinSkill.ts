import { byId } from './table'

/** What a secret manual does while it runs, by the sect of whoever released it. Shares are in percent. */
interface ManualEffect {
  duration: number
  times: number
  rate?: number
  hurt?: number
  reduce?: number
}

export interface ManualRow {
  id: number
  propId: number
  name: string
  /** 1 is the best of four. */
  grade: number
  order: number
  limitScene: string
  /** 1 attacks, 2 protects. */
  label: 1 | 2
  /** 1: its shield is drawn before the fighter. */
  stratum: 1 | 2
  /** Seconds until it can be released again. */
  cd: number
  desc: string
  show: number
  /** Durability of a new one, and what a release takes. */
  count: number
  cost: number
  [group: `group${number}`]: ManualEffect
}

declare module '../../../../framework/data/tables' {
  interface ConfigTables {
    unique_skin_skill: ManualRow
  }
}

type Line = [id: number, name: string, more?: Partial<ManualRow>]

const attackText = '{duration}秒内以{rate}的速度追加{times}次攻击，每次造成{hurt}%伤害'
const shieldText = '{duration}秒内受到的伤害减少{reduce}%，共可抵挡{times}次'

const lines: Line[] = [
  [1510401, '双鱼残卷'],
  [1510402, '疾风残卷'],
  [1510403, '玄龟残卷', { label: 2, stratum: 2 }],
  [1510602, '穿云秘要'],
  [1510609, '三叠秘要'],
  [1510612, '流光秘要'],
  [1510803, '贯日真经'],
  [1510804, '沉渊真经'],
  [1510901, '幽冥手札'],
  [1511001, '不动真解', { label: 2, stratum: 1 }],
  [1511004, '天外真解', { show: 2 }],
]

/** The number tells how good it is: 15104… is the last of the four grades. */
const gradeOf = (id: number) => 6 - Math.floor((Math.floor(id / 100) - 15100) / 2)

export const uniqueSkinSkill = byId(
  lines.map(([id, name, more = {}], at): ManualRow => {
    const grade = gradeOf(id)
    const strength = 5 - grade
    const shield = more.label === 2
    const effect: ManualEffect = {
      duration: 5 + strength,
      times: 4 + strength,
      ...(shield ? { reduce: 10 + 5 * strength } : { rate: 1, hurt: 20 + 10 * strength }),
    }
    const row = { id, propId: id, name, grade, order: at + 1, limitScene: '', label: 1, stratum: 2 } as const
    const groups = Object.fromEntries([1, 2, 3, 4, 5, 6].map((sect) => [`group${sect}`, effect]))
    const desc = shield ? shieldText : attackText
    return { ...row, cd: 60, desc, show: 1, count: 100, cost: 1, ...more, ...groups }
  }),
)
