import type { AwardRow } from '../tables'
import type { CardRecord, SlotRecord } from '../userRecord'
import { starRow } from './book'
import { SECTLESS_SKILL_MAX } from './cards'
import { countWornEquip } from './conditions'
import { equipMasterOf } from './equipment'
import type { GrowthRows } from './growthRows'
import type { BookRecord, Holdings, PartnerRecord, PieceRecord } from './holdings'
import { cardId } from './ids'
import { EquipEntryType, WEAPON_ID } from './kinds'

/** The next step of something that grows. There is none at its end. */
export interface GrowthStep {
  costs: AwardRow[]
  /** The player's level that it waits for. */
  lv: number
  /** Only somebody with a sect goes on from here. */
  needsSect?: boolean
}

const [COINS, SPIRIT, STONES] = [101, 172, 175]
const POSITIONS = 6

export function strengthStep(slot: SlotRecord, position: number, rows: GrowthRows): GrowthStep | undefined {
  const row = rows.row('equip_lv', position)?.[slot.lv]
  if (!row) return undefined
  const coins = row.cost ? [{ propId: COINS, num: row.cost }] : []
  return { costs: [{ propId: STONES, num: row.need }, ...coins], lv: 0 }
}

/** Where the weapon changes its form the step costs nothing. */
export function weaponStep(grade: number, rows: GrowthRows): GrowthStep | undefined {
  const grades = rows.row('shenbing', WEAPON_ID)?.quality
  const [now, next] = [grades?.[grade], grades?.[grade + 1]]
  if (!now || !next) return undefined
  return { costs: now.need ? [{ propId: SPIRIT, num: now.need }] : [], lv: next.lvLimit }
}

/**
 * Costs cards of the art, which are held in its record and not in the bag. Who has left his sect goes on with those of the
 * sect that taught him.
 */
export function cardStep(
  card: CardRecord,
  position: number,
  sect: number,
  rows: GrowthRows,
): GrowthStep | undefined {
  const levels = rows.row('skill', position)
  const [now, next] = [levels?.[card.lv - 1], levels?.[card.lv]]
  if (!now || !next) return undefined
  const costs = [{ propId: cardId(sect || card.group || 0, position, now.quality), num: now.need }]
  return { costs, lv: next.lvLimit, needsSect: card.lv === SECTLESS_SKILL_MAX }
}

export function bathStep(id: number, rows: GrowthRows): GrowthStep | undefined {
  const [now, next] = [rows.row('yaoyu', id), rows.row('yaoyu', id + 1)]
  if (!now || !next) return undefined
  return { costs: [{ propId: now.costPropId, num: now.cost }], lv: 0 }
}

export function partnerStep({ cId, af, lv }: PartnerRecord, rows: GrowthRows): GrowthStep | undefined {
  const partner = rows.row('npc_partner_lv', cId)
  if (!partner) return undefined
  if (af <= 0) return { costs: [{ propId: partner.act_id, num: 1 }], lv: 0 }
  const [now, next] = [partner.lv[lv - 1], partner.lv[lv]]
  return now && next && { costs: [{ propId: partner.cost, num: now.exp }], lv: 0 }
}

/** Costs chips, which are held in the entry's record. */
export function starStep(entry: BookRecord, rows: GrowthRows): GrowthStep | undefined {
  const row = rows.row('booty', entry.id)
  const next = row && row.lv.length > entry.lv ? starRow(row, entry.lv + 1) : undefined
  return next && { costs: [{ propId: row!.lv[0]!.need, num: next.cost }], lv: 0 }
}

/** The level that a piece asks of whoever wears it; an entry may lower it. */
export function wearLevel({ eId, entries = [] }: PieceRecord, rows: GrowthRows): number {
  const lv = rows.row('equip', eId)?.lv ?? 0
  for (const id of entries) {
    const entry = id ? rows.row('equip_entry', id) : undefined
    if (entry?.type !== EquipEntryType.level) continue
    const less = Math.trunc(Number(entry.value))
    return less ? Math.max(0, lv - less) : 0
  }
  return lv
}

/** How many positions wear what a tier of the equipment mastery asks for. */
export function readyFor(tier: number, holdings: Holdings, rows: GrowthRows): number {
  return countWornEquip(holdings, rows, rows.row('equip_master', tier)?.task[1].value ?? 0, 0)
}

/** The equipment mastery comes by itself, as many tiers at once as are due. */
export function equipMasterDue(holdings: Holdings, rows: GrowthRows): number {
  let tier = equipMasterOf(holdings.i)
  for (;;) {
    const next = rows.row('equip_master', tier + 1)
    if (!next || holdings.i.lv < next.task[1].value) return tier
    if (readyFor(tier + 1, holdings, rows) < POSITIONS) return tier
    tier++
  }
}

/** Whether all arts and the player have come far enough for the next tier of their mastery. */
export function cardMasterDue({ lv, cardAc, cards }: Holdings['i'], rows: GrowthRows): boolean {
  const next = rows.row('skill_master', (cardAc || 1) + 1)
  return Boolean(next && lv >= next.lvLimit && Object.values(cards).every((card) => card.lv >= next.cardLv))
}

/** Pills of a kind that may still be taken. */
export function pillsLeft(
  pillId: number,
  { i, takePill }: Pick<Holdings, 'i' | 'takePill'>,
  rows: GrowthRows,
): number {
  const grade = rows.row('pill', pillId)?.quality
  const limit = rows.row('level', i.lv)?.[`pillLimit${grade ?? 0}`] ?? 0
  return Math.max(0, limit - (takePill.find(({ cId }) => cId === pillId)?.num ?? 0))
}
