import { getConfig } from '../../../framework/data/tables'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { getIdsByEffectType, getItemRow } from '../../core/items/itemTables'
import { PropModel } from '../../core/items/propModel'
import { getBlock } from '../../core/net/getBlock'
import { FunKey } from '../../shared/funKey'
import type { FormulaRow } from '../../shared/growth/rows/formula'
import { ItemEffectType, ItemType } from '../../shared/itemKinds'
import type { ItemRow } from '../../shared/tables'
import { TokenItemModel } from '../token/tokenItemModel'

export interface Material {
  propId: number
  num: number
}

/** What can be made, with the quality and kind of the product. */
export interface Recipe extends FormulaRow {
  quality: number
  type?: number
}

/** Places of a page that nothing stands in. */
export type RecipeRows = (Recipe | undefined)[][]

type Table = Record<string, FormulaRow>

const FORMULA = 'formula_json'
/** A page shows six rows of three, however little there is to make. */
const PAGE = 18
const COLUMNS = 3

const recipesOf = (table = FORMULA) => getConfig<Table | null>(table) ?? {}
const isListed = ({ isShow }: FormulaRow) => isShow === 1

let breakthroughs: number[] | null = null

/** What the player can make of materials, as the bag lists it. */
export const HechengHelper = {
  /** Kinds that the page of other things shows. */
  otherType: [ItemEffectType.naijiu, ItemEffectType.banqueItem, ItemEffectType.buildItem] as number[],

  getHechengPropList(): ItemRow[] {
    breakthroughs ??= getIdsByEffectType(ItemEffectType.tupo).filter((id) => getItemRow(id)!.quality > 1)
    return breakthroughs.map((id) => getItemRow(id)!)
  },

  /** By the product's `effectType`; a negative one stands for all other things. */
  getPropList(effectType: number): RecipeRows {
    // Arts are broken through elsewhere.
    if (effectType === ItemEffectType.tupo) return page([])
    const isWanted = (type: number) =>
      effectType < 0 ? HechengHelper.otherType.includes(type) : type === effectType
    const recipes = Object.values(recipesOf(effectType < 0 ? 'formula_multiple_json' : FORMULA)).flatMap(
      (row): Recipe[] => {
        const item = isListed(row) ? getItemRow(row.id) : null
        if (!item || !isWanted(item.effectType)) return []
        return [{ ...row, quality: item.quality, type: item.effectType }]
      },
    )
    const byGrade = (a: Recipe, b: Recipe) => a.quality - b.quality || a.id - b.id
    if (effectType !== ItemEffectType.gem)
      return page(recipes.sort((a, b) => a.type! - b.type! || byGrade(a, b)))
    const ready = new Set(recipes.filter(({ id }) => HechengHelper.checkDanyao(id)))
    return page(recipes.sort((a, b) => Number(ready.has(b)) - Number(ready.has(a)) || byGrade(a, b)))
  },

  /** By the product's `type`. */
  getPropListByType(type: number, table = FORMULA): RecipeRows {
    const recipes = Object.values(recipesOf(table)).flatMap((row): Recipe[] => {
      const item = isListed(row) ? getItemRow(row.id) : null
      return item?.type === type ? [{ ...row, quality: item.quality }] : []
    })
    return page(recipes.sort((a, b) => a.quality - b.quality || a.id - b.id))
  },

  group<T>(list: readonly T[], size: number): T[][] {
    return Array.from({ length: Math.ceil(list.length / size) }, (_, at) =>
      list.slice(at * size, (at + 1) * size),
    )
  },

  /** The first thing that an item is needed for can take it from the bag. The bag asks this of all that it holds. */
  checkCanHecheng(itemId: number): boolean {
    const isGem = getItemRow(itemId)?.effectType === ItemEffectType.gem
    if (isGem && !FunUnlockManager.i.isOpen(FunKey.gem)) return false
    const { needs, strays } = usesOfItems()
    const need = needs.get(Number(itemId))
    if (need !== undefined) return PropModel.getNum(itemId) >= need
    if (strays.length) console.error(`item_json未找到配置：${strays.join(',')}`)
    return false
  },

  checkCanUpdate(itemId: number): boolean {
    return getItemRow(itemId)?.type === ItemType.token && HechengHelper.checkToken(itemId)
  },

  checkDanyao(recipeId: number, table = FORMULA): boolean {
    const row = recipesOf(table)[recipeId]
    return (
      !!row &&
      HechengHelper.changeFormula(row.formula).every(({ propId, num }) => PropModel.getNum(propId) >= num)
    )
  },

  /** Better tokens take durability of lesser ones, which must not be used up by it. */
  checkToken(token: number | { id: number }): boolean {
    const id = typeof token === 'object' ? token.id : token
    const obtained = getBlock('TokenObtained.getList')?.l
    const row = recipesOf()[id]
    if (!obtained?.includes(id) || !row) return false
    return HechengHelper.changeFormula(row.formula).every(
      ({ propId, num }) => (TokenItemModel.getById(propId)?.du ?? 0) > num,
    )
  },

  /** Nothing is broken through by making it. */
  checkWuxueCanUp: (_quality: number): boolean => false,

  /** In place: rising, or with -1 falling. */
  sortBy<T>(list: T[], key: keyof T, direction = 1): T[] {
    return list.sort((a, b) => direction * (Number(a[key]) - Number(b[key])))
  },

  changeFormula(formula: unknown): Material[] {
    const first = (Array.isArray(formula) ? formula[0] : formula) as Record<string, number> | undefined
    if (!first) return []
    const read = (ending: string) => ({ propId: first[`propId${ending}`]!, num: first[`num${ending}`]! })
    const main = first.propId! > 0 ? read('') : read('0')
    return [main, read('1')].filter(({ propId }) => propId > 0)
  },
}

function page(recipes: Recipe[]): RecipeRows {
  const places: (Recipe | undefined)[] = [...recipes]
  while (places.length < PAGE) places.push(undefined)
  return HechengHelper.group(places, COLUMNS)
}

interface Uses {
  table: Table
  /** How many the first thing that an item is a material of takes. */
  needs: Map<number, number>
  /** Recipes for what is no item. */
  strays: string[]
}

let uses: Uses | null = null

function usesOfItems(): Uses {
  const table = recipesOf()
  if (uses?.table === table) return uses
  uses = { table, needs: new Map(), strays: [] }
  for (const [key, row] of Object.entries(table)) {
    if (!isListed(row)) continue
    const product = getItemRow(row.id)
    if (!product) uses.strays.push(key)
    else if (product.effectType !== ItemEffectType.tupo)
      for (const { propId, num } of row.formula)
        if (!uses.needs.has(Number(propId))) uses.needs.set(Number(propId), num)
  }
  return uses
}
