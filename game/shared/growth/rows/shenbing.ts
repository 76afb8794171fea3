import type { Attributes } from '../../power'
import { DAY } from '../../time'
import { WEAPON_ID } from '../kinds'
import { part } from '../ruler'
import { count, masteryBonus } from './table'

/** A grade of the divine weapon. */
export interface WeaponGradeRow extends Attributes {
  /** Its form: the movie and the picture. */
  icon: number
  subIcon: number
  /** Steps between forms do not count for the level that players see. */
  lv: number
  showLv: number
  star: number
  /** What the next grade costs; nothing where the weapon changes its form. */
  need: number
  lvLimit: number
  /** Seconds after which unspent materials are lost; 0 for never. */
  countDown: number
  name: string
  desc: string
  ani2: number
}

const GRADES_A_FORM = 6
const CLEARING_FROM = 42

const forms = [
  ['寒铁剑', '剑冢石室中拔出的第一把剑，剑身犹带寒气。'],
  ['秋水', '剑光如秋水一泓，映得出人的眉眼。'],
  ['断玉', '削铁断玉，刃口不卷。'],
  ['惊鸿', '出鞘时如惊鸿掠影，只见其光。'],
  ['沉渊', '自深渊寒潭中淬成，触之生寒。'],
  ['流火', '剑脊一线赤红，挥动时如流火坠地。'],
  ['照胆', '心怀鬼胎者，不敢直视此剑。'],
  ['镇岳', '重逾百斤，落处山石俱裂。'],
  ['凌霄', '剑气直上九霄，云为之开。'],
  ['无名', '到了这一步，名字已经不重要了。'],
] as const

const needed = (grade: number) => ((grade + 1) % GRADES_A_FORM ? 10 + 5 * grade : 0)

function weaponGrade(grade: number): WeaponGradeRow {
  const form = Math.floor(grade / GRADES_A_FORM)
  const [name, desc] = forms[form]!
  return {
    icon: form + 1,
    subIcon: form + 1,
    lv: form,
    showLv: grade - form,
    star: grade % GRADES_A_FORM,
    need: needed(grade),
    lvLimit: 7 + 3 * grade,
    countDown: grade >= CLEARING_FROM ? 3 * DAY : 0,
    name,
    desc,
    ani2: Math.ceil((form + 1) / 2),
    // It is worn from the first level on, when the body has little more.
    ...(grade ? part(7 + 3 * grade, 0.6) : part(1, 0.1)),
    perCrit: 1 + grade,
    critHurt: 2 * grade,
  }
}

export const weaponGrades = count(0, forms.length * GRADES_A_FORM - 1).map(weaponGrade)

export interface WeaponRow {
  id: number
  name: string
  /** By grade. */
  quality: WeaponGradeRow[]
}

export const shenbing: Record<string, WeaponRow> = {
  [WEAPON_ID]: { id: WEAPON_ID, name: '神兵', quality: weaponGrades },
}

export interface WeaponMasterRow {
  id: number
  /** The grade it begins with. */
  lv: number
  name: string
  quality: number
  lvLImit: number
  award: string
  atkPer: number
  defPer: number
  hpPer: number
}

const masteries = ['无师自通', '初识剑性', '剑随心走', '心剑相通', '剑意初成']
const laterMasteries = ['剑气纵横', '人剑合一', '以意驭剑', '万剑归宗', '手中无剑']

/** By the grades they begin with. The first, without a bonus, holds for whoever has just got the weapon. */
export const shenbingMaster: Record<string, WeaponMasterRow> = Object.fromEntries(
  [...masteries, ...laterMasteries].map((name, tier) => {
    const lv = tier * GRADES_A_FORM
    const award = tier ? `172~${10 * tier}|102~${20 * tier}` : ''
    const row = { id: lv, lv, name, quality: tier + 1, lvLImit: 7 + 3 * lv, award }
    return [lv, { ...row, ...masteryBonus(tier) }]
  }),
)
