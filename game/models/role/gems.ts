import { getConfig } from '../../../framework/data/tables'
import { getItemRow } from '../../core/items/itemTables'
import { PropModel } from '../../core/items/propModel'
import { getUserField } from '../../core/player/userField'
import { GEM_HOLES, gemIn } from '../../shared/growth/equipment'
import type { GemHoleRow, GemMasterRow } from '../../shared/growth/rows/gem'
import { ItemEffectType } from '../../shared/itemKinds'
import type { BonusRow } from '../../shared/power'
import { tableRows } from '../tableRows'
import { getEquipMasterConf, getEquipMasterLv } from './equipMaster'

/** The fourth one is of a kind of its own and stands last. */
export const shownHoles = [1, 2, 3, 5, 6, 7, 4]
const holes = Array.from({ length: GEM_HOLES }, (_, at) => at + 1)
const ownSlots = () => getUserField('equip') ?? {}
const heldIn = (position: number, hole: number) => {
  const slot = ownSlots()[position]
  return slot ? gemIn(slot, hole) : 0
}

export function getGemHole(position: number, hole: number): GemHoleRow | undefined {
  return getConfig('gem_position_json', position)?.[hole - 1]
}

/** Holes open with the equipment mastery. */
export function isGemHoleOpen(position: number, hole: number): boolean {
  return (getGemHole(position, hole)?.lv ?? Number.POSITIVE_INFINITY) <= getEquipMasterLv()
}

/** Holes are framed by what they take; whatever is neither attack, defence nor health looks the same. */
export function getGemHoleKey(type: string): string {
  return ['atk', 'def', 'hp'].includes(type) ? type : 'all'
}

/** No way leads beyond the first tier of the gems' own mastery. */
export const getGemMasterLv = (): number => 0
export const getGemMasterConf = (): GemMasterRow | undefined => tableRows.row('gem_master', getGemMasterLv())

/** What raises all gems: their own mastery, then that of the equipment. */
export const gemMasteries = (): (BonusRow | undefined)[] => [getGemMasterConf(), getEquipMasterConf()]

/** Gems in the bag that could go there in place of the present one. */
export function getFitGems(position: number, hole: number): PropModel[] {
  const type = getGemHole(position, hole)?.type
  const held = heldIn(position, hole)
  return PropModel.getListByEffectType(ItemEffectType.gem).filter(({ cId }) => {
    return cId !== held && tableRows.row('gem', cId)?.type1 === type
  })
}

export function redGemInsert(position: number, hole: number): boolean {
  if (!isGemHoleOpen(position, hole)) return false
  const held = heldIn(position, hole)
  const quality = held ? (getItemRow(held)?.quality ?? 0) : -1
  return getFitGems(position, hole).some((gem) => (getItemRow(gem.cId)?.quality ?? 0) > quality)
}

/** Gems are merged only when every open hole of the kind is filled. */
export function redGemCompose(position: number, hole: number): boolean {
  const held = heldIn(position, hole)
  if (!held || !isGemHoleOpen(position, hole) || !PropModel.hasEnough(held, 2)) return false
  const type = getGemHole(position, hole)!.type
  const isEmpty = everyHole().some(
    ([at, other]) => getGemHole(at, other)?.type === type && isGemHoleOpen(at, other) && !heldIn(at, other),
  )
  return !isEmpty && isMerged(held)
}

function isMerged(gem: number): boolean {
  const recipes = Object.values(getConfig('formula_json') ?? {})
  return recipes.some(({ formula }) => formula[0]?.propId === gem)
}

function everyHole(): [position: number, hole: number][] {
  return Object.keys(ownSlots()).flatMap((position) =>
    holes.map((hole): [number, number] => [Number(position), hole]),
  )
}

export function hasEmptyGemHole(): boolean {
  return everyHole().some(([position, hole]) => isGemHoleOpen(position, hole) && !heldIn(position, hole))
}

const inserted = () =>
  everyHole()
    .map(([position, hole]) => heldIn(position, hole))
    .filter(Boolean)

export const countInsertedGems = (): number => inserted().length

/** What counts for the gems' own mastery. */
export function sumGemQuality(): number {
  const counted = inserted().filter((gem) => tableRows.row('gem', gem)?.type === 1)
  return counted.reduce((sum, gem) => sum + (getItemRow(gem)?.quality ?? 0), 0)
}
