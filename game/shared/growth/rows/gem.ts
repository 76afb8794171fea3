import type { Attributes } from '../../power'
import { type GemKind, gemId, gemKinds } from '../ids'
import { part } from '../ruler'
import { equipPositions } from './equip'
import { byId, count, masteryBonus } from './table'

export interface GemRow extends Attributes {
  id: number
  /** Gems are exchanged within a category; those of the first count for the gem mastery. */
  type: 1 | 2
  /** The hole it fits. */
  type1: GemKind
  /** 1: never offered in exchange. */
  hide: 0 | 1
}

export interface GemHoleRow {
  /** Tier of the equipment mastery that opens it. */
  lv: number
  type: GemKind
  /** The part of the hole's movie that plays there. */
  attrType: string
}

declare module '../../../../framework/data/tables' {
  interface ConfigTables {
    gem_position: GemHoleRow[]
  }
}

export interface GemMasterRow {
  lv: number
  name: string
  /** The sum of qualities that it takes. */
  totalLv: number
  atkPer?: number
  defPer?: number
  hpPer?: number
}

export const GEM_QUALITIES = 10

function gemAttributes(kind: GemKind, quality: number): Attributes {
  if (kind === 'perHit' || kind === 'perDodge') return { [kind]: 2 * quality }
  const share = { atk: 0.03, def: 0.016, hp: 0.016 }[kind]
  return { [kind]: part(15 + 15 * quality, share, share, share)[kind] }
}

export const gem = byId(
  gemKinds.flatMap((kind) =>
    count(GEM_QUALITIES).map((quality): GemRow => {
      const type = kind === 'perHit' || kind === 'perDodge' ? 2 : 1
      return { id: gemId(kind, quality), type, type1: kind, hide: 0, ...gemAttributes(kind, quality) }
    }),
  ),
)

/** In the order of the holes; the fourth is for hits on some positions and for dodging on the others. */
const holes: [type: GemKind | null, lv: number][] = [
  ['atk', 1],
  ['def', 1],
  ['hp', 2],
  [null, 6],
  ['atk', 3],
  ['def', 4],
  ['hp', 5],
]

export const gemPosition: Record<string, GemHoleRow[]> = Object.fromEntries(
  equipPositions.map((position) => [
    position,
    holes.map(([fixed, lv]) => {
      const type = fixed ?? (position % 2 ? 'perHit' : 'perDodge')
      return { lv, type, attrType: String(gemKinds.indexOf(type) + 1) }
    }),
  ]),
)

/** The first row always counts, so it adds nothing. */
export const gemMaster: Record<string, GemMasterRow> = Object.fromEntries(
  ['璞玉', '明珠', '琅玕', '瑰宝'].map((name, lv) => [
    lv,
    { lv, name, totalLv: 60 * lv, ...(lv > 0 && masteryBonus(lv)) },
  ]),
)
