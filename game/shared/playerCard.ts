import type { Growth, GrowthModule } from './growth/growth'
import type { BookRecord, PartnerRecord, PieceRecord } from './growth/holdings'
import type { Attributes } from './power'
import type { BagItem, SlotRecord, UserRecord } from './userRecord'

/** What others may see of a player's record in lists. */
export const rowFields = [
  'uId',
  'sId',
  'fp',
  'lv',
  'sex',
  'skin',
  'cShow',
  'cardEso',
  'group',
  'fashion',
] as const
/** And on the player's page. */
export const pageFields = [
  ...rowFields,
  'uNa',
  'pos',
  'arm',
  'armSkin',
  'cardTalents',
  'cardAc',
  'equipMaster',
  'gemMaster',
] as const

/** What everybody may know of a player. People of the tables have an icon in place of a face. */
export interface PlayerRole extends Partial<Pick<UserRecord, (typeof pageFields)[number]>> {
  icon?: number | string
  position?: number
  /** The guild's name, empty without one. */
  gNa?: string
  card?: UserRecord['cards']
  periods?: Record<string, { lv: number }>
  /** Others know a worn piece by its position only, so that carries the piece's own fields. */
  equip?: Record<string, SlotRecord & Partial<PieceRecord>>
  tokens?: { cId: number; du: number; use: number; lv?: number }[]
  takePill?: BagItem[]
  bootys?: BookRecord[]
  /** Owned costumes; `fashion` are the worn ones. */
  fashions?: number[]
  npcFate?: Pick<PartnerRecord, 'cId' | 'af'>[]
}

/** Powers by the mastery that raises them, `id` being its level. */
export type PowerLines = Record<string, Record<string, GrowthModule | number>>

/** One half of a player's page: the viewer's own, or that of whom he looks at. */
export interface PlayerCard {
  i: PlayerRole
  attrs: Attributes
  /** What has no line among the powers. */
  moduleAttrs: Partial<Record<keyof Growth['modules'], Attributes>>
  formatAttrs: PowerLines
}
