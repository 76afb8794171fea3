import type { Attributes } from '../../power'
import { part } from '../ruler'
import { byId } from './table'

export interface WeaponSkinRow extends Attributes {
  id: number
  name: string
  /** Skins of a type stand together and are mended with the same things. */
  type: number
  order: number
  /** 2: shown to owners only; 3: never. */
  show: number
  broken: 0 | 1
  limitScene?: string
  platform?: number
  /** What kind of effect it has; kind 3 has no power. */
  label: 1 | 2 | 3
  /** Durability of a new one. */
  count: number
  /** Those who kill this item's monsters with it get more of it, and it wears out by so much. */
  salary?: number
  salaryValue?: number
  killMoster?: number
}

const whole = { show: 1, broken: 0, label: 1, count: 100 } as const

/** The first one of all, which a quest gives. */
export const BONE_SWORD = 80110

export const shenbingSkin = byId<WeaponSkinRow>([
  { ...whole, id: BONE_SWORD, name: '骨剑', type: 1, order: 0, ...part(8, 0.15) },
  { ...whole, id: 80111, name: '霜华', type: 1, order: 1, ...part(35, 0.08) },
  { ...whole, id: 80112, name: '赤霄', type: 1, order: 2, ...part(60, 0.08) },
  {
    ...whole,
    id: 80113,
    name: '饮血',
    type: 2,
    order: 1,
    label: 3,
    salary: 172,
    salaryValue: 0.5,
    killMoster: 1,
  },
  { ...whole, id: 80114, name: '幽冥', type: 2, order: 2, ...part(50, 0.12) },
  { ...whole, id: 80115, name: '太古', type: 2, order: 3, show: 2, label: 2, ...part(90, 0.08, 0.02, 0.02) },
])
