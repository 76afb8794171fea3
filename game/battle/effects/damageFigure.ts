import type { FightLog } from '../../shared/fight'

/** A blow, and what of it is to be shown if not its damage: what the attacker took (1) or gained (2), or what was healed. */
export type FigureLog = Partial<FightLog> & { isAtk?: 1 | 2 | true }

interface Figure {
  icon?: string
  font?: string
  text?: string
  scale: number
}

export const isHpRecover = ({ isAtk, rhp, addHp, ahp }: FigureLog): boolean =>
  !!isAtk && !!(rhp || addHp || ahp)

export const isCombo = ({ cht }: FigureLog): boolean => (cht?.length ?? 0) > 1

/** How the number of a blow looks; `idx` is the hit of a double blow or the row of a column. */
export function damageFigure(log: FigureLog, idx = 0): Figure {
  if (isHpRecover(log)) {
    const { isAtk, addHp, rhp, ahp } = log
    const gain = addHp ?? (isAtk === 1 ? rhp?.addHp : ahp?.addHp) ?? 0
    return { font: 'damage_green_fnt', text: `+${gain}`, scale: 0.8 }
  }
  const hit: FigureLog = log.muiltHt?.[idx] ?? log
  if (hit.miss) return { icon: 'icon_fight_miss_png', scale: 0.8 }
  const damage = isCombo(hit) ? hit.cht?.[idx]?.ht : hit.ht
  const text = `-${damage ?? 0}`
  if (hit.ct) return { icon: 'icon_fight_crit_png', font: 'damage_yellow_fnt', text, scale: 1 }
  return { font: 'damage_white_fnt', text, scale: 0.8 }
}
