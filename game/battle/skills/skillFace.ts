import { getConfig } from '../../../framework/data/tables'
import { getJueXueDuration } from '../../models/newWuxue/jueXueRules'
import { getMijiCD, getMijiDuration } from '../../models/newWuxue/mijiModel'
import { SkillKind } from '../../shared/fight'
import { isDefMiji } from '../effects/manuals/manualNames'
import type { Fighter } from '../fighter'
import type { SkillEntry } from '../heads/parts'

type SkillSide = 'atk' | 'def'

/** One skill of a side at a time: an ultimate, or the worn manual. */
export function sideOf({ type, d }: Pick<SkillEntry, 'type' | 'd'>): SkillSide {
  const defends = type === SkillKind.MiJi ? isDefMiji(d.cardEso?.id) : type === SkillKind.JueXueDef
  return defends ? 'def' : 'atk'
}

/** The pictures of a skill. */
interface SkillFace {
  button: string
  /** Lies over the button while the skill runs. */
  mask: string
  caption: string
  movie: string
}

/** Manuals are painted by their grade, the rarest as 10. */
const manualPicture = (grade: number) => 12 - 2 * grade

/** Nothing for a manual that no table knows. */
export function faceOf(entry: SkillEntry): SkillFace | null {
  const { type, d } = entry
  const side = sideOf(entry)
  if (type !== SkillKind.MiJi) {
    const level = Math.max(1, d.cardSkill?.[side] ?? 1)
    return faceNamed(`juexue_${side}`, level - 1, `juexue_${side}`)
  }
  const row = getConfig('unique_skin_skill_json', d.cardEso?.id ?? 0)
  return row && faceNamed(`miji_${side}`, manualPicture(row.grade), 'miji_btn')
}

const faceNamed = (button: string, picture: number, caption: string): SkillFace => ({
  button: `btn_${button}_${picture}_png`,
  mask: `btn_${button}_mask_png`,
  caption: `tip_${caption}_${picture}_png`,
  movie: `btn_${button}_${picture}_ske_json`,
})

export const endOf = ({ skill }: Fighter, kind: SkillKind): number => skill?.[kind]?.ts ?? 0

/** Seconds that the skill lasts. */
export function durationOf(entry: SkillEntry): number {
  const { type, d } = entry
  const { group = 0, cardEso, cardSkill } = d
  if (type === SkillKind.MiJi) return getMijiDuration(cardEso?.id ?? 0, group)
  const side = sideOf(entry)
  return getJueXueDuration(cardSkill?.[side] ?? 1, group, side)
}

export const restOf = ({ d }: SkillEntry): number => getMijiCD(d.cardEso?.id ?? 0, d.group ?? 0)
