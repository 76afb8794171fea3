import { type FightLog, FightLogKind } from '../../game/shared/fight'
import { SectId } from '../../game/shared/sectId'
import type { Blow, Body, Fighter } from './place'

const INTERVAL = 2000
/** How much faster beggars strike, and each time less. */
const FAST = 4

export const intervalOf = ({ group }: Fighter): number =>
  group === SectId.beggars ? INTERVAL / FAST : INTERVAL
/** What an ordinary blow of his counts beside those of others. */
export const weightOf = ({ group }: Fighter): number => (group === SectId.beggars ? 1 / FAST : 1)

const between = (low: number, value: number, high: number): number => Math.min(high, Math.max(low, value))

/** Chances are in thousandths. */
const BASE_HIT = 950
const BASE_CRITICAL = 50
const BASE_CRITICAL_HURT = 2000

/** What a blow of the one on the other would do now. */
export function aimBlow(random: () => number, by: Fighter, on: Fighter, factor = 1): Blow {
  const own = by.own.strength
  const other = on.own.strength
  if (random() * 1000 >= between(300, BASE_HIT + own.perHit - other.perDodge, 1000))
    return { by, on, damage: 0, miss: true }
  const critical = random() * 1000 < Math.min(800, BASE_CRITICAL + own.perCrit)
  let damage = (own.atk ** 2 / (own.atk + other.def || 1)) * (0.95 + 0.1 * random())
  damage += 10 * Math.max(0, own.tAtk - other.tDef)
  if (critical) damage *= (BASE_CRITICAL_HURT + own.critHurt) / 1000
  if (by.uId && on.uId) damage *= Math.max(0, 1000 + own.pvpHurt - other.pvpHarmless) / 1000
  damage *= factor * by.own.dealt * on.own.taken
  return { by, on, damage: Math.max(1, Math.round(damage)), critical }
}

/** Lets the blow take its toll and tells it. */
export function landBlow(
  random: () => number,
  { by, on: struck, damage, miss, critical, ultimate, manual }: Blow,
): FightLog {
  const on: Body = struck
  const log: FightLog = { t: FightLogKind.attack, fId: by?.id ?? 0, tId: on.id, ht: 0, hp: on.hp }
  if (ultimate) log.cardSkLv = ultimate
  if (manual) log.cardEsoId = manual
  if (miss || damage <= 0) log.miss = 1
  else {
    const before = on.hp
    const shielded = Math.min(on.extHp ?? 0, damage)
    if (on.extHp) on.extHp -= shielded
    on.hp = Math.max(0, on.hp - (damage - shielded))
    log.ht = damage
    log.hp = on.hp
    if (critical) log.ct = 1
    if (by && !ultimate && !manual) shape(log, random, by, before, shielded)
  }
  // Without it the client takes the shield for gone.
  if (on.extHp) log.extHp = on.extHp
  return log
}

/** Each sect strikes in its own way now and then; the damage is the same. */
function shape(log: FightLog, random: () => number, by: Fighter, before: number, shielded: number): void {
  const damage = log.ht!
  const wounded = by.hp < by.maxHp
  if (by.group === SectId.shaolin && wounded && random() < 1 / 10) log.ahp = regain(by, by.maxHp * 0.01)
  else if (by.group === SectId.wudang && random() < 1 / 6 && !shielded) {
    const first = Math.floor(damage / 2)
    const ct = log.ct && { ct: log.ct }
    log.muiltHt = [
      { ht: first, hp: Math.max(0, before - first), ...ct },
      { ht: damage - first, hp: log.hp!, ...ct },
    ]
  } else if (by.group === SectId.emei && wounded && log.ct) log.rhp = regain(by, damage * 0.03)
  else if (by.group === SectId.beggars && random() < 1 / 8) {
    const third = Math.floor(damage / 3)
    log.cht = [{ ht: third }, { ht: third }, { ht: damage - 2 * third }]
  }
}

function regain(fighter: Body, amount: number): { hp: number; addHp: number } {
  const addHp = Math.min(fighter.maxHp - fighter.hp, Math.ceil(amount))
  fighter.hp += addHp
  return { hp: fighter.hp, addHp }
}

/** Somebody heals another one, or himself. */
export function healing(by: Fighter, on: Fighter, share: number): FightLog {
  const { hp, addHp } = regain(on, on.maxHp * share)
  return { t: FightLogKind.heal, fId: by.id, tId: on.id, hp, addHp }
}
