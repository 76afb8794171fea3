import { oneOf, type Random, weighted } from '../chance'
import { PropId } from '../propIds'
import type { AwardRow } from '../tables'
import { equipId, gemId, gemKinds } from './ids'
import { equipPositions, equipTierAt } from './rows/equip'

export interface Victim {
  lv: number
  isBoss?: boolean
  /** The player has come for him. */
  isWanted?: boolean
  /** What its place is known for: 1 martial-art coins, 2 killing spirit, 3 strengthening stones, 4 herbs. */
  drop?: 1 | 2 | 3 | 4
}

/** Who looks for something among them. */
export interface Looter {
  lv: number
  /** Positions for which he has no piece of this tier yet. */
  lacks(tier: number): number[]
  /** The cards that his martial arts are learnt from now. */
  cards: readonly number[]
}

/** Chances of the grades of equipment, from the first on. */
const grades = { monster: [50, 30, 14, 5, 0.9, 0.1], boss: [0, 40, 35, 20, 4.5, 0.5] } as const
const EQUIPMENT = 0.08
const GEM = 0.2
const BOSS_CARDS = 3
/** Levels from which on meridians and gems are of use. */
const TALENTS_FROM = 25
const GEMS_FROM = 33

const herbs = [1061, 1062, 1063, 1064]
const rarity = [70, 20, 8, 2]

/** What somebody leaves behind beside experience. */
export function spoils(victim: Victim, looter: Looter, random: Random): AwardRow[] {
  const { lv, isBoss, isWanted } = victim
  const found: AwardRow[] = [{ propId: PropId.sc, num: isBoss ? 100 + 20 * lv : 5 + lv }]
  if (isBoss && looter.cards.length) found.push({ propId: oneOf(looter.cards, random), num: BOSS_CARDS })
  else if (!isBoss) found.push(...ofPlace(victim, random))
  if (isBoss || random() < EQUIPMENT) found.push(equipment(victim, looter, random))
  if (isBoss && isWanted) found.push(equipment(victim, looter, random))
  if (looter.lv >= TALENTS_FROM) found.push({ propId: PropId.talentExp, num: isBoss ? 100 : 5 })
  if (looter.lv >= GEMS_FROM && (isBoss || random() < GEM))
    found.push({ propId: gemId(oneOf(gemKinds, random), 1), num: isBoss ? 5 : 1 })
  return found
}

function ofPlace({ lv, drop }: Victim, random: Random): AwardRow[] {
  if (drop === 1) return [{ propId: PropId.bc, num: 2 + Math.floor(lv / 5) }]
  if (drop === 2 && random() < 1 / 2) return [{ propId: PropId.ArmIntensify, num: 1 }]
  if (drop === 3) return [{ propId: PropId.qianghuashi, num: 2 }]
  if (drop === 4 && random() < 1 / 4) return [{ propId: herbs[weighted(rarity, random)]!, num: 1 }]
  return []
}

/** Which tier, position and grade it is, whoever finds it. */
export const pieceOfBoss = (lv: number, random: Random): AwardRow =>
  equipment({ lv, isBoss: true }, { lv, lacks: () => [], cards: [] }, random)

/** The next gear waits in the bag before it fits, and six finds fill all six positions. */
function equipment({ lv, isBoss }: Victim, looter: Looter, random: Random): AwardRow {
  const tier = equipTierAt(Math.min(looter.lv + 2, lv + 4))
  const lacking = looter.lacks(tier)
  const position = oneOf(lacking.length ? lacking : equipPositions, random)
  const grade = 1 + weighted(grades[isBoss ? 'boss' : 'monster'], random)
  return { propId: equipId(tier, position, grade), num: 1 }
}
